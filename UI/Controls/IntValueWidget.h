#pragma once

#include "Engine/Component.h"
#include "Foundation/Variables/Variables.h"

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

/// Shows a number that many share, such as the player's coins.
class IntValueWidget final : public Engine::Component {
public:
    bool Locked = false;  // the label keeps its number
    void LockText() { Locked = true; }
    void UnlockText();

protected:
    void OnReady() override;

private:
    friend void Describe(Engine::TypeBuilder<IntValueWidget>& type);
    void Show(int value);

    // Set in content.
    Engine::Ref<Common::IntVariable> _currencyVariable;
    Engine::Ref<Engine::TextLabel> _currencyValueText;

    int _shown = 0;  // also while it is locked and the language changes
};

}  // namespace QARVO::Dunrail

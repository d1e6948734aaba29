#pragma once

#include "Engine/Component.h"
#include "Engine/Tween.h"
#include "Foundation/Variables/Variables.h"

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

/// Shows a number that many share, such as the player's coins. A change is seen: it counts up or down.
class IntValueWidget final : public Engine::Component {
public:
    bool Locked = false;  // the label keeps its number
    void LockText() { Locked = true; }
    void UnlockText();

protected:
    void OnReady() override;

private:
    friend void Describe(Engine::TypeBuilder<IntValueWidget>& type);
    void CountTo(int value);
    void Show(int value);

    static constexpr float SecondsToCount = 0.5f;

    // Set in content.
    Engine::Ref<Common::IntVariable> _currencyVariable;
    Engine::Ref<Engine::TextLabel> _currencyValueText;

    int _shown = 0;
    Engine::Tween _counting;
};

}  // namespace QARVO::Dunrail

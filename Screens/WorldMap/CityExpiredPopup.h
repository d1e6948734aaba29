#pragma once

#include "Engine/Component.h"

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class Slice;

/// Names the city whose visit is over.
class CityExpiredPopup final : public Engine::Component {
protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<CityExpiredPopup>& type);
    void PrepareShow();

    // Set in content.
    Engine::Ref<Slice> _slice;
    Engine::Ref<Engine::TextLabel> _label;
};

}  // namespace QARVO::Dunrail

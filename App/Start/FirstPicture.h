#pragma once

#include "Engine/Component.h"
#include "UI/HudPen.h"

namespace QARVO::Common {
class EventChannelBool;
}

namespace QARVO::Dunrail {

/// Stand-in for what the loading view shows: the game's name, and how far the start is.
class FirstPicture final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<FirstPicture>& type);
    void Draw(float progress);

    // Set in content.
    Engine::Ref<Engine::Camera> _camera;
    Engine::Ref<Engine::Material> _page;
    Engine::Ref<Engine::Material> _bright;
    Engine::Ref<Engine::Material> _dark;
    Engine::Ref<Engine::Material> _ground;
    Engine::Ref<Engine::Material> _bar;
    Engine::Ref<Common::EventChannelBool> _dropdownAllowedEvent;

    HudPen _pen;
};

}  // namespace QARVO::Dunrail

#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

/// Shows the model of a power between two events: one that switches it on, one that switches it off.
/// Nothing uses it yet.
class PowerupModelView final : public Engine::Component {
public:
    void SetVisibilityStatus(bool isVisible);
    void HandleEnable() { SetVisibilityStatus(true); }
    void HandleDisable() { SetVisibilityStatus(false); }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<PowerupModelView>& type);

    // Set in content.
    Engine::Ref<Common::EventChannel> _enableChannel;
    Engine::Ref<Common::EventChannel> _disableChannel;
    Engine::Ref<Engine::SceneObject> _powerupModelRoot;

    Engine::Subscription _enabling, _disabling;
};

}  // namespace QARVO::Dunrail

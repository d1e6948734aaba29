#pragma once

#include "Engine/Component.h"
#include "Engine/Routine.h"
#include "Foundation/Events/EventChannel.h"

#include <string>
#include <vector>

namespace Engine {
class Animator;
}

namespace QARVO::Dunrail {

struct DelayedTriggerInfo {
    float _delay = 0.0f;  // seconds of the game's time
    std::string _triggerName;
};

/// Sets off animations, each a while after something has happened. Nothing uses it yet.
class DelayedAnimationTrigger final : public Engine::Component {
public:
    void DelayedTrigger();

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<DelayedAnimationTrigger>& type);
    static Engine::Routine TriggerLater(Engine::Ref<Engine::Animator> animator, DelayedTriggerInfo info);

    // Set in content.
    Engine::Ref<Common::EventChannel> _eventTrigger;  // may be none
    Engine::Ref<Engine::Animator> _animator;
    std::vector<DelayedTriggerInfo> _triggers;

    Engine::Subscription _raised;
};

}  // namespace QARVO::Dunrail

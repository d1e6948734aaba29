#pragma once

#include "Engine/Animation/Animator.h"
#include "Engine/Component.h"
#include "Engine/Event.h"

#include <vector>

namespace QARVO::Common {

class EventChannel;

/// A channel, and what content calls when it is raised.
struct EventChannelWrapper {
    Engine::Ref<EventChannel> Channel;
    Engine::Event<> Event;
};

/// Passes channels on to calls that content wired here, while it is enabled.
class EventChannelHandler final : public Engine::Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<EventChannelHandler>& type);

    std::vector<EventChannelWrapper> _events;  // set in content
    std::vector<Engine::Subscription> _subscriptions;
};

/// A field that raises a shared channel when one is set, and always its own calls.
class EventChannelReference {
public:
    void Raise() const;
    void AddListener(Engine::Delegate<> listener);
    void RemoveListener(const Engine::Delegate<>& listener);

private:
    friend void Describe(Engine::TypeBuilder<EventChannelReference>& type);

    Engine::Event<> _constant;
    Engine::Ref<EventChannel> _channel;
};

/// Raises a channel when an animator leaves the state that carries it. Nothing uses it yet: states have
/// StateLifetimeEvents.
class AnimatorEventRaiser final : public Engine::AnimatorBehaviour {
public:
    void OnStateExit(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;

    Engine::Ref<Common::EventChannel> EventChannel;  // set in content
};

/// What clip events call by name. Nothing uses it yet.
class AnimationEventChannel final : public Engine::Component {
public:
    void Raise() { Event.Raise(); }

    Engine::Event<> Event;
};

}  // namespace QARVO::Common

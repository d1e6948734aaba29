/*
 * Connects channels to calls that content sets up, and describes these parts to the type system.
 * The handler subscribes to its channels while it is enabled and forwards each raise to the event
 * of the same entry. The reference chooses between a shared channel and its own event.
 */
#include "Foundation/Events/EventChannelParts.h"

#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"

namespace QARVO::Common {

void EventChannelHandler::OnEnabled() {
    // The call keeps the index and looks the entry up at each raise, so _events must not shrink or
    // change order while enabled. Entries without a channel are passed over.
    for (std::size_t i = 0; i < _events.size(); ++i)
        if (_events[i].Channel)
            _subscriptions.push_back(_events[i].Channel->Subscribe({this, [this, i] { _events[i].Event.Raise(); }}));
}
// Leaves the list empty, so enabling again doesn't subscribe twice.
void EventChannelHandler::OnDisabled() { _subscriptions.clear(); }

void EventChannelReference::Raise() const {
    _constant.Raise();
    if (_channel)
        _channel->Raise();
}
void EventChannelReference::AddListener(Engine::Delegate<> listener) {
    // A listener goes to one of the two, never both, so a raise calls it once.
    if (_channel)
        _channel->AddListener(std::move(listener));
    else
        _constant.Add(std::move(listener));
}
void EventChannelReference::RemoveListener(const Engine::Delegate<>& listener) {
    // Makes the same choice as AddListener, so _channel must not change between adding and
    // removing.
    if (_channel)
        _channel->RemoveListener(listener);
    else
        _constant.Remove(listener);
}

void AnimatorEventRaiser::OnStateExit(Engine::Animator& /*animator*/, const Engine::AnimatorStateInfo& /*state*/,
                                      int /*layer*/) {
    EventChannel->Raise();
}

void Describe(Engine::TypeBuilder<EventChannelWrapper>& type) {
    type.Field<&EventChannelWrapper::Channel>().Field<&EventChannelWrapper::Event>();
}
static const Engine::Described<EventChannelWrapper> wrapper;

void Describe(Engine::TypeBuilder<EventChannelHandler>& type) {
    type.Base<Engine::Component>().Field<&EventChannelHandler::_events>();
}
static const Engine::Described<EventChannelHandler> handler;

void Describe(Engine::TypeBuilder<EventChannelReference>& type) {
    type.Field<&EventChannelReference::_constant>().Field<&EventChannelReference::_channel>();
}
static const Engine::Described<EventChannelReference> reference;

static void Describe(Engine::TypeBuilder<AnimatorEventRaiser>& type) {
    type.Base<Engine::AnimatorBehaviour>().Field<&AnimatorEventRaiser::EventChannel>();
}
static const Engine::Described<AnimatorEventRaiser> animatorEventRaiser;

void Describe(Engine::TypeBuilder<AnimationEventChannel>& type) {
    type.Base<Engine::Component>().Field<&AnimationEventChannel::Event>().Operation("Raise",
                                                                                    &AnimationEventChannel::Raise);
}
static const Engine::Described<AnimationEventChannel> animationEventChannel;

}  // namespace QARVO::Common

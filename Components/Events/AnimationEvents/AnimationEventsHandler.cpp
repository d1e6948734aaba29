/*
 * Receives the calls that clips make and hands them on in two rounds: first to everybody listening
 * on the handler, then to the entries wired for that very event object. The descriptions below
 * make the fields and the operation known by name.
 */
#include "Components/Events/AnimationEvents/AnimationEventsHandler.h"

namespace QARVO::Components::AnimationEvents {

void AnimationEventsHandler::Animator_OnAnimationClipEvent(Engine::Ref<Engine::EngineObject> obj) {
    const Engine::Ref<AnimationClipEventType> type(dynamic_cast<AnimationClipEventType*>(obj.Get()));
    if (!type)
        return;
    const Engine::Ref<AnimationEventsHandler> self(this);  // a listener may destroy it
    OnAnimationClipEvent.Raise(type);
    // `self` is tested before each look at the entries, since a listener may have destroyed the
    // handler. The index and the fresh size also allow listeners to change the list. Several
    // entries of one kind are all raised, in their order.
    for (std::size_t i = 0; self && i < AnimationClipEventEntries.size(); ++i)
        if (AnimationClipEventEntries[i].AnimationClipEventType == type)
            AnimationClipEventEntries[i].OnAnimationClipEvent.Raise(type);
}

void Describe(Engine::TypeBuilder<AnimationClipEventType>& type) { type.Base<Engine::DataObject>(); }
void Describe(Engine::TypeBuilder<AnimationClipEventTypeLoader>& type) {
    type.Base<EngineCollections::EngineCollectionOf<AnimationClipEventType>>();
}
void Describe(Engine::TypeBuilder<AnimationClipEventEntry>& type) {
    type.Field<&AnimationClipEventEntry::AnimationClipEventType>()
        .Field<&AnimationClipEventEntry::OnAnimationClipEvent>();
}
void Describe(Engine::TypeBuilder<AnimationEventsHandler>& type) {
    // The operation's name must stay equal to `AnimationEventFunctionName`, or clip events no
    // longer find it.
    type.Base<Engine::Component>()
        .Field<&AnimationEventsHandler::OnAnimationClipEvent>()
        .Field<&AnimationEventsHandler::AnimationClipEventEntries>()
        .Operation("Animator_OnAnimationClipEvent", &AnimationEventsHandler::Animator_OnAnimationClipEvent);
}
static const Engine::Described<AnimationClipEventType> eventType;
static const Engine::Described<EngineCollections::EngineCollectionOf<AnimationClipEventType>> collection;
static const Engine::Described<AnimationClipEventTypeLoader> loader;
static const Engine::Described<AnimationClipEventEntry> entry;
static const Engine::Described<AnimationEventsHandler> handler;

}  // namespace QARVO::Components::AnimationEvents

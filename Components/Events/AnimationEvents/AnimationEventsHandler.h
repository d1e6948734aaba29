#pragma once

#include "Foundation/Collections/EngineCollection.h"

#include "Engine/Component.h"
#include "Engine/DataObject.h"
#include "Engine/Event.h"

/// Calls that animation clips make at certain moments, wired by designers.
namespace QARVO::Components::AnimationEvents {

/// One kind of clip event. The data object itself is what tells it from others. Nothing uses it yet: runners' clips
/// have a CharacterAnimationEventType.
class AnimationClipEventType final : public Engine::DataObject {};

/// All kinds of clip events by name. Nothing uses it yet.
class AnimationClipEventTypeLoader final : public EngineCollections::EngineCollectionOf<AnimationClipEventType> {};

using AnimationClipEvent = Engine::Event<Engine::Ref<AnimationClipEventType>>;

struct AnimationClipEventEntry {
    Engine::Ref<AnimationEvents::AnimationClipEventType> AnimationClipEventType;
    AnimationClipEvent OnAnimationClipEvent;
};

/// Sits on an animated object and passes on the events of its clips, first to all listeners, then by kind.
class AnimationEventsHandler final : public Engine::Component {
public:
    /// Clip events call an operation of this name. What isn't a kind of event is passed over.
    static constexpr const char* AnimationEventFunctionName = "Animator_OnAnimationClipEvent";
    void Animator_OnAnimationClipEvent(Engine::Ref<Engine::EngineObject> obj);

    AnimationClipEvent OnAnimationClipEvent;
    std::vector<AnimationClipEventEntry> AnimationClipEventEntries;
};

}  // namespace QARVO::Components::AnimationEvents

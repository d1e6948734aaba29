#pragma once

#include "Engine/Animation/Animator.h"
#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Foundation/Systems/NamedDataAsset.h"
#include "Presentation/Animation/AnimatorStateBehaviours.h"

#include <vector>

namespace QARVO::Dunrail {

/// A moment of an animation that others react to.
class CharacterAnimationEventType final : public Common::KeyDataAsset {};

struct ICharacterAnimationEventListener {
    virtual ~ICharacterAnimationEventListener() = default;
    virtual void OnEventTriggered(const Engine::Ref<CharacterAnimationEventType>& eventType) = 0;
};

/// Follows the clips of a state and tells one listener of the moments that designers marked in them.
class CharacterAnimationEventTrigger final : public Engine::AnimatorBehaviour {
public:
    struct CharacterAnimationEventInfo : AnimatorTimeEventInfo {
        Engine::Ref<CharacterAnimationEventType> EventType;
    };
    struct AnimationClipEventInfo {
        Engine::Ref<Engine::AnimationClip> Clip;
        float MinimumTriggerWeight = 1.0f;  // below it the clip is still blending, and silent
        std::vector<CharacterAnimationEventInfo> Events;

        /// The first one later than that, or none. So of several at the same time only the first counts.
        const CharacterAnimationEventInfo* GetNextEvent(float time) const;
    };

    void SetListener(Engine::Ref<ICharacterAnimationEventListener> listener);  // in place of the one before

    void OnStateEnter(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;
    void OnStateUpdate(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterAnimationEventTrigger>& type);
    void TellMoments(const Engine::Animator::PlayingClip& playing, double now);  // since the last time

    std::vector<AnimationClipEventInfo> _eventsByClip;  // set in content
    bool _debug = false;

    Engine::Ref<ICharacterAnimationEventListener> _listener;
    std::vector<double> _toldUpTo;  // for each clip: the time of the state, in plays
    std::vector<Engine::Animator::PlayingClip> _playing;
};

/// Calls what content wired when its own moment comes.
struct CharacterAnimationEventHandler {
    Engine::Ref<CharacterAnimationEventType> _eventType;
    Engine::Event<> _onTriggered;

    void OnEventTriggered(const Engine::Ref<CharacterAnimationEventType>& type) const {
        if (AreSame(type, _eventType))
            _onTriggered.Raise();
    }
};

/// What events of clips themselves call. Nothing uses it yet.
class AnimationEventBridge final : public Engine::Component {
public:
    void Raise() { Event.Raise(); }
    Engine::Event<> Event;
};

}  // namespace QARVO::Dunrail

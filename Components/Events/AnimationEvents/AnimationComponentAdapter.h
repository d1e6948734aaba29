#pragma once

#include "Components/Events/AnimationEvents/AnimationEventsHandler.h"

#include "Engine/Animation/AnimationClip.h"

namespace Engine {
class Animator;
class ClipPlayer;
}  // namespace Engine

namespace QARVO::Components::AnimationEvents {

/// Plays and scrubs one clip, whichever of the two kinds of players the object has. Nothing uses it yet.
///
/// The simple clip player runs by itself; an animator is moved by `Tick`.
class AnimationComponentAdapter {
public:
    static inline float TickDeltaTime = 0.1f;  // seconds by which an animator is advanced after a jump

    Engine::Event<float> TimeCurrentChanged;

    /// Throws unless the component is an Animator or a ClipPlayer.
    void Initialize(Engine::Ref<Engine::Component> behaviour);
    bool IsReady() const;

    Engine::Ref<Engine::AnimationClip> AnimationClip() const;  // none unless ready
    void SetAnimationClip(Engine::Ref<Engine::AnimationClip> clip);
    bool HasAnimationClip() const { return IsReady(); }

    void Play();
    void Stop();
    bool IsPlaying() const;
    bool IsLooped() const { return _isLooped; }
    void SetIsLooped(bool isLooped) { _isLooped = isLooped; }

    float TimeCurrent() const;  // -1 when a clip player has nothing to tell
    void SetTimeCurrent(float seconds);
    float TimeCurrentMax() const { return _animationClip->Length(); }
    void Tick(float deltaTime);

    bool IsLegacySupportedByModel() const { return IsReady() && _player; }
    bool IsLegacyAnimationClip() const { return IsReady() && _animationClip->IsLegacy(); }
    bool IsHumanMotion() const;
    bool AreCompatibleModelAndAnimationClip() const {
        return !IsReady() || IsLegacyAnimationClip() == IsLegacySupportedByModel();
    }

private:
    bool HasController() const;
    void Reach(float seconds);

    Engine::Ref<Engine::Animator> _animator;  // one of the two
    Engine::Ref<Engine::ClipPlayer> _player;
    Engine::Ref<Engine::AnimationClip> _animationClip;
    Engine::Ref<AnimationEventsHandler> _animationEventsHandler;
    bool _shouldBePlaying = false;
    bool _isLooped = true;
    float _timeCurrentPrevious = 0.0f;
};

}  // namespace QARVO::Components::AnimationEvents

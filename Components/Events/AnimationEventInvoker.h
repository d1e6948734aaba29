#pragma once

#include "Components/Events/EventInvoker.h"
#include "Components/StateMachines/StateMachine.h"

namespace Engine {
class Animator;
class ClipPlayer;
}  // namespace Engine

namespace QARVO::Components::Events {

/// Tells when the animation of its object begins, begins anew, and ends.
class BaseAnimationEventInvoker : public EventInvoker {
public:
    static constexpr float AnimationTimeCloseEnough = 0.1f;

    BaseInvokerEvent _OnAnimationPlay, _OnAnimationLoop, _OnAnimationKeyframe, _OnAnimationEvent, _OnAnimationStop;

    std::string CurrentStateName() const;  // empty before the first update

    /// Clip events call it by its name.
    void OnAnimationKeyframe(const std::string& keyframeName);

protected:
    virtual bool HasJustLooped() const = 0;
    virtual bool IsAnimationPlaying() const = 0;
    virtual Engine::Ref<Engine::Component> RequiredComponent() const = 0;
    virtual float AnimationCurrentTimeCapped() const = 0;  // within one play

    void Initialize() override;
    void OnUpdate() override;
    float PreviousTime() const { return _animationPreviousTimeCapped; }

private:
    friend void Describe(Engine::TypeBuilder<BaseAnimationEventInvoker>& type);
    void OnAnimationPlay();

    std::string _keyframeName;  // set in content: the keyframe that it tells of

    float _animationPreviousTimeCapped = -1.0f;  // at the end of the last frame
    std::unique_ptr<StateMachines::StateMachine> _animationStateMachine;
};

/// Follows the simple clip player.
class AnimationEventInvoker final : public BaseAnimationEventInvoker {
protected:
    void OnReady() override;
    bool HasJustLooped() const override;
    bool IsAnimationPlaying() const override;
    Engine::Ref<Engine::Component> RequiredComponent() const override;
    float AnimationCurrentTimeCapped() const override;

private:
    float AnimationDuration() const;

    Engine::Ref<Engine::ClipPlayer> _target;
};

/// Follows the first layer of an animator.
class AnimatorEventInvoker final : public BaseAnimationEventInvoker {
protected:
    void OnReady() override;
    bool HasJustLooped() const override;
    bool IsAnimationPlaying() const override;
    Engine::Ref<Engine::Component> RequiredComponent() const override;
    float AnimationCurrentTimeCapped() const override;

private:
    Engine::Ref<Engine::Animator> _target;
};

}  // namespace QARVO::Components::Events

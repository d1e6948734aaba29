#pragma once

#include "UI/Navigation/Transition.h"

namespace QARVO::Dunrail {

/// Is there or gone at once.
class InstantTransitionConfig final : public TransitionConfig {
public:
    std::shared_ptr<Transition> GetShowTransition() const override;
    std::shared_ptr<Transition> GetHideTransition() const override;
};

class ScriptedTransitionConfig : public TransitionConfig {
protected:
    friend void Describe(Engine::TypeBuilder<ScriptedTransitionConfig>& type);
    float _time = 0.0f;  // seconds, real ones: a run in slow motion has screens, too
};

/// Grows from nothing, and shrinks to it.
class ScaleTransitionConfig final : public ScriptedTransitionConfig {
public:
    std::shared_ptr<Transition> GetShowTransition() const override;
    std::shared_ptr<Transition> GetHideTransition() const override;
};

enum class SlideDirection { Left, Right, Up, Down };

/// Comes from one side of the screen, and leaves there.
class SlideTransitionConfig final : public ScriptedTransitionConfig {
public:
    Dunrail::SlideDirection SlideDirection() const { return _slideDirection; }
    std::shared_ptr<Transition> GetShowTransition() const override;
    std::shared_ptr<Transition> GetHideTransition() const override;

private:
    friend void Describe(Engine::TypeBuilder<SlideTransitionConfig>& type);
    Dunrail::SlideDirection _slideDirection = Dunrail::SlideDirection::Left;
};

/// The name of a trigger that animators know. Nothing uses it yet.
class AnimatorTransitionTrigger final : public Engine::DataObject {
public:
    const std::string& Trigger() const { return _trigger; }

private:
    friend void Describe(Engine::TypeBuilder<AnimatorTransitionTrigger>& type);
    std::string _trigger;
};

/// Leaves it to the animators of the slice's targets. Nothing uses it yet.
class AnimatorTransitionConfig final : public TransitionConfig {
public:
    std::shared_ptr<Transition> GetShowTransition() const override;
    std::shared_ptr<Transition> GetHideTransition() const override;

private:
    friend void Describe(Engine::TypeBuilder<AnimatorTransitionConfig>& type);
    Engine::Ref<AnimatorTransitionTrigger> _inTrigger;
    Engine::Ref<AnimatorTransitionTrigger> _outTrigger;
};

/// For slices that a navigation shows or hides by the way.
std::shared_ptr<Transition> MakeInstantShowTransition();
std::shared_ptr<Transition> MakeInstantHideTransition();

}  // namespace QARVO::Dunrail

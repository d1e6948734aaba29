/*
 * Brings slices in or takes them out in four ways: at once, by scale, by slide, or by the
 * animators of the targets. A config makes a new transition for each call, which then runs through
 * Initialize, StartTransition and OnDone. Scale and slide share ScriptedTransition, which counts
 * its running tweens and reports when the last one ends. The animator way collects its animators
 * in Initialize and crosses them off as their clips report. Where there is nothing to move, each
 * reports its end at once, because the navigation waits for it.
 */
#include "UI/Navigation/TransitionConfigs.h"

#include "Engine/Animation/Animator.h"
#include "Engine/SceneObject.h"
#include "Engine/Tween.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "UI/Log.h"
#include "UI/Readouts/Propagators.h"

namespace QARVO::Dunrail {

namespace {

using Engine::Vec2;

class InstantTransition final : public Transition {
public:
    explicit InstantTransition(bool shows) : _shows(shows) {}

private:
    void DoTransition(AnimationTargets& animationTargets) override {
        // Walks a copy of the list, so that nothing set off by SetActive can invalidate the loop.
        for (const auto& target : std::vector(animationTargets.AllTargets()))
            if (target)
                target->Object().SetActive(_shows);
        NotifyOnDone();
    }
    const bool _shows;
};

/// Moves by tweens. They belong to the slice: one that ended with a panel would never report.
class ScriptedTransition : public Transition {
public:
    ScriptedTransition(bool shows, float seconds) : _shows(shows), _time(seconds) {}
    // Ends the movement without calling NotifyOnDone itself.
    void StopTransition() override {
        for (Engine::Tween& tween : _tweeners)
            tween.Kill();
        _tweeners.clear();
    }

protected:
    /// The last one to end reports the end.
    void Run(AnimationTargets& targets, float seconds, std::function<void(float)> apply) {
        // Puts the panel at its start right away; otherwise it could be seen at rest until the
        // tween's first step.
        apply(0.0f);
        // Counted before the tween starts, so that HandleEnd finds it in the count however soon it
        // ends.
        ++_running;
        Engine::TweenOptions options;
        // Runs on real time: at half game speed, 0.4 seconds still last 0.4 seconds.
        options.isUnscaled = true;
        // The tween belongs to the slice and can outlast the transition, hence the weak pointer. A
        // strong one would close a circle, as the transition holds the tweens. The cast is sound
        // because only this class's Run sets up the callback.
        options.onDone = [own = weak_from_this()] {
            if (const auto self = own.lock())
                static_cast<ScriptedTransition&>(*self).HandleEnd();
        };
        _tweeners.push_back(Engine::StartTween(targets.Object(), seconds, std::move(options), std::move(apply)));
    }
    void HandleEnd() {
        // With two tweens the count goes 2, 1, 0, and only the second end is reported.
        if (--_running <= 0)
            NotifyOnDone();
    }

    const bool _shows;
    const float _time;

private:
    // Tweens started by Run whose end has not come yet.
    int _running = 0;
    std::vector<Engine::Tween> _tweeners;
};

// Scales the background and the default panel, each by a tween of its own; the other targets are
// left alone. One of the two panels is enough, and then its tween alone decides the end.
class ScaleTransition final : public ScriptedTransition {
public:
    using ScriptedTransition::ScriptedTransition;

private:
    void DoTransition(AnimationTargets& animationTargets) override {
        const AnimationTargets::Panel back = animationTargets.BackgroundTarget(),
                                      front = animationTargets.DefaultTarget();
        if (!back && !front)
            return NotifyOnDone();
        // On show the background is there early: with a time of 0.4 it is full after 0.1 seconds,
        // the front panel after 0.4. On hide both take the full 0.4.
        if (back)
            Scale(animationTargets, back, _shows ? _time * 0.25f : _time);
        if (front)
            Scale(animationTargets, front, _time);
    }
    void Scale(AnimationTargets& targets, const AnimationTargets::Panel& panel, float seconds) {
        // A hide starts from the present scale, so one that follows a show broken off at 0.6
        // shrinks from 0.6 and does not jump to 1 first. Reading x is enough, as the tween writes
        // the same factor to all axes.
        const float from = _shows ? 0.0f : panel->GetTransform().LocalScale().x, to = _shows ? 1.0f : 0.0f;
        Run(targets, seconds, [panel, from, to](float t) {
            if (panel)
                panel->GetTransform().SetLocalScale(Engine::One * Engine::LerpUnclamped(from, to, t));
        });
    }
};

// Slides the targets that carry a NormalizedPositionPropagator; those without one stay where they
// are. Show and hide use the same side, so a slice leaves where it came from.
class SlideTransition final : public ScriptedTransition {
public:
    SlideTransition(bool shows, float seconds, SlideDirection fromDirection)
        : ScriptedTransition(shows, seconds), _direction(fromDirection) {}

private:
    // The position off the screen, in the propagator's normalized units.
    Vec2 Way() const {
        switch (_direction) {
            case SlideDirection::Left:
                return {-1.0f, 0.0f};
            case SlideDirection::Right:
                return {1.0f, 0.0f};
            case SlideDirection::Up:
                return {0.0f, 1.0f};
            case SlideDirection::Down:
                return {0.0f, -1.0f};
        }
        // Reached only if the stored value is none of the four directions.
        UiLog().Warning("SlideTransition did not get a direction, using left as a fallback.");
        return {-1.0f, 0.0f};
    }
    void DoTransition(AnimationTargets& animationTargets) override {
        struct Sliding {
            Engine::Ref<NormalizedPositionPropagator> propagator;
            Vec2 from;
        };
        // A show runs from the side to rest, a hide from wherever the panel is to the side. With
        // Right, a show starts at {1, 0} and at t = 0.25 stands at {0.75, 0}; a hide from rest is
        // at {0.25, 0} by then.
        const Vec2 way = Way(), to = _shows ? Vec2{} : way;
        std::vector<Sliding> all;
        for (const auto& target : animationTargets.AllTargets())
            if (const auto propagator = target ? target->Object().Find<NormalizedPositionPropagator>()
                                               : Engine::Ref<NormalizedPositionPropagator>())
                all.push_back({propagator, _shows ? way : propagator->Position()});
        if (all.empty())
            return NotifyOnDone();
        // One tween for all of them, so that none is still on its way when the end is reported.
        Run(animationTargets, _time, [all, to](float t) {
            // Works on its own copy of the list, since the local one is gone when DoTransition
            // returns. A propagator may vanish during the slide, so each is checked at every step.
            for (const Sliding& each : all)
                if (each.propagator)
                    each.propagator->SetPosition(Engine::LerpUnclamped(each.from, to, t));
        });
    }
    const SlideDirection _direction;
};

// Sets a trigger on each usable animator and then waits for the clips. The entries left in
// _animators are the ones still awaited, so Initialize has to fill the list before the start.
class AnimatorTransition final : public Transition {
public:
    AnimatorTransition(bool shows, std::string trigger) : _shows(shows), _parsedInTrigger(std::move(trigger)) {}

    void Initialize(Engine::Ref<AnimationTargets> animationTargets) override {
        Transition::Initialize(animationTargets);
        // Nothing to collect; StartTransition warns about the missing targets and reports the end.
        if (!animationTargets)
            return;
        for (const auto& target : animationTargets->AllTargets()) {
            const auto animator = target ? target->Object().Find<Engine::Animator>() : Engine::Ref<Engine::Animator>();
            const auto events =
                target ? target->Object().Find<AnimationTargetEvents>() : Engine::Ref<AnimationTargetEvents>();
            // A target that lacks the animator or the events gets no entry, as its end could never
            // be heard. If none qualifies, the list stays empty and DoTransition reports at once.
            if (!animator) {
                UiLog().Warning(
                    "Unable to find Animatior component, panels using animations for transitioning should have an "
                    "Animator component! No animation will be played.");
            } else if (!events) {
                UiLog().Warning(
                    "Unable to find PanelAnimationEvents, panels using animations for transitioning should have a "
                    "PanelAnimationEvents component!  No animation will be played.");
            } else {
                // HandleDone switches the animator off after its clip, so the next transition has
                // to switch it on again.
                animator->SetEnabled(true);
                // Listens only for its own direction: a show is not ended by the clip of a hide.
                auto& done = _shows ? events->OnAnimateInDone : events->OnAnimateOutDone;
                _animators.push_back({animator, TriggerOf(*animator),
                                      done.Subscribe({events.Get(), [this, animator] { HandleDone(animator); }})});
            }
        }
    }

private:
    struct AnimatorAndEventPair {
        Engine::Ref<Engine::Animator> animator;
        int triggerHash;
        // Kept in the entry, so that it goes when the entry is erased or the transition ends.
        Engine::Subscription onDone;
    };

    // Finds the trigger by comparing hashes, which is also the form SetTrigger takes. If no
    // parameter matches, it warns and gives the instant trigger of the same direction, so that the
    // panel still changes state.
    int TriggerOf(const Engine::Animator& animator) const {
        const int hash = Engine::AnimatorHash(_parsedInTrigger);
        for (const Engine::AnimatorParameter& parameter : animator.Parameters())
            if (Engine::AnimatorHash(parameter.name) == hash)
                return hash;
        UiLog().WarningFormat(
            "AnimatorTransition was unable to match the parsed in trigger {0} to a parameter in the related animator. "
            "Will transition instant as fallback.",
            _parsedInTrigger);
        return Engine::AnimatorHash(_shows ? "InstantInTrigger" : "InstantOutTrigger");
    }
    void DoTransition(AnimationTargets&) override {
        if (_animators.empty())
            return NotifyOnDone();
        // Goes by index and asks for the size each round, because HandleDone erases from this list
        // and an iterator would not survive that.
        for (std::size_t i = 0; i < _animators.size(); ++i)
            if (_animators[i].animator)
                _animators[i].animator->SetTrigger(_animators[i].triggerHash);
    }
    void HandleDone(const Engine::Ref<Engine::Animator>& animator) {
        // The callback holds only a bare this, and the listeners of OnDone may drop the
        // transition, so it is kept alive until the method returns.
        const auto self = shared_from_this();
        const auto own = std::ranges::find(_animators, animator, &AnimatorAndEventPair::animator);
        // A clip that reports twice finds no entry the second time, so the end is not reported
        // again.
        if (own == _animators.end())
            return;
        _animators.erase(own);
        if (animator)
            animator->SetEnabled(false);
        // With three animators, the third report empties the list and ends the transition.
        if (_animators.empty())
            NotifyOnDone();
    }

    const bool _shows;
    const std::string _parsedInTrigger;
    std::vector<AnimatorAndEventPair> _animators;
};

// Without a trigger asset the name is empty, and TriggerOf looks it up like any other.
std::string NameOf(const Engine::Ref<AnimatorTransitionTrigger>& trigger) { return trigger ? trigger->Trigger() : ""; }

}  // namespace

using Made = std::shared_ptr<Transition>;

Made MakeInstantShowTransition() { return std::make_shared<InstantTransition>(true); }
Made MakeInstantHideTransition() { return std::make_shared<InstantTransition>(false); }
Made InstantTransitionConfig::GetShowTransition() const { return MakeInstantShowTransition(); }
Made InstantTransitionConfig::GetHideTransition() const { return MakeInstantHideTransition(); }
// A new object each time, since the count and the tweens inside belong to a single run.
Made ScaleTransitionConfig::GetShowTransition() const { return std::make_shared<ScaleTransition>(true, _time); }
Made ScaleTransitionConfig::GetHideTransition() const { return std::make_shared<ScaleTransition>(false, _time); }
Made SlideTransitionConfig::GetShowTransition() const {
    return std::make_shared<SlideTransition>(true, _time, _slideDirection);
}
Made SlideTransitionConfig::GetHideTransition() const {
    return std::make_shared<SlideTransition>(false, _time, _slideDirection);
}
Made AnimatorTransitionConfig::GetShowTransition() const {
    return std::make_shared<AnimatorTransition>(true, NameOf(_inTrigger));
}
Made AnimatorTransitionConfig::GetHideTransition() const {
    return std::make_shared<AnimatorTransition>(false, NameOf(_outTrigger));
}

// Each description names its direct base and adds only its own fields. A slide config thus gets
// _offset from TransitionConfig, _time from ScriptedTransitionConfig and _slideDirection from
// itself.
static void Describe(Engine::TypeBuilder<InstantTransitionConfig>& type) { type.Base<TransitionConfig>(); }
void Describe(Engine::TypeBuilder<ScriptedTransitionConfig>& type) {
    type.Base<TransitionConfig>().Field<&ScriptedTransitionConfig::_time>();
}
static void Describe(Engine::TypeBuilder<ScaleTransitionConfig>& type) { type.Base<ScriptedTransitionConfig>(); }
void Describe(Engine::TypeBuilder<SlideTransitionConfig>& type) {
    type.Base<ScriptedTransitionConfig>().Field<&SlideTransitionConfig::_slideDirection>();
}
void Describe(Engine::TypeBuilder<AnimatorTransitionTrigger>& type) {
    type.Base<Engine::DataObject>().Field<&AnimatorTransitionTrigger::_trigger>();
}
void Describe(Engine::TypeBuilder<AnimatorTransitionConfig>& type) {
    type.Base<TransitionConfig>()
        .Field<&AnimatorTransitionConfig::_inTrigger>()
        .Field<&AnimatorTransitionConfig::_outTrigger>();
}
static const Engine::Described<InstantTransitionConfig> instantTransitionConfigDescription;
static const Engine::Described<ScriptedTransitionConfig> scriptedTransitionConfigDescription;
static const Engine::Described<ScaleTransitionConfig> scaleTransitionConfigDescription;
static const Engine::Described<SlideTransitionConfig> slideTransitionConfigDescription;
static const Engine::Described<AnimatorTransitionTrigger> animatorTransitionTriggerDescription;
static const Engine::Described<AnimatorTransitionConfig> animatorTransitionConfigDescription;

}  // namespace QARVO::Dunrail

/*
 * Moves the engine's time scale from its present value to a target over real time, then reports
 * back once. StartScaling fills the one shared easing, Update advances it with unscaled time, and
 * Reset drops it. BulletTimeInitiator is a component that starts such an easing from values set in
 * content.
 */
#include "Meta/Run/TimeScaleController.h"

#include "App/AppManagers.h"
#include "Engine/Math.h"
#include "Engine/PerWorld.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Meta/Run/CoreRunnerManager.h"

namespace QARVO::Dunrail::Meta::CoreRunner {

namespace {
struct Easing {
    float target = 1.0f;
    float initial = 1.0f;
    float remaining = 0.0f;  // real seconds
    float total = 0.0f;
    bool isRunning = false;
    TimeScaleController::Callback callback;
    std::optional<Engine::Curve> curve;
};
// The controller itself has no fields; whatever it remembers between calls lies here.
Engine::PerWorld<Easing> easing;
}  // namespace

void TimeScaleController::StartScaling(float target, float duration, Callback callback,
                                       std::optional<Engine::Curve> animationCurve) {
    *easing = {target, Engine::Time::Scale(), duration, duration, true, std::move(callback), std::move(animationCurve)};
}

void TimeScaleController::Update(float unscaledDeltaTime) {
    if (!easing->isRunning)
        return;
    // Counted in unscaled time, as scaled time would stretch the easing by the very slowdown it
    // causes.
    easing->remaining -= unscaledDeltaTime;
    // Tested before the division below, so a duration of zero ends on the first update without
    // dividing by it.
    const bool isOver = !(easing->remaining > 0.0f);
    // With a total of 2 seconds and 0.5 left, t is 0.75. The last update uses exactly 1, however
    // far the frame overshot.
    const float t = isOver ? 1.0f : Engine::Clamp01(1.0f - easing->remaining / easing->total);
    Engine::Time::SetScale(easing->curve ? easing->curve->Evaluate(t)
                                         : Engine::LerpUnclamped(easing->initial, easing->target, t));
    if (!isOver)
        return;
    easing->isRunning = false;
    // The callback may start the next easing, so this one is put away first.
    if (const auto callback = std::exchange(easing->callback, nullptr))
        callback();
}

void TimeScaleController::Reset() {
    *easing = {};
    // A pending callback was dropped with the easing and is not called.
    Engine::Time::SetScale(1.0f);
}

void BulletTimeInitiator::StartBulletTime() {
    AppManagers::CoreRunner().TimeScaleController().StartScaling(
        _timeScaleTarget, _duration,
        [self = Engine::Ref(this)] {
            if (self)
                self->_callback.Raise();
        },
        _curve.On ? std::optional(_curve.Value) : std::nullopt);
}

void Describe(Engine::TypeBuilder<BulletTimeInitiator>& type) {
    type.Base<Engine::Component>()
        .Field<&BulletTimeInitiator::_curve>()
        .Field<&BulletTimeInitiator::_timeScaleTarget>()
        .Field<&BulletTimeInitiator::_duration>()
        .Field<&BulletTimeInitiator::_callback>()
        .Operation("StartBulletTime", &BulletTimeInitiator::StartBulletTime);
}
static const Engine::Described<BulletTimeInitiator> bulletTimeInitiator;

}  // namespace QARVO::Dunrail::Meta::CoreRunner

#pragma once

#include "Engine/Component.h"
#include "Engine/Curve.h"
#include "Engine/Event.h"
#include "Foundation/Variables/ToggleValue.h"

#include <functional>
#include <optional>

namespace QARVO::Dunrail::Meta::CoreRunner {

/// Slows the whole game down and brings it back. One easing at a time, for the whole process; it moves only
/// while a run is going on and not paused.
class TimeScaleController {
public:
    using Callback = std::function<void()>;

    /// With a curve, the curve alone gives the time scale, read from 0 to 1. An easing that is replaced never
    /// calls back.
    void StartScaling(float target, float duration, Callback callback = {},
                      std::optional<Engine::Curve> animationCurve = {});
    void Update(float unscaledDeltaTime);
    void Reset();  // normal speed, at once
};

/// Lets content start bullet time from a scene or animation event. Nothing uses it yet: lessons ask the
/// TimeScaleController.
class BulletTimeInitiator final : public Engine::Component {
public:
    void StartBulletTime();

private:
    friend void Describe(Engine::TypeBuilder<BulletTimeInitiator>& type);

    // Set in content.
    Common::ToggleAnimationCurve _curve;  // time scale over the easing, from 0 to 1
    float _timeScaleTarget = 1.0f;        // without a curve
    float _duration = 0.0f;               // real seconds
    Engine::Event<> _callback;
};

}  // namespace QARVO::Dunrail::Meta::CoreRunner

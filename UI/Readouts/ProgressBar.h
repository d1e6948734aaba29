#pragma once

#include "Engine/Curve.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "UI/Readouts/Progress.h"

namespace Engine {
class Image;
class RectMask;
}  // namespace Engine

namespace QARVO::Dunrail {

enum class ProgressBarGrowDirection { Right, Left, Up, Down };

/// Fills up smoothly: the farther the new value, the longer it takes.
///
/// It fills an image, or shows more and more of one through a mask. A bar with a mask is as long as when it
/// was initialised.
class ProgressBar final : public Progress {
public:
    Engine::Event<> OnBeginAnimating;
    Engine::Event<> OnDoneAnimating;
    ProgressBarGrowDirection Direction = ProgressBarGrowDirection::Right;

    float DisplayedValue() const { return _currentValue; }  // 0 to 1
    void ForceAnimationTime(float time);                    // of the next movement only; not while one runs

    void Initialize() override;
    void UpdateVisualsImmediate() override;
    void UpdateVisualsAnimated() override;

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<ProgressBar>& type);
    void Redraw();

    // Set in content.
    Engine::Ref<Engine::Image> _fillImage;
    Engine::Ref<Engine::RectMask> _rectMask;  // may be none
    float _updateEntireBarTime = 0.5f;        // seconds from one end to the other
    float _updateBarMinimumTime = 0.0f;
    Engine::Curve _updateBarCurve;  // without keys: evenly

    double _updateBarStartTime = -1.0;
    double _updateBarEndTime = -1.0;
    float _updateFillStartAmount = -1.0f;
    bool _isUpdatingVisuals = false;
    float _forcedAnimationTime = -1.0f;
    Engine::Vec2 _maxSize;  // of the full bar
    float _currentValue = 0.0f;
};

}  // namespace QARVO::Dunrail

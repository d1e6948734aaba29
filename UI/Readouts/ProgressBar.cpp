/*
 * Turns a progress value into a visible fill, either at once or spread over time. An animated
 * update notes the share shown now and a start and end time. OnUpdate then moves _currentValue
 * from there to the target frame by frame and raises OnDoneAnimating at the end. Both ways finish
 * in Redraw, which sets the image's fill amount or, with a mask, pads away the part not yet
 * reached. Initialize has to run before a masked bar is drawn, because it measures the full size.
 */
#include "UI/Readouts/ProgressBar.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/RectMask.h"
#include "Engine/Ui/Sprite.h"
#include "UI/Log.h"

namespace QARVO::Dunrail {

void ProgressBar::Initialize() {
    if (std::exchange(_isInitialized, true))
        return;
    const auto& log = UiLog();
    if (!_fillImage)
        log.Error("No object with an Image component has been referenced for the feedback of the progress bar \"" +
                  Name() + "\". This must be addressed.");
    else if (!_fillImage->GetSprite())
        log.Error("No Source Image has been assigned for this progressBar's fill Image. This must be addressed.");
    if (IsWholeNumbers())
        log.Warning("The IsWholeNumbers check is obsolete.");
    // Measured before the first drawing, since the mask's padding is a share of this size.
    if (_fillImage)
        _maxSize = _fillImage->OwnRect().Size();
    UpdateVisualsImmediate();
}

void ProgressBar::ForceAnimationTime(float time) {
    if (time >= 0.0f && !_isUpdatingVisuals)
        _forcedAnimationTime = time;
}

void ProgressBar::UpdateVisualsImmediate() {
    // A running movement is cut short here but still reports its end. The flag falls first, so a
    // listener that asks for another immediate update doesn't raise the event again.
    if (std::exchange(_isUpdatingVisuals, false))
        OnDoneAnimating.Raise();
    _currentValue = ValueNormalized();
    Redraw();
}
void ProgressBar::UpdateVisualsAnimated() {
    // With 0.5 s for the entire bar, going from 0.2 to 0.8 takes 0.3 s. A forced time replaces
    // this, but the minimum time below applies to it as well.
    const float duration = _forcedAnimationTime >= 0.0f
                               ? _forcedAnimationTime
                               : std::abs(ValueNormalized() - _currentValue) * _updateEntireBarTime;
    _updateBarStartTime = Engine::Time::Now();
    _updateBarEndTime = _updateBarStartTime + std::max(duration, _updateBarMinimumTime);
    // Starts from what is shown, not from the last target, so a new value in mid-movement causes
    // no jump.
    _updateFillStartAmount = _currentValue;
    _isUpdatingVisuals = true;
    OnBeginAnimating.Raise();
}

void ProgressBar::OnUpdate() {
    if (!_isUpdatingVisuals)
        return;
    // Checked before the division below: when start and end are the same moment, the movement ends
    // here and nothing is divided by 0.
    if (Engine::Time::Now() >= _updateBarEndTime) {
        _currentValue = ValueNormalized();
        Redraw();
        _isUpdatingVisuals = false;
        // Reset before the event, so that a listener can force a time for the movement it starts
        // next.
        _forcedAnimationTime = -1.0f;
        OnDoneAnimating.Raise();
        return;
    }
    float way = Engine::Time::Since(_updateBarStartTime) / static_cast<float>(_updateBarEndTime - _updateBarStartTime);
    // The way from 0 to 1 is stretched over the curve's own times: with keys from 0 to 2 s, half
    // the way reads the curve at 1 s. The result is clamped, so a curve can't overshoot the
    // target.
    if (const auto& keys = _updateBarCurve.Keys(); !keys.empty())
        way = Engine::Clamp01(_updateBarCurve.Evaluate(std::lerp(keys.front().time, keys.back().time, way)));
    // The target is read anew each frame: a value changed meanwhile bends the movement but leaves
    // its end time.
    _currentValue = std::lerp(_updateFillStartAmount, ValueNormalized(), way);
    Redraw();
}

void ProgressBar::Redraw() {
    if (!_fillImage)
        return;
    if (!_rectMask)
        return _fillImage->SetFillAmount(_currentValue);
    // A full width of 200 at 0.25 hides 150. Only the side named by Direction is padded; without a
    // mask, Direction has no effect.
    const Engine::Vec2 hidden = _maxSize * (1.0f - _currentValue);
    using enum ProgressBarGrowDirection;
    _rectMask->SetPadding({Direction == Left ? hidden.x : 0.0f, Direction == Down ? hidden.y : 0.0f,
                           Direction == Right ? hidden.x : 0.0f, Direction == Up ? hidden.y : 0.0f});
}

void Describe(Engine::TypeBuilder<ProgressBar>& type) {
    type.Base<Progress>()
        .Field<&ProgressBar::OnBeginAnimating>()
        .Field<&ProgressBar::OnDoneAnimating>()
        .Field<&ProgressBar::Direction>()
        .Field<&ProgressBar::_fillImage>()
        .Field<&ProgressBar::_rectMask>(Engine::MayBeNone())
        .Field<&ProgressBar::_updateEntireBarTime>()
        .Field<&ProgressBar::_updateBarMinimumTime>()
        .Field<&ProgressBar::_updateBarCurve>();
}
static const Engine::Described<ProgressBar> progressBar;

}  // namespace QARVO::Dunrail

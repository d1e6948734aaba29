/*
 * Scrolls a list until a given element stands in the middle of its window, or as near to it as the
 * ends allow. ScrollAlong measures the contents and the element in the window's space and turns
 * their distance into a normalized position between 0 and 1. It then either jumps there or returns
 * a tween, whose time GetScrollTime can derive from the way to go. The direct calls for one axis
 * share this path, and DOScroll skips the measuring.
 */
#include "UI/Lists/ScrollListSnapping.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/ScrollView.h"
#include "UI/Looks/UIExtensions.h"

namespace QARVO::Dunrail {

using Engine::Axis;
using Engine::RectTransform;
using Engine::Tween;
using Engine::Vec2;

static float Along(Axis axis, Vec2 v) { return axis == Axis::Horizontal ? v.x : v.y; }

const RectTransform& ScrollListSnapping::View() {
    // A window set in content wins; otherwise that of the scroll view is taken at the first call
    // and kept.
    if (!_viewPort)
        _viewPort = _scrollRect->View();
    return *_viewPort;
}

std::optional<Tween> ScrollListSnapping::ScrollToElement(const RectTransform& element, float forceDuration,
                                                         const Easing& forcedCurve) {
    // The caller's curve comes first, then the one from content if it has keys. With neither, the
    // option stays empty and ScrollAlong uses a straight line.
    const Easing curve = forcedCurve || _scrollEase.Keys().empty() ? forcedCurve : Easing(_scrollEase);
    return _scrollDirection == ScrollDirection::Vertical ? ScrollToElementVertical(element, forceDuration, curve)
                                                         : ScrollToElementHorizontal(element, forceDuration, curve);
}
std::optional<Tween> ScrollListSnapping::ScrollToElementVertical(const RectTransform& element, float forceDuration,
                                                                 const Easing& easing) {
    return ScrollAlong(Axis::Vertical, element, forceDuration, easing);
}
std::optional<Tween> ScrollListSnapping::ScrollToElementHorizontal(const RectTransform& element, float forceDuration,
                                                                   const Easing& easing) {
    return ScrollAlong(Axis::Horizontal, element, forceDuration, easing);
}

std::optional<Tween> ScrollListSnapping::ScrollAlong(Axis axis, const RectTransform& element, float forceDuration,
                                                     const Easing& easing) {
    const Engine::Rect view = View().OwnRect();
    UIExtensions::GetLocalRectRelativeTo(*_scrollListContents, View(), _reusableCornersArray, _reusableElementRect);
    const float hidden = Along(axis, _reusableElementRect.Size()) - Along(axis, view.Size());
    // The contents fit into the window, so there is nothing to scroll. This also keeps the
    // division by `hidden` below from meeting zero.
    if (hidden <= 0.0f)
        return {};
    // Overwrites the rectangle of the contents, so `hidden` has to be worked out before.
    UIExtensions::GetLocalRectRelativeTo(element, View(), _reusableCornersArray, _reusableElementRect);
    const float distance = Along(axis, view.Center()) - Along(axis, _reusableElementRect.Center());
    const Vec2 now = _scrollRect->NormalizedPosition();
    // A window of 400 and contents of 1000 leave 600 hidden. An element whose centre is 150 below
    // the window's gives a distance of 150, a quarter of that, so a vertical position of 1 becomes
    // 0.75.
    const float wanted = Along(axis, now) - distance / hidden;
    if (_debug)
        Engine::LogInfo(Engine::Format("Scrolling to {0}", wanted));

    // Elements near an end can't reach the middle; the list then stops at that end.
    const float target = Engine::Clamp01(wanted);
    // Exactly 0 jumps and returns no tween, so an empty result doesn't mean that the list stood
    // still. A positive time is used as it is, a negative one leaves the choice to GetScrollTime.
    if (forceDuration == 0.0f) {
        _scrollRect->SetNormalizedPosition(axis == Axis::Horizontal ? Vec2{target, now.y} : Vec2{now.x, target});
        return {};
    }
    const float duration = forceDuration > 0.0f ? forceDuration : GetScrollTime(target, Along(axis, now));
    return TweenAlong(axis, target, duration,
                      {.curve = easing.value_or(Engine::Curve::Line(0.0f, 0.0f, _maxScrollTime, 1.0f))});
}

Tween ScrollListSnapping::DOScroll(float endValue, float duration, Engine::TweenOptions options) {
    // The end value is passed on as it is, without the clamping that ScrollAlong does.
    return TweenAlong(_scrollDirection == ScrollDirection::Vertical ? Axis::Vertical : Axis::Horizontal, endValue,
                      duration, std::move(options));
}
Tween ScrollListSnapping::TweenAlong(Axis axis, float endValue, float duration, Engine::TweenOptions options) {
    Engine::ScrollView& view = *_scrollRect;
    return Engine::TweenValue<float>(
        view, [&view, axis] { return Along(axis, view.NormalizedPosition()); },
        [&view, axis](float value) {
            // The other axis is read again at each step, so a movement along it during the tween
            // is kept.
            const Vec2 now = view.NormalizedPosition();
            view.SetNormalizedPosition(axis == Axis::Horizontal ? Vec2{value, now.y} : Vec2{now.x, value});
        },
        endValue, duration, std::move(options));
}

float ScrollListSnapping::GetScrollTime(float targetPos, float currentPos) const {
    // With a reference distance of 0.5, a way of 0.25 gives 0.5: between times of 0.2 and 0.6 that
    // makes 0.4. Ways longer than the reference take the maximum time.
    const float factor = Engine::Clamp01(std::abs(targetPos - currentPos) / _referenceScrollDistance);
    if (_debug)
        Engine::LogInfo(Engine::Format("Scroll time factor {0}", factor));
    return std::lerp(_minScrollTime, _maxScrollTime, factor);
}

void Describe(Engine::TypeBuilder<ScrollListSnapping>& type) {
    // _viewPort alone may be left out, since View() finds a substitute.
    type.Base<Engine::Component>()
        .Field<&ScrollListSnapping::_scrollListContents>()
        .Field<&ScrollListSnapping::_scrollRect>()
        .Field<&ScrollListSnapping::_scrollDirection>()
        .Field<&ScrollListSnapping::_minScrollTime>()
        .Field<&ScrollListSnapping::_maxScrollTime>()
        .Field<&ScrollListSnapping::_referenceScrollDistance>()
        .Field<&ScrollListSnapping::_scrollEase>()
        .Field<&ScrollListSnapping::_debug>()
        .Field<&ScrollListSnapping::_viewPort>(Engine::MayBeNone());
}
static const Engine::Described<ScrollListSnapping> scrollListSnapping;

}  // namespace QARVO::Dunrail

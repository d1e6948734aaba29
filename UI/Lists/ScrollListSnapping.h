#pragma once

#include "Engine/Component.h"
#include "Engine/Curve.h"
#include "Engine/Math.h"
#include "Engine/Tween.h"

#include <array>
#include <optional>

namespace Engine {
class RectTransform;
class ScrollView;
}  // namespace Engine

namespace QARVO::Dunrail {

enum class ScrollDirection { Vertical, Horizontal };

/// Scrolls a list until one of its rows stands in the middle. The farther it is, the longer it takes.
class ScrollListSnapping final : public Engine::Component {
public:
    using Easing = std::optional<Engine::Curve>;

    /// A duration of 0 jumps, a negative one follows from the distance. None after a jump, and where there is
    /// nothing to scroll.
    std::optional<Engine::Tween> ScrollToElement(const Engine::RectTransform& element, float forceDuration = -1.0f,
                                                 const Easing& forcedCurve = {});
    std::optional<Engine::Tween> ScrollToElementVertical(const Engine::RectTransform& element, float forceDuration,
                                                         const Easing& easing);
    std::optional<Engine::Tween> ScrollToElementHorizontal(const Engine::RectTransform& element, float forceDuration,
                                                           const Easing& easing);
    /// Of the normalized position.
    Engine::Tween DOScroll(float endValue, float duration, Engine::TweenOptions options = {});
    float GetScrollTime(float targetPos, float currentPos) const;

private:
    friend void Describe(Engine::TypeBuilder<ScrollListSnapping>& type);

    const Engine::RectTransform& View();
    std::optional<Engine::Tween> ScrollAlong(Engine::Axis axis, const Engine::RectTransform& element,
                                             float forceDuration, const Easing& easing);
    Engine::Tween TweenAlong(Engine::Axis axis, float endValue, float duration, Engine::TweenOptions options);

    // Set in content.
    Engine::Ref<Engine::RectTransform> _scrollListContents;
    Engine::Ref<Engine::ScrollView> _scrollRect;
    ScrollDirection _scrollDirection = ScrollDirection::Vertical;
    float _minScrollTime = 0.0f;                   // seconds
    float _maxScrollTime = 1.5f;                   // for the reference distance and beyond
    float _referenceScrollDistance = 0.5f;         // of the normalized position
    Engine::Curve _scrollEase;                     // without keys: none
    bool _debug = false;                           // writes what it does into the log
    Engine::Ref<Engine::RectTransform> _viewPort;  // none: that of the scroll view

    std::array<Engine::Vec3, 4> _reusableCornersArray;
    Engine::Rect _reusableElementRect;
};

}  // namespace QARVO::Dunrail

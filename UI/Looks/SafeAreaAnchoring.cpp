/*
 * Turns the safe area, which is in pixels, into anchors, which are fractions of the canvas. The
 * component looks up its rectangle and canvas once, sets the anchors, and does so again whenever
 * SafeAreaProvider reports a change. Both axes are worked out separately, each with its own type.
 */
#include "UI/Looks/SafeAreaAnchoring.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/RectTransform.h"
#include "UI/Looks/SafeAreaProvider.h"

namespace QARVO::Dunrail {

/// The two anchors of one axis.
static Engine::Vec2 AnchorsFor(SafeAreaAnchoringType type, float from, float to, float pixels) {
    if (type == SafeAreaAnchoringType::None)
        return {0.0f, 1.0f};
    const Engine::Vec2 anchors{from / pixels, to / pixels};
    if (type == SafeAreaAnchoringType::Anchor)
        return anchors;
    // With 2000 pixels and a free part from 120 to 1960, the anchors are 0.06 and 0.98. The insets
    // are 0.06 and 0.02, so the larger gives 0.06 and 0.94.
    const float inset = std::max(anchors.x, 1.0f - anchors.y);
    return {inset, 1.0f - inset};
}

void SafeAreaAnchoring::OnCreated() {
    _ownRect = GetTransform().Rectangle();
    _parentCanvas = Engine::CanvasAbove(GetTransform());
    // Needs both references from above, otherwise it returns without setting anything.
    UpdateAnchoring();
    SafeAreaProvider::OnSafeAreaChanged().Add({this, [this] { UpdateAnchoring(); }});
}

void SafeAreaAnchoring::UpdateAnchoring() {
    const Engine::Vec2 pixels = _parentCanvas ? _parentCanvas->PixelSize() : Engine::Vec2{};
    // This also keeps AnchorsFor from dividing by zero. The anchors stay as they were.
    if (!_ownRect || pixels.x <= 0.0f || pixels.y <= 0.0f)  // a window without a size is only hidden
        return;
    _lastSafeAreaRect = SafeAreaProvider::CurrentSafeArea();
    const auto& [min, max] = _lastSafeAreaRect;
    const Engine::Vec2 across = AnchorsFor(_horizontalAnchoring, min.x, max.x, pixels.x);
    const Engine::Vec2 up = AnchorsFor(_verticalAnchoring, min.y, max.y, pixels.y);
    // In across and up, x is the lower anchor and y the upper one of a single axis.
    _ownRect->SetAnchorMin({across.x, up.x});
    _ownRect->SetAnchorMax({across.y, up.y});
}

void Describe(Engine::TypeBuilder<SafeAreaAnchoring>& type) {
    type.Base<Engine::Component>()
        .Field<&SafeAreaAnchoring::_verticalAnchoring>()
        .Field<&SafeAreaAnchoring::_horizontalAnchoring>();
}
static const Engine::Described<SafeAreaAnchoring> described;

}  // namespace QARVO::Dunrail

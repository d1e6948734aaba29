/*
 * Works out the place and size of an object from its anchors, pivot, anchored position and size
 * delta. Nothing derived is kept: Size asks the parent for its own, and so on upwards until a
 * parent has no rectangle, which counts as size zero. Place adds the anchor point to the anchored
 * position, and SetPlace takes it off again. The other setters report through Changed, while
 * SetPlace only stores.
 */
#include "Engine/Ui/RectTransform.h"

#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Screen.h"
#include "Engine/Types.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Layout.h"

#include <array>

namespace Engine {

static const RectTransform* Above(const Transform& place) {
    return place.Parent() ? place.Parent()->Rectangle() : nullptr;
}

Vec2 RectTransform::ParentSize() const {
    const RectTransform* const above = Above(GetTransform());
    return above ? above->Size() : Vec2{};
}
Vec2 RectTransform::Anchor() const {
    const RectTransform* const above = Above(GetTransform());
    if (!above)
        return {};
    // Counted from the parent's pivot. In a parent of 200 by 100 with its pivot in the middle,
    // both anchors at (0, 1) give (-100, 50), the upper left corner. Where the anchors differ, the
    // own pivot picks the point between them.
    return Scaled(above->Size(), _anchorMin + Scaled(_anchorMax - _anchorMin, _pivot) - above->Pivot());
}

// With anchors from 0 to 1 in a parent 200 wide, a delta of -20 gives 180.
Vec2 RectTransform::Size() const { return _sizeDelta + Scaled(_anchorMax - _anchorMin, ParentSize()); }
Rect RectTransform::OwnRect() const {
    const Vec2 size = Size();
    // The pivot is the origin: 100 by 40 with a pivot of (0.5, 0) reaches from (-50, 0) to (50,
    // 40).
    return {Scaled(_pivot, size) * -1.0f, Scaled(Vec2{1.0f, 1.0f} - _pivot, size)};
}
Vec3 RectTransform::Place() const {
    const Vec2 anchor = Anchor();
    return _anchoredPosition + Vec3{anchor.x, anchor.y, 0.0f};
}
void RectTransform::SetPlace(Vec3 position) {
    const Vec2 anchor = Anchor();
    _anchoredPosition = position - Vec3{anchor.x, anchor.y, 0.0f};
}

Vec2 RectTransform::LowerOffset() const {
    return Vec2{_anchoredPosition.x, _anchoredPosition.y} - Scaled(_sizeDelta, _pivot);
}
Vec2 RectTransform::UpperOffset() const { return LowerOffset() + _sizeDelta; }
void RectTransform::SetLowerOffset(Vec2 offset) {
    // Read before the size delta changes, as it is worked out from that. With offsets of -50 and
    // 50 and the pivot in the middle, a new lower one of -30 gives a delta of 80 and a position of
    // 10, and the upper one stays 50.
    const Vec2 upper = UpperOffset();
    _sizeDelta = upper - offset;
    const Vec2 place = offset + Scaled(_sizeDelta, _pivot);
    _anchoredPosition = {place.x, place.y, _anchoredPosition.z};
    Changed();
}
void RectTransform::SetUpperOffset(Vec2 offset) {
    const Vec2 lower = LowerOffset();
    _sizeDelta = offset - lower;
    const Vec2 place = lower + Scaled(_sizeDelta, _pivot);
    _anchoredPosition = {place.x, place.y, _anchoredPosition.z};
    Changed();
}

void RectTransform::SetAnchorMin(Vec2 anchor) {
    _anchorMin = anchor;
    Changed();
}
void RectTransform::SetAnchorMax(Vec2 anchor) {
    _anchorMax = anchor;
    Changed();
}
void RectTransform::SetPivot(Vec2 pivot) {
    _pivot = pivot;
    Changed();
}
void RectTransform::SetAnchoredPosition(Vec3 position) {
    if (position == _anchoredPosition)
        return;
    _anchoredPosition = position;
    Changed();
}
void RectTransform::SetSizeDelta(Vec2 size) {
    if (size == _sizeDelta)
        return;
    _sizeDelta = size;
    Changed();
}
void RectTransform::SetSize(Axis axis, float size) {
    // The part that comes from the anchors is taken off: 150 wide, stretched over a parent of 200,
    // needs a delta of -50.
    const Vec2 stretched = Scaled(_anchorMax - _anchorMin, ParentSize());
    SetSizeDelta(axis == Axis::Horizontal ? Vec2{size - stretched.x, _sizeDelta.y}
                                          : Vec2{_sizeDelta.x, size - stretched.y});
}
void RectTransform::TreeChanged() {
    RedrawCanvasOf(GetTransform());
    MarkLayout(GetTransform());
}
void RectTransform::OnEnabled() { MarkLayout(GetTransform()); }
void RectTransform::OnDisabled() { MarkLayout(GetTransform()); }
void RectTransform::Changed() { GetTransform().PlaceChanged(); }

void RectTransform::WorldCorners(std::span<Vec3, 4> corners) const {
    const auto [min, max] = OwnRect();
    const Transform& place = GetTransform();
    corners[0] = place.ToWorld({min.x, min.y, 0.0f});
    corners[1] = place.ToWorld({min.x, max.y, 0.0f});
    corners[2] = place.ToWorld({max.x, max.y, 0.0f});
    corners[3] = place.ToWorld({max.x, min.y, 0.0f});
}
bool RectTransform::ContainsScreenPoint(Vec2 pixels, const Camera& camera) const {
    // Tested in its own space, so turning and scaling are taken into account.
    const Vec3 local = GetTransform().ToLocal(camera.ScreenToWorld(pixels.x, pixels.y, 1.0f));
    return OwnRect().Contains({local.x, local.y});
}
Rect RectTransform::PixelsFor(const Camera& camera) const {
    std::array<Vec3, 4> corners;
    WorldCorners(corners);
    const auto pixels = [&camera](Vec3 corner) {
        const Vec3 seen = camera.WorldToViewport(corner);
        return Scaled({seen.x, seen.y}, Screen::Size());
    };
    // Two opposite corners are enough for a rectangle that stands upright on the screen.
    return {pixels(corners[0]), pixels(corners[2])};
}

void Describe(TypeBuilder<RectTransform>& type) {
    type.Base<Component>()
        .Field("anchorMin", &RectTransform::_anchorMin)
        .Field("anchorMax", &RectTransform::_anchorMax)
        .Field("pivot", &RectTransform::_pivot)
        .Field("anchoredPosition", &RectTransform::_anchoredPosition)
        .Field("sizeDelta", &RectTransform::_sizeDelta);
}
static const Described<RectTransform> rectTransformDescription;

}  // namespace Engine

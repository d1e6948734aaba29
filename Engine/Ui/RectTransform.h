#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

#include <span>

namespace Engine {

class Camera;

/// Places its object, and gives it a size, by anchors in the rectangle of its parent.
///
/// Anchors are fractions of the parent's rectangle, the pivot is one of the own. Where both anchors are equal, the
/// size delta is the size; else it is added to what lies between them. Setters only store: place and size are worked
/// out when they are read, so they are right in the call that changed them, also on objects that were never shown.
class RectTransform final : public Component {
public:
    Vec2 AnchorMin() const { return _anchorMin; }
    Vec2 AnchorMax() const { return _anchorMax; }
    Vec2 Pivot() const { return _pivot; }
    Vec3 AnchoredPosition() const { return _anchoredPosition; }
    Vec2 SizeDelta() const { return _sizeDelta; }
    Vec2 LowerOffset() const;  // from the lower left anchor to the own lower left corner
    Vec2 UpperOffset() const;
    void SetAnchorMin(Vec2 anchor);
    void SetAnchorMax(Vec2 anchor);
    void SetPivot(Vec2 pivot);
    void SetAnchoredPosition(Vec3 position);
    void SetSizeDelta(Vec2 size);
    void SetLowerOffset(Vec2 offset);  // the other corner stays
    void SetUpperOffset(Vec2 offset);
    void SetSize(Axis axis, float size);  // keeps the anchors

    Vec2 Size() const;
    Rect OwnRect() const;                                 // in its own space
    void WorldCorners(std::span<Vec3, 4> corners) const;  // lower left, upper left, upper right, lower right
    bool ContainsScreenPoint(Vec2 pixels, const Camera& camera) const;
    Rect PixelsFor(const Camera& camera) const;  // that it takes on the screen

    /// In the space of the parent. Setting it rewrites the anchored position.
    Vec3 Place() const;
    void SetPlace(Vec3 position);

    void TreeChanged();  // before and after it gets another parent or place among its siblings

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(TypeBuilder<RectTransform>& type);

    void Changed();
    Vec2 ParentSize() const;
    Vec2 Anchor() const;  // from where the anchored position counts, in the space of the parent

    // Set in content.
    Vec2 _anchorMin{0.5f, 0.5f};
    Vec2 _anchorMax{0.5f, 0.5f};
    Vec2 _pivot{0.5f, 0.5f};
    Vec3 _anchoredPosition;
    Vec2 _sizeDelta{100.0f, 100.0f};
};

}  // namespace Engine

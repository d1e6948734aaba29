#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Ui/PointerHandlers.h"

#include <optional>

namespace Engine {

class Canvas;
class RectTransform;

/// Shows a part of something long, its content, which fingers and the wheel move.
///
/// The content never leaves the view. Switched off it rests, and can still be moved by code. Buttons inside
/// handle their own drags and pass them on to the view.
class ScrollView final : public Component, public BeginDragHandler, public DragHandler, public EndDragHandler {
public:
    /// Raised with the normalized position, once a frame in which that, the content's place or the view's
    /// size was new.
    Event<Vec2> ValueChanged;

    const Ref<RectTransform>& Content() const { return _content; }
    RectTransform& View() const;
    bool IsHorizontal() const { return _isHorizontal; }
    bool IsVertical() const { return _isVertical; }

    /// From 0 to 1: x counts from the left end, y from the lower one, so 1 is the top.
    Vec2 NormalizedPosition() const;
    void SetNormalizedPosition(Vec2 position);
    Vec2 Velocity() const { return _velocity; }           // units per second
    bool IsHeld() const { return _pointer.has_value(); }  // by a finger, which may have begun on a button inside

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

protected:
    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    friend void Describe(TypeBuilder<ScrollView>& type);
    struct Seen {
        Vec3 place;
        Vec2 position, size;
        friend bool operator==(const Seen&, const Seen&) = default;
    };

    Rect ContentInView() const;
    Vec2 InView(Vec2 pixels) const;
    void Move(Vec2 way);  // as far as the content's ends allow
    void FollowWheel();
    void Roll(float seconds);
    void TellChange();

    // Set in content.
    Ref<RectTransform> _content;
    Ref<RectTransform> _viewport;  // none: its own rectangle
    bool _isHorizontal = false;
    bool _isVertical = true;

    Vec2 _velocity;
    float _secondsAtEnd = 0.0f;
    std::optional<int> _pointer;  // that drags
    Vec2 _finger;                 // where it was last, in the view
    Vec2 _dragged;                // in this frame
    std::optional<Seen> _seen;    // when it was told last
};

}  // namespace Engine

#pragma once

#include "Engine/Math.h"

namespace Engine {

/// What a finger, or the mouse, does. Places are pixels from the lower left corner of the window.
struct PointerEvent {
    int pointer = 0;  // a finger's id; the mouse is finger 0
    Vec2 position;
    Vec2 pressPosition;
    Vec2 delta;  // since the last frame
};

// What components may hear of it. Enter and exit reach everybody from the touched graphic upwards; all others
// only the nearest object that handles them.

struct PointerEnterHandler {
    virtual void OnPointerEnter(const PointerEvent& event) = 0;

protected:
    ~PointerEnterHandler() = default;
};
struct PointerExitHandler {
    virtual void OnPointerExit(const PointerEvent& event) = 0;

protected:
    ~PointerExitHandler() = default;
};
struct PointerDownHandler {
    virtual void OnPointerDown(const PointerEvent& event) = 0;

protected:
    ~PointerDownHandler() = default;
};
/// Whoever heard a finger come down hears it go up, wherever it is by then.
struct PointerUpHandler {
    virtual void OnPointerUp(const PointerEvent& event) = 0;

protected:
    ~PointerUpHandler() = default;
};
struct PointerClickHandler {
    virtual void OnPointerClick(const PointerEvent& event) = 0;

protected:
    ~PointerClickHandler() = default;
};
struct BeginDragHandler {
    virtual void OnBeginDrag(const PointerEvent& event) = 0;

protected:
    ~BeginDragHandler() = default;
};
struct DragHandler {
    virtual void OnDrag(const PointerEvent& event) = 0;

protected:
    ~DragHandler() = default;
};
struct EndDragHandler {
    virtual void OnEndDrag(const PointerEvent& event) = 0;

protected:
    ~EndDragHandler() = default;
};

}  // namespace Engine

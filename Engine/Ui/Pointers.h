#pragma once

#include "Engine/FramePart.h"
#include "Engine/Ref.h"
#include "Engine/Ui/PointerHandlers.h"

#include <vector>

namespace Engine {

class Graphic;
class SceneObject;
class Transform;
struct Touch;

/// Brings fingers and the mouse to what lies under them, before any update of the frame.
///
/// Each finger is a pointer of its own. Touches that keys have made are none: they would press whatever
/// button lies in the middle.
class Pointers final : public FramePart {
public:
    // Of the finger that came down first.
    static bool WentDown();  // in this frame
    static bool WentUp();
    static Vec2 Position();  // also of the mouse that is only moved

    /// The topmost graphic there that takes touches; it hides all behind it.
    static Ref<Graphic> Under(Vec2 pixels);
    static bool CanMeet(const Transform& place);  // in its middle, where nothing else hides it
    static bool IsOverGraphic(int pointer);

    /// What moving fingers hold down is pressed no more, and hears no click: they meant something else. One that rests
    /// presses on.
    static void LetGo();

    void Run(Phase phase) override;

private:
    struct Pointer {
        PointerEvent event;
        Ref<Graphic> target;
        std::vector<Ref<SceneObject>> entered;  // the target's object and all above it
        // Who handles what of this press; none once he is gone.
        Ref<SceneObject> pressed, clicked, dragged;
        bool isDown = false;
        bool isDragging = false;
    };
    Pointer& Find(int id);
    void Follow(const Touch& touch);
    void Hover();

    static void MoveTo(Pointer& pointer, const Ref<Graphic>& target);
    static void Press(Pointer& pointer);
    static void Drag(Pointer& pointer);
    static void Release(Pointer& pointer, bool isCanceled);

    std::vector<Pointer> _pointers;
    bool _wentDown = false;
    bool _wentUp = false;
    Vec2 _position;
};

}  // namespace Engine

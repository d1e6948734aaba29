/*
 * Turns the touches and the mouse place of each frame into enter, exit, down, up, click and drag
 * calls on scene objects. Run takes the touches one by one through Follow, then lets Hover move
 * the unpressed mouse. Both ask Under for the topmost graphic and hand it to MoveTo, which tells
 * of enters and exits. Press picks the handlers from that target and stores them in the pointer,
 * so Drag and Release speak to the same objects wherever the finger has gone since.
 */
#include "Engine/Ui/Pointers.h"

#include "Engine/Input/Input.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Screen.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Engine/Ui/Graphic.h"
#include "Engine/Ui/RectMask.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/World.h"

namespace Engine {

static const RegisteredPart<Pointers> pointers;

namespace {

// Drag and LetGo both measure it from where the press began, and exactly this far still counts as
// resting.
constexpr float WayToDrag = 10.0f;  // pixels: a finger never rests quite still

// True if neither the node nor anything below it can be hit at this point. Components that are
// switched off hide nothing.
bool HidesBelow(const Transform& node, Vec2 pixels, const Camera& camera) {
    if (node.LocalScale().x == 0.0f || node.LocalScale().y == 0.0f)
        return true;  // each point would lie within it
    for (const auto& component : node.Object().Components()) {
        if (!component->IsOn())
            continue;
        if (const auto* group = As<CanvasGroup>(*component); group && group->Alpha() <= 0.0f)
            return true;
        if (const auto* mask = As<RectMask>(*component)) {
            // The mask gives its rectangle in the space of its node, so the point has to be
            // brought there first.
            const Vec3 local = node.ToLocal(camera.ScreenToWorld(pixels.x, pixels.y, 1.0f));
            if (!mask->Inside().Contains({local.x, local.y}))
                return true;
        }
    }
    return false;
}

/// Of the node and all below it: what is drawn last is asked first.
Graphic* TopmostIn(const Transform& node, Vec2 pixels, const Camera& camera) {
    const SceneObject& object = node.Object();
    if (!object.IsActiveInTree() || HidesBelow(node, pixels, camera))
        return nullptr;
    // Children are drawn over their parent and later ones over earlier ones, so the search runs
    // backwards and ends at the first hit. A child may be hit outside its parent's rectangle, as
    // long as no mask cuts it off.
    for (int i = node.ChildCount(); i-- > 0;)
        if (Graphic* const found = TopmostIn(node.Child(i), pixels, camera))
            return found;
    for (const auto& component : object.Components())
        if (Graphic* const graphic = As<Graphic>(*component); graphic && graphic->IsOn() && graphic->TakesHits())
            if (node.Rectangle() && node.Rectangle()->ContainsScreenPoint(pixels, camera))
                return graphic;
    return nullptr;
}

template <class Handler>
bool Handles(const SceneObject& object) {
    // A handler that is switched off doesn't count, so HandlerAbove goes on to the parent.
    return object.Search(Scope::Self, [](Component& each) { return each.IsOn() && As<Handler>(each); });
}
/// The nearest object from the target upwards that handles such events.
template <class Handler>
Ref<SceneObject> HandlerAbove(const Ref<Graphic>& target) {
    for (const Transform* node = target ? &target->GetTransform() : nullptr; node; node = node->Parent())
        if (Handles<Handler>(node->Object()))
            return node->Object();
    return {};
}
// Calls the method on each component of the object that is on and is such a handler. An exception
// is logged and ends there, so the other handlers still hear the event and the pointer's state is
// carried on.
template <class Handler>
void Tell(const Ref<SceneObject>& object, void (Handler::*what)(const PointerEvent&), const PointerEvent& event) {
    if (!object || !object->IsActiveInTree())
        return;
    for (const Ref<Component>& component : object->FindAll<Component>()) {  // one may destroy the next
        Handler* const handler = component && component->IsOn() ? As<Handler>(*component) : nullptr;
        if (!handler)
            continue;
        try {
            (handler->*what)(event);
        } catch (...) {
            LogFailure("a touch");
        }
    }
}

}  // namespace

bool Pointers::WentDown() { return World::Current().Part<Pointers>()._wentDown; }
bool Pointers::WentUp() { return World::Current().Part<Pointers>()._wentUp; }
Vec2 Pointers::Position() { return World::Current().Part<Pointers>()._position; }
// True only for a pointer that is pressed: a mouse that merely hovers over a graphic gives false.
bool Pointers::IsOverGraphic(int pointer) {
    const auto& all = World::Current().Part<Pointers>()._pointers;
    return std::ranges::any_of(
        all, [&](const Pointer& each) { return each.event.pointer == pointer && each.isDown && each.target; });
}

Ref<Graphic> Pointers::Under(Vec2 pixels) {
    std::vector<const Canvas*> seen;
    for (const Canvas* canvas : Canvas::Shown())
        if (canvas->ViewCamera() && canvas->ViewCamera()->IsOn())
            seen.push_back(canvas);
    // Sorted by rising camera depth and walked from the back, so the canvas with the highest depth
    // is asked first. Among equal depths the later one of Canvas::Shown() comes first.
    std::ranges::stable_sort(seen, {}, [](const Canvas* canvas) { return canvas->ViewCamera()->Depth(); });
    for (auto canvas = seen.rbegin(); canvas != seen.rend(); ++canvas)
        if (Graphic* const found = TopmostIn((*canvas)->GetTransform(), pixels, *(*canvas)->ViewCamera()))
            return found;
    return {};
}

bool Pointers::CanMeet(const Transform& place) {
    const auto pixels = PixelsOf(place);
    if (!pixels || !Rect{{}, Screen::Size()}.Contains(pixels->Center()))
        return false;
    const Ref<Graphic> met = Under(pixels->Center());
    return met && met->GetTransform().IsChildOf(place);
}

void Pointers::Run(Phase phase) {
    if (phase != Phase::Pointers)
        return;
    _wentDown = _wentUp = false;
    bool isFirst = true;
    for (const Touch& touch : Input::Touches()) {
        // Skipped before the first touch is chosen, so a real finger further down the list still
        // sets the flags and the position.
        if (touch.fingerId < 0)
            continue;
        if (std::exchange(isFirst, false)) {
            _wentDown = touch.phase == TouchPhase::Began;
            _wentUp = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
            _position = touch.position;
        }
        Follow(touch);
    }
    // Pointer 0 stays also when it is up, since the mouse shares it and Hover compares with what
    // it had entered.
    std::erase_if(_pointers, [](const Pointer& each) { return !each.isDown && each.event.pointer != 0; });
    Hover();
}

// Adds a pointer when the id is new. That may move the others in memory, so a reference from an
// earlier call must not be used after it.
Pointers::Pointer& Pointers::Find(int id) {
    const auto known = std::ranges::find(_pointers, id, [](const Pointer& each) { return each.event.pointer; });
    if (known != _pointers.end())
        return *known;
    _pointers.emplace_back().event.pointer = id;
    return _pointers.back();
}

void Pointers::Follow(const Touch& touch) {
    Pointer& pointer = Find(touch.fingerId);
    const bool begins = touch.phase == TouchPhase::Began, isCanceled = touch.phase == TouchPhase::Canceled;
    // A finger that comes down has not moved: without this its first delta would count from zero
    // or from the last place of the same id.
    if (begins)
        pointer.event.position = pointer.event.pressPosition = touch.position;
    pointer.event.delta = touch.position - pointer.event.position;
    pointer.event.position = touch.position;

    for (Ref<SceneObject>* handler : {&pointer.pressed, &pointer.clicked, &pointer.dragged})
        if (*handler && !(*handler)->IsActiveInTree())
            *handler = {};  // also when it is shown again before the finger goes up
    if (!begins)
        Drag(pointer);
    // Must come before Press, which looks for handlers from this target, and before Release, which
    // checks the click against it. A canceled finger is over nothing, so exits are told before the
    // up.
    MoveTo(pointer, isCanceled ? Ref<Graphic>() : Under(touch.position));
    if (begins)
        Press(pointer);
    if (isCanceled || touch.phase == TouchPhase::Ended)
        Release(pointer, isCanceled);
}

/// The mouse goes over things without pressing them.
void Pointers::Hover() {
    const std::optional<Vec2> mouse = Input::MousePlace();
    Pointer& pointer = Find(0);
    // While it is pressed, Follow moves it.
    if (pointer.isDown)
        return;
    if (mouse) {
        pointer.event.delta = *mouse - pointer.event.position;
        _position = pointer.event.position = *mouse;
    }
    MoveTo(pointer, mouse ? Under(*mouse) : Ref<Graphic>());
}

// Only the difference between the old and the new chain of parents is told. From label, button,
// panel to icon, panel, the label and the button hear an exit, then the icon an enter, and the
// panel nothing.
void Pointers::MoveTo(Pointer& pointer, const Ref<Graphic>& target) {
    pointer.target = target;
    std::vector<Ref<SceneObject>> now;
    for (const Transform* node = target ? &target->GetTransform() : nullptr; node; node = node->Parent())
        now.push_back(node->Object());
    if (now == pointer.entered)
        return;
    // Stored before anyone is told, so a handler that calls LetGo finds the new chain and not the
    // old one.
    const std::vector<Ref<SceneObject>> before = std::exchange(pointer.entered, now);
    for (const auto& object : before)
        if (std::ranges::find(now, object) == now.end())
            Tell(object, &PointerExitHandler::OnPointerExit, pointer.event);
    for (const auto& object : now)
        if (std::ranges::find(before, object) == before.end())
            Tell(object, &PointerEnterHandler::OnPointerEnter, pointer.event);
}

void Pointers::Press(Pointer& pointer) {
    pointer.isDown = true;
    // The three are looked for separately: a row may take the press while the list above it takes
    // the drag.
    pointer.pressed = HandlerAbove<PointerDownHandler>(pointer.target);
    pointer.clicked = HandlerAbove<PointerClickHandler>(pointer.target);
    pointer.dragged = HandlerAbove<DragHandler>(pointer.target);
    Tell(pointer.pressed, &PointerDownHandler::OnPointerDown, pointer.event);
}

void Pointers::Drag(Pointer& pointer) {
    const PointerEvent& event = pointer.event;
    // Pressed at (100, 100), a finger at (106, 108) has gone exactly 10 pixels and doesn't drag
    // yet; at (107, 108) it does. The begin and the first drag may come in the same frame.
    if (!pointer.isDragging && pointer.dragged && Length(event.position - event.pressPosition) > WayToDrag) {
        pointer.isDragging = true;
        if (pointer.dragged != pointer.pressed) {  // whoever scrolls a list means none of its rows
            // Emptied before the call, so Release won't tell of a second up. If one object handles
            // both press and drag, the press and the click stay.
            Tell(std::exchange(pointer.pressed, {}), &PointerUpHandler::OnPointerUp, event);
            pointer.clicked = {};
        }
        Tell(pointer.dragged, &BeginDragHandler::OnBeginDrag, event);
    }
    if (pointer.isDragging && event.delta != Vec2{})
        Tell(pointer.dragged, &DragHandler::OnDrag, event);
}

void Pointers::Release(Pointer& pointer, bool isCanceled) {
    const PointerEvent& event = pointer.event;
    Tell(std::exchange(pointer.pressed, {}), &PointerUpHandler::OnPointerUp, event);
    const Ref<SceneObject> clicked = std::exchange(pointer.clicked, {});
    // The click counts only if the finger goes up over the same click handler it went down on. It
    // may have left and come back in between.
    if (!isCanceled && clicked && HandlerAbove<PointerClickHandler>(pointer.target) == clicked)
        Tell(clicked, &PointerClickHandler::OnPointerClick, event);
    const Ref<SceneObject> dragged = std::exchange(pointer.dragged, {});
    if (std::exchange(pointer.isDragging, false))
        Tell(dragged, &EndDragHandler::OnEndDrag, event);
    pointer.isDown = false;
    // A lifted finger is over nothing any more, but a mouse still is, and Hover goes on from
    // there.
    if (pointer.event.pointer != 0 || !Input::MousePlace())
        MoveTo(pointer, {});
}

void Pointers::LetGo() {
    for (Pointer& pointer : World::Current().Part<Pointers>()._pointers) {
        if (Length(pointer.event.position - pointer.event.pressPosition) <= WayToDrag)
            continue;  // this one presses while another steers
        // The exit is told before the up. The drag handler is kept, so a drag that has begun goes
        // on.
        MoveTo(pointer, {});
        pointer.clicked = {};
        Tell(std::exchange(pointer.pressed, {}), &PointerUpHandler::OnPointerUp, pointer.event);
    }
}

}  // namespace Engine

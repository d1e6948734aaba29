/*
 * Decides whether a press is a tap or a scroll of the list around the button. A press notes where
 * the list's content stands; dragging and letting go compare that with its present place, and only
 * a press that has moved little reaches Click and then Clicked. Drag events are handed on to the
 * list, so that it scrolls even when the finger starts on a button.
 */
#include "UI/Controls/Clickable.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Screen.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/ScrollView.h"

namespace QARVO::Dunrail {

using Engine::PointerEvent;

// A search that finds nothing is remembered too, so the parents are not walked again until the
// button has been disabled.
const Engine::Ref<Engine::ScrollView>& Clickable::ParentScrollRect() {
    if (!_parentScrollRect && !_didCheckForParentScrollRect) {
        _didCheckForParentScrollRect = _wasFound = true;
        _parentScrollRect = Object().Find<Engine::ScrollView>(Engine::Scope::Parents);
    }
    return _parentScrollRect;
}
void Clickable::SetParentScrollRect(Engine::Ref<Engine::ScrollView> scrollRect) {
    _parentScrollRect = std::move(scrollRect);
    _didCheckForParentScrollRect = true;
    // Marks the list as given, so OnDisabled keeps it; one found among the parents is dropped
    // there.
    _wasFound = false;
}

void Clickable::Click() {
    if (Glance::AtView().TakesPress() && _glance.TakesPress())
        Clicked();
}

void Clickable::OnDisabled() {
    if (std::exchange(_wasFound, false)) {
        _parentScrollRect = {};
        _didCheckForParentScrollRect = false;
    }
    // A press cut short by disabling must not still count when the button comes back.
    _pointerExited = _isPointerOnTop = _isPressed = _isDragging = _interactionChanged = false;
}

static Engine::Vec3 PlaceOfContent(const Engine::ScrollView& view) {
    return view.Content() ? view.Content()->GetTransform().LocalPosition() : Engine::Vec3();
}
// Without a list this is 0, which never passes the threshold. Content that went from y 100 to y
// 160 gives 60, more than 50, so the press is no tap.
float Clickable::DragDistance() {
    if (!ParentScrollRect())
        return 0.0f;
    _parentScrollRectContentEndPosition = PlaceOfContent(*_parentScrollRect);
    return Distance(_parentScrollRectContentStartPosition, _parentScrollRectContentEndPosition);
}

void Clickable::OnPointerDown(const PointerEvent&) {
    _stopsList = false;
    if (ParentScrollRect()) {
        _parentScrollRectContentStartPosition = PlaceOfContent(*_parentScrollRect);
        // While it rolls, another button lies under the finger than he has seen there.
        _stopsList = Length(_parentScrollRect->Velocity()) * Glance::Seconds > _interactionChangeThreshold;
    }
    _pointerExited = _interactionChanged = false;
    _isPressed = true;
    UpdateVisuals();
}
void Clickable::OnPointerEnter(const PointerEvent&) { _isPointerOnTop = true; }
void Clickable::OnPointerExit(const PointerEvent&) {
    if (_isDragging)
        _interactionChanged = true;
    _isPointerOnTop = false;
    // In a list, leaving the button ends the press for good, even if the finger returns. Without a
    // list it may come back and still click.
    if (ParentScrollRect()) {
        _pointerExited = true;
        _isPressed = false;
    }
    UpdateVisuals();
}

void Clickable::OnBeginDrag(const PointerEvent& event) {
    if (!ParentScrollRect())
        return;
    _isDragging = true;
    _parentScrollRect->OnBeginDrag(event);
}
void Clickable::OnEndDrag(const PointerEvent& event) {
    if (!ParentScrollRect())
        return;
    _isDragging = false;
    _parentScrollRect->OnEndDrag(event);
}
void Clickable::OnDrag(const PointerEvent& event) {
    if (!ParentScrollRect())
        return;
    _parentScrollRect->OnDrag(event);
    if (DragDistance() <= _interactionChangeThreshold || !_isPressed)
        return;
    // Cleared only while UpdateVisuals runs, so that the button is drawn as if untouched, then
    // restored.
    _isPointerOnTop = false;
    _isPressed = false;
    _interactionChanged = true;
    UpdateVisuals();
    _isPointerOnTop = true;
}

void Clickable::OnPointerUp(const PointerEvent& event) {
    // The press already ended in OnPointerExit, so there is neither a click nor another update.
    if (std::exchange(_pointerExited, false)) {
        _isPointerOnTop = _isPointerOnTop && _isDragging;
        return;
    }
    const float distance = DragDistance();
    _isPressed = false;
    // On a screen 2000 high this is 100. It also catches swipes over buttons without a list, where
    // the distance stays 0.
    const float swipe = 0.05f * Engine::Screen::Size().y;  // about as long as in a run
    if (_stopsList || distance > _interactionChangeThreshold || Length(event.position - event.pressPosition) > swipe) {
        _isPointerOnTop = false;
        _interactionChanged = true;
    } else if (_isPointerOnTop) {
        // _isPressed is already false here, so an update made by a listener does not draw the
        // button as pressed.
        Click();
    }
    UpdateVisuals();
    // Undoes the clearing above after a cancelled press, once the visuals have been updated.
    _isPointerOnTop = _isPointerOnTop || _interactionChanged;
}

void Describe(Engine::TypeBuilder<Clickable>& type) {
    type.Base<Engine::Component>().Field<&Clickable::_parentScrollRect>(Engine::MayBeNone());
}
static const Engine::Described<Clickable> clickableDescription;

}  // namespace QARVO::Dunrail

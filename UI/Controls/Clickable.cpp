#include "UI/Controls/Clickable.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/PerWorld.h"
#include "Engine/SceneObject.h"
#include "Engine/Screen.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/ScrollView.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Engine::PointerEvent;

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
    _wasFound = false;
}

struct LastPress {
    Engine::Vec2 place;
    Engine::Key key = Engine::Key::None;  // or a finger
    float time = 0.0f;                    // real seconds, as below
    float news = -1.0f;
    float newsAreSeen = -1.0f;

    bool HasSeenAll() const { return news < time || Engine::Time::RealTime() > newsAreSeen; }
};
static Engine::PerWorld<LastPress> lastPress;

void Clickable::TellOfNews(float secondsToSee) {
    lastPress->news = Engine::Time::RealTime();
    lastPress->newsAreSeen = std::max(lastPress->newsAreSeen, lastPress->news + secondsToSee);
}
void Clickable::TellOfTap(Engine::Vec2 place) {
    lastPress->place = place;
    lastPress->time = Engine::Time::RealTime();
}
/// A second press, or an impatient one, was meant for what was there before.
bool Clickable::IsMeant(Engine::Vec2 place) {
    const float fingertip = 0.05f * Engine::Screen::Size().y;  // pixels
    return lastPress->HasSeenAll() || Length(place - lastPress->place) > fingertip;
}
/// Enter and Escape answer whatever is there. A letter means one thing, so only its own second press is in doubt.
bool Clickable::IsMeant(Engine::Key key) {
    const bool isAnswer = key == Engine::Key::Enter || key == Engine::Key::Escape;
    return lastPress->HasSeenAll() || (!isAnswer && key != lastPress->key);
}
bool Clickable::TakesKey(Engine::Key key) {
    if (!IsMeant(key))
        return false;
    lastPress->key = key;
    lastPress->time = Engine::Time::RealTime();
    return true;
}

void Clickable::ClickAt(Engine::Vec2 place, Engine::Key by) {
    TellOfTap(place);
    lastPress->key = by;
    Clicked();
}

void Clickable::OnDisabled() {
    if (std::exchange(_wasFound, false)) {
        _parentScrollRect = {};
        _didCheckForParentScrollRect = false;
    }
    _pointerExited = _isPointerOnTop = _isPressed = _isDragging = _interactionChanged = false;
}

static Engine::Vec3 PlaceOfContent(const Engine::ScrollView& view) {
    return view.Content() ? view.Content()->GetTransform().LocalPosition() : Engine::Vec3();
}
float Clickable::DragDistance() {
    if (!ParentScrollRect())
        return 0.0f;
    _parentScrollRectContentEndPosition = PlaceOfContent(*_parentScrollRect);
    return Distance(_parentScrollRectContentStartPosition, _parentScrollRectContentEndPosition);
}

void Clickable::OnPointerDown(const PointerEvent& event) {
    if (ParentScrollRect())
        _parentScrollRectContentStartPosition = PlaceOfContent(*_parentScrollRect);
    _pointerExited = _interactionChanged = false;
    _isPressed = _isMeant = IsMeant(event.position);
    if (!_isMeant)  // who goes on tapping as fast as before hasn't looked yet
        lastPress->newsAreSeen = std::max(lastPress->newsAreSeen, Engine::Time::RealTime() + 0.15f);
    UpdateVisuals();
}
void Clickable::OnPointerEnter(const PointerEvent&) { _isPointerOnTop = true; }
void Clickable::OnPointerExit(const PointerEvent&) {
    if (_isDragging)
        _interactionChanged = true;
    _isPointerOnTop = false;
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
    _isPointerOnTop = false;
    _isPressed = false;
    _interactionChanged = true;
    UpdateVisuals();
    _isPointerOnTop = true;
}

void Clickable::OnPointerUp(const PointerEvent& event) {
    if (std::exchange(_pointerExited, false)) {
        _isPointerOnTop = _isPointerOnTop && _isDragging;
        return;
    }
    const float distance = DragDistance();
    _isPressed = false;
    if (distance > _interactionChangeThreshold) {
        _isPointerOnTop = false;
        _interactionChanged = true;
    } else if (_isPointerOnTop && _isMeant) {
        ClickAt(event.position);
    }
    UpdateVisuals();
    _isPointerOnTop = _isPointerOnTop || _interactionChanged;
}

void Describe(Engine::TypeBuilder<Clickable>& type) {
    type.Base<Engine::Component>().Field<&Clickable::_parentScrollRect>(Engine::MayBeNone());
}
static const Engine::Described<Clickable> clickableDescription;

}  // namespace QARVO::Dunrail

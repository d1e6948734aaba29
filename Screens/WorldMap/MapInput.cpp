/*
 * Gathers pointer events into a table of fingers and turns it once a frame into drag, pinch, swipe
 * and a list of what lies under the main finger. The pointer handlers only record positions and
 * raise the start and release events, while Update, driven by the slice, does the sums. Readers
 * such as MapInteraction poll the results, so these stay as they are from one Update to the next.
 * The camera used for picking comes from the navigation state when the slice prepares to show.
 */
#include "Screens/WorldMap/MapInput.h"

#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Queries.h"
#include "Engine/Platform/Device.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Screen.h"
#include "Engine/Types.h"
#include "Screens/WorldMap/MapCameraController.h"
#include "Screens/WorldMap/MapInteractable.h"
#include "Screens/WorldMap/WorldMapRecords.h"
#include "UI/Log.h"
#include "UI/Navigation/Slice.h"

#include <algorithm>
#include <array>

namespace QARVO::Dunrail {

using Engine::Vec2;

void MapInput::OnCreated() {
    _slice->OnInitialize.Add({this, [this] { _mapInteractables.clear(); }});
    _slice->OnPrepareShow.Add({this, &MapInput::TakeGlobe});
    _slice->OnUpdateSlice.Add({this, &MapInput::Update});
}
void MapInput::TakeGlobe() {
    // Without this state the earlier camera controller, or none, is kept. With none, Pick finds
    // nothing, but the finger sums still work.
    if (const auto state = _slice->NavigationContext()->TryGet<WorldMapStateInfo>())
        _mapCameraController = state->GlobeController->CameraController();
}

float MapInput::DPI() {
    // Values of 1 or less count as unknown and become 96, which also keeps Update from dividing by
    // zero.
    const int reported = Engine::Device::Current().dotsPerInch;
    return reported <= 1 ? 96.0f : static_cast<float>(reported);
}

// Fingers

void MapInput::OnPointerDown(const Engine::PointerEvent& event) {
    // A second press of a finger that is already down must not reset where its drag began.
    if (_touches.Contains(event.pointer))
        return;
    // Only the first finger starts a gesture. Later ones leave the swipe and the main finger
    // alone.
    if (_touches.IsEmpty()) {
        _hasTouchInput = true;
        _swipeInput = GestureInputType::None;
        _mainTouch = event.pointer;
        OnTouchInputStarted.Raise();
    }
    // All three positions start out equal, so the first Update sees no movement unless a drag
    // event came in between. Listeners of OnTouchInputStarted run before this entry exists.
    _touches.Set(event.pointer, {event.position, event.position, event.position});
}
void MapInput::OnDrag(const Engine::PointerEvent& event) {
    if (TouchData* const touch = _touches.Find(event.pointer)) {
        touch->CurrentPosition = event.position;
        touch->Moved = true;
    }
}
void MapInput::OnPointerUp(const Engine::PointerEvent& event) {
    _touches.Remove(event.pointer);
    if (_touches.IsEmpty()) {
        _hasTouchInput = false;
        // Listeners still read Drag() and MapInteractables() as the last Update left them. The
        // next Update sets the drag to zero.
        OnRelease.Raise();
    }
}

// Each frame

void MapInput::Update() {
    // These are worked out anew in each frame. The swipe is left out, so it can still be read
    // after the release, until the next first finger comes down.
    _hasTouchInput = _hasPinchInput = false;
    _frameDelta = _drag = {};
    _pinchDistanceDelta = 0.0f;
    // This must come before the lookups below: it drops lifted fingers, so an id that is still set
    // is sure to be in the table.
    ChooseTouches();
    if (!_mainTouch)
        return;

    const TouchData& main = *_touches.Find(*_mainTouch);
    _hasTouchInput = true;
    // Dividing by the density makes a movement count the same on different screens: 48 pixels at
    // 96 dots per inch give 0.5.
    _frameDelta = (main.CurrentPosition - main.PreviousFramePosition) * (1.0f / DPI());
    _drag = main.CurrentPosition - main.InitialPosition;
    if (main.Moved)
        _swipeInput = Swipe();
    if (_secondTouch) {
        const TouchData& second = *_touches.Find(*_secondTouch);
        // Distance before minus distance now: fingers that were 200 pixels apart and are now 180
        // give 20.
        _pinchDistanceDelta = Length(main.PreviousFramePosition - second.PreviousFramePosition) -
                              Length(main.CurrentPosition - second.CurrentPosition);
        _hasPinchInput = _pinchDistanceDelta != 0.0f;
    }
    // Only after both deltas are taken, or they would be zero. Fingers beyond the second are
    // brought up to date too, so one that takes over later doesn't begin with a jump.
    for (auto& [id, touch] : _touches)
        touch.PreviousFramePosition = touch.CurrentPosition;
    Pick();
}

/// When the dragging finger is lifted, another one goes on in its place.
void MapInput::ChooseTouches() {
    for (std::optional<int>* const touch : {&_mainTouch, &_secondTouch})
        if (*touch && !_touches.Contains(**touch))
            touch->reset();
    if (!_mainTouch) {
        // With no id to leave out, this may return the second finger. If fingers 1 and 2 are down
        // and 1 is lifted, 2 becomes the main one and must give up its other role, or it would
        // pinch against itself.
        _mainTouch = FirstTouchBut({});
        if (_mainTouch == _secondTouch)
            _secondTouch.reset();
    }
    if (!_secondTouch)
        _secondTouch = FirstTouchBut(_mainTouch);
}
std::optional<int> MapInput::FirstTouchBut(std::optional<int> other) const {
    for (const auto& [id, touch] : _touches)
        if (id != other)
            return id;
    return {};
}

/// What goes straight up or down counts as left, too.
GestureInputType MapInput::Swipe() const {
    if (Length(_drag) < _minSwipeDistance)
        return GestureInputType::None;
    return _drag.x > 0.0f ? GestureInputType::Right : GestureInputType::Left;
}

void MapInput::Pick() {
    // Cleared before the camera check, so that without a camera no old hits remain. Update doesn't
    // come here when no finger is down, so the list outlasts the release and a tap can use it.
    _mapInteractables.clear();
    const Engine::Ref<Engine::Camera> camera =
        _mapCameraController ? _mapCameraController->MapCamera() : Engine::Ref<Engine::Camera>();
    if (!camera)
        return;
    // Dividing by the screen's size gives fractions for the ray: x = 250 on a width of 1000 is
    // 0.25.
    const Vec2 place = _touches.Find(*_mainTouch)->CurrentPosition, size = Engine::Screen::Size();
    std::array<Engine::RayHit, 16> hits;
    // The track begins where the globe stands: only what this camera sees is meant.
    const int count =
        Engine::RayCast(camera->GetTransform().Position(), camera->ViewportRay(place.x / size.x, place.y / size.y),
                        InputRayLength, camera->Layers(), Engine::Triggers::Default, hits);
    // Only the first count entries were filled by the cast.
    for (const Engine::RayHit& hit : std::span(hits).first(count)) {
        const auto collider = hit.collider->Object().Find<MapInteractableCollider>();
        // Colliders without this component are passed over and don't block what lies behind them.
        // To stop a tap, a collider needs a MapClickCatcher as its interactable.
        if (!collider)
            continue;
        if (collider->ParentInteractable())
            _mapInteractables.push_back(collider->ParentInteractable());
        else
            UiLog().Error("Attempted interaction with this, but bo interactable has been assigned. (" +
                          collider->Name() + ")");
    }
}

void Describe(Engine::TypeBuilder<MapInput>& type) {
    type.Base<Engine::Component>().Field<&MapInput::_slice>().Field<&MapInput::_minSwipeDistance>();
}
static void Describe(Engine::TypeBuilder<MapInteractable>& type) { type.Base<Engine::Component>(); }
static void Describe(Engine::TypeBuilder<MapClickCatcher>& type) { type.Base<MapInteractable>(); }
void Describe(Engine::TypeBuilder<MapInteractableCollider>& type) {
    type.Base<Engine::Component>().Field<&MapInteractableCollider::_parentInteractable>();
}
static const Engine::Described<MapInput> mapInputDescription;
static const Engine::Described<MapInteractable> mapInteractableDescription;
static const Engine::Described<MapClickCatcher> mapClickCatcherDescription;
static const Engine::Described<MapInteractableCollider> mapInteractableColliderDescription;

}  // namespace QARVO::Dunrail

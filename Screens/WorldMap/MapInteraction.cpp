/*
 * Turns the finger data of MapInput into movements of the globe's camera and into taps. In each
 * frame Update does one of three things: zoom, turn with the finger, or swing on with the speed
 * that Turn stored. A release is handled apart from this, through an event that is subscribed only
 * while the slice is shown, and counts as a tap if the finger ended near its start.
 */
#include "Screens/WorldMap/MapInteraction.h"

#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Pointers.h"
#include "Engine/Ui/TextLabel.h"
#include "Screens/WorldMap/CityButton.h"
#include "Screens/WorldMap/MapCameraController.h"
#include "Screens/WorldMap/MapConfig.h"
#include "Screens/WorldMap/MapInput.h"
#include "Screens/WorldMap/MapInteractable.h"
#include "Screens/WorldMap/WorldMapSlice.h"
#include "UI/Controls/Buttons.h"

#include <ranges>

namespace QARVO::Dunrail {

void MapInteraction::OnCreated() {
    _slice->OnPrepareShow.Add({this, &MapInteraction::PrepareShow});
    _slice->OnUpdateSlice.Add({this, &MapInteraction::Update});
    _slice->OnPrepareHide.Add({this, [this] { _released.End(); }});
}
void MapInteraction::PrepareShow() {
    if (const auto state = _slice->NavigationContext()->TryGet<WorldMapStateInfo>())
        _cameraController = state->GlobeController->CameraController();
    // Held until OnPrepareHide, so a finger lifted after that clicks nothing on the map.
    _released = _mapInput->OnRelease.Subscribe({this, &MapInteraction::HandleRelease});
}

void MapInteraction::Update() {
    if (!_cameraController)
        return;
    // Pinching is asked first because HasTouchInput is true then as well. Two fingers that keep
    // their distance don't count as a pinch, so they turn the globe by the main one.
    if (_mapInput->HasPinchInput())
        Zoom();
    else if (_mapInput->HasTouchInput() && _slice->CurrentMode() == MapUIMode::World)
        Turn();
    else if (_previousXRotation != 0.0f || _previousYRotation != 0.0f)
        SwingOn();
}
void MapInteraction::Zoom() {
    // Fingers that close give a positive delta, which with a positive ZoomSpeed widens the view
    // and so zooms out.
    _cameraController->SetFieldOfViewClamped(_cameraController->CurrentFOV() +
                                             _mapInput->PinchDistanceDelta() * _config->ZoomSpeed());
}
/// By 60 a second, however many there are.
static float FramesPassed() { return 60.0f * Engine::Time::Delta(); }

void MapInteraction::Turn() {
    float speed = _config->RotationSpeed;
    // Zoomed in, the same movement sweeps over less of the globe: a field of view of 20 against a
    // WorldFOV of 40 halves the speed.
    if (_config->LetZoomAffectRotationSpeed)
        speed *= _cameraController->CurrentFOV() / _cameraController->WorldFOV();
    const Engine::Vec2 turn = _mapInput->FrameDelta() * speed;
    _cameraController->RotateCamera(turn.x, turn.y, true);
    // At 120 frames a second this is 0.5, so a turn of 1 degree is stored as 2 per 60th and
    // blended in by half. At 60 it is 1, and the newest movement replaces the old swing. A finger
    // held still thus brings the swing to rest.
    const float frames = FramesPassed();
    // When no time has passed, the division below would be by zero.
    if (frames == 0.0f)
        return;
    // Quick ones may lie between two moves of the hand, so each of them counts for less.
    _previousYRotation = Engine::Lerp(_previousYRotation, turn.x / frames, frames);
    _previousXRotation = Engine::Lerp(_previousXRotation, turn.y / frames, frames);
}
void MapInteraction::SwingOn() {
    const float frames = FramesPassed();
    const auto kept = [this](float after) { return std::pow(1.0f - _config->RotationDampeningFactor, after); };
    // Stands in for adding up single 60ths, so the swing goes about equally far at any frame rate.
    // With a dampening of 0.1 and 2 frames it is 2 * 0.9^1.5, about 1.71, the same as 0.9 + 0.81.
    // The speeds below then keep 0.81.
    const float way = frames * kept(0.5f * (frames + 1.0f));  // by what it has in the middle of them
    _cameraController->RotateCamera(_previousYRotation * way, _previousXRotation * way,
                                    _slice->CurrentMode() == MapUIMode::World);
    _previousYRotation *= kept(frames);
    _previousXRotation *= kept(frames);
}

void MapInteraction::HandleRelease() {
    // Measured from where the finger came down to where it was last, not along its path: one that
    // wanders off and comes back still taps.
    if (Length(_mapInput->Drag()) >= _config->InteractableDragThreshold)
        return;
    if (_slice->CurrentMode() == MapUIMode::World)  // else only the name of the city that is looked at can be seen
        for (const auto& city : std::views::reverse(_slice->Object().FindAll<CityButton>(Engine::Scope::ActiveTree))) {
            // The last one lies on top. Fingers go through it, so that the globe turns wherever they lie.
            const auto name = city->Object().Find<Engine::TextLabel>(Engine::Scope::ActiveTree);
            // The area tested is that of the label's parent. Returning after the click keeps the
            // globe behind the button from being tapped too.
            if (Engine::PixelsOf(*name->GetTransform().Parent())->Contains(Engine::Pointers::Position()))
                return city->Object().Find<QARVOButton>(Engine::Scope::ActiveTree)->Click();
        }
    // Only the nearest hit is clicked, which is how a MapClickCatcher in front shields what is
    // behind it.
    if (const auto& tapped = _mapInput->MapInteractables(); !tapped.empty() && tapped.front())
        tapped.front()->Click();
}

void Describe(Engine::TypeBuilder<MapInteraction>& type) {
    type.Base<Engine::Component>()
        .Field<&MapInteraction::_slice>()
        .Field<&MapInteraction::_config>()
        .Field<&MapInteraction::_mapInput>();
}
static const Engine::Described<MapInteraction> mapInteractionDescription;

}  // namespace QARVO::Dunrail

#include "Screens/WorldMap/MapInteraction.h"

#include "Engine/Types.h"
#include "Screens/WorldMap/MapCameraController.h"
#include "Screens/WorldMap/MapConfig.h"
#include "Screens/WorldMap/MapInput.h"
#include "Screens/WorldMap/MapInteractable.h"
#include "Screens/WorldMap/WorldMapSlice.h"

namespace QARVO::Dunrail {

void MapInteraction::OnCreated() {
    _slice->OnPrepareShow.Add({this, &MapInteraction::PrepareShow});
    _slice->OnUpdateSlice.Add({this, &MapInteraction::Update});
    _slice->OnPrepareHide.Add({this, [this] { _released.End(); }});
}
void MapInteraction::PrepareShow() {
    if (const auto state = _slice->NavigationContext()->TryGet<WorldMapStateInfo>())
        _cameraController = state->GlobeController->CameraController();
    _released = _mapInput->OnRelease.Subscribe({this, &MapInteraction::HandleRelease});
}

void MapInteraction::Update() {
    if (!_cameraController)
        return;
    if (_mapInput->HasPinchInput())
        Zoom();
    else if (_mapInput->HasTouchInput() && _slice->CurrentMode() == MapUIMode::World)
        Turn();
    else if (_previousXRotation != 0.0f || _previousYRotation != 0.0f)
        SwingOn();
}
void MapInteraction::Zoom() {
    _cameraController->SetFieldOfViewClamped(_cameraController->CurrentFOV() +
                                             _mapInput->PinchDistanceDelta() * _config->ZoomSpeed());
}
void MapInteraction::Turn() {
    float speed = _config->RotationSpeed;
    if (_config->LetZoomAffectRotationSpeed)
        speed *= _cameraController->CurrentFOV() / _cameraController->WorldFOV();
    _previousYRotation = _mapInput->FrameDelta().x * speed;
    _previousXRotation = _mapInput->FrameDelta().y * speed;
    _cameraController->RotateCamera(_previousYRotation, _previousXRotation, true);
}
void MapInteraction::SwingOn() {
    for (float* const rotation : {&_previousXRotation, &_previousYRotation})
        *rotation = Engine::LerpAngle(*rotation, 0.0f, _config->RotationDampeningFactor);
    _cameraController->RotateCamera(_previousYRotation, _previousXRotation, _slice->CurrentMode() == MapUIMode::World);
}

void MapInteraction::HandleRelease() {
    const auto& tapped = _mapInput->MapInteractables();
    if (Length(_mapInput->Drag()) < _config->InteractableDragThreshold && !tapped.empty() && tapped.front())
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

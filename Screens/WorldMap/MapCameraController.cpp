/*
 * Keeps the camera's turn, tilt, field of view and lens shift. The turn lives in the outer
 * transform and the tilt in the inner one, with a signed copy in _absoluteXRotation that
 * RotateCamera adds to and clamps. Initialize reads the starting state and listens for the city
 * list; Cleanup ends that subscription.
 */
#include "Screens/WorldMap/MapCameraController.h"

#include "Engine/Rendering/Camera.h"
#include "Engine/Time.h"
#include "Engine/Transform.h"
#include "Engine/Types.h"
#include "Foundation/Variables/Variables.h"
#include "Screens/WorldMap/MapConfig.h"

namespace QARVO::Dunrail {

void MapCameraController::Initialize() {
    _cityListShown = _isCityListShown->OnChanged.Subscribe({this, &MapCameraController::SetLensShift});
    // The subscription tells of changes, so the present value is applied by hand.
    SetLensShift(_isCityListShown->Value());
    // Makes the angle signed, 350 becoming -10, as the limits in RotateCamera lie on both sides of
    // 0.
    _absoluteXRotation = Engine::DeltaAngle(0.0f, _xAxis->LocalEulerAngles().x);
    // Must be set before OnUpdate first runs, which divides by it.
    _wholeFOV = WorldFOV();
    SetFieldOfViewClamped(_wholeFOV);
}
void MapCameraController::Cleanup() { _cityListShown.End(); }

/// The window may get another shape. Whoever saw the whole globe still does.
void MapCameraController::OnUpdate() {
    constexpr float nearly = 0.9f;
    const float before = std::exchange(_wholeFOV, WorldFOV());
    // With 55 before, a view above 49.5 counts as whole. If 60 is needed now, a view of 52 grows
    // to 52 * 60 / 55, about 56.7; nearer views stay as they are.
    if (_wholeFOV != before && CurrentFOV() > nearly * before)
        SetFieldOfViewClamped(CurrentFOV() * _wholeFOV / before);
}

float MapCameraController::CurrentFOV() const { return _mapCamera->FieldOfView(); }
float MapCameraController::WorldFOV() const {
    return _mapCamera->Aspect() > 1.0f ? _mapConfig->CameraWideFOV : _mapConfig->CameraStartingFOV;
}
Engine::Vec2 MapCameraController::CurrentRotation() const {
    return {_xAxis->LocalEulerAngles().x, _yAxis->LocalEulerAngles().y};
}

void MapCameraController::SetRotation(float yAxisRotation, float xAxisRotation) {
    const Engine::Vec3 turn = _yAxis->LocalEulerAngles(), tilt = _xAxis->LocalEulerAngles();
    _yAxis->SetLocalEulerAngles({turn.x, yAxisRotation, turn.z});
    _xAxis->SetLocalEulerAngles({xAxisRotation, tilt.y, tilt.z});
    // Kept as given, so a southern tilt must come as -10: the next RotateCamera would clamp 350 to
    // the northern limit.
    _absoluteXRotation = xAxisRotation;
}
void MapCameraController::SetFieldOfViewClamped(float fov) {
    _mapCamera->SetFieldOfView(std::clamp(fov, _mapConfig->CameraMinimumFOV, _mapConfig->CameraMaximumFOV));
}
void MapCameraController::RotateCamera(float yAxisRotation, float xAxisRotation, bool worldMode) {
    const float limit = worldMode ? _mapConfig->WorldModeRotationLockAngle : _mapConfig->LockHorizontalRotationAtAngle;
    // The sum is clamped, not the step, so nothing piles up beyond the limit and a drag back takes
    // effect at once.
    _absoluteXRotation = std::clamp(_absoluteXRotation - xAxisRotation, -limit, limit);
    _xAxis->SetLocalRotation(Engine::Quat::AboutAxis(Engine::Right, _absoluteXRotation));
    _yAxis->RotateLocal(Engine::Up, yAxisRotation);
}

void MapCameraController::SetLensShift(bool isCityListShown) {
    // Two shifts would both write to the lens. The new one starts from wherever the old one had
    // got to.
    _lensShiftRoutine.Stop();
    _lensShiftRoutine =
        Engine::Start(*this, ShiftLens({isCityListShown ? _mapConfig->CityListShownLensShiftX : 0.0f, 0.0f}));
}
Engine::Routine MapCameraController::ShiftLens(Engine::Vec2 target) {
    const Engine::Curve& curve = _mapConfig->CityListAndLensShiftAnimation;
    const float duration = curve.Length();
    const Engine::Vec2 start = _mapCamera->LensShift();
    // A curve without length skips the loop, and with it a division by 0; the shift then happens
    // at once.
    for (float elapsed = 0.0f; duration > 0.0f && elapsed <= duration; elapsed += Engine::Time::Delta()) {
        _mapCamera->SetLensShift(Engine::Lerp(start, target, curve.Evaluate(elapsed / duration)));
        co_await Engine::NextFrame();
    }
    _mapCamera->SetLensShift(target);
}

void Describe(Engine::TypeBuilder<MapCameraController>& type) {
    using Self = MapCameraController;
    type.Base<Engine::Component>()
        .Field<&Self::_isCityListShown>()
        .Field<&Self::_mapConfig>()
        .Field<&Self::_yAxis>()
        .Field<&Self::_xAxis>()
        .Field<&Self::_mapCamera>();
}
static const Engine::Described<MapCameraController> mapCameraControllerDescription;

}  // namespace QARVO::Dunrail

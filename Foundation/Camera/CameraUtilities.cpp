/*
 * Maps points between two cameras, fits a field of view to the screen's shape, and moves a camera
 * along with its target. The components take their settings from described fields.
 */
#include "Foundation/Camera/CameraUtilities.h"

#include "Engine/Rendering/Camera.h"
#include "Engine/Transform.h"
#include "Engine/Tween.h"
#include "Engine/Types.h"

namespace QARVO::Common {

using Engine::Vec3;

Vec3 CameraUtils::ConvertPositionBetweenCameraSpaces(const Engine::Camera& source, const Engine::Camera& target,
                                                     Vec3 worldPosition) {
    return ConvertPositionBetweenCameraSpaces(source, target, worldPosition,
                                              Distance(source.GetTransform().Position(), worldPosition));
}
Vec3 CameraUtils::ConvertPositionBetweenCameraSpaces(const Engine::Camera& source, const Engine::Camera& target,
                                                     Vec3 worldPosition, float distance) {
    // Only x and y of the viewport point are used; the depth is replaced by the given distance.
    const Vec3 place = source.WorldToViewport(worldPosition);
    return target.ViewportToWorld(place.x, place.y, distance);
}

// Needs a camera: RefreshFOV checks for one before calling this.
float CameraFovScreenAspectAdjuster::ComputeFov() const {
    const float aspect = _camera->Aspect();
    if (aspect > _maxAspect)
        return _maxFov;
    // Keeps the scaling aspect below the maximum, so that the division on the next line never has
    // a zero divisor.
    const float scalingAspect = std::min(_scalingAspect, _maxAspect - 0.0001f);
    // With the default settings, an aspect of 0.5 gives -0.0625 / -0.10096 = 0.619, so the view is
    // 70 + 20 * 0.619 = 82.4 degrees. Narrower screens go past 90.
    return Engine::LerpUnclamped(_maxFov, _scalingFov, (aspect - _maxAspect) / (scalingAspect - _maxAspect));
}
void CameraFovScreenAspectAdjuster::RefreshFOV() {
    if (_camera)
        _camera->SetFieldOfView(ComputeFov());
}
void Describe(Engine::TypeBuilder<CameraFovScreenAspectAdjuster>& type) {
    using C = CameraFovScreenAspectAdjuster;
    type.Base<Engine::Component>()
        .Field<&C::_camera>()
        .Field<&C::_maxAspect>()
        .Field<&C::_maxFov>()
        .Field<&C::_scalingAspect>()
        .Field<&C::_scalingFov>();
}
static const Engine::Described<CameraFovScreenAspectAdjuster> cameraFovScreenAspectAdjuster;

// The position is computed anew from the target each time, so shake offsets don't add up. Without
// a target the camera stays where it is.
void MainCameraController::OnLateUpdate() {
    if (!CurrentTransformTarget)
        return;
    GetTransform().SetPosition(CurrentTransformTarget->Position() + _shake);
    GetTransform().SetRotation(CurrentTransformTarget->Rotation());
}
void MainCameraController::Shake() {
    // Starts the new shake from no offset, whatever an earlier one left behind.
    _shake = {};
    Engine::TweenShake(
        *this, [this] { return _shake; }, [this](Vec3 shake) { _shake = shake; }, _shakeDuration,
        Engine::One * _shakeStrength);
}
void Describe(Engine::TypeBuilder<MainCameraController>& type) {
    type.Base<Engine::Component>()
        .Field<&MainCameraController::CurrentTransformTarget>()
        .Field<&MainCameraController::_shakeStrength>()
        .Field<&MainCameraController::_shakeDuration>();
}
static const Engine::Described<MainCameraController> mainCameraController;

}  // namespace QARVO::Common

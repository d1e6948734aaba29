/*
 * Keeps a camera behind a runner and lets zones on the track lower or stop it. UpdateCamera works
 * on a tracked height and x that are smoothed from frame to frame, and writes them to the
 * transform last, with z taken straight from the runner. Zones reach it by way of the detector:
 * trigger events fill the detector's list, and each update asks it for a height limit and a stop.
 * ResetPosition and MoveThroughPortal change the tracked values along with the transform, so that
 * smoothing does not start from an old place.
 */
#include "Presentation/Camera/RunnerCameraController.h"

#include "Engine/Physics/Collider.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Physics/Layers.h"
#include "RunnerCore/Character/Abilities/CharacterMotorAbilities.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"

namespace QARVO::Dunrail {

using Common::Layers;
using Common::RayCastHelper;
using Engine::Vec3;

// Without a parent, no other object's movement is added to the positions written here.
void RunnerCameraController::OnCreated() { GetTransform().SetParent(nullptr, true); }
void RunnerCameraController::OnReady() {
    ResetPosition();
    _cameraCurrentHeight = DefaultCameraOffset().y;
    _cameraCurrentX = 0.0f;
}

void RunnerCameraController::ResetPosition() {
    // The offset is added in world axes, not turned with the runner: a body centre at (0, 1, 0)
    // and the default offset give (0, 5, -8).
    const Vec3 place = _characterMotion->WorldBodyCenterPosition() + DefaultCameraOffset();
    _cameraCurrentHeight = place.y;
    _cameraCurrentX = _cameraMiddleLanePosition = place.x;
    GetTransform().SetPosition(place);
    GetTransform().SetEulerAngles(_config->DefaultCameraRotation);
}
void RunnerCameraController::MoveThroughPortal(Vec3 oldCharacterCenterPosition) {
    const Vec3 before = GetTransform().Position();
    // Keeps the distance between camera and runner: with the camera at z 92 and the runner moved
    // from 100 to 300, it lands at 292. This needs the runner's new position, so he has to be
    // moved first.
    const Vec3 now = _characterMotion->WorldBodyCenterPosition() + before - oldCharacterCenterPosition;
    // Has to come before the next line, because the shift is measured against the old x;
    // afterwards the difference would be zero and the lane reference would stay behind.
    _cameraMiddleLanePosition += now.x - _cameraCurrentX;
    _cameraCurrentX = now.x;
    GetTransform().SetPosition(now);
}

const Engine::Ref<Engine::Camera>& RunnerCameraController::SceneCamera() const {
    // The search runs only while the reference is empty, so as long as none is found every call
    // searches again.
    if (!_sceneCamera)
        _sceneCamera = Engine::FindInScenes<Engine::Camera>();
    return _sceneCamera;
}
// Skips the frame without a runner or a scene camera. The overload below does not check for the
// runner, so whoever calls it directly must have him set.
void RunnerCameraController::UpdateCamera() {
    if (_characterMotion && SceneCamera())
        UpdateCamera(_characterMotion->WorldBodyCenterPosition());
}
void RunnerCameraController::UpdateCamera(Vec3 characterPosition) {
    const float seconds = Engine::Time::Delta();
    float target = characterPosition.y + DefaultCameraOffset().y;
    GetTransform().SetEulerAngles(_config->DefaultCameraRotation);

    // A runner who goes up or down on the ground takes the camera along at once.
    if (_characterMotion->Grounded())
        _velocityY = Engine::Lerp(_velocityY, _characterMotion->Velocity.y, 2.0f * seconds);
    // The speed is applied only when it leads towards the target: downwards from above it or
    // upwards from below it. Otherwise it would carry the camera further away. In the air the last
    // speed from the ground goes on being used.
    if (_cameraCurrentHeight > target ? _velocityY < 0.0f : _cameraCurrentHeight < target && _velocityY > 0.0f)
        _cameraCurrentHeight += seconds * _velocityY;

    // A zone can only lower the target, never raise it. When one stops the camera, the position
    // stays as last written, while the rotation has already been set.
    if (_detector && _detector->InActiveZone()) {
        target = std::min(target, _detector->GetMaxCameraHeight());
        if (_detector->StopsCamera())
            return;
    }
    FollowHeight(characterPosition, target);
    FollowLane(characterPosition.x);
    GetTransform().SetPosition({_cameraCurrentX, _cameraCurrentHeight, characterPosition.z + DefaultCameraOffset().z});
}

void RunnerCameraController::FollowHeight(Vec3 character, float target) {
    // The exponential makes the smoothing independent of the frame rate: 0.1 seconds close about
    // 39% of the gap to a fixed height, whether in one frame or in two.
    const float part = 1.0f - std::exp(-5.0f * Engine::Time::Delta());
    float wanted = target;
    if (!_characterMotion->Grounded()) {  // a jump moves it only when it leaves the band
        // The band reaches from one jump height below the target up to the target. With a jump
        // height of 3 and the camera at 5, a jump that lifts the target from 5 to 8 leaves the
        // camera still; at 9 the band starts at 6 and draws it up.
        const float lowest = target - _characterMotion->Abilities()->JumpHeight();
        wanted = _cameraCurrentHeight <= lowest   ? lowest
                 : _cameraCurrentHeight >= target ? target
                                                  : _cameraCurrentHeight;
    }
    _cameraCurrentHeight = Engine::Lerp(_cameraCurrentHeight, wanted, part);

    // Applied after the smoothing and therefore at once. With the default values the camera stays
    // between 1 and 6.2 above the given position, and this wins even over the limit of a zone.
    const float usual = DefaultCameraOffset().y;
    const float above = _cameraCurrentHeight - character.y;
    if (above > usual + _maxOffsetY)
        _cameraCurrentHeight = character.y + usual + _maxOffsetY;
    else if (above < usual * _minOffsetYScale)
        _cameraCurrentHeight = character.y + usual * _minOffsetYScale;
}
void RunnerCameraController::FollowLane(float characterX) {
    constexpr float lane = WorldConstants::CellWidth;
    // Moves the lane reference along once the runner is more than one and a half lanes away. At
    // exactly 2 lanes to the right, floor gives 2, less 1 leaves 1, so the reference moves one
    // lane and he is one lane from it again.
    if (const float away = characterX - _cameraMiddleLanePosition; std::abs(away) > 1.5f * lane)
        _cameraMiddleLanePosition += (std::floor(away / lane) - std::copysign(1.0f, away)) * lane;
    // The camera goes only 85% of the way, so for a runner one lane aside it aims at 0.85 of a
    // lane.
    const float wanted = _cameraMiddleLanePosition + (characterX - _cameraMiddleLanePosition) * 0.85f;
    _cameraCurrentX = Engine::Lerp(_cameraCurrentX, wanted, 1.0f - std::exp(-10.0f * Engine::Time::Delta()));
}

float RunnerCameraController::TraceHeight(Vec3 runner) const {
    const int environment = Layers::Environment.Mask();
    const Vec3 place = GetTransform().Position();
    const float top = runner.y + DefaultCameraOffset().y + 1.0f;
    const Vec3 bottom{place.x, std::min(_cameraCurrentHeight - 2.0f, runner.y), place.z};
    float limit = Engine::Endless, lift = 0.0f;
    // Both rays must hit, one up from below the camera and one down from the runner; otherwise the
    // limit stays endless and the lift zero.
    if (RayCastHelper::Raycast(bottom, Engine::Up, top - bottom.y, environment) &&
        RayCastHelper::Raycast(runner, -Engine::Up, environment)) {
        limit = RayCastHelper::LastResult[0].point.y - 1.0f;
        lift = limit - _cameraCurrentHeight;
    }
    const auto& camera = SceneCamera();
    const Vec3 from{place.x, _cameraCurrentHeight + lift, place.z};
    // A hit of this view ray decides the result, even if the limit found before was lower. Without
    // a scene camera or a hit, that earlier limit is returned.
    if (camera && RayCastHelper::Raycast(from, camera->ViewportRay(0.5f, 1.0f), 16.0f, environment))
        return RayCastHelper::LastResult[0].point.y - 1.0f;
    return limit;
}

// Zones

void CameraZone::OnCreated() {
    // The box is built from the size in cells, so content sets only that size and needs no
    // collider of its own.
    const Engine::Bounds volume = WorldConstants::GetBlockLocalBounds(_size);
    auto& box = Object().AddComponent<Engine::BoxCollider>();
    box.SetIsTrigger(true);
    box.SetCenter(volume.Center());
    box.SetSize(volume.Size());
    Object().SetLayer(Layers::CharacterTrigger.Value());
}
// Signs off by itself, so the detector does not keep a disabled zone, whether or not an exit event
// comes. If the zone had already been left, the removal finds nothing and does no harm.
void CameraZone::OnDisabled() {
    if (Detector)
        Detector->RemoveZone(*this);
    Detector = {};
}
float CameraZone::GetMaxHeight() const {
    return GetTransform().Position().y + static_cast<float>(_size.y) * WorldConstants::CellHeight - _topOffsetY;
}

// Links both sides, as the zone needs the detector to sign off later. A repeated entry adds the
// zone again, but RemoveZone takes out all its entries together.
void CameraZoneDetector::OnTriggerEnter(Engine::Collider& other) {
    if (const auto zone = other.Object().Find<CameraZone>()) {
        zone->Detector = *this;
        _activeZones.push_back(zone);
    }
}
void CameraZoneDetector::OnTriggerExit(Engine::Collider& other) {
    if (const auto zone = other.Object().Find<CameraZone>())
        RemoveZone(*zone);
}
void CameraZoneDetector::RemoveZone(const CameraZone& zone) {
    // Also sweeps out references whose zones are gone, which would otherwise keep InActiveZone
    // true.
    std::erase_if(_activeZones, [&](const auto& each) { return !each || each.Get() == &zone; });
}
float CameraZoneDetector::GetMaxCameraHeight() const {
    // Where zones overlap the lowest limit counts: 6 and 4 give 4.
    float lowest = Engine::Endless;
    for (const auto& zone : _activeZones)
        if (zone)
            lowest = std::min(lowest, zone->GetMaxHeight());
    return lowest;
}
bool CameraZoneDetector::StopsCamera() const {
    return std::any_of(_activeZones.begin(), _activeZones.end(),
                       [](const auto& zone) { return zone && zone->StopsCamera(); });
}

void Describe(Engine::TypeBuilder<RunnerCameraConfig>& type) {
    type.Base<Engine::DataObject>()
        .Field<&RunnerCameraConfig::DefaultCameraOffset>()
        .Field<&RunnerCameraConfig::DefaultCameraRotation>();
}
void Describe(Engine::TypeBuilder<RunnerCameraController>& type) {
    type.Base<Engine::Component>()
        .Field<&RunnerCameraController::_characterMotion>()
        .Field<&RunnerCameraController::_config>()
        .Field<&RunnerCameraController::_detector>()
        .Field<&RunnerCameraController::_maxOffsetY>()
        .Field<&RunnerCameraController::_minOffsetYScale>();
}
void Describe(Engine::TypeBuilder<CameraZone>& type) {
    type.Base<Engine::Component>()
        .Field<&CameraZone::_size>()
        .Field<&CameraZone::_topOffsetY>()
        .Field<&CameraZone::_stopsCamera>();
}
void Describe(Engine::TypeBuilder<CameraZoneDetector>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<RunnerCameraConfig> runnerCameraConfig;
static const Engine::Described<RunnerCameraController> runnerCameraController;
static const Engine::Described<CameraZone> cameraZone;
static const Engine::Described<CameraZoneDetector> cameraZoneDetector;

}  // namespace QARVO::Dunrail

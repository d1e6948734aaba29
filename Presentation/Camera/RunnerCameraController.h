#pragma once

#include "Engine/Component.h"
#include "Engine/DataObject.h"
#include "Engine/Math.h"
#include "Foundation/Math/Vector3i.h"
#include "RunnerCore/Character/Motor/MotorNames.h"
#include "RunnerCore/Track/Chunks/Mirrorable.h"

#include <vector>

namespace Engine {
class Camera;
}

namespace QARVO::Dunrail {

class CameraZoneDetector;

/// Where a RunnerCameraController stands. Nothing uses it yet: the run has a CameraConfig.
class RunnerCameraConfig final : public Engine::DataObject {
public:
    Engine::Vec3 DefaultCameraOffset{0.0f, 4.0f, -8.0f};
    Engine::Vec3 DefaultCameraRotation{18.0f, 0.0f, 0.0f};  // degrees
};
void Describe(Engine::TypeBuilder<RunnerCameraConfig>& type);

/// A camera that follows a runner by itself, for whoever calls UpdateCamera once a frame. Nothing uses it yet: the run
/// has a CameraController.
class RunnerCameraController final : public Engine::Component {
public:
    void ResetPosition();
    void UpdateCamera();
    void UpdateCamera(Engine::Vec3 characterPosition);
    void MoveThroughPortal(Engine::Vec3 oldCharacterCenterPosition);  // after the runner has been moved
    float TraceHeight(Engine::Vec3 characterRootPosition) const;      // below what hangs over the track

    Engine::Transform& TargetTransform() const { return GetTransform(); }
    Engine::Vec3 DefaultCameraOffset() const { return _config->DefaultCameraOffset; }

protected:
    void OnCreated() override;
    void OnReady() override;

private:
    friend void Describe(Engine::TypeBuilder<RunnerCameraController>& type);
    void FollowHeight(Engine::Vec3 character, float target);
    void FollowLane(float characterX);
    const Engine::Ref<Engine::Camera>& SceneCamera() const;

    // Set in content.
    Engine::Ref<CharacterMotor> _characterMotion;
    Engine::Ref<RunnerCameraConfig> _config;
    Engine::Ref<CameraZoneDetector> _detector;
    float _maxOffsetY = 2.2f;        // how far above its usual height over the runner it may be
    float _minOffsetYScale = 0.25f;  // the least height over him, as a part of the usual one

    mutable Engine::Ref<Engine::Camera> _sceneCamera;  // looked up again when it is gone
    float _cameraCurrentHeight = 0.0f;
    float _cameraCurrentX = 0.0f;
    float _cameraMiddleLanePosition = 0.0f;
    float _velocityY = 0.0f;
};

/// Keeps that camera low, or holds it, while it is in the zone. Sits on a block of the track. Nothing uses it yet.
class CameraZone final : public Engine::Component, public ICellMirrorable {
public:
    float GetMaxHeight() const;
    bool StopsCamera() const { return _stopsCamera; }
    int MirrorCellWidth() const override { return _size.x; }
    Engine::Ref<CameraZoneDetector> Detector;  // that is inside

protected:
    void OnCreated() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<CameraZone>& type);

    // Set in content.
    Vector3i _size{3, 2, 4};   // cells
    float _topOffsetY = 1.0f;  // below the zone's upper side
    bool _stopsCamera = false;
};

/// Knows in which zones the camera is. Moves with it. Nothing uses it yet.
class CameraZoneDetector final : public Engine::Component {
public:
    bool InActiveZone() const { return !_activeZones.empty(); }
    float GetMaxCameraHeight() const;  // endless outside all zones
    bool StopsCamera() const;
    void RemoveZone(const CameraZone& zone);

protected:
    void OnTriggerEnter(Engine::Collider& other) override;
    void OnTriggerExit(Engine::Collider& other) override;

private:
    std::vector<Engine::Ref<CameraZone>> _activeZones;
};
void Describe(Engine::TypeBuilder<CameraZoneDetector>& type);

}  // namespace QARVO::Dunrail

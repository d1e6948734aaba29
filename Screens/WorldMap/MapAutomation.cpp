/*
 * Turns the wish to see a city, or the whole world, into a goal rotation and brings the camera
 * there, at once or over several frames. PrepareShow has to run first, for it fetches the camera
 * controller and the globe's root from the screen's state. DoZoomInToCity and DoZoomOutToWorld
 * store the goal in _autoRotateTargetAngle, then either jump to it or start a routine in place of
 * the running one. _currentAutoRotateTarget holds the city being approached and is emptied on
 * arrival, so the same city can be asked for again.
 */
#include "Screens/WorldMap/MapAutomation.h"

#include "Engine/Time.h"
#include "Engine/Transform.h"
#include "Engine/Types.h"
#include "Screens/WorldMap/MapCameraController.h"
#include "Screens/WorldMap/MapConfig.h"
#include "Screens/WorldMap/MapInput.h"
#include "Screens/WorldMap/WorldMapRecords.h"
#include "UI/Navigation/Slice.h"

namespace QARVO::Dunrail {

using Engine::Quat;
using Engine::Vec2;
using Engine::Vec3;

// Rounding can make the dot product of two unit vectors slightly more than 1, for which acos gives
// NaN; hence the clamp.
static float Angle(Vec3 a, Vec3 b) {  // 0 to 180 degrees
    return std::acos(std::clamp(Dot(Normalized(a), Normalized(b)), -1.0f, 1.0f)) * Engine::ToDegrees;
}
// The dot product of unit quaternions is the cosine of half the angle: 0.7071 gives 2 * 45 = 90
// degrees. Its sign is dropped because q and -q are the same rotation.
static float Angle(Quat a, Quat b) { return 2.0f * std::acos(std::min(std::abs(Dot(a, b)), 1.0f)) * Engine::ToDegrees; }
static Vec2 ShortestStart(Vec2 from, Vec2 target) {  // from where a plain interpolation takes the short way
    // From 350 to 10 the difference is 20, so the start becomes -10 and the way leads through 0
    // instead of back through 180.
    return {target.x - Engine::DeltaAngle(from.x, target.x), target.y - Engine::DeltaAngle(from.y, target.y)};
}

void MapAutomation::OnCreated() {
    _slice->OnPrepareShow.Add({this, &MapAutomation::PrepareShow});
    _slice->OnPrepareHide.Add({this, [this] {
                                   // A flight that is cut off here doesn't call back.
                                   Engine::StopAll(*this);
                                   ResetAutoRotation();
                               }});
}
void MapAutomation::PrepareShow() {
    if (const auto state = _slice->NavigationContext()->TryGet<WorldMapStateInfo>()) {
        _cameraController = state->GlobeController->CameraController();
        _3DRoot = state->GlobeController->ModelsRoot();
    }
}

void MapAutomation::ResetAutoRotation() {
    _currentAutoRotateTarget = {};
    _autoRotateTargetAngle = {};
}
// Needs both a target and the globe's root.
Vec3 MapAutomation::PivotToSelectedCityMarkerVector() const {
    return _currentAutoRotateTarget->GetTransform().Position() - _3DRoot->Position();
}
Vec2 MapAutomation::RotationToTarget() const {
    const Vec3 way = PivotToSelectedCityMarkerVector(), facing = -_3DRoot->Forward();
    // The tilt is the latitude: a city 90 degrees from the pole gets 0, one at 50 degrees gets 40,
    // and one at 20 would get 70 but stops at a limit of 60.
    const float fromPole = Angle(_3DRoot->Up(), way);
    // Straight above a pole there is no horizontal direction to measure, so the camera keeps its
    // present turn.
    const bool isPole = Length(Vec3{way.x, 0.0f, way.z}) < 1e-4f;
    const float turn = isPole ? _cameraController->CurrentRotation().y
                              : (std::atan2(way.x, way.z) - std::atan2(facing.x, facing.z)) * Engine::ToDegrees;
    const float limit = _config->LockHorizontalRotationAtAngle;
    // Brings the turn to the short way round: 170 - (-170) = 340 becomes -20.
    return {std::clamp(90.0f - fromPole, -limit, limit), Engine::DeltaAngle(0.0f, turn)};
}

// To a city

void MapAutomation::DoZoomInToCity(const Engine::Ref<MapCityMarker>& cityMarker, Callback onDone, bool instant,
                                   bool force) {
    if (_mapInput->HasTouchInput())
        return;
    if (_currentAutoRotateTarget && _currentAutoRotateTarget->CityId() == cityMarker->CityId())
        return;
    if (!force && !_config->AllowAutoZoomingToCity) {
        if (onDone)
            onDone();
        return;
    }
    // Must come before RotationToTarget, which reads the marker from this field.
    _currentAutoRotateTarget = cityMarker;
    _autoRotateTargetAngle = RotationToTarget();
    if (instant) {
        // Arrive sets the rotation but not the field of view, so that is done here, before the
        // callback runs.
        _cameraController->SetFieldOfViewClamped(_config->ZoomInTargetFOV);
        return Arrive(cityMarker, onDone);
    }
    Engine::StopAll(*this);
    Engine::Start(*this, FlyToCity(cityMarker, std::move(onDone)));
}

// Both parameters are taken by value, since the routine lives on after its caller has returned.
Engine::Routine MapAutomation::FlyToCity(Engine::Ref<MapCityMarker> target, Callback onDone) {
    const Vec2 goal = _autoRotateTargetAngle, start = ShortestStart(_cameraController->CurrentRotation(), goal);
    // The share of half a turn that lies ahead. With a weight of 1.5, 90 degrees give 0.5 and 0.75
    // seconds; 18 degrees give 0.1 and 0.15 seconds, raised to a minimum of 0.3.
    const float share = Engine::Clamp01(
        Angle(Quat::FromEuler({start.x, start.y, 0.0f}), Quat::FromEuler({goal.x, goal.y, 0.0f})) / 180.0f);
    const float duration = std::clamp(share * _config->AutoRotateAngleWeight, _config->MinimumMovementDuration,
                                      _config->MaximumMovementDuration);
    const Engine::Curve& curve = _config->CameraMovementCurve;
    const float middle =
        Engine::Lerp(_config->ZoomOutMinimumAngleTargetFOV, _config->ZoomOutMaximumAngleTargetFOV, share);
    float from = _cameraController->CurrentFOV();
    bool isComingNearer = false;

    for (float elapsed = 0.0f; elapsed <= duration; elapsed += Engine::Time::Delta()) {
        if (!_cameraController)  // the globe has gone while the screen still closes
            co_return;
        const float t = elapsed / duration;
        // Scaling by the curve's length fits a curve of another length into the flight. Unclamped,
        // so the curve may swing past the goal.
        const Vec2 now = Engine::LerpUnclamped(start, goal, curve.Evaluate(t * curve.Length()));
        _cameraController->SetRotation(now.y, now.x);
        if (_config->ZoomOnAutoRotateEnabled) {
            const float fov = _cameraController->CurrentFOV();
            // On the first frame past the middle, the second half takes the view reached so far as
            // its start, so there is no jump.
            if (t > 0.5f && !std::exchange(isComingNearer, true))
                from = fov;
            // max keeps the first half from narrowing the view, min keeps the second from widening
            // it. Starting at 60 with a middle of 55, the view stays at 60 and then narrows.
            _cameraController->SetFieldOfViewClamped(
                isComingNearer ? std::min(Engine::Lerp(from, _config->ZoomInTargetFOV, 2.0f * (t - 0.5f)), fov)
                               : std::max(Engine::Lerp(from, middle, 2.0f * t), fov));
        }
        co_await Engine::NextFrame();
    }
    if (_cameraController)
        Arrive(target, onDone);
}

void MapAutomation::Arrive(const Engine::Ref<MapCityMarker>& target, const Callback& onDone) {
    // The last frame of a flight can fall short of the goal, so it is set exactly.
    _cameraController->SetRotation(_autoRotateTargetAngle.y, _autoRotateTargetAngle.x);
    const Callback then = onDone;  // it may start the next flight, which ends this one
    const Engine::Ref<MapCityMarker> arrivedAt = target;
    if (then)
        then();
    // If the callback chose another city, its target and goal must stay. After an instant zoom out
    // both sides are empty and the reset goes ahead.
    if (_currentAutoRotateTarget == arrivedAt)
        ResetAutoRotation();
}

// Back to the world

void MapAutomation::DoZoomOutToWorld(Callback onDone, bool instant) {
    _currentAutoRotateTarget = {};  // so the city from which it comes can be chosen again at once
    const Vec2 now = _cameraController->CurrentRotation();
    const float limit = _config->WorldModeRotationLockAngle;
    // The tilt comes as 0 to 360, so 350 must become -10 first, or it would be clamped to the
    // wrong side. A limit of 0 sets the globe upright.
    _autoRotateTargetAngle = {std::clamp(now.x > 180.0f ? now.x - 360.0f : now.x, -limit, limit), now.y};
    if (instant) {
        _cameraController->SetFieldOfViewClamped(_cameraController->WorldFOV());
        return Arrive({}, onDone);
    }
    Engine::StopAll(*this);
    Engine::Start(*this, FlyOut(std::move(onDone)));
}
Engine::Routine MapAutomation::FlyOut(Callback onDone) {
    const Vec2 goal = _autoRotateTargetAngle, start = ShortestStart(_cameraController->CurrentRotation(), goal);
    const Engine::Curve& curve = _config->CameraMovementCurve;
    const float duration = _config->ZoomOutToWorldDuration, from = _cameraController->CurrentFOV();
    for (float elapsed = 0.0f; elapsed <= duration; elapsed += Engine::Time::Delta()) {
        if (!_cameraController)
            co_return;
        const float t = elapsed / duration;
        // Unlike in FlyToCity, the tilt alone is interpolated.
        _cameraController->SetRotation(_cameraController->CurrentRotation().y,
                                       Engine::LerpUnclamped(start.x, goal.x, curve.Evaluate(t * curve.Length())));
        // WorldFOV is asked for anew on each frame, so a window that changes its shape during the
        // flight still ends with the right view.
        _cameraController->SetFieldOfViewClamped(Engine::Lerp(from, _cameraController->WorldFOV(), t));
        co_await Engine::NextFrame();
    }
    if (!_cameraController)
        co_return;
    _cameraController->SetRotation(goal.y, goal.x);
    // Done before the callback, or it would wipe out the target of a flight that the callback
    // starts.
    ResetAutoRotation();
    const Callback then = std::move(onDone);
    if (then)
        then();
}

void Describe(Engine::TypeBuilder<MapAutomation>& type) {
    type.Base<Engine::Component>()
        .Field<&MapAutomation::_slice>()
        .Field<&MapAutomation::_config>()
        .Field<&MapAutomation::_mapInput>();
}
static const Engine::Described<MapAutomation> mapAutomationDescription;

}  // namespace QARVO::Dunrail

/*
 * Moves boats over the surface of a globe and turns them when a ray ahead hits something.
 * BoatManager hands each boat the globe's pivot and collider on creation, then calls
 * UpdatePosition every frame. There a boat is first put on the surface and pushed along its
 * heading; the rays then decide whether it turns and slows down or regains its speed.
 */
#include "RunnerCore/Track/Entities/GlobeBoats.h"

#include "Engine/Physics/Collider.h"
#include "Engine/Random.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Physics/Layers.h"

namespace QARVO::Dunrail {

using Engine::Vec3;

void BoatMotion::Initialize(const Engine::Ref<Engine::Transform>& pivotTransform,
                            const Engine::Ref<Engine::Collider>& collider) {
    _globePivot = pivotTransform;
    _globeCollider = collider;
    _rotationAcceleration = _rotationSpeed;
    // Starting speeds vary between about 80 and 100 percent of _boatSpeed: with 0.1 and a share of
    // 0.6, the boat begins at 0.08.
    const float share = static_cast<float>(Engine::Random::Range(60, 100)) / 100.0f;
    _boatTranslationAcceleration = (_boatSpeed + _boatSpeed * share) * 0.5f;
    _rotationObject->RotateLocal(Engine::Forward, static_cast<float>(Engine::Random::Range(0, 360)));
}

void BoatMotion::UpdatePosition() {
    const float passed = Engine::Time::Delta();
    _time += passed;
    if (_time > _timeToChangeRotationDirection) {
        _time = 0.0f;
        _rotationDirection = -_rotationDirection;
    }

    Engine::Transform& boat = GetTransform();
    // Read before the boat is turned and moved, so the step follows the direction the pivots had
    // until now.
    const Vec3 heading = _pivotForward->Position() - _pivotRayCast->Position();
    boat.LookAt(_globePivot->Position());
    // The straight step below can leave the curved surface a little; this brings the boat back in
    // the next frame.
    boat.SetPosition(_globeCollider->ClosestPoint(boat.Position()));
    boat.SetLocalPosition(boat.LocalPosition() + Normalized(heading) * (_boatTranslationAcceleration * passed));

    if (IsLandAhead()) {
        _rotationObject->RotateLocal(Engine::Forward, _rotationAcceleration * _rotationDirection * passed);
        // The turn speeds up while land stays ahead: 5 degrees a second at a rate of 0.4 becomes
        // 5.2 after 0.1 seconds, up to the limit.
        _rotationAcceleration += _rotationAcceleration * _rotationAccelerationPerSecond * passed;
        _rotationAcceleration = std::clamp(_rotationAcceleration, -_maxRotationAcceleration, _maxRotationAcceleration);
        // Restarting the timer keeps the turning direction from flipping in the middle of an
        // evasive turn.
        _time = 0.0f;
        _boatTranslationAcceleration *= 0.995f;
        return;
    }
    _rotationAcceleration = _rotationSpeed;
    // Speed grows by 5 percent a frame and may overshoot once: 0.098 becomes 0.1029, then exactly
    // 0.1.
    if (_boatSpeed != 0.0f)
        _boatTranslationAcceleration =
            _boatTranslationAcceleration < _boatSpeed ? _boatTranslationAcceleration * 1.05f : _boatSpeed;
}

bool BoatMotion::IsLandAhead() const {
    const Vec3 heading = _pivotForward->Position() - _pivotRayCast->Position();
    const Vec3 toCentre = _globePivot->Position() - GetTransform().Position();
    // The cross product points sideways along the surface. As heading keeps its length, that
    // length and _searchAperture together set the angle of the side rays.
    const Vec3 aside = Normalized(Cross(toCentre, heading)) * _searchAperture;
    // The rays test just the boat's own layer, so land has to be on it to be noticed.
    const int layer = 1 << Layer();
    for (const Vec3 direction : {heading + aside, heading - aside, heading})
        if (Common::RayCastHelper::Raycast(_pivotRayCast->Position(), direction, _searchRayLength, layer))
            return true;
    return false;
}

void BoatManager::OnCreated() {
    for (const auto& boat : _boats)
        boat->Initialize(_globePivotTransform, _globeCollider);
}
void BoatManager::OnUpdate() {
    for (const auto& boat : _boats)
        boat->UpdatePosition();
}

void Describe(Engine::TypeBuilder<BoatMotion>& type) {
    type.Base<Engine::Component>()
        .Field<&BoatMotion::_rotationObject>()
        .Field<&BoatMotion::_pivotForward>()
        .Field<&BoatMotion::_pivotRayCast>()
        .Field<&BoatMotion::_boatSpeed>()
        .Field<&BoatMotion::_timeToChangeRotationDirection>()
        .Field<&BoatMotion::_rotationSpeed>()
        .Field<&BoatMotion::_rotationAccelerationPerSecond>()
        .Field<&BoatMotion::_maxRotationAcceleration>()
        .Field<&BoatMotion::_searchAperture>()
        .Field<&BoatMotion::_searchRayLength>();
}
void Describe(Engine::TypeBuilder<BoatManager>& type) {
    type.Base<Engine::Component>()
        .Field<&BoatManager::_globeCollider>()
        .Field<&BoatManager::_globePivotTransform>()
        .Field<&BoatManager::_boats>();
}
static const Engine::Described<BoatMotion> boatMotion;
static const Engine::Described<BoatManager> boatManager;

}  // namespace QARVO::Dunrail

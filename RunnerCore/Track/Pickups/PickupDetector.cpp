/*
 * Casts a ray forward in each frame, scaled from the way made since the last one, and picks up the
 * pickups it hits, so that a fast runner doesn't skip one between two frames. OnUpdate checks
 * first and then stores the position, from which the next check measures. Reset and
 * HandleWorldRepositioned correct that stored position when a run starts or the world shifts.
 */
#include "RunnerCore/Track/Pickups/PickupDetector.h"

#include "Engine/Physics/Collider.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Sketch.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Physics/Layers.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "RunnerCore/Character/Motor/CharacterCollision.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Track/Pickups/Pickup.h"

namespace QARVO::Dunrail {

using Engine::Vec3;

void PickupDetector::OnCreated() {
    _motor->OnWorldRepositioned.Add({this, &PickupDetector::HandleWorldRepositioned});
    if (_runStartedEvent)
        _runStartedEvent->AddListener({this, &PickupDetector::Reset});
    // A negative setting gives an empty buffer instead of a huge size.
    _hits.resize(std::max(_maxNumHitsPerFrame, 0));
}
void PickupDetector::Reset() { _lastPosition = {}; }
// Without this the shift would count as way made. With a last z of 1000 and an amount of 900, the
// next check measures from 100.
void PickupDetector::HandleWorldRepositioned(float amount) { _lastPosition.z -= amount; }

void PickupDetector::OnUpdate() {
    CheckCollisions();
    _lastPosition = GetTransform().Position();
}

// One colour after the other, so that gaps between the frames show.
static void SketchRay(Vec3 origin, float length) {
    constexpr Engine::Color White{1, 1, 1}, Cyan{0, 1, 1}, Yellow{1, 0.92f, 0.016f}, Magenta{1, 0, 1};
    constexpr std::array colors{White, Cyan, Yellow, Magenta};
    Engine::Sketch::Line(origin, origin + Engine::Forward * length,
                         colors[static_cast<std::size_t>(Engine::Time::Frame()) % 4], 10.0f);
}

void PickupDetector::CheckCollisions() {
    const Vec3 position = GetTransform().Position();
    // Without movement the ray would have no length, and after Reset the way from zero to the
    // runner would make one long ray.
    if (!_characterCollision->ColliderEnable() || AreEqual(_lastPosition, Vec3{}) || AreEqual(_lastPosition, position))
        return;
    // Distance counts movement on each axis, so a jump or a lane change lengthens the forward ray
    // too. After 0.5 units, with a modifier of 2, an _offset of -0.5 and no outset, the ray is 1
    // long and starts 0.5 behind the runner.
    const float length = Distance(position, _lastPosition) * _lookaheadModifier;
    const Vec3 origin = position + _raycastOutsetOffset + Engine::Forward * (length * _offset);
    if (_debug)
        SketchRay(origin, length);
    PickUpHitPickups(origin, Engine::Forward, length);
    if (_graphicsController && _graphicsController->PogostickActive)
        PickUpHitPickups(origin, -Engine::Forward, length);
}

void PickupDetector::PickUpHitPickups(Vec3 origin, Vec3 direction, float length) {
    // Reports at most as many hits as _hits has room for.
    const int count =
        Engine::RayCast(origin, direction, length, Common::Layers::Pickup.Mask(), Engine::Triggers::Default, _hits);
    for (int i = 0; i < count; ++i) {
        const auto collider = _hits[i].collider;
        if (!collider)  // went with the one before
            continue;
        if (const auto pickup = collider->Object().Find<Pickup>())
            pickup->PickUp(*_motor);
        else
            Engine::LogWarning("Ran into object without pickup script : " + collider->Name());
    }
}

void Describe(Engine::TypeBuilder<PickupDetector>& type) {
    using D = PickupDetector;
    type.Base<Engine::Component>()
        .Field<&D::_motor>()
        .Field<&D::_graphicsController>()
        .Field<&D::_characterCollision>()
        .Field<&D::_offset>()
        .Field<&D::_raycastOutsetOffset>()
        .Field<&D::_lookaheadModifier>()
        .Field<&D::_maxNumHitsPerFrame>()
        .Field<&D::_debug>()
        .Field<&D::_runStartedEvent>();
}
static const Engine::Described<PickupDetector> pickupDetector;

}  // namespace QARVO::Dunrail

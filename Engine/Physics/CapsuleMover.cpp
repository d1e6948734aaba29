/*
 * Runs a collider through MoveCapsule() with the obstacles that Physics finds, and writes the
 * result to the transform. The way gone since the last look at the volumes adds up in _walked,
 * from which Physics sees volumes that were passed between two frames.
 */
#include "Engine/Physics/CapsuleMover.h"

#include "Engine/Physics/Physics.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/World.h"

namespace Engine {

void CapsuleMover::Move(Vec3 displacement) {
    Transform& transform = GetTransform();
    const Vec3 start = transform.Position();
    if (!_detectCollisions || !IsOn()) {
        transform.SetPosition(start + displacement);
        return;
    }
    const Capsule capsule{_height, _radius, _skinWidth, _center};
    World::Current().Part<Physics>().FindObstacles(*this, ReachOf(capsule, start, displacement), _obstacles);
    // The obstacles are handed on as a view of _obstacles, so a hook that called Move() on this
    // capsule would refill them in the middle of the walk.
    const Vec3 end =
        MoveCapsule(capsule, start, displacement, _obstacles, [this](const CapsuleContact& contact, Vec3 position) {
            GetTransform().SetPosition(position);
            const Contact told{*contact.obstacle.collider, contact.point, contact.normal};
            const auto& components = Object().Components();
            for (std::size_t i = 0; i < components.size(); ++i)
                Hooks::ControllerContact(*components[i], told);
        });
    transform.SetPosition(end);
    // The way really gone, after slides; moves made without detection leave it as it was.
    _walked += end - start;
}

void CapsuleMover::SetHeight(float height) {
    _height = height;
    OnPlaceChanged();
}
void CapsuleMover::SetCenter(Vec3 center) {
    _center = center;
    OnPlaceChanged();
}
// With height 2 and radius 0.5 the core reaches 0.5 up and down, and the radius adds the rest. The
// object's rotation and scale are not read.
Shape CapsuleMover::GetShape() const {
    return {GetTransform().Position() + _center, {}, {0.0f, std::max(_height * 0.5f - _radius, 0.0f), 0.0f}, _radius};
}

void Describe(TypeBuilder<CapsuleMover>& type) {
    type.Base<Collider>()
        .Field("height", &CapsuleMover::_height)
        .Field("radius", &CapsuleMover::_radius)
        .Field("center", &CapsuleMover::_center)
        .Field("skinWidth", &CapsuleMover::_skinWidth)
        .Field("detectCollisions", &CapsuleMover::_detectCollisions);
}
static const Described<CapsuleMover> capsuleMover;

}  // namespace Engine

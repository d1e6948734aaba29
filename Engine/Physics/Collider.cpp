/*
 * Ties colliders to their transforms and to Physics, and turns their measures into shapes in the
 * world. While enabled, a collider listens to its transform and holds a slot in Physics; a change
 * of place or measure merely marks that slot, and the shape is asked for when physics next needs
 * it.
 */
#include "Engine/Physics/Collider.h"

#include "Engine/Physics/Physics.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/World.h"

namespace Engine {

void Collider::OnEnabled() {
    GetTransform().AddListener(*this);
    World::Current().Part<Physics>().Add(*this);
}
void Collider::OnDisabled() {
    GetTransform().RemoveListener(*this);
    World::Current().Part<Physics>().Remove(*this);
}
void Collider::OnPlaceChanged() {
    // While it is off there is no slot to mark. Add() marks it when it comes on, so changes made
    // meanwhile are not lost.
    if (_slot >= 0)
        World::Current().Part<Physics>().Changed(*this);
}
void Collider::SetIsTrigger(bool isTrigger) {
    _isTrigger = isTrigger;
    OnPlaceChanged();
}
Ref<RigidBody> Collider::AttachedBody() const { return Object().Find<RigidBody>(Scope::SelfAndParents); }

void BoxCollider::SetCenter(Vec3 center) {
    _center = center;
    OnPlaceChanged();
}
void BoxCollider::SetSize(Vec3 size) {
    _size = size;
    OnPlaceChanged();
}
Shape BoxCollider::GetShape() const {
    const Transform& transform = GetTransform();
    // A mirrored object has a negative scale, but the clamping in Shape needs half sizes of zero
    // or more: size 2 at scale -3 gives 3.
    const Vec3 size = Scaled(_size, transform.LossyScale());
    return {transform.ToWorld(_center), transform.Rotation(),
            Vec3{std::abs(size.x), std::abs(size.y), std::abs(size.z)} * 0.5f};
}

Shape SphereCollider::GetShape() const {
    const Vec3 scale = GetTransform().LossyScale();
    // A ball has one radius, so the largest scale counts: radius 0.5 at scale (1, 2, -3) gives
    // 1.5.
    const float largest = std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
    return {GetTransform().ToWorld(_center), {}, {}, _radius * largest};
}

void Describe(TypeBuilder<Collider>& type) { type.Base<Component>().Field("isTrigger", &Collider::_isTrigger); }
static const Described<Collider> collider;

void Describe(TypeBuilder<BoxCollider>& type) {
    type.Base<Collider>().Field("center", &BoxCollider::_center).Field("size", &BoxCollider::_size);
}
static const Described<BoxCollider> boxCollider;

void Describe(TypeBuilder<SphereCollider>& type) {
    type.Base<Collider>().Field("center", &SphereCollider::_center).Field("radius", &SphereCollider::_radius);
}
static const Described<SphereCollider> sphereCollider;

void Describe(TypeBuilder<RigidBody>& type) { type.Base<Component>(); }
static const Described<RigidBody> rigidBody;
void Describe(TypeBuilder<RigidBody2D>& type) { type.Base<Component>(); }
static const Described<RigidBody2D> rigidBody2D;

}  // namespace Engine

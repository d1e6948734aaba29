#pragma once

#include "Engine/Component.h"
#include "Engine/Physics/Shape.h"
#include "Engine/Transform.h"

namespace Engine {

class RigidBody;

/// Makes its object solid, or a volume that notices who comes and goes. Its layer says for whom.
///
/// It counts while it is on, from the moment in which it is made, and always where its object stands now.
class Collider : public Component, private PlaceListener {
public:
    bool IsTrigger() const { return _isTrigger; }
    void SetIsTrigger(bool isTrigger);

    virtual Shape GetShape() const = 0;  // in the world
    Bounds GetBounds() const { return GetShape().GetBounds(); }
    Vec3 ClosestPoint(Vec3 point) const { return GetShape().ClosestPoint(point); }
    Ref<RigidBody> AttachedBody() const;  // on its object or the nearest one above that has one

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnPlaceChanged() final;  // also when its own measures change

private:
    friend class Physics;
    friend void Describe(TypeBuilder<Collider>& type);

    bool _isTrigger = false;
    int _slot = -1;  // in the list of physics; -1 while it is off
};

class BoxCollider final : public Collider {
public:
    Vec3 Center() const { return _center; }
    Vec3 Size() const { return _size; }
    void SetCenter(Vec3 center);
    void SetSize(Vec3 size);

    Shape GetShape() const override;

private:
    friend void Describe(TypeBuilder<BoxCollider>& type);

    Vec3 _center;  // in the object's space, as is the size
    Vec3 _size = One;
};

class SphereCollider final : public Collider {
public:
    Shape GetShape() const override;

private:
    friend void Describe(TypeBuilder<SphereCollider>& type);

    Vec3 _center;
    float _radius = 0.5f;
};

/// Says that the colliders below it are one thing: nothing here is moved by forces. Nothing uses it yet.
class RigidBody final : public Component {};
/// The same in a flat world. Nothing uses it yet.
class RigidBody2D final : public Component {};

}  // namespace Engine

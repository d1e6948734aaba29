#pragma once

#include "Engine/Physics/CapsuleMotion.h"
#include "Engine/Physics/Collider.h"

#include <vector>

namespace Engine {

/// What a capsule ran into.
struct Contact {
    Collider& collider;
    Vec3 point;
    Vec3 normal;  // from the obstacle to the capsule
};

/// An upright capsule that moves when it is told to, and slides along what is in its way.
///
/// The transform is its only position: whoever writes that places the capsule. With its centre half its
/// height up, the object stands at the capsule's feet.
class CapsuleMover final : public Collider {
public:
    /// At once. Each contact reaches the object's components before this returns, when the transform holds
    /// the place that the capsule has by then; they must not move it again.
    void Move(Vec3 displacement);

    float Height() const { return _height; }
    float Radius() const { return _radius; }
    float SkinWidth() const { return _skinWidth; }
    Vec3 Center() const { return _center; }
    void SetHeight(float height);  // moves nothing
    void SetCenter(Vec3 center);
    /// Without, it passes through everything unnoticed.
    bool DetectCollisions() const { return _detectCollisions; }
    void SetDetectCollisions(bool detect) { _detectCollisions = detect; }

    Shape GetShape() const override;  // without the skin

private:
    friend class Physics;
    friend void Describe(TypeBuilder<CapsuleMover>& type);

    float _height = 2.0f;  // caps included
    float _radius = 0.5f;
    Vec3 _center;
    float _skinWidth = 0.08f;
    bool _detectCollisions = true;

    Vec3 _walked;                      // since volumes were last looked at
    std::vector<Obstacle> _obstacles;  // kept for its memory
};

}  // namespace Engine

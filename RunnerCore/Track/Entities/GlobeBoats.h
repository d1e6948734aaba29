#pragma once

#include "Engine/Component.h"

#include <vector>

namespace QARVO::Dunrail {

/// A boat that sails over the globe of the world map by itself, and steers away from land.
class BoatMotion final : public Engine::Component {
public:
    void Initialize(const Engine::Ref<Engine::Transform>& pivotTransform,
                    const Engine::Ref<Engine::Collider>& collider);
    void UpdatePosition();  // once a frame

private:
    friend void Describe(Engine::TypeBuilder<BoatMotion>& type);
    bool IsLandAhead() const;

    // Set in content.
    Engine::Ref<Engine::Transform> _rotationObject;  // what turns to steer
    Engine::Ref<Engine::Transform> _pivotForward;
    Engine::Ref<Engine::Transform> _pivotRayCast;  // it heads from here to the one above
    float _boatSpeed = 0.1f;                       // units a second
    float _timeToChangeRotationDirection = 5.0f;   // seconds
    float _rotationSpeed = 5.0f;                   // degrees a second
    float _rotationAccelerationPerSecond = 0.4f;   // how much faster it turns while land is near
    float _maxRotationAcceleration = 90.0f;
    float _searchAperture = 3.0f;  // how far apart the looks to both sides are
    float _searchRayLength = 2.0f;

    Engine::Ref<Engine::Collider> _globeCollider;
    Engine::Ref<Engine::Transform> _globePivot;
    float _rotationAcceleration = 0.0f;         // degrees a second
    float _boatTranslationAcceleration = 0.0f;  // units a second
    float _time = 0.0f;
    float _rotationDirection = 1.0f;
};

/// Moves all boats of the globe that carries it.
class BoatManager final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<BoatManager>& type);

    // Set in content.
    Engine::Ref<Engine::Collider> _globeCollider;
    Engine::Ref<Engine::Transform> _globePivotTransform;
    std::vector<Engine::Ref<BoatMotion>> _boats;
};

}  // namespace QARVO::Dunrail

#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "RunnerCore/Character/Motor/MotorNames.h"
#include "RunnerCore/Track/Spawning/Spawner.h"

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class Curve;
class MainCharacterSystem;

/// Lays a row of coins along a curve. It can grow with the runner's speed, so that he still jumps along it.
class CurveSpawner final : public Spawner {
public:
    void Spawn(Engine::Vec3 position, Engine::Transform& parent) override;

    int NumberOfItems() const;
    Engine::Vec3 GetCurvePositionAt(float t) const;  // from where it is spawned

private:
    friend void Describe(Engine::TypeBuilder<CurveSpawner>& type);
    float SpeedModifier() const;

    // Set in content.
    Engine::Ref<Curve> _curve;
    int _baseNumItems = 0;  // at the speed of the start
    bool _scaleWithSpeed = false;
    bool _repositionWithSpeed = false;  // also those that lie there already
    float _scaleT = 0.5f;               // the point of the curve that stays where it is
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    bool _isInAir = false;  // all but the first sound as if they were taken in the air
};

/// Keeps a coin on its curve while the runner gets faster.
class CurveItemRepositioner final : public Engine::Component {
public:
    void Initialize(CurveSpawner& spawner, float t);

protected:
    void OnDisabled() override { _speedChanges.End(); }

private:
    friend void Describe(Engine::TypeBuilder<CurveItemRepositioner>& type);
    void HandleSpeedChange();

    Engine::Ref<Common::EventChannel> _speedChangeEventChannel;  // set in content

    Engine::Ref<CurveSpawner> _curveSpawner;
    float _t = 0.0f;
    Engine::Subscription _speedChanges;
};

}  // namespace QARVO::Dunrail

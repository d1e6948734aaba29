#pragma once

#include "Engine/Routine.h"
#include "Foundation/Random/QarvoRandom.h"
#include "RunnerCore/Track/Spawning/Spawner.h"

#include <memory>
#include <vector>

namespace QARVO::Dunrail {

/// Lays a trail of coins in the air, one each frame, that wanders over the lanes.
class JetpackCoinSpawner final : public Spawner {
public:
    /// Prepares a trail from there on. It ends with the component, at the latest.
    void Spawn(Engine::Vec3 position, Engine::Component& runner);
    void Spawn(Engine::Vec3 position, Engine::Transform& parent) override;
    void SetTarget(float target, Engine::Transform& parent);  // world z of its end; here it begins
    void WorldReposition(float amount);
    void Reset();  // forgets the coins; whoever holds them gives them back

    void SetRandom(std::shared_ptr<QarvoRandom> random) { _random = std::move(random); }
    float FlightHeight = 0.0f;
    float Target() const { return _target; }

private:
    friend void Describe(Engine::TypeBuilder<JetpackCoinSpawner>& type);
    static Engine::Routine LayTrail(Engine::Ref<JetpackCoinSpawner> self);
    int NextTrack();
    void LayCoin(float lane);
    void Log(std::string_view line) const;

    // Set in content.
    Engine::Ref<SingleSpawner> _spawner;
    float _coinYOffset = 6.0f;  // above the flight
    float _distanceBetweenCoins = 30.0f;
    int _coinsBetweenPathNodes = 2;  // in a lane, before the trail may change it
    bool _debug = false;

    std::shared_ptr<QarvoRandom> _random;
    float _target = 0.0f;
    std::vector<Engine::Ref<Engine::SceneObject>> _spawnedCoins;
    Engine::Ref<Engine::Transform> _coinParent;
    Engine::Ref<Engine::Component> _runner;
    Engine::RoutineHandle _trail;
    float _position = 0.0f;  // world z of the next coin
    int _track = 0;
};

}  // namespace QARVO::Dunrail

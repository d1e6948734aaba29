#pragma once

#include "Engine/Curve.h"
#include "RunnerCore/Track/Spawning/Spawner.h"

#include <vector>

namespace QARVO::Dunrail {

class PogostickCoinSpawner;
class QarvoRandomContainer;

/// The jump of a pogo stick.
class PogostickPickupConfig final : public Engine::DataObject {
public:
    float JumpHeight() const { return _jumpHeight; }
    float JumpDistance() const { return _jumpDistance; }
    const Engine::Curve& JumpHeightCurve() const { return _jumpHeightCurve; }
    float JumpApexTime() const { return _jumpApexTime; }
    const Engine::Ref<PogostickCoinSpawner>& CoinSpawner() const { return _coinSpawner; }
    float CoinDespawnOffset() const { return _coinDespawnOffset; }

private:
    friend void Describe(Engine::TypeBuilder<PogostickPickupConfig>& type);

    // Set in content.
    float _jumpHeight = 0.0f;
    float _jumpDistance = 0.0f;
    Engine::Curve _jumpHeightCurve;  // over the way, from 0 to 1
    float _jumpApexTime = 0.0f;
    Engine::Ref<PogostickCoinSpawner> _coinSpawner;
    float _coinDespawnOffset = 0.0f;  // behind the end of the jump
};

/// Lays coins on all lanes along the jump of a pogo stick, and a power at its end.
class PogostickCoinSpawner final : public Spawner {
public:
    void Spawn(Engine::Vec3 position, Engine::Transform& parent) override;  // at the runner's feet

    const std::vector<Engine::Ref<Engine::SceneObject>>& SpawnedTransforms() const {  // by the last Spawn
        return _spawnedTransforms;
    }

private:
    friend void Describe(Engine::TypeBuilder<PogostickCoinSpawner>& type);
    void SpawnCoins(Engine::Vec3 start, Engine::Transform& parent);
    void SpawnPower(Engine::Vec3 start, Engine::Transform& parent);
    float HeightAt(float t) const;
    void SpawnWith(SingleSpawner& spawner, Engine::Vec3 position, Engine::Transform& parent);

    // Set in content.
    Engine::Ref<SingleSpawner> _coinSpawner;
    Engine::Ref<PogostickPickupConfig> _config;
    Engine::Ref<QarvoRandomContainer> _random;
    float _coinYOffset = 0.0f;
    float _coinZStartOffset = 0.0f;  // without coins at the start of the jump
    float _coinZEndOffset = 0.0f;
    int _coinRows = 0;
    float _powerupZOffset = 0.0f;

    std::vector<Engine::Ref<Engine::SceneObject>> _spawnedTransforms;
};

}  // namespace QARVO::Dunrail

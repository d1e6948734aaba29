#pragma once

#include "Engine/Event.h"
#include "Engine/Transform.h"
#include "GameData/Records/SpawnData.h"
#include "RunnerCore/Character/Motor/MotorNames.h"
#include "RunnerCore/Track/Entities/DunrailEntity.h"

#include <compare>

namespace QARVO::Dunrail {

class MainCharacterSystem;
class Spawner;

/// A place on the track where an item may lie. What lies there is decided soon after its part of the track is
/// placed.
class SpawnLocation final : public DunrailEntity {
public:
    using SpawnLocationGroup = Meta::Data::SpawnLocationGroup;

    void FillSpawnLocation(const Engine::Ref<Spawner>& spawner);  // none: it stays empty
    bool HasBeenFilled() const { return _hasBeenFilled; }
    const Engine::Ref<Dunrail::Spawner>& GetSpawner() const { return _spawner; }
    SpawnLocationGroup SpawnGroup() const { return _spawnGroup; }

    void Spawn() override;
    void Despawn() override;
    void Disable() override;
    void RespawnAll();
    void DespawnAll();

    /// Orders places along the track.
    std::partial_ordering CompareTo(const SpawnLocation& other) const {
        return GetTransform().Position().z <=> other.GetTransform().Position().z;
    }
    bool IsWithinPreserveRange() const;  // so near that it would be seen to go
    bool IsPlayerGonnaFlyOver() const;
    bool IsOnPlacedTrack() const;  // not on a parked copy

protected:
    void OnEnabled() override;

private:
    friend void Describe(Engine::TypeBuilder<SpawnLocation>& type);
    CharacterMotor* Runner() const;
    void HandleFlightStarted();

    // Set in content.
    Engine::Ref<Dunrail::Spawner> _spawnerOverride;  // always this
    SpawnLocationGroup _spawnGroup = SpawnLocationGroup::None;
    bool _debug = false;
    bool _alwaysDisableWhenFlyingOver = false;
    float _preserveWhenFlyoverDistance = 200.0f;  // ahead of the runner

    bool _hasBeenFilled = false;
    Engine::Ref<Dunrail::Spawner> _spawner;
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Subscription _flights;
};

}  // namespace QARVO::Dunrail

/*
 * Carries one place on the track through its life. Enabling it finds a spawner, either the fixed
 * override or one handed in later through FillSpawnLocation after registering with the
 * SpawnController. Filling puts nothing down by itself: Spawn does that, unless the runner is in
 * flight and will pass overhead. The item hangs below this transform, so clearing the place means
 * giving its children back to the pool, which also happens when a flight starts later.
 */
#include "RunnerCore/Track/Spawning/SpawnLocation.h"

#include "Components/Pools/PoolManager.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/CharacterMotorEvents.h"
#include "RunnerCore/Track/Chunks/Chunk.h"
#include "RunnerCore/Track/Spawning/SpawnController.h"
#include "RunnerCore/Track/Spawning/Spawner.h"

namespace QARVO::Dunrail {

using Engine::Scope;

// Forgets the last fill first, so that a place enabled again does not keep its old spawner. With
// an override the controller never hears of this place.
void SpawnLocation::OnEnabled() {
    _hasBeenFilled = false;
    _spawner = {};
    const auto& systems = Common::SystemProvider::Instance();
    _mainCharacterSystem = systems.GetSystem<MainCharacterSystem>();
    if (_spawnerOverride)
        FillSpawnLocation(_spawnerOverride);
    else if (const auto controller = systems.GetSystem<SpawnController>())
        controller->RegisterSpawnLocation(*this);
}

void SpawnLocation::FillSpawnLocation(const Engine::Ref<Dunrail::Spawner>& spawner) {
    _hasBeenFilled = true;
    _spawner = spawner;
}

// A place without a Chunk above it counts as placed.
bool SpawnLocation::IsOnPlacedTrack() const {
    const auto chunk = Object().Find<Chunk>(Scope::Parents);
    return !chunk || chunk->Object().IsActiveInTree();
}

// Null while there is no character system or no main character. The two range checks below use the
// result unchecked, so their callers make sure of a runner first.
CharacterMotor* SpawnLocation::Runner() const {
    const auto character = _mainCharacterSystem ? _mainCharacterSystem->MainCharacter() : Engine::Ref<CharacterInfo>();
    return character ? character->Motor().Get() : nullptr;
}

// Only the far end is bounded: with the runner at z 1000 and a distance of 200, a place at 1199 is
// within range, one at 1200 is not, and everything behind the runner is.
bool SpawnLocation::IsWithinPreserveRange() const {
    return GetTransform().Position().z < Runner()->WorldBodyCenterPosition().z + _preserveWhenFlyoverDistance;
}

// With the runner at 1000, a landing point of 1600 and a distance of 200, a place at 1400 is flown
// over, while 1100 is too near and 1700 lies past the landing.
bool SpawnLocation::IsPlayerGonnaFlyOver() const {
    if (_alwaysDisableWhenFlyingOver)
        return true;
    return !IsWithinPreserveRange() && GetTransform().Position().z < Runner()->LandingPoint();
}

void SpawnLocation::Spawn() {
    DunrailEntity::Spawn();
    const CharacterMotor* const runner = Runner();
    if (runner)
        _flights = runner->Events()->OnFlightStarted.Subscribe({this, &SpawnLocation::HandleFlightStarted});
    // The order of the tests matters: without a runner the item is placed at once, and the flight
    // is asked about only when there is one.
    if (!runner || !runner->IsFlying() || !IsPlayerGonnaFlyOver())
        RespawnAll();
}

void SpawnLocation::HandleFlightStarted() {
    if (IsPlayerGonnaFlyOver())
        DespawnAll();
}

void SpawnLocation::RespawnAll() {
    if (_spawner)
        _spawner->Spawn(GetTransform().Position(), GetTransform());
}

// Counts down, so that a child leaving the list does not shift those still to be visited.
void SpawnLocation::DespawnAll() {
    for (int i = GetTransform().ChildCount() - 1; i >= 0; --i)
        Components::PoolManager::Despawn(GetTransform().Child(i).Object());
}

// Ends the subscription first, so that a later flight no longer reaches a place that was taken
// away.
void SpawnLocation::Despawn() {
    _flights.End();
    DespawnAll();
}

void SpawnLocation::Disable() {
    if (_debug)
        Engine::LogInfo("SpawnLocation.ReviveDisabled " + Name());
    DunrailEntity::Disable();
    DespawnAll();
}

void Describe(Engine::TypeBuilder<SpawnLocation>& type) {
    type.Base<DunrailEntity>()
        .Field<&SpawnLocation::_spawnerOverride>(Engine::MayBeNone())
        .Field<&SpawnLocation::_spawnGroup>()
        .Field<&SpawnLocation::_debug>()
        .Field<&SpawnLocation::_alwaysDisableWhenFlyingOver>()
        .Field<&SpawnLocation::_preserveWhenFlyoverDistance>();
}
static const Engine::Described<SpawnLocation> location;

}  // namespace QARVO::Dunrail

/*
 * Turns a spawner's content settings into an item on the track. SpawnItem takes a copy of the
 * template from the named or default pool and hangs it below the given parent; SingleSpawner adds
 * the bookkeeping for its last item and prepares a Pickup. The rest describes these types and the
 * SpawnID collection to the engine.
 */
#include "RunnerCore/Track/Spawning/Spawner.h"

#include "Components/Pools/PoolManager.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Presentation/Effects/PickupEffects.h"
#include "RunnerCore/Track/Pickups/Pickup.h"

namespace QARVO::Dunrail {

using Components::PoolManager;
using Engine::Ref;

Ref<Engine::SceneObject> Spawner::SpawnItem(Engine::Vec3 position, Engine::Quat rotation, Engine::Transform& parent) {
    if (!_template)
        return {};
    const auto pool =
        _poolName.empty() ? PoolManager::GetDefaultSpawnPool() : PoolManager::Pools().GetOrCreate(_poolName);
    return pool->Spawn(*_template, position, rotation, &parent);
}

void SingleSpawner::Spawn(Engine::Vec3 position, Engine::Transform& parent) {
    // Cleared before anything can fail, so that an earlier item is not taken for the result of
    // this call.
    SpawnedTransform = {};
    if (!HasTemplate()) {
        Engine::LogWarning("The spawner \"" + Name() + "\" has no template");
        return;
    }
    SpawnedTransform = SpawnItem(position, {}, parent);
    // The pool may give nothing, and an item need not be a Pickup; both end here without a
    // warning.
    const auto pickup = SpawnedTransform ? SpawnedTransform->Find<Pickup>() : Ref<Pickup>();
    if (!pickup)
        return;
    // Set on every spawn, as a pooled item may come back with values from its last use.
    pickup->IsInAir = false;
    if (pickup->Rotator())
        pickup->Rotator()->SetSpawnZ(position.z);
}

// The template may be left out in content, which is why spawning checks for it.
void Describe(Engine::TypeBuilder<Spawner>& type) {
    type.Base<Engine::DataObject>().Field<&Spawner::_template>(Engine::MayBeNone()).Field<&Spawner::_poolName>();
}
static const Engine::Described<Spawner> spawnerType;

static void Describe(Engine::TypeBuilder<SingleSpawner>& type) { type.Base<Spawner>(); }
static const Engine::Described<SingleSpawner> singleSpawner;

void Describe(Engine::TypeBuilder<SpawnID>& type) { type.Base<Engine::DataObject>().Field<&SpawnID::_spawner>(); }
static const Engine::Described<SpawnID> spawnId;

// The collection's base is a template instance and gets its own description, ahead of the type
// that names it as base.
static const Engine::Described<Components::EngineCollections::EngineCollectionOf<SpawnID>> spawnIds;
static void Describe(Engine::TypeBuilder<SpawnIDCollection>& type) {
    type.Base<Components::EngineCollections::EngineCollectionOf<SpawnID>>();
}
static const Engine::Described<SpawnIDCollection> collection;

}  // namespace QARVO::Dunrail

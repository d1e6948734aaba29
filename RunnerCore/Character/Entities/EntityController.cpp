/*
 * Tracks how long a spawned entity stays in use, by a list of holders, and hands it back to its
 * pool afterwards. Spawn makes the entity its own first holder and Despawn drops that hold, but
 * the state becomes Despawned only when the list is empty. The manager asks entities behind the
 * observer to despawn, and collects those that have got that far.
 */
#include "RunnerCore/Character/Entities/EntityController.h"

#include "Components/Pools/SpawnPool.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"

#include <algorithm>

namespace QARVO::Dunrail {

using SpawnState = EntityController::SpawnStateType;

void EntityController::Setup(EntityManager& manager) {
    _spawnState = SpawnState::NotSpawned;
    _manager = &manager;
}
void EntityController::SetWorldPosition(Engine::Vec3 position) {
    GetTransform().SetPosition(position);
    _cachedPosition = position;
}

void EntityController::Spawn(const Engine::Ref<EntityType>& type, Engine::Vec3 position) {
    _entityType = type;
    // Listeners already see the new type here, but still the position and state from before.
    OnSpawning.Raise(*this);
    SetWorldPosition(position);
    GetTransform().SetRotation(Engine::LookRotation(-Engine::Forward));
    _spawnState = SpawnState::Spawned;
    // Its own hold keeps the list from running empty while it is spawned, whatever other holders
    // come and go.
    AddReferenceObject(*this);
    OnSpawned.Raise(*this);
}
void EntityController::Despawn() {
    if (_spawnState != SpawnState::Spawned)
        return;
    _spawnState = SpawnState::Despawning;
    OnDespawning.Raise(*this);
    RemoveReferenceObject(*this);
}
void EntityController::AddReferenceObject(const Engine::EngineObject& reference) {
    _referencingObjects.push_back(reference.Handle());
}
void EntityController::RemoveReferenceObject(const Engine::EngineObject& reference) {
    RemoveHolder(reference.Handle());
}
void EntityController::RemoveHolder(Engine::ObjectHandle holder) {
    if (const auto found = std::ranges::find(_referencingObjects, holder); found != _referencingObjects.end())
        _referencingObjects.erase(found);
    // Somebody still holds it, so it stays in Despawning until the last holder lets go.
    if (!_referencingObjects.empty())
        return;
    _spawnState = SpawnState::Despawned;
    OnDespawned.Raise(*this);
}
void EntityController::ForceDespawnNow() {
    Despawn();
    // One entry goes per pass, so a holder listed twice takes two passes. OnDespawned is raised
    // when the last one goes.
    while (!_referencingObjects.empty())
        RemoveHolder(_referencingObjects.back());
}

void EntityController::ConvertToType(const Engine::Ref<EntityType>& newType) {
    // Only types listed in content are accepted, so an empty list refuses them all and the old
    // type stays.
    if (std::ranges::none_of(_validConversionTypes, [&](const auto& each) { return AreSame(each, newType); })) {
        Engine::LogError("Unable to convert into " + newType->Name());
        return;
    }
    _entityType = newType;
    OnEntityTypeChanged.Raise(*this);
}

void Describe(Engine::TypeBuilder<EntityController>& type) {
    using E = EntityController;
    type.Base<Engine::Component>()
        .Field<&E::OnSpawning>()
        .Field<&E::OnSpawned>()
        .Field<&E::OnDespawning>()
        .Field<&E::OnDespawned>()
        .Field<&E::OnEntityTypeChanged>()
        .Field<&E::_validConversionTypes>();
}
static const Engine::Described<EntityController> entityController;

// EntityManager

constexpr float EntityCleanupDistance = 50.0f;  // behind the observer
constexpr Engine::Vec3 OutOfBounds{0.0f, -1000.0f, 0.0f};

void EntityManager::CleanupEntities(float observerPositionZ) {
    // With the observer at z 200, entities below z 150 are asked to despawn.
    for (const auto& entity : _entities)
        if (entity->WorldPosition().z < observerPositionZ - EntityCleanupDistance)
            entity->Despawn();
    // An entity that is still held fails this test and stays in the list, to be tested again on
    // the next call.
    std::erase_if(_entities, [this](const Engine::Ref<EntityController>& entity) {
        if (entity->SpawnState() != SpawnState::Despawned)
            return false;
        _entitySpawnPool->Despawn(entity->Object());
        entity->SetWorldPosition(OutOfBounds);
        return true;
    });
}
// Waits for no holder, and empties the list whatever the positions are.
void EntityManager::CleanupAllEntities() {
    for (const auto& entity : _entities) {
        entity->ForceDespawnNow();
        _entitySpawnPool->Despawn(entity->Object());
        entity->GetTransform().SetPosition(OutOfBounds);
    }
    _entities.clear();
}

}  // namespace QARVO::Dunrail

#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "RunnerCore/Character/Entities/EntityType.h"

#include <vector>

namespace QARVO::Components {
class SpawnPool;
}

namespace QARVO::Dunrail {

class EntityController;
class EntityManager;

using EntityEvent = Engine::Event<Engine::Ref<EntityController>>;

/// A spawned thing that is gone only when nobody holds it any more: an effect may keep it a little longer.
class EntityController final : public Engine::Component {
public:
    enum class SpawnStateType { NotSpawned = 0, Spawned = 1, Despawning = 2, Despawned = 3 };

    void Setup(EntityManager& manager);
    void Spawn(const Engine::Ref<EntityType>& type, Engine::Vec3 position);
    void Despawn();
    void AddReferenceObject(const Engine::EngineObject& reference);
    void RemoveReferenceObject(const Engine::EngineObject& reference);
    void ForceDespawnNow();  // whoever holds it
    void ConvertToType(const Engine::Ref<EntityType>& newType);

    Engine::Vec3 WorldPosition() const { return _cachedPosition; }  // as it was last set here
    void SetWorldPosition(Engine::Vec3 position);
    const Engine::Ref<Dunrail::EntityType>& GetEntityType() const { return _entityType; }
    SpawnStateType SpawnState() const { return _spawnState; }
    EntityManager* Manager() const { return _manager; }

    EntityEvent OnSpawning, OnSpawned, OnDespawning, OnDespawned, OnEntityTypeChanged;

private:
    friend void Describe(Engine::TypeBuilder<EntityController>& type);
    void RemoveHolder(Engine::ObjectHandle holder);

    std::vector<Engine::Ref<EntityType>> _validConversionTypes;  // set in content

    std::vector<Engine::ObjectHandle> _referencingObjects;
    EntityManager* _manager = nullptr;
    SpawnStateType _spawnState = SpawnStateType::NotSpawned;
    Engine::Vec3 _cachedPosition;
    Engine::Ref<EntityType> _entityType;
};

/// Gives entities back to their pool once the runner has left them behind.
class EntityManager {
public:
    explicit EntityManager(Engine::Ref<Components::SpawnPool> entityPool) : _entitySpawnPool(std::move(entityPool)) {}

    void CleanupEntities(float observerPositionZ);
    void CleanupAllEntities();

private:
    std::vector<Engine::Ref<EntityController>> _entities;
    Engine::Ref<Components::SpawnPool> _entitySpawnPool;
};

}  // namespace QARVO::Dunrail

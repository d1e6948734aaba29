/*
 * Passes the spawning and despawning of a themed asset on to the entities beneath it, and lets a
 * collider on a child object answer with the entity type of a parent. The two classes do not use
 * each other.
 */
#include "RunnerCore/Track/Entities/NestedEntities.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Presentation/Theme/ThemedAsset.h"
#include "RunnerCore/Track/Entities/DunrailEntity.h"

namespace QARVO::Dunrail {

using Engine::Scope;

void NestedEntityController::OnCreated() {
    // Gathered once, so an entity that is added beneath later is not spawned or despawned from
    // here.
    _entities = Object().FindAll<DunrailEntity>(Scope::ActiveTree);
    _asset->OnAssetSpawned.Add({this, &NestedEntityController::SpawnAll});
    _asset->OnAssetDespawned.Add({this, &NestedEntityController::DespawnAll});
}

void NestedEntityController::SpawnAll() {
    for (const auto& entity : _entities)
        if (entity)
            entity->Spawn();
}
void NestedEntityController::DespawnAll() {
    for (const auto& entity : _entities)
        if (entity)
            entity->Despawn();
}

Engine::Ref<EntityType> EntityChildCollider::GetEntityType() const {
    if (_entityType)
        return _entityType;
    // The search must begin above this object: this component is an IEntityProvider too, and would
    // otherwise find itself and call itself without end.
    const auto above = Object().Find<IEntityProvider>(Scope::Parents);
    return above ? above->GetEntityType() : Engine::Ref<EntityType>();
}

void Describe(Engine::TypeBuilder<NestedEntityController>& type) {
    type.Base<Engine::Component>().Field<&NestedEntityController::_asset>();
}
static const Engine::Described<NestedEntityController> nested;

void Describe(Engine::TypeBuilder<EntityChildCollider>& type) {
    type.Base<Engine::Component>().Field<&EntityChildCollider::_entityType>();
}
static const Engine::Described<EntityChildCollider> collider;

}  // namespace QARVO::Dunrail

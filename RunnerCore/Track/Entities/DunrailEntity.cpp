#include "RunnerCore/Track/Entities/DunrailEntity.h"

#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Queries.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Physics/Layers.h"

#include <array>

namespace QARVO::Dunrail {

void DunrailEntity::Enable() { Object().SetActive(true); }

void DunrailEntity::Disable() {
    if (!Object().IsActiveInTree())
        return;  // so links may run in circles
    Object().SetActive(false);
    for (const auto& linked : _linkedEntities)
        if (linked)
            linked->Disable();
}

void DunrailEntity::Spawn() {
    if (!Object().IsActiveInTree())
        Object().SetActive(true);
}

namespace {
std::array<Engine::Ref<Engine::Collider>, 100> colliderCache;

void AddEntities(int hits, std::vector<Engine::Ref<DunrailEntity>>& results) {
    for (int i = 0; i < hits; ++i)
        if (const auto entity = colliderCache[static_cast<std::size_t>(i)]->Object().Find<DunrailEntity>())
            results.push_back(entity);
}
}  // namespace

void DunrailEntityHelper::FindEntitiesWithinSphere(Engine::Vec3 position, float radius,
                                                   std::vector<Engine::Ref<DunrailEntity>>& results,
                                                   int layerMask) {
    results.clear();
    AddEntities(Engine::OverlapSphere(position, radius, layerMask, colliderCache), results);
}

std::vector<Engine::Ref<DunrailEntity>> DunrailEntityHelper::FindEntitiesWithinBox(Engine::Vec3 startPosition,
                                                                                   float distance,
                                                                                   float width, float height,
                                                                                   int layerMask) {
    const Engine::Vec3 center = startPosition + Engine::Vec3{0.0f, 0.0f, distance / 2.0f};
    std::vector<Engine::Ref<DunrailEntity>> results;
    AddEntities(Engine::OverlapBox(center, {width, height, distance / 2.0f}, layerMask, colliderCache),
                results);
    return results;
}

std::vector<Engine::Ref<DunrailEntity>> DunrailEntityHelper::FindEntitiesInDirection(
    Engine::Vec3 startPosition, Engine::Vec3 direction, float distance, int layerMask) {
    if (!Common::RayCastHelper::Raycast(startPosition, direction, distance, layerMask))
        return {};
    const auto entity = Common::RayCastHelper::LastResult[0].collider->Object().Find<DunrailEntity>();
    return entity ? std::vector{entity} : std::vector<Engine::Ref<DunrailEntity>>();
}

void Describe(Engine::TypeBuilder<DunrailEntity>& type) {
    type.Base<Engine::Component>()
        .Field("_entityType", &DunrailEntity::_entityType)
        .Field("_linkedEntities", &DunrailEntity::_linkedEntities);
}
static const Engine::Described<DunrailEntity> entity;

}  // namespace QARVO::Dunrail

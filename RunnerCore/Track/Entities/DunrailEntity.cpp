/*
 * Switches track entities on and off and finds them through physics queries. Disable spreads along
 * the links between entities, whereas Enable affects only the one it is called on. The searches
 * turn colliders into entities, and AddLinkedEntities can widen such a result to those that would
 * be disabled along with it.
 */
#include "RunnerCore/Track/Entities/DunrailEntity.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Queries.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Collections/ListExtensions.h"
#include "Foundation/Physics/Layers.h"

#include <array>
#include <span>

namespace QARVO::Dunrail {

void DunrailEntity::Enable() { Object().SetActive(true); }

void DunrailEntity::Disable() {
    if (!Object().IsActiveInTree())
        return;  // so links may run in circles
    // Must come before the loop. If A and B link to each other, B's call back to A finds it
    // inactive and returns; otherwise the calls would never end.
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
// Shared by all sphere searches, and its size is also the first size of the box search's buffer.
std::array<Engine::Ref<Engine::Collider>, 100> colliderCache;

// Appends one entry per collider, so an entity found through two colliders is listed twice.
void AddEntities(std::span<const Engine::Ref<Engine::Collider>> hits,
                 std::vector<Engine::Ref<DunrailEntity>>& results) {
    for (const auto& collider : hits)
        if (const auto entity = collider->Object().Find<DunrailEntity>())
            results.push_back(entity);
}
}  // namespace

void DunrailEntityHelper::FindEntitiesWithinSphere(Engine::Vec3 position, float radius,
                                                   std::vector<Engine::Ref<DunrailEntity>>& results, int layerMask) {
    results.clear();
    const int hits = Engine::OverlapSphere(position, radius, layerMask, colliderCache);
    // Entries past `hits` may be left over from an earlier search and must not be read.
    AddEntities(std::span(colliderCache).first(hits), results);
}

std::vector<Engine::Ref<DunrailEntity>> DunrailEntityHelper::FindEntitiesWithinBox(Engine::Vec3 startPosition,
                                                                                   float distance, float width,
                                                                                   float height, int layerMask) {
    // The box query takes half sizes. From z 100 with a distance of 30, the centre is at 115 and
    // the half depth 15, which covers 100 to 130.
    const Engine::Vec3 center = startPosition + Engine::Vec3{0.0f, 0.0f, distance / 2.0f};
    // Coins and ground fill any buffer of a fixed size, and the obstacle left out kills whoever was revived.
    std::vector<Engine::Ref<Engine::Collider>> colliders(colliderCache.size());
    std::size_t hits = 0;
    while (true) {
        hits = Engine::OverlapBox(center, {width, height, distance / 2.0f}, layerMask, colliders);
        // A full buffer may have cut hits off, so even exactly 100 hits lead to another try with
        // room for 200.
        if (hits < colliders.size())
            break;
        colliders.resize(colliders.size() * 2);
    }
    std::vector<Engine::Ref<DunrailEntity>> results;
    AddEntities(std::span(colliders).first(hits), results);
    return results;
}

std::vector<Engine::Ref<DunrailEntity>> DunrailEntityHelper::FindEntitiesInDirection(Engine::Vec3 startPosition,
                                                                                     Engine::Vec3 direction,
                                                                                     float distance, int layerMask) {
    if (!Common::RayCastHelper::Raycast(startPosition, direction, distance, layerMask))
        return {};
    // Only the first hit counts: if its collider has no entity, the result is empty.
    const auto entity = Common::RayCastHelper::LastResult[0].collider->Object().Find<DunrailEntity>();
    return entity ? std::vector{entity} : std::vector<Engine::Ref<DunrailEntity>>();
}

void DunrailEntityHelper::AddLinkedEntities(std::vector<Engine::Ref<DunrailEntity>>& entities) {
    for (std::size_t i = 0; i < entities.size(); ++i) {  // they may bring more
        // Held as a copy, because AddOnce may grow `entities` and move its storage, which would
        // break a reference. AddOnce also lets circular links come to an end.
        const Engine::Ref<DunrailEntity> entity = entities[i];
        for (const auto& linked : entity->LinkedEntities())
            if (linked)
                Common::AddOnce(entities, linked);
    }
}

void Describe(Engine::TypeBuilder<DunrailEntity>& type) {
    type.Base<Engine::Component>()
        .Field<&DunrailEntity::_entityType>(Engine::MayBeNone())
        .Field<&DunrailEntity::_linkedEntities>();
}
static const Engine::Described<DunrailEntity> entity;

}  // namespace QARVO::Dunrail

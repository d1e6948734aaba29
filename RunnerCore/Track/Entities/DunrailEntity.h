#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"
#include "RunnerCore/Character/Entities/EntityType.h"

#include <vector>

namespace QARVO::Dunrail {

/// Something that the runner meets in a part of the track: an obstacle, a train, a place for items.
class DunrailEntity : public Engine::Component, public IEntityProvider {
public:
    Engine::Ref<EntityType> GetEntityType() const override { return _entityType; }

    virtual void Enable();   // makes it whole again
    virtual void Disable();  // takes it away, and with it those that are linked to it
    virtual void Spawn();    // its part of the track comes near
    virtual void Despawn() {}

    const std::vector<Engine::Ref<DunrailEntity>>& LinkedEntities() const { return _linkedEntities; }

private:
    friend void Describe(Engine::TypeBuilder<DunrailEntity>& type);

    // Set in content.
    Engine::Ref<EntityType> _entityType;
    std::vector<Engine::Ref<DunrailEntity>> _linkedEntities;
};

/// Finds entities by their colliders.
struct DunrailEntityHelper {
    static constexpr float DefaultBoxHeight = 60.0f;

    /// Allocates nothing, so at most the nearest hundred colliders count.
    static void FindEntitiesWithinSphere(Engine::Vec3 position, float radius,
                                         std::vector<Engine::Ref<DunrailEntity>>& results, int layerMask);
    /// In a box that begins here and reaches forward; it is twice as wide and high as these numbers say.
    static std::vector<Engine::Ref<DunrailEntity>> FindEntitiesWithinBox(Engine::Vec3 startPosition, float distance,
                                                                         float width, float height, int layerMask);
    static std::vector<Engine::Ref<DunrailEntity>> FindEntitiesWithinBox(Engine::Vec3 startPosition, float distance,
                                                                         int layerMask) {
        return FindEntitiesWithinBox(startPosition, distance, DefaultBoxHeight, DefaultBoxHeight, layerMask);
    }
    static std::vector<Engine::Ref<DunrailEntity>>  // one at most
    FindEntitiesInDirection(Engine::Vec3 startPosition, Engine::Vec3 direction, float distance, int layerMask);
    /// Those that would go with them, each once.
    static void AddLinkedEntities(std::vector<Engine::Ref<DunrailEntity>>& entities);
};

}  // namespace QARVO::Dunrail

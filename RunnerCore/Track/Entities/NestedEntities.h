#pragma once

#include "Engine/Component.h"
#include "RunnerCore/Character/Entities/EntityType.h"

#include <vector>

namespace QARVO::Dunrail {

class DunrailEntity;
class ThemedAsset;

/// Lets the things to meet in a model of the theme come and go with the model. Nothing uses it yet.
class NestedEntityController final : public Engine::Component {
protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<NestedEntityController>& type);
    void SpawnAll();
    void DespawnAll();

    Engine::Ref<ThemedAsset> _asset;  // set in content

    std::vector<Engine::Ref<DunrailEntity>> _entities;
};

/// Tells whose part a collider is that lies on an object of its own. Nothing uses it yet.
class EntityChildCollider final : public Engine::Component, public IEntityProvider {
public:
    Engine::Ref<EntityType> GetEntityType() const override;

private:
    friend void Describe(Engine::TypeBuilder<EntityChildCollider>& type);
    Engine::Ref<EntityType> _entityType;  // set in content; none: that of the nearest one above
};

}  // namespace QARVO::Dunrail

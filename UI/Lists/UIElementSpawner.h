#pragma once

#include "Engine/Component.h"
#include "Engine/SceneObject.h"

#include <string>

namespace QARVO::Components {
class SpawnPool;
}

namespace QARVO::Dunrail {

/// Makes copies of templates below one place of a screen, from a pool that others may share.
class UIElementSpawner final : public Engine::Component {
public:
    template <std::derived_from<Engine::Component> T>
    Engine::Ref<T> Spawn(T& original) {
        const auto made = SpawnObject(original.Object());
        return made ? made->template Find<T>() : Engine::Ref<T>();
    }
    void Despawn(Engine::SceneObject& instance);
    void Despawn(Engine::Component& instance) { Despawn(instance.Object()); }

private:
    friend void Describe(Engine::TypeBuilder<UIElementSpawner>& type);
    Engine::Ref<Engine::SceneObject> SpawnObject(Engine::SceneObject& original);

    // Set in content.
    Engine::Ref<Engine::Transform> _elementsRoot;
    bool _useSpawnPool = true;
    std::string _spawnPoolName;

    Engine::Ref<Components::SpawnPool> _spawnPool;
};

}  // namespace QARVO::Dunrail

#pragma once

#include "Components/Pools/TemplatePool.h"
#include "Engine/Audio/AudioSource.h"
#include "Engine/OrderedMap.h"
#include "Engine/Routine.h"

#include <functional>
#include <memory>
#include <string>

namespace Engine {
class AudioSource;
}

namespace QARVO::Components {

/// Template pools that designers keep together under a heading.
struct TemplatePoolGroup {
    std::string name;
    std::vector<std::shared_ptr<TemplatePool>> templatePools;
};

/// Hands out copies of templates and takes them back, instead of creating and destroying them.
///
/// A parked copy is inactive and lies under the pool's own object. Whoever is given a copy must not destroy
/// it. A template belongs to one pool only: each pool hands out copies of any template, and a copy always
/// returns to where its template belongs.
class SpawnPool final : public Engine::Component {
public:
    using Instance = TemplatePool::Instance;

    // Set in content.
    int spawnPriority = 0;    // which pool balancing fills first: the lowest
    int despawnPriority = 0;  // which pool it culls first
    std::string poolName;     // when empty, its object's name without "Pool"
    bool dontReparent = false;
    bool dontActivateSpawned = false;
    bool sendSpawnMessages = false;  // calls OnSpawned and OnDespawned of the copy's components

    // Without a parent, a copy is placed under the pool's own object. None at the limit of the template's
    // pool.
    Instance Spawn(Engine::SceneObject& original, Engine::Vec3 position, Engine::Quat rotation,
                   Engine::Transform* parent = nullptr);
    Instance Spawn(Engine::SceneObject& original, Engine::Transform* parent = nullptr) {
        return Spawn(original, {}, {}, parent);
    }
    Instance Spawn(std::string_view templateName, Engine::Vec3 position = {}, Engine::Quat rotation = {},
                   Engine::Transform* parent = nullptr);

    /// Of a template named by one of its components: gives that component of the copy.
    template <std::derived_from<Engine::Component> T>
    Engine::Ref<T> Spawn(T& original, Engine::Vec3 position, Engine::Quat rotation,
                         Engine::Transform* parent = nullptr) {
        const Instance instance = Spawn(original.Object(), position, rotation, parent);
        return instance ? instance->template Find<T>() : Engine::Ref<T>();
    }
    template <std::derived_from<Engine::Component> T>
    Engine::Ref<T> Spawn(T& original, Engine::Transform* parent = nullptr) {
        return Spawn(original, {}, {}, parent);
    }

    /// A sound: it is played at once, and goes back when it has ended.
    Engine::Ref<Engine::AudioSource> Spawn(Engine::AudioSource& original, Engine::Vec3 position = {},
                                           Engine::Quat rotation = {}, Engine::Transform* parent = nullptr);
    Engine::Ref<Engine::AudioSource> Spawn(Engine::AudioSource& original, Engine::Transform* parent) {
        return Spawn(original, {}, {}, parent);
    }

    void Despawn(Engine::SceneObject& instance);
    void Despawn(Engine::SceneObject& instance, float seconds);  // unless it goes back by itself until then
    void DespawnAll();
    static bool IsSpawned(const Engine::SceneObject& instance);

    /// Takes in an object that a scene made itself, as a copy of that template.
    void Add(Engine::SceneObject& instance, std::string_view templateName, bool despawn, bool parent);

    TemplatePool& GetTemplatePool(Engine::SceneObject& original);  // made when there is none anywhere
    TemplatePool& GetTemplatePool(int index) { return *_templatePools.at(index); }
    int TemplatePoolCount() const { return static_cast<int>(_templatePools.size()); }
    static Instance GetTemplate(const Engine::SceneObject& instance);
    const Engine::OrderedMap<std::string, Instance>& Templates() const { return _templates; }

    /// What it has handed out, template by template.
    int Count() const;
    Engine::SceneObject& operator[](int index) const;
    std::string ToString() const;

    int GetBalanceOperations() const;  // copies to be made ahead, and to be culled
    void Clear();                      // destroys all copies, and stops what waits on this pool
    void WipeSpawnPool();              // forgets the templates, too

    bool DontDestroyOnLoad() const { return _dontDestroyOnLoad; }
    void SetDontDestroyOnLoad(bool survives);

    // Instead of the engine's copying and destroying.
    using InstantiateDelegate =
        std::function<Engine::SceneObject&(Engine::SceneObject& original, Engine::Vec3, Engine::Quat)>;
    using DestroyDelegate = std::function<void(Engine::SceneObject& instance)>;
    InstantiateDelegate instantiateDelegates;
    DestroyDelegate destroyDelegates;
    Instance InstantiateTemplate(Engine::SceneObject& original, Engine::Vec3 position, Engine::Quat rotation);
    void DestroyInstance(Engine::SceneObject& instance) { DestroyInstance(this, instance); }
    static void DestroyInstance(const Engine::Ref<SpawnPool>& pool, Engine::SceneObject& instance);

protected:
    void OnCreated() override;
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<SpawnPool>& type);
    friend class SpawnPoolsDict;

    void CreateTemplatePool(std::shared_ptr<TemplatePool> pool);
    void CreateDesignedPools();
    static Engine::Routine DespawnWhenSilent(Engine::Ref<SpawnPool> pool, Engine::Ref<Engine::AudioSource> source);
    static int TimesSpawned(const Engine::SceneObject& instance);
    static Engine::Routine DespawnLater(Engine::Ref<SpawnPool> pool, Instance instance, float seconds);

    bool _dontDestroyOnLoad = false;                     // set in content, as are
    std::vector<TemplatePoolGroup> _templatePoolGroups;  // the settings of templates known beforehand

    std::vector<std::shared_ptr<TemplatePool>> _templatePools;  // the designed ones are in their group, too
    Engine::OrderedMap<std::string, Instance> _templates;
    bool _isEntered = false;  // in the registry; not when its name was taken
};

}  // namespace QARVO::Components

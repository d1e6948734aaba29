#pragma once

#include "Components/Pools/SpawnPool.h"
#include "Engine/Event.h"

namespace QARVO::Components {

/// The spawn pools by name. They enter themselves when they are created.
class SpawnPoolsDict {
public:
    using Pool = Engine::Ref<SpawnPool>;

    /// On a new object, or on that of the caller. None when the name is taken.
    Pool Create(std::string poolName);
    Pool Create(std::string poolName, Engine::SceneObject& owner);
    Pool GetOrCreate(std::string_view poolName);

    bool Destroy(std::string_view poolName);
    void DestroyAll();

    // A name is found with the word "Pool" in it, too, though pools are entered without it.
    Pool TryGetValue(std::string_view poolName) const;
    bool ContainsKey(std::string_view poolName) const { return static_cast<bool>(TryGetValue(poolName)); }
    Pool operator[](std::string_view poolName) const;  // complains when there is none
    int Count() const { return _pools.Count(); }
    auto begin() const { return _pools.begin(); }
    auto end() const { return _pools.end(); }
    std::string ToString() const;

private:
    friend class PoolManager;
    friend class SpawnPool;
    void Add(SpawnPool& pool);
    void Remove(const SpawnPool& pool);
    bool AssertValidPoolName(std::string& poolName) const;

    Engine::OrderedMap<std::string, Pool> _pools;
};

/// Finds pools by name, template pools by template, and what is known of a copy. Fills and culls the pools,
/// a few copies in each frame: that is called balancing.
class PoolManager {
public:
    static SpawnPoolsDict& Pools();
    static Engine::Ref<SpawnPool> GetDefaultSpawnPool();  // "Default", made when it is missing

    /// From the pool that has this template, else from the default one.
    static TemplatePool::Instance Spawn(Engine::SceneObject& original);
    static void Despawn(Engine::SceneObject& instance);  // what is no pooled copy is left alone

    static TemplatePool& GetTemplatePool(Engine::SceneObject& original);
    static bool TemplatePoolExists(const Engine::SceneObject& original);
    static PooledInstanceData* GetInstanceData(const Engine::SceneObject& instance);
    static Engine::Signal<Engine::Ref<Engine::SceneObject>>& OnObjectInstantiated();

    static void SetBalancingEnabled(bool isEnabled);     // a pass that runs goes on to its end
    static void SetBalancingBudgetMS(int milliseconds);  // in each frame; at first 5
    /// Starts over, and tells how far it has come: 0 at once, 1 at the end.
    static void BeginBalancing(std::function<void(float)> onProgress = {});
    static void TriggerPoolBalancing();
    static bool Working();

private:
    friend class SpawnPool;
    friend class SpawnPoolsDict;
    friend class TemplatePool;
    static void AddPool(TemplatePool& pool);
    static void Remove(TemplatePool& pool);
    static void Remove(SpawnPool& pool);
    static void RegisterInstance(PooledInstanceData& data);
    static void UnregisterInstance(const PooledInstanceData& data);
};

/// Replaces the engine's copying and destroying for all pools that have no hooks of their own.
struct InstanceHandler {
    static inline SpawnPool::InstantiateDelegate InstantiateDelegates;
    static inline SpawnPool::DestroyDelegate DestroyDelegates;
};

}  // namespace QARVO::Components

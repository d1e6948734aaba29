/*
 * Keeps the books of pooling: spawn pools by name, template pools by their template's name, and
 * copies by instance id. Spawn goes from the original to its template pool and on to the spawn
 * pool that owns it, or to the default pool if there is none; Despawn finds the way back through
 * the copy's data. Pools and copies have to be entered and removed here by their owners, and
 * entering a spawn pool also triggers balancing.
 */
#include "Components/Pools/PoolManager.h"

#include "Components/Pools/PoolBalancing.h"
#include "Components/Pools/PoolLog.h"
#include "Engine/Application.h"
#include "Engine/PerWorld.h"
#include "Engine/Platform/Format.h"
#include "Engine/Text.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"

#include <unordered_map>

namespace QARVO::Components {

using Engine::SceneObject;

namespace {
// The raw pointers own nothing: an entry must be removed before the object it points to dies.
struct Registry {
    SpawnPoolsDict pools;
    std::unordered_map<std::string, TemplatePool*> templatePools;  // by the template's name
    std::unordered_map<std::int32_t, PooledInstanceData*> instances;
    Engine::Signal<Engine::Ref<SceneObject>> onObjectInstantiated;
    PoolBalancing balancing;
};
Engine::PerWorld<Registry> registry;
}  // namespace

// The spawn pools

SpawnPoolsDict& PoolManager::Pools() { return registry->pools; }

// May change the caller's string: "EnemyPool" becomes "Enemy". An entry whose pool is dead does
// not count as taken.
bool SpawnPoolsDict::AssertValidPoolName(std::string& poolName) const {
    if (const std::string shorter = Engine::Replaced(poolName, "Pool", ""); shorter != poolName) {
        Log().WarningFormat("\"Pool\" is a reserved word: the name \"{0}\" was changed to \"{1}\"", poolName, shorter);
        poolName = shorter;
    }
    if (const Pool* known = _pools.Find(poolName); known && *known) {
        Log().WarningFormat("A pool with the name '{0}' already exists", poolName);
        return false;
    }
    return true;
}

// Gives an empty reference when the name is taken. Create("Enemy") makes an object named
// "EnemyPool".
SpawnPoolsDict::Pool SpawnPoolsDict::Create(std::string poolName) {
    const std::string objectName = poolName + "Pool";
    if (!AssertValidPoolName(poolName))
        return {};
    return Engine::CreateObject(objectName).AddComponent<SpawnPool>();
}

SpawnPoolsDict::Pool SpawnPoolsDict::Create(std::string poolName, SceneObject& owner) {
    if (!AssertValidPoolName(poolName))
        return {};
    // The owner bears the pool's name while the component is added, so code that runs during
    // AddComponent sees that name. The destructor restores the old one on every way out,
    // exceptions included.
    struct NameKeeper {
        SceneObject& object;
        std::string name = object.Name();
        ~NameKeeper() { object.SetName(std::move(name)); }
    } keeper{owner};
    owner.SetName(poolName);
    return owner.AddComponent<SpawnPool>();
}

SpawnPoolsDict::Pool SpawnPoolsDict::GetOrCreate(std::string_view poolName) {
    const Pool known = TryGetValue(poolName);
    // A reference to a dead pool tests as false here and leads to a new pool.
    return known ? known : Create(std::string(poolName));
}

bool SpawnPoolsDict::Destroy(std::string_view poolName) {
    const Pool pool = TryGetValue(poolName);
    if (!pool) {
        Log().ErrorFormat("PoolManager: Unable to destroy '{0}'. Not in PoolManager", poolName);
        return false;
    }
    // Takes the whole object along, not just the component. The entry is not erased here.
    Engine::Destroy(pool->Object());
    return true;
}

void SpawnPoolsDict::DestroyAll() {
    // Iterates over a copy, because Remove may change the original while pools are being
    // destroyed.
    const auto pools = _pools;
    for (const auto& [name, pool] : pools)
        Engine::Destroy(pool);
    _pools.Clear();
}

SpawnPoolsDict::Pool SpawnPoolsDict::TryGetValue(std::string_view poolName) const {
    if (const Pool* pool = _pools.Find(poolName))
        return *pool;
    // Names are stored without the reserved word, so a search for "EnemyPool" falls back to
    // "Enemy".
    if (poolName.find("Pool") != std::string_view::npos)
        if (const Pool* pool = _pools.Find(Engine::Replaced(std::string(poolName), "Pool", "")))
            return *pool;
    return {};
}

// Unlike TryGetValue, reports a missing pool as a logged exception. It is not thrown, so callers
// still have to test the result.
SpawnPoolsDict::Pool SpawnPoolsDict::operator[](std::string_view poolName) const {
    const Pool pool = TryGetValue(poolName);
    if (!pool)
        Dunrail::FirebaseCrashlyticsWrapper::LogException(Dunrail::DunrailException(
            Engine::Format("A Pool with the name '{0}' not found. \nPools={1}", poolName, ToString())));
    return pool;
}

std::string SpawnPoolsDict::ToString() const {
    std::string names;
    for (const auto& [name, pool] : _pools)
        names += (names.empty() ? "" : ", ") + name;
    return "[" + names + "]";
}

void SpawnPoolsDict::Add(SpawnPool& pool) {
    // A living pool keeps its name and the newcomer is turned away without being marked as
    // entered; a dead one is replaced.
    if (const Pool* known = _pools.Find(pool.poolName); known && *known) {
        Log().ErrorFormat(
            "A pool with the name '{0}' already exists. This should only happen if a SpawnPool "
            "with this name is added to a scene twice.",
            pool.poolName);
        return;
    }
    _pools.Set(pool.poolName, pool);
    pool._isEntered = true;
    PoolManager::TriggerPoolBalancing();
}

void SpawnPoolsDict::Remove(const SpawnPool& pool) {
    // The name may belong to another one by now.
    if (const Pool* known = _pools.Find(pool.poolName); known && known->Handle() == pool.Handle())
        _pools.Remove(pool.poolName);
    // Reports a pool that Add turned away or never saw. At shutdown the message is suppressed.
    if (!pool._isEntered && !Engine::Application::IsQuitting())
        Log().ErrorFormat("PoolManager: Unable to remove '{0}'. Pool not in PoolManager", pool.poolName);
}

Engine::Ref<SpawnPool> PoolManager::GetDefaultSpawnPool() { return Pools().GetOrCreate("Default"); }

// Templates and copies

TemplatePool::Instance PoolManager::Spawn(SceneObject& original) {
    // A template that already has a pool stays with it, whichever spawn pool that is.
    const Engine::Ref<SpawnPool> pool =
        TemplatePoolExists(original) ? GetTemplatePool(original).spawnPool : GetDefaultSpawnPool();
    return pool->Spawn(original);
}

void PoolManager::Despawn(SceneObject& instance) {
    // Does nothing for an object that is not a pooled copy, or whose spawn pool is gone.
    if (const PooledInstanceData* data = GetInstanceData(instance); data && data->pool->spawnPool)
        data->pool->spawnPool->Despawn(instance);
}

bool PoolManager::TemplatePoolExists(const SceneObject& original) {
    const auto found = registry->templatePools.find(original.Name());
    return found != registry->templatePools.end() && found->second->spawnPool;  // not that of a dying pool
}

TemplatePool& PoolManager::GetTemplatePool(SceneObject& original) {
    // `at` cannot fail here, since the check has just found the name.
    return TemplatePoolExists(original) ? *registry->templatePools.at(original.Name())
                                        : GetDefaultSpawnPool()->GetTemplatePool(original);
}

// Two templates of the same name share one entry, and the later one wins.
void PoolManager::AddPool(TemplatePool& pool) { registry->templatePools[pool.template_->Name()] = &pool; }

void PoolManager::Remove(TemplatePool& pool) {
    // Searches by address, not by name: the template may be gone or renamed, and the name may now
    // lead to another pool.
    std::erase_if(registry->templatePools, [&](const auto& entry) { return entry.second == &pool; });
}

void PoolManager::Remove(SpawnPool& pool) {
    // The template pools go first, so that no entry is left pointing into the spawn pool.
    for (int i = 0; i < pool.TemplatePoolCount(); ++i)
        Remove(pool.GetTemplatePool(i));
    Pools().Remove(pool);
}

PooledInstanceData* PoolManager::GetInstanceData(const SceneObject& instance) {
    const auto found = registry->instances.find(instance.InstanceId());
    return found == registry->instances.end() ? nullptr : found->second;
}

Engine::Signal<Engine::Ref<SceneObject>>& PoolManager::OnObjectInstantiated() { return registry->onObjectInstantiated; }

void PoolManager::RegisterInstance(PooledInstanceData& data) {
    // Entered before the signal is raised, so that listeners can already call GetInstanceData.
    registry->instances[data.instanceId] = &data;
    OnObjectInstantiated().Raise(data.object);
}

// Uses the stored id and therefore does not need the object itself.
void PoolManager::UnregisterInstance(const PooledInstanceData& data) { registry->instances.erase(data.instanceId); }

// Balancing

void PoolManager::SetBalancingEnabled(bool isEnabled) { registry->balancing.SetEnabled(isEnabled); }
// Run reads the budget after each operation, so a change takes effect even in the middle of a
// pass.
void PoolManager::SetBalancingBudgetMS(int milliseconds) { registry->balancing.BudgetMS = milliseconds; }
void PoolManager::BeginBalancing(std::function<void(float)> onProgress) {
    registry->balancing.Begin(std::move(onProgress));
}
void PoolManager::TriggerPoolBalancing() { registry->balancing.Trigger(); }
bool PoolManager::Working() { return registry->balancing.IsWorking(); }

}  // namespace QARVO::Components

/*
 * Hands out copies of templates and takes them back by passing each call to the TemplatePool that
 * owns the template. A spawn finds or makes that template pool, takes a copy, places it, activates
 * it and then tells its components. A despawn starts from the copy's record in PoolManager, so the
 * copy goes home whichever SpawnPool is asked. Delayed returns and sounds run as routines that
 * compare the copy's spawn count to notice that it has been handed out again. On removal the pool
 * leaves PoolManager before its copies are destroyed.
 */
#include "Components/Pools/SpawnPool.h"

#include "Components/Pools/PoolLog.h"
#include "Components/Pools/PoolManager.h"
#include "Engine/Audio/AudioSource.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Text.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"

namespace QARVO::Components {

using Engine::SceneObject;

void SpawnPool::OnCreated() {
    SetDontDestroyOnLoad(_dontDestroyOnLoad);
    // The name must be settled first: the warnings below quote it, and Add enters the pool under
    // it. An object "EnemyPool(Clone)" gives "Enemy".
    if (poolName.empty())
        poolName = Engine::Replaced(Engine::Replaced(Name(), "Pool", ""), "(Clone)", "");
    CreateDesignedPools();
    PoolManager::Pools().Add(*this);
}

void SpawnPool::SetDontDestroyOnLoad(bool survives) {
    _dontDestroyOnLoad = survives;
    if (survives)
        Object().SurviveSceneLoads();
}

void SpawnPool::CreateDesignedPools() {
    for (const TemplatePoolGroup& group : _templatePoolGroups) {
        for (const auto& pool : group.templatePools) {
            if (!pool || !pool->template_) {
                Log().WarningFormat("SpawnPool {0}: a template pool of group \"{1}\" has no template: skipped",
                                    poolName, group.name);
                continue;
            }
            CreateTemplatePool(pool);
            // With cullAbove 10 and preloadAmount 25, the 15 copies beyond the first ten would be
            // made only to be culled, so preloadAmount becomes 10. WantedCount applies the same
            // cap.
            if (pool->cullDespawned && pool->cullAbove < pool->preloadAmount) {
                Log().WarningFormat(
                    "SpawnPool {0}: in group \"{1}\", \"{2}\" preloads more copies than it "
                    "keeps: lowered to {3}",
                    poolName, group.name, pool->template_->Name(), pool->cullAbove);
                pool->preloadAmount = pool->cullAbove;
            }
        }
    }
}

// Throws when any spawn pool has the template already, before anything is changed. Afterwards the
// template can be found by name in _templates and by object in PoolManager.
void SpawnPool::CreateTemplatePool(std::shared_ptr<TemplatePool> pool) {
    SceneObject& original = *pool->template_;
    if (PoolManager::TemplatePoolExists(original))
        throw Engine::Exception(
            Engine::Format("The template \"{0}\" is in the spawn pool \"{1}\" already. It can't be in more than one.",
                           original.Name(), PoolManager::GetTemplatePool(original).spawnPool->poolName));
    pool->spawnPool = this;
    _templates.Set(original.Name(), original);
    PoolManager::AddPool(*pool);
    // Moved last, because the lines above still use the pointer.
    _templatePools.push_back(std::move(pool));
}

// The result may belong to another SpawnPool. Only a template that no pool has yet is taken in
// here, with the default settings of a TemplatePool.
TemplatePool& SpawnPool::GetTemplatePool(SceneObject& original) {
    if (!PoolManager::TemplatePoolExists(original))
        CreateTemplatePool(std::make_shared<TemplatePool>(original));
    return PoolManager::GetTemplatePool(original);
}

SpawnPool::Instance SpawnPool::Spawn(SceneObject& original, Engine::Vec3 position, Engine::Quat rotation,
                                     Engine::Transform* parent) {
    TemplatePool& pool = GetTemplatePool(original);
    const Instance instance = pool.SpawnInstance(position, rotation);
    // None when the limit is reached and limitFIFO is off, or when the new copy did not outlive
    // its own creation.
    if (!instance)
        return {};

    // Placed before it is activated, so that a parked copy wakes up where it belongs. An explicit
    // parent counts even with dontReparent.
    if (parent)
        pool.PutBelow(*instance, *parent);
    else if (!dontReparent)
        pool.PutBelow(*instance, GetTransform());
    if (!dontActivateSpawned)
        instance->SetActive(true);
    // Activation can run the copy's own code, which may destroy it, so the reference is tested
    // again.
    if (sendSpawnMessages && instance)
        Engine::Broadcast(*instance, "OnSpawned", Engine::Ref(*this));
    return instance ? instance : Instance();  // its own hooks may have destroyed it
}

SpawnPool::Instance SpawnPool::Spawn(std::string_view templateName, Engine::Vec3 position, Engine::Quat rotation,
                                     Engine::Transform* parent) {
    // Fails for an unknown name and for a template that has been destroyed since. Both are
    // reported with the list of known names, and the exception is not thrown: the caller gets
    // none.
    if (const Instance* original = _templates.Find(templateName); original && *original)
        return Spawn(**original, position, rotation, parent);
    std::string known;
    for (const auto& [name, original] : _templates)
        known += (known.empty() ? "" : ", ") + name;
    Dunrail::FirebaseCrashlyticsWrapper::LogException(Dunrail::DunrailException(
        Engine::Format("SpawnPool {0} has no template \"{1}\". \nTemplates=[{2}]", poolName, templateName, known)));
    return {};
}

// A copy that is unknown or already parked is only logged and left as it is. The tests come first
// because DespawnInstance throws in these cases.
void SpawnPool::Despawn(SceneObject& instance) {
    const PooledInstanceData* const data = PoolManager::GetInstanceData(instance);
    if (!data)
        Log().ErrorFormat("SpawnPool {0}: {1} not found in SpawnPool", poolName, instance.Name());
    else if (!data->inUse)
        Log().ErrorFormat(
            "SpawnPool {0}: {1} has already been despawned. You cannot despawn something more "
            "than once!",
            poolName, instance.Name());
    else
        data->pool->DespawnInstance(instance);
}

// The routine runs on this pool, so Clear cancels the return.
void SpawnPool::Despawn(SceneObject& instance, float seconds) {
    Engine::Start(*this, DespawnLater(this, instance, seconds));
}

// Holds references instead of plain pointers, since pool and copy may die during the wait.
Engine::Routine SpawnPool::DespawnLater(Engine::Ref<SpawnPool> pool, Instance instance, float seconds) {
    const int spawning = TimesSpawned(*instance);
    // Counts down by frame time: 0.05 seconds at 0.02 a frame leave 0.03, 0.01 and -0.01, so the
    // copy goes back after three frames. Zero or less skips the wait.
    for (; seconds > 0.0f; seconds -= Engine::Time::Delta()) {
        co_await Engine::NextFrame();
        // A changed count means that the copy went back and has a new user, from whom this old
        // wait must not take it.
        if (!instance || !instance->IsActiveInTree() || TimesSpawned(*instance) != spawning)
            co_return;
    }
    pool->Despawn(*instance);
}

// TakeParked raises the number at each reuse, so a different reading tells of a new user. An
// object without a record gives 0.
int SpawnPool::TimesSpawned(const SceneObject& instance) {
    const PooledInstanceData* const data = PoolManager::GetInstanceData(instance);
    return data ? data->timesSpawned : 0;
}

Engine::Ref<Engine::AudioSource> SpawnPool::Spawn(Engine::AudioSource& original, Engine::Vec3 position,
                                                  Engine::Quat rotation, Engine::Transform* parent) {
    const Instance instance = Spawn(original.Object(), position, rotation, parent);
    if (!instance)
        return {};
    const auto source = instance->Find<Engine::AudioSource>();
    source->Play();
    // Started after Play, because the routine ends its wait at the first frame in which the source
    // is silent.
    Engine::Start(*this, DespawnWhenSilent(this, source));
    return source;
}

Engine::Routine SpawnPool::DespawnWhenSilent(Engine::Ref<SpawnPool> pool, Engine::Ref<Engine::AudioSource> source) {
    const int spawning = TimesSpawned(source->Object());
    // Waits one frame before the first test, then for as long as the sound plays for the same
    // user.
    do
        co_await Engine::NextFrame();
    while (source && source->IsPlaying() && TimesSpawned(source->Object()) == spawning);
    if (!source || TimesSpawned(source->Object()) != spawning)
        co_return;
    // A copy that is parked already is inactive, and Despawn would log an error for it, so only
    // the sound is stopped.
    if (source->Object().IsActiveInTree())
        pool->Despawn(source->Object());
    else
        source->Stop();
}

// OnDespawned hooks may add template pools, wipe them or destroy copies. Hence the index instead
// of iterators, the shared pointer that keeps the current pool alive, and DropDead before each
// look at the front.
void SpawnPool::DespawnAll() {
    for (std::size_t i = 0; i < _templatePools.size(); ++i) {
        const std::shared_ptr<TemplatePool> pool = _templatePools[i];
        pool->DropDead();
        while (!pool->Spawned().empty()) {
            Despawn(*pool->Spawned().front().object);
            pool->DropDead();
        }
    }
}

bool SpawnPool::IsSpawned(const SceneObject& instance) {
    const PooledInstanceData* const data = PoolManager::GetInstanceData(instance);
    return data && data->inUse;
}

SpawnPool::Instance SpawnPool::GetTemplate(const SceneObject& instance) {
    const PooledInstanceData* const data = PoolManager::GetInstanceData(instance);
    return data ? data->pool->template_ : Instance();
}

// Finds the template pool by the name of its template object; the first match takes the instance.
// From then on it has a record like any other copy and can be handed out again.
void SpawnPool::Add(SceneObject& instance, std::string_view templateName, bool despawn, bool parent) {
    for (const auto& pool : _templatePools) {
        if (!pool->template_) {
            Log().ErrorFormat("SpawnPool {0}: a template pool has no template object", poolName);
            return;
        }
        if (pool->template_->Name() != templateName)
            continue;
        pool->AddUnpooled(instance, despawn);
        if (parent)
            instance.GetTransform().SetParent(&GetTransform(), !instance.GetTransform().Rectangle());
        return;
    }
    Log().ErrorFormat("SpawnPool {0}: found no template pool for \"{1}\"", poolName, templateName);
}

// Copies that were destroyed while in use still count until DropDead removes their records.
int SpawnPool::Count() const {
    int count = 0;
    for (const auto& pool : _templatePools)
        count += static_cast<int>(pool->Spawned().size());
    return count;
}

// Walks the template pools and subtracts what each has handed out. With 3 and 4 copies out, index
// 5 becomes 2 in the second pool, its third copy. A negative index matches nowhere and ends in the
// exception.
SceneObject& SpawnPool::operator[](int index) const {
    for (const auto& pool : _templatePools) {
        const int count = static_cast<int>(pool->Spawned().size());
        if (index >= 0 && index < count)
            return *std::next(pool->Spawned().begin(), index)->object;
        index -= count;
    }
    throw Engine::IndexException("The pool has not handed out as many.");
}

std::string SpawnPool::ToString() const {
    std::string names;
    for (const auto& pool : _templatePools)
        for (const PooledInstanceData& data : pool->Spawned())
            names += (names.empty() ? "" : ", ") + (data.object ? data.object->Name() : std::string());
    return names;
}

int SpawnPool::GetBalanceOperations() const {
    int operations = 0;
    // Each difference is cut at zero, so that a full pool does not hide the shortage of another: 4
    // copies of 10 wanted and a surplus of 3 elsewhere make 9.
    for (const auto& pool : _templatePools)
        operations += std::max(pool->WantedCount() - pool->TotalCount(), 0) + std::max(pool->SurplusCount(), 0);
    return operations;
}

// The template pools stay and can make new copies afterwards. Pending returns are stopped first,
// as their copies are about to go.
void SpawnPool::Clear() {
    Engine::StopAll(*this);
    for (std::size_t i = 0; i < _templatePools.size(); ++i)
        _templatePools[i]->DestroyAllInstances();
}

void SpawnPool::WipeSpawnPool() {
    Clear();
    // Moved aside so that hooks of dying copies find no templates here, while the local list keeps
    // the template pools alive until SelfDestruct is through.
    const auto pools = std::move(_templatePools);
    _templatePools.clear();
    _templates.Clear();
    for (const auto& pool : pools)
        pool->SelfDestruct();
}

// This pool's own hook comes first, then the one shared by all pools, then the engine.
// DestroyInstance keeps the same order.
SpawnPool::Instance SpawnPool::InstantiateTemplate(SceneObject& original, Engine::Vec3 position,
                                                   Engine::Quat rotation) {
    if (instantiateDelegates)
        return instantiateDelegates(original, position, rotation);
    if (InstanceHandler::InstantiateDelegates)
        return InstanceHandler::InstantiateDelegates(original, position, rotation);
    return Engine::Copy(original, position, rotation);
}

// The pool may be gone already; then its own hook is skipped and the shared one or the engine does
// the work.
void SpawnPool::DestroyInstance(const Engine::Ref<SpawnPool>& pool, SceneObject& instance) {
    if (pool && pool->destroyDelegates)
        pool->destroyDelegates(instance);
    else if (InstanceHandler::DestroyDelegates)
        InstanceHandler::DestroyDelegates(instance);
    else
        Engine::Destroy(instance);
}

void SpawnPool::OnRemoved() {
    PoolManager::Remove(*this);
    WipeSpawnPool();
}

static void Describe(Engine::TypeBuilder<TemplatePoolGroup>& type) {
    type.Field<&TemplatePoolGroup::name>().Field<&TemplatePoolGroup::templatePools>();
}
static const Engine::Described<TemplatePoolGroup> group;

// Lists what content may set. _templatePools and _templates are left out because OnCreated builds
// them from the groups.
void Describe(Engine::TypeBuilder<SpawnPool>& type) {
    type.Base<Engine::Component>()
        .Field<&SpawnPool::spawnPriority>()
        .Field<&SpawnPool::despawnPriority>()
        .Field<&SpawnPool::poolName>()
        .Field<&SpawnPool::dontReparent>()
        .Field<&SpawnPool::dontActivateSpawned>()
        .Field<&SpawnPool::sendSpawnMessages>()
        .Field<&SpawnPool::_dontDestroyOnLoad>()
        .Field<&SpawnPool::_templatePoolGroups>();
}
static const Engine::Described<SpawnPool> pool;

}  // namespace QARVO::Components

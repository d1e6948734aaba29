/*
 * Keeps the copies of one template as records in two lists, one for those handed out and one for
 * those parked. Records change lists by splicing, which keeps their addresses and node iterators
 * valid. A spawn reuses the copy parked last or makes a new one within the limit; a despawn parks
 * it and asks for balancing when there are too many. A record is registered with PoolManager when
 * it is entered and must be unregistered before it is erased.
 */
#include "Components/Pools/TemplatePool.h"

#include "Components/Pools/PoolLog.h"
#include "Components/Pools/PoolManager.h"
#include "Components/Pools/SpawnPool.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"

namespace QARVO::Components {

using Engine::SceneObject;

TemplatePool::Instance TemplatePool::SpawnInstance(Engine::Vec3 position, Engine::Quat rotation) {
    // Destroyed copies fill the limit until their records are dropped. Both lists are searched for
    // them only once the limit is reached.
    if (limitInstances && std::ssize(_spawned) >= limitAmount)
        DropDead();
    // The front is the copy handed out longest ago. With a limit of 5, the sixth spawn parks it,
    // and TakeParked can hand it out again at once. The test for an empty list covers a limit of
    // 0.
    if (limitInstances && limitFIFO && !_spawned.empty() && std::ssize(_spawned) >= limitAmount)
        DespawnInstance(*_spawned.front().object);

    Instance instance;
    if (const PooledInstanceData* parked = TakeParked()) {
        instance = parked->object;
        instance->GetTransform().SetPosition(position);
        instance->GetTransform().SetRotation(rotation);
    } else {
        ++loadedOnDemand;
        instance = SpawnNew(position, rotation);
    }
    maxActive = std::max(maxActive, static_cast<int>(_spawned.size()));
    return instance;
}

PooledInstanceData* TemplatePool::TakeParked() {
    while (!_despawned.empty()) {
        const auto last = std::prev(_despawned.end());
        if (!last->object) {
            Log().Error("Make sure you didn't delete a despawned instance directly.");
            Drop(_despawned, last);
            continue;
        }
        last->inUse = true;
        ++last->timesSpawned;
        // Appended at the end, which keeps the list in the order of handing out that limitFIFO
        // relies on.
        _spawned.splice(_spawned.end(), _despawned, last);
        return &*last;
    }
    return nullptr;
}

TemplatePool::Instance TemplatePool::SpawnNew(Engine::Vec3 position, Engine::Quat rotation) {
    if (!_initialized) {
        // Set before the call, so that a spawn from within Initialize does not run it again.
        _initialized = true;
        if (const auto behaviour = template_->Find<ITemplateBehaviour>())
            behaviour->Initialize();
    }
    if (limitInstances && TotalCount() >= limitAmount)
        return {};

    const Engine::Transform& group = spawnPool->GetTransform();
    // A zero position or a default rotation counts as not given: the new copy takes that of the
    // pool's object.
    if (AreEqual(position, Engine::Vec3()))
        position = group.Position();
    if (AreEqual(rotation, Engine::Quat()))
        rotation = group.Rotation();
    const Instance instance = spawnPool->InstantiateTemplate(*template_, position, rotation);
    if (!instance)
        return {};  // its own hooks have destroyed it
    Enter(*instance, true);
    if (!spawnPool->dontReparent)
        PutBelow(*instance, spawnPool->GetTransform());
    return instance;
}

void TemplatePool::Enter(SceneObject& instance, bool inUse) {
    // The number is taken before the record is added: with 7 copies the next name ends in "008".
    // It can repeat after copies were destroyed, so it identifies nothing.
    instance.SetName(instance.Name() + Engine::Format("{0:000}", TotalCount() + 1));
    auto& list = inUse ? _spawned : _despawned;
    const auto record = list.emplace(list.end());
    // The record knows its own place in the list, so DespawnInstance can splice it without a
    // search. It is registered last, when it is filled in.
    record->node = record;
    record->inUse = inUse;
    record->instanceId = instance.InstanceId();
    record->object = instance;
    record->pool = this;
    PoolManager::RegisterInstance(*record);
}

bool TemplatePool::DespawnInstance(SceneObject& instance, bool sendEventMessage) {
    PooledInstanceData* const data = PoolManager::GetInstanceData(instance);
    if (!data || !data->inUse || data->pool != this)
        throw Engine::NotImplementedException("\"" + instance.Name() + "\" is not handed out by this pool.");
    // The record is moved before any hook runs: one that asks IsSpawned gets false already.
    data->inUse = false;
    _despawned.splice(_despawned.end(), _spawned, data->node);

    // OnDespawned and the deactivation may destroy the copy or wipe the pool, so the steps below
    // test both references again.
    const Instance parked = instance;
    if (sendEventMessage && spawnPool->sendSpawnMessages)
        Engine::Broadcast(instance, "OnDespawned", spawnPool);
    if (parked)
        parked->SetActive(false);
    if (parked && spawnPool && !spawnPool->dontReparent)
        PutBelow(*parked, spawnPool->GetTransform());
    if (SurplusCount() > 0)
        PoolManager::TriggerPoolBalancing();
    return true;
}

void TemplatePool::AddUnpooled(SceneObject& instance, bool despawn) {
    Enter(instance, !despawn);
    if (despawn)
        instance.SetActive(false);
}

// A rectangle gets its anchored position, rotation and scale back from the template, so that
// nothing from its last parent remains. Other objects are done after SetParent.
void TemplatePool::PutBelow(SceneObject& instance, Engine::Transform& parent) const {
    Engine::Transform& place = instance.GetTransform();
    Engine::RectTransform* const rectangle = place.Rectangle();
    place.SetParent(&parent, !rectangle);
    if (!rectangle || !template_ || !template_->GetTransform().Rectangle())
        return;
    rectangle->SetAnchoredPosition(template_->GetTransform().Rectangle()->AnchoredPosition());
    place.SetLocalRotation(template_->GetTransform().LocalRotation());
    place.SetLocalScale(template_->GetTransform().LocalScale());
}

bool TemplatePool::Contains(const SceneObject& instance) const {
    if (!template_)
        Log().ErrorFormat("SpawnPool {0}: a template pool has no template object", spawnPool->poolName);
    const PooledInstanceData* const data = PoolManager::GetInstanceData(instance);
    return data && data->pool == this;
}

// The smallest of the settings in force: preloading 20, culling above 15 and a limit of 10 give
// 10.
int TemplatePool::WantedCount() const {
    int wanted = preloadAmount;
    if (cullDespawned)
        wanted = std::min(wanted, cullAbove);
    if (limitInstances)
        wanted = std::min(wanted, limitAmount);
    return wanted;
}

// Only parked copies can be culled: 12 copies with cullAbove 8 and 3 parked give 3, not 4. Below
// cullAbove the result is negative, so callers must test for more than zero or cut it off.
int TemplatePool::SurplusCount() const {
    return cullDespawned ? std::min(TotalCount() - cullAbove, static_cast<int>(_despawned.size())) : 0;
}

void TemplatePool::Drop(std::list<PooledInstanceData>& list, std::list<PooledInstanceData>::iterator record) {
    // Unregistered first, since erasing destroys the record.
    PoolManager::UnregisterInstance(*record);
    list.erase(record);
}

void TemplatePool::DropDead() {
    for (auto* list : {&_spawned, &_despawned})
        for (auto record = list->begin(); record != list->end();)
            if (const auto each = record++; !each->object)
                Drop(*list, each);
}

// There must be a parked record. It is dropped before its object is destroyed, so hooks no longer
// find it.
void TemplatePool::DestroyOneDespawned() {
    const Instance instance = _despawned.back().object;
    Drop(_despawned, std::prev(_despawned.end()));
    if (instance)
        spawnPool->DestroyInstance(*instance);
}

void TemplatePool::DestroyAllInstances() {
    // The lists are emptied first: the hooks of what dies may ask the pool.
    std::list<PooledInstanceData> all = std::move(_despawned);
    all.splice(all.end(), _spawned);
    _despawned.clear();
    // All are unregistered before the first one dies, so that no hook finds the record of another
    // dying copy.
    for (const PooledInstanceData& record : all)
        PoolManager::UnregisterInstance(record);
    for (const PooledInstanceData& record : all)
        if (record.object)
            SpawnPool::DestroyInstance(spawnPool, *record.object);
}

// The copies go first, while spawnPool can still supply its destroy hook.
void TemplatePool::SelfDestruct() {
    DestroyAllInstances();
    PoolManager::Remove(*this);
    spawnPool = {};
    template_ = {};
}

static void Describe(Engine::TypeBuilder<TemplatePool>& type) {
    // Named by hand, because the member needs its underscore: "template" is a C++ keyword.
    type.Field("template", &TemplatePool::template_)
        .Field<&TemplatePool::preloadAmount>()
        .Field<&TemplatePool::limitInstances>()
        .Field<&TemplatePool::limitAmount>()
        .Field<&TemplatePool::limitFIFO>()
        .Field<&TemplatePool::cullDespawned>()
        .Field<&TemplatePool::cullAbove>();
}
static const Engine::Described<TemplatePool> templatePool;

}  // namespace QARVO::Components

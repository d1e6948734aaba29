#pragma once

#include "Engine/SceneObject.h"

#include <list>

namespace QARVO::Components {

class SpawnPool;
class TemplatePool;

/// What a pool knows of one of its copies.
struct PooledInstanceData {
    std::list<PooledInstanceData>::iterator node;  // its own place, moved between the pool's two lists
    bool inUse = false;
    std::int32_t instanceId = 0;
    Engine::Ref<Engine::SceneObject> object;
    TemplatePool* pool = nullptr;
    int timesSpawned = 0;  // tells whether it was handed out again meanwhile
};

/// Implemented by a component of a template that wants to prepare itself before its first copy is made.
struct ITemplateBehaviour {
    virtual ~ITemplateBehaviour() = default;
    virtual void Initialize() = 0;
};

/// All copies of one template: those handed out, and those parked until they are needed again.
class TemplatePool {
public:
    using Instance = Engine::Ref<Engine::SceneObject>;

    TemplatePool() = default;
    explicit TemplatePool(Engine::SceneObject& original) : template_(original) {}
    TemplatePool(const TemplatePool&) = delete;

    // Set in content.
    Instance template_;
    int preloadAmount = 1;        // copies that balancing makes ahead
    bool limitInstances = false;  // to limitAmount in all
    int limitAmount = 100;
    bool limitFIFO = false;      // at the limit, the one that is out longest is handed out again
    bool cullDespawned = false;  // parked ones go while there are more than cullAbove in all
    int cullAbove = 50;

    // What it has seen so far.
    Engine::Ref<SpawnPool> spawnPool;
    int maxActive = 0;       // most handed out at a time
    int loadedOnDemand = 0;  // how often none was parked

    /// None at the limit. A parked copy is placed exactly; a new one that is wanted at zero, or without
    /// rotation, takes the place or rotation of the spawn pool.
    Instance SpawnInstance(Engine::Vec3 position, Engine::Quat rotation);
    Instance SpawnNew(Engine::Vec3 position = {}, Engine::Quat rotation = {});
    bool DespawnInstance(Engine::SceneObject& instance, bool sendEventMessage = true);

    /// Takes in an object that a scene made itself.
    void AddUnpooled(Engine::SceneObject& instance, bool despawn);

    /// Under another parent a copy stays where it is in the world. One that lies on a screen is as its template
    /// instead: screens differ in size, and grow and shrink while they open.
    void PutBelow(Engine::SceneObject& instance, Engine::Transform& parent) const;

    bool Contains(const Engine::SceneObject& instance) const;
    const std::list<PooledInstanceData>& Spawned() const { return _spawned; }      // first handed out first
    const std::list<PooledInstanceData>& Despawned() const { return _despawned; }  // last parked last
    int TotalCount() const { return static_cast<int>(_spawned.size() + _despawned.size()); }
    int WantedCount() const;  // what balancing makes ahead, within the limits
    int SurplusCount() const;

    void DropDead();  // copies die with the object that they were placed under
    void DestroyOneDespawned();
    void DestroyAllInstances();
    void SelfDestruct();

private:
    void Enter(Engine::SceneObject& instance, bool inUse);
    void Drop(std::list<PooledInstanceData>& list, std::list<PooledInstanceData>::iterator record);
    PooledInstanceData* TakeParked();

    bool _initialized = false;
    std::list<PooledInstanceData> _spawned, _despawned;
};

}  // namespace QARVO::Components

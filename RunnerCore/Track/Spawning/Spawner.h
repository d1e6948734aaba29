#pragma once

#include "Engine/DataObject.h"
#include "Engine/Math.h"
#include "Engine/SceneObject.h"
#include "Foundation/Collections/EngineCollection.h"

#include <string>

namespace QARVO::Dunrail {

/// Puts items on the track: coins, powers, keys.
class Spawner : public Engine::DataObject {
public:
    virtual void Spawn(Engine::Vec3 position, Engine::Transform& parent) = 0;

    /// From the pool that content names. None when there is no template, or at its limit.
    Engine::Ref<Engine::SceneObject> SpawnItem(Engine::Vec3 position, Engine::Quat rotation, Engine::Transform& parent);

protected:
    bool HasTemplate() const { return static_cast<bool>(_template); }

private:
    friend void Describe(Engine::TypeBuilder<Spawner>& type);

    // Set in content.
    Engine::Ref<Engine::SceneObject> _template;
    std::string _poolName;  // empty: "Default"
};

/// One item at a time.
class SingleSpawner : public Spawner {
public:
    void Spawn(Engine::Vec3 position, Engine::Transform& parent) override;

    Engine::Ref<Engine::SceneObject> SpawnedTransform;  // the last one
};

/// A kind of item, as game data names it.
class SpawnID final : public Engine::DataObject {
public:
    const Engine::Ref<SingleSpawner>& GetSpawner() const { return _spawner; }

private:
    friend void Describe(Engine::TypeBuilder<SpawnID>& type);
    Engine::Ref<SingleSpawner> _spawner;  // set in content
};

class SpawnIDCollection final : public Components::EngineCollections::EngineCollectionOf<SpawnID> {};

}  // namespace QARVO::Dunrail

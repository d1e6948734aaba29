/*
 * Creates and removes screen elements, either as plain copies or through a pool found by name, as
 * _useSpawnPool says; an instance must go back the way it came.
 */
#include "UI/Lists/UIElementSpawner.h"

#include "Components/Pools/PoolManager.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

Engine::Ref<Engine::SceneObject> UIElementSpawner::SpawnObject(Engine::SceneObject& original) {
    if (!_useSpawnPool)
        return Engine::Copy(original, _elementsRoot.Get());
    // Looked up at the first spawn and kept, so a later change of _spawnPoolName has no effect.
    if (!_spawnPool)
        _spawnPool = Components::PoolManager::Pools().GetOrCreate(_spawnPoolName);
    return _spawnPool->Spawn(original, _elementsRoot.Get());
}
void UIElementSpawner::Despawn(Engine::SceneObject& instance) {
    if (!_useSpawnPool)
        Engine::Destroy(instance);
    else if (_spawnPool)
        _spawnPool->Despawn(instance);
}

void Describe(Engine::TypeBuilder<UIElementSpawner>& type) {
    type.Base<Engine::Component>()
        .Field<&UIElementSpawner::_elementsRoot>()
        .Field<&UIElementSpawner::_useSpawnPool>()
        .Field<&UIElementSpawner::_spawnPoolName>();
}
static const Engine::Described<UIElementSpawner> uIElementSpawner;

}  // namespace QARVO::Dunrail

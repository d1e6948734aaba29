/*
 * Ties scene objects to the pools: one component enters an object that already stands in a scene
 * into the pool named in content, the other gives an effect back once its particles stop. Neither
 * keeps a reference to a pool; both ask PoolManager at the moment they need one.
 */
#include "Components/Pools/PooledObjects.h"

#include "Components/Pools/PoolManager.h"
#include "Engine/Types.h"
#include "Foundation/Logging/AppLegacyLoggers.h"

namespace QARVO::Components {

void PreRuntimePoolItem::OnReady() {
    // The pool must be entered by now, which happens in its OnCreated. Otherwise the object is
    // left as it stands, with a warning.
    if (const auto pool = PoolManager::Pools().TryGetValue(poolName))
        pool->Add(Object(), templateName, despawnOnStart, !doNotReparent);
    else
        Dunrail::AppLegacyLoggers::Instance().PoolManager.WarningFormat(
            "PreRuntimePoolItem Error ('{0}'): No pool with the name '{1}' exists! Create one using the "
            "PoolManager Inspector interface or PoolManager.CreatePool().See the online docs for more "
            "information at ARCHITECTURE.md",
            Name(), poolName);
}

void ParticleSystemRecycler::OnParticlesStopped() { PoolManager::Despawn(Object()); }

static void Describe(Engine::TypeBuilder<PreRuntimePoolItem>& type) {
    type.Base<Engine::Component>()
        .Field<&PreRuntimePoolItem::poolName>()
        .Field<&PreRuntimePoolItem::templateName>()
        .Field<&PreRuntimePoolItem::despawnOnStart>()
        .Field<&PreRuntimePoolItem::doNotReparent>();
}
static const Engine::Described<PreRuntimePoolItem> item;

static void Describe(Engine::TypeBuilder<ParticleSystemRecycler>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<ParticleSystemRecycler> recycler;

}  // namespace QARVO::Components

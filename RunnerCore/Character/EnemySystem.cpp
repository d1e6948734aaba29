/*
 * Finds the scene's GuardAndDogBehaviour on the first request and keeps the reference, so that
 * later callers skip the search.
 */
#include "RunnerCore/Character/EnemySystem.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "RunnerCore/Character/GuardAndDogBehaviour.h"

namespace QARVO::Dunrail {

Engine::Ref<GuardAndDogBehaviour> EnemySystem::GuardAndDogBehaviour() const {
    // An empty result isn't kept as an answer: the next call searches again.
    if (!_guardAndDogBehaviour)
        _guardAndDogBehaviour = Engine::FindInScenes<Dunrail::GuardAndDogBehaviour>();
    return _guardAndDogBehaviour;
}

void Describe(Engine::TypeBuilder<EnemySystem>& type) { type.Base<Common::DataAssetSystem>(); }
static const Engine::Described<EnemySystem> enemySystem;

}  // namespace QARVO::Dunrail

/*
 * Runs the randomizers of a themed object: they are collected and initialized once at creation,
 * and applied each time the ThemedAsset on the same object reports a spawned asset.
 */
#include "RunnerCore/Track/Randomizers/ThemedAssetRandomizerController.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Presentation/Theme/ThemedAsset.h"
#include "RunnerCore/Track/Randomizers/ChunkRandomizer.h"

namespace QARVO::Dunrail {

void ThemedAssetRandomizerController::OnCreated() {
    // Randomizers that join the tree later aren't in this list.
    _randomizers = Object().FindAll<ChunkRandomizer>(Engine::Scope::WholeTree);
    Object().Find<ThemedAsset>()->OnAssetSpawned.Add({this, &ThemedAssetRandomizerController::ApplyAll});
    for (const auto& randomizer : _randomizers)
        randomizer->Initialize();
}

void ThemedAssetRandomizerController::ApplyAll() {
    // They draw one after the other from the same default source.
    for (const auto& randomizer : _randomizers)
        randomizer->ApplyRandomizer(EngineRandomGen::DefaultRandom());
}

static void Describe(Engine::TypeBuilder<ThemedAssetRandomizerController>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<ThemedAssetRandomizerController> controller;

}  // namespace QARVO::Dunrail

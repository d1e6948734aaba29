/*
 * Puts a theme's model in its place under a parent and varies it with the caller's random numbers.
 */
#include "Presentation/Theme/ThemedAsset.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "RunnerCore/Track/Randomizers/ChunkRandomizer.h"

namespace QARVO::Dunrail {

void ThemedAsset::PlaceAssetAtParent(Engine::Transform& parent, Engine::Vec3 localPosition) {
    Engine::Transform& transform = GetTransform();
    // The parent comes first, as the local values below are relative to it.
    transform.SetParent(&parent, false);
    transform.SetLocalPosition(localPosition);
    transform.SetLocalScale(Engine::One);
    transform.SetLocalRotation({});
    OnAssetSpawned.Raise();
}

void ThemedAsset::ApplyRandomizers(QarvoRandom& random) {
    // An empty list counts as looked up, so a model without randomizers is not searched again.
    if (!_randomizers)
        _randomizers = Object().FindAll<ChunkRandomizer>(Engine::Scope::WholeTree);
    for (const auto& randomizer : *_randomizers) {
        // Done before every use, not just the first, since models are varied repeatedly.
        randomizer->Initialize();
        randomizer->ApplyRandomizer(random);
    }
}

static void Describe(Engine::TypeBuilder<ThemedAsset>& type) {
    type.Base<Engine::Component>().Field<&ThemedAsset::OnAssetSpawned>().Field<&ThemedAsset::OnAssetDespawned>();
}
static const Engine::Described<ThemedAsset> asset;

}  // namespace QARVO::Dunrail

/*
 * Chooses one asset from a theme's list for a placer, and registers the placer's fields. An empty
 * or absent list is logged and gives an empty reference.
 */
#include "RunnerCore/Track/Dressing/ChunkAssetPlacer.h"

#include "Engine/Platform/Log.h"
#include "Engine/Random.h"
#include "Engine/Types.h"
#include "Foundation/Random/QarvoRandom.h"

namespace QARVO::Dunrail {

Engine::Ref<ThemedAsset> ThemedAssetExtensions::Variant(const Theme::Assets* assets, int variant, QarvoRandom* random) {
    if (!assets || assets->empty()) {
        Engine::LogError("Invalid asset array. Possible AssetBundle issue.");
        return {};
    }
    const int count = static_cast<int>(assets->size());
    // With three assets, 0 to 2 are taken as they are, while -1 or 3 draws one. Only a draw
    // advances the random source.
    if (variant < 0 || variant >= count)
        variant = random ? random->Range(0, count) : Engine::Random::Range(0, count);
    return (*assets)[variant];
}

void Describe(Engine::TypeBuilder<ChunkAssetPlacer>& type) {
    type.Base<Engine::Component>().Field<&ChunkAssetPlacer::_assetType>().Field<&ChunkAssetPlacer::_visualVariant>();
}
static const Engine::Described<ChunkAssetPlacer> placer;

}  // namespace QARVO::Dunrail

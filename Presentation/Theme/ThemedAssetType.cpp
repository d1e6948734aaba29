/*
 * Gives the space a kind of thing takes up in the world, before any model of it is needed.
 */
#include "Presentation/Theme/ThemedAssetType.h"

#include "Engine/Transform.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

Engine::Bounds ThemedAssetType::GetDefaultWorldBounds(const Engine::Ref<ThemedAssetType>& kind,
                                                      const Engine::Transform& parent) {
    const Engine::Bounds bounds = kind ? kind->GetBounds() : Engine::Bounds();
    // Only the parent's position counts, not its rotation or scale: -1 to 1 at 10 gives 9 to 11.
    return {bounds.min + parent.Position(), bounds.max + parent.Position()};
}

void Describe(Engine::TypeBuilder<ThemedAssetType>& type) {
    type.Base<Common::NamedDataAsset>().Field<&ThemedAssetType::_bounds>().Field<&ThemedAssetType::_preloadAmount>();
}
static const Engine::Described<ThemedAssetType> assetType;

}  // namespace QARVO::Dunrail

/*
 * Draws one of the theme's models at a given place without spawning it, and tells whether there
 * was one to draw.
 */
#include "RunnerCore/Track/Dressing/Preview.h"

#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Presentation/Theme/Theme.h"
#include "RunnerCore/Track/Dressing/RenderHelpers.h"

namespace QARVO::Dunrail {

bool PreviewDrawProperties::DrawAssetVariant(const Engine::Ref<ThemedAssetType>& kind, const Engine::Transform& parent,
                                             int variant) const {
    const Theme::Assets* const assets = CurrentTheme ? CurrentTheme->RequestAssets(kind) : nullptr;
    if (!assets || assets->empty())
        return false;
    // Negative variants count as 0 and large ones wrap round: with three assets, 5 gives 2.
    const auto& asset = (*assets)[std::max(variant, 0) % assets->size()];
    if (!asset)
        return false;
    RenderHelpers::RenderModel(Camera, asset->Object(), parent);
    return true;
}

}  // namespace QARVO::Dunrail

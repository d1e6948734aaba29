/*
 * Swaps the materials of renderers and remembers what they wore, so that a caller can put
 * everything back later, and shifts texture offsets for effects that change colour. What is
 * remembered lines up by index with the renderers or mesh parts it came from, and an empty entry
 * means that nothing was stored there. The functions keep no state of their own: the caller holds
 * the lists between the swap and the return.
 */
#include "Presentation/Board/Teleport/TeleportEffectHelper.h"

#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Renderer.h"
#include "Presentation/Theme/ShaderConstants.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Engine::Material;
using Engine::Ref;

Materials TeleportEffectHelper::AssignMaterialToAll(const Renderers& renderers, const Ref<Material>& material) {
    // Sized up front, so that entry i belongs to renderer i even where a renderer is missing.
    Materials before(renderers.size());
    for (std::size_t i = 0; i < renderers.size(); ++i) {
        if (!renderers[i])
            continue;
        if (renderers[i]->SharedMaterial() != material)
            before[i] = renderers[i]->SharedMaterial();
        renderers[i]->SetMaterial(material);
    }
    return before;
}

void TeleportEffectHelper::AssignMaterials(const std::optional<Renderers>& renderers,
                                           const std::optional<Materials>& materials) {
    if (!renderers)
        return Engine::LogError("TeleportEffectHelper : Errors assigning materials. Renderers are null.");
    if (!materials)
        return Engine::LogError("TeleportEffectHelper : Errors assigning materials. Materials are null.");
    if (renderers->size() != materials->size())
        return;
    for (std::size_t i = 0; i < renderers->size() && (*materials)[i] && (*renderers)[i]; ++i)
        (*renderers)[i]->SetMaterial((*materials)[i]);
}

Materials TeleportEffectHelper::ReassignMaterial(Engine::Renderer& renderer, const Materials& materials) {
    Materials worn = renderer.SharedMaterials();
    Materials replaced(worn.size());
    // Must come before the loop: with no materials, size() - 1 would wrap around to a huge index.
    if (materials.empty())
        return replaced;
    for (std::size_t i = 0; i < worn.size(); ++i) {
        // With two materials on a mesh of four parts, the parts get materials 0, 1, 1 and 1.
        const Ref<Material>& material = materials[std::min(i, materials.size() - 1)];
        if (worn[i] != material)
            replaced[i] = worn[i];
        worn[i] = material;
    }
    renderer.SetMaterials(worn);
    return replaced;
}

float ColorBands::Shown(const Materials& materials, bool alongX) {
    for (const Ref<Material>& material : materials)
        if (material) {  // that of a board dies with it
            const Engine::Vec2 offset = material->Offset(ShaderConstants::_MainTex);
            return alongX ? offset.x : offset.y;
        }
    return 0.0f;
}
void ColorBands::Show(const Materials& materials, bool alongX, float offset) {
    for (const Ref<Material>& material : materials)
        if (material)
            material->SetOffset(ShaderConstants::_MainTex,
                                alongX ? Engine::Vec2{offset, 0.0f} : Engine::Vec2{0.0f, offset});
}
// Appends without clearing, so a caller can gather several groups of renderers in one list.
void ColorBands::AddOwnMaterials(const Renderers& renderers, Materials& into) {
    for (const Ref<Engine::Renderer>& renderer : renderers)
        if (const Ref<Material> own = renderer ? renderer->OwnMaterial() : Ref<Material>())
            into.push_back(own);
}

}  // namespace QARVO::Dunrail

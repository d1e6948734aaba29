#include "RunnerCore/Track/Dressing/Preview.h"

#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/Rendering/Sketch.h"
#include "Engine/SceneObject.h"
#include "Presentation/Theme/Theme.h"

namespace QARVO::Dunrail {

bool PreviewDrawProperties::DrawAssetVariant(const Engine::Ref<ThemedAssetType>& kind,
                                             const Engine::Transform& parent, int variant) const {
    const Theme::Assets* const assets = CurrentTheme ? CurrentTheme->RequestAssets(kind) : nullptr;
    if (!assets || assets->empty())
        return false;
    const auto& asset = (*assets)[static_cast<std::size_t>(std::max(variant, 0)) % assets->size()];
    if (!asset)
        return false;
    const Engine::Mat4 toWorld = parent.LocalToWorld() * asset->GetTransform().WorldToLocal();
    for (const auto& renderer : asset->Object().FindAll<Engine::MeshRenderer>(Engine::Scope::WholeTree)) {
        const auto filter = renderer->Object().Find<Engine::MeshFilter>();
        const auto mesh = filter ? filter->GetMesh() : Engine::Ref<Engine::Mesh>();
        const auto& materials = renderer->SharedMaterials();
        for (int part = 0; mesh && part < std::min(mesh->PartCount(), static_cast<int>(materials.size()));
             ++part)
            if (const auto& material = materials[static_cast<std::size_t>(part)])
                Engine::Sketch::Model(*mesh, part, *material,
                                      toWorld * renderer->GetTransform().LocalToWorld());
    }
    return true;
}

}  // namespace QARVO::Dunrail

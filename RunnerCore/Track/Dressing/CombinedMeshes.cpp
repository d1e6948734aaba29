/*
 * Joins the meshes of many small renderers that share a material into a few large ones, and undoes
 * it again. GenerateCombinableCache sorts renderers by material, CombineMeshes works through one
 * such list, and Bake puts each result on a child object. Clear moves these children from _inUse
 * to _available, where TakeChild finds them for the next round.
 */
#include "RunnerCore/Track/Dressing/CombinedMeshes.h"

#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Presentation/Theme/ThemedAsset.h"

namespace QARVO::Dunrail {

using Engine::Ref;

void CombinedMeshes::GenerateCombinableCache(const ThemedAsset& asset, Engine::Transform& parent,
                                             bool keepLocalPosition, bool disableRenderer) {
    for (const auto& renderer : asset.Object().FindAll<Engine::MeshRenderer>(Engine::Scope::ActiveTree)) {
        // The cache has one material as its key and a baked mesh is drawn with one, so a renderer
        // with several can't take part.
        if (renderer->SharedMaterials().size() != 1)
            continue;
        _combinableCache[renderer->SharedMaterial()].push_back(
            {keepLocalPosition, renderer->Object().Find<Engine::MeshFilter>(), renderer, parent});
        renderer->SetEnabled(!disableRenderer);
    }
}

Engine::Routine CombinedMeshes::CombineMeshes(std::vector<MeshToCombine> meshes, Ref<Engine::Material> material) {
    // Taken once for all steps, so this object must not move until the routine ends.
    const Engine::Mat4 toHere = GetTransform().WorldToLocal();
    std::vector<Engine::Mesh::Placed> entries;
    int vertices = 0;
    for (const MeshToCombine& each : meshes) {
        const Ref<Engine::Mesh> mesh = each.MeshFilter ? each.MeshFilter->GetMesh() : Ref<Engine::Mesh>();
        if (!mesh || !each.Renderer || each.Renderer->SharedMaterials().size() > 1)
            continue;
        // Bakes before the limit is reached: 12000 vertices and another 9000 would make 21000, so
        // the 12000 are baked and the 9000 begin a new mesh. A single mesh above the limit still
        // goes through, alone.
        if (!entries.empty() && vertices + mesh->VertexCount() >= kMaxVertices) {
            Bake(entries, material);
            vertices = 0;
            co_await Engine::NextFrame();
        }
        const Engine::Transform& place = each.KeepLocalPosition ? each.Renderer->GetTransform() : *each.Parent;
        // Takes the piece from its own space to the world, and from there into the space of this
        // object.
        entries.push_back({mesh, toHere * place.LocalToWorld()});
        vertices += mesh->VertexCount();
    }
    if (!entries.empty()) {
        Bake(entries, material);
        co_await Engine::NextFrame();
    }
}

void CombinedMeshes::Bake(std::vector<Engine::Mesh::Placed>& entries, const Ref<Engine::Material>& material) {
    const CombinedTransformChild child = TakeChild();
    child.Filter->SetMesh(Engine::Mesh::Create(Name()));
    child.Filter->GetMesh()->Combine(entries);
    // The caller goes on filling the same vector for its next mesh.
    entries.clear();
    child.Renderer->SetMaterials({material});
    child.Renderer->SetEnabled(true);
    _inUse.push_back(child);
}

CombinedMeshes::CombinedTransformChild CombinedMeshes::TakeChild() {
    if (!_available.empty()) {
        const CombinedTransformChild child = _available.back();
        _available.pop_back();
        child.Filter->Object().SetName("Mesh_Active");
        return child;
    }
    Engine::SceneObject& object = Engine::CreateObject("Mesh_Active");
    object.GetTransform().SetParent(&GetTransform(), false);
    return {object.AddComponent<Engine::MeshFilter>(), object.AddComponent<Engine::MeshRenderer>()};
}

// Only switches renderers; the baked meshes and the cache stay until Clear.
void CombinedMeshes::ShowUncombined() {
    for (const CombinedTransformChild& child : _inUse)
        child.Renderer->SetEnabled(false);
    for (const auto& [material, meshes] : _combinableCache)
        for (const MeshToCombine& each : meshes)
            if (each.Renderer)
                each.Renderer->SetEnabled(true);
}

void CombinedMeshes::Clear() {
    ShowUncombined();  // models go back to their pool as they came
    for (const CombinedTransformChild& child : _inUse) {
        // Bake created this mesh, so it is destroyed here, while the filter still refers to it.
        Engine::Destroy(child.Filter->GetMesh());
        child.Filter->SetMesh({});
        child.Filter->Object().SetName("Mesh_Inactive");
        _available.push_back(child);
    }
    _inUse.clear();
    _combinableCache.clear();
}

static void Describe(Engine::TypeBuilder<CombinedMeshes>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<CombinedMeshes> combinedMeshes;

}  // namespace QARVO::Dunrail

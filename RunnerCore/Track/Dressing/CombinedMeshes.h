#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Routine.h"

#include <unordered_map>
#include <vector>

namespace Engine {
class Material;
class MeshFilter;
class MeshRenderer;
}  // namespace Engine

namespace QARVO::Dunrail {

class ThemedAsset;

/// Makes few large meshes of the many small ones of a part of the track, for devices that draw those slowly.
/// The run doesn't: the engine already draws what is alike at once.
///
/// First the models are collected by material, then each material's list is combined, a mesh in each step.
class CombinedMeshes final : public Engine::Component {
public:
    static constexpr int kMaxVertices = 20000;  // of one mesh

    struct MeshToCombine {
        bool KeepLocalPosition = false;  // stays where its model has it; else it goes to the parent's place
        Engine::Ref<Engine::MeshFilter> MeshFilter;
        Engine::Ref<Engine::MeshRenderer> Renderer;
        Engine::Ref<Engine::Transform> Parent;
    };
    using Cache = std::unordered_map<Engine::Ref<Engine::Material>, std::vector<MeshToCombine>>;

    void GenerateCombinableCache(const ThemedAsset& asset, Engine::Transform& parent, bool keepLocalPosition,
                                 bool disableRenderer);
    const Cache& CombinableCache() const { return _combinableCache; }
    Engine::Routine CombineMeshes(std::vector<MeshToCombine> meshes, Engine::Ref<Engine::Material> material);
    void Bake(std::vector<Engine::Mesh::Placed>& entries, const Engine::Ref<Engine::Material>& material);

    void ShowUncombined();  // the small ones again, to look at them
    void Clear();           // its part of the track goes

private:
    struct CombinedTransformChild {
        Engine::Ref<Engine::MeshFilter> Filter;
        Engine::Ref<Engine::MeshRenderer> Renderer;
    };
    CombinedTransformChild TakeChild();

    Cache _combinableCache;
    std::vector<CombinedTransformChild> _inUse, _available;
};

}  // namespace QARVO::Dunrail

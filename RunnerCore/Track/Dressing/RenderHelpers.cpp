/*
 * Draws a model at some place without making a copy of it in the scene. RenderModel goes through
 * the model's plain and skinned renderers, RenderMeshInModel works out where each belongs, and
 * RenderMesh draws it part by part.
 */
#include "RunnerCore/Track/Dressing/RenderHelpers.h"

#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/Rendering/Sketch.h"
#include "Engine/SceneObject.h"

namespace QARVO::Dunrail {

using Engine::Mat4;
using Engine::Quat;
using Engine::Vec3;

void RenderHelpers::RenderModel(const Camera& camera, const Engine::Ref<Engine::SceneObject>& model,
                                const Engine::Transform& origin, Vec3 worldOffset, Quat worldRotation, Vec3 scale) {
    if (!model)
        return;
    const auto draw = [&](const auto& renderers) {
        for (const auto& renderer : renderers)
            RenderMeshInModel(camera, *renderer, *model, origin, worldOffset, worldRotation, scale);
    };
    draw(model->FindAll<Engine::MeshRenderer>(Engine::Scope::WholeTree));
    draw(model->FindAll<Engine::SkinnedMeshRenderer>(Engine::Scope::WholeTree));
}
void RenderHelpers::RenderMeshInModel(const Camera& camera, const Engine::Renderer& renderer,
                                      const Engine::SceneObject& model, const Engine::Transform& origin,
                                      Vec3 worldOffset, Quat worldRotation, Vec3 scale) {
    const Vec3 pivot = origin.Position() + worldOffset;
    // Turns about the pivot: moves it to the origin, rotates, and moves it back. With the pivot at
    // x = 20, half a turn about y takes x = 25 to 5, then -5, then 15.
    const Mat4 turn = Mat4::Placed(pivot, worldRotation, Engine::One) * Mat4::Placed(-pivot, {}, Engine::One);
    // Read from the right: from the mesh to the world, into the model's own space, then scale and
    // offset, the origin's place, and the turn. The model's own place in the world cancels out, so
    // it may lie anywhere.
    RenderMesh(camera, renderer,
               turn * origin.LocalToWorld() * Mat4::Placed(worldOffset, {}, scale) *
                   model.GetTransform().WorldToLocal() * renderer.GetTransform().LocalToWorld());
}
void RenderHelpers::RenderMesh(const Camera& camera, const Engine::Renderer& renderer, const Mat4& place) {
    const Engine::Ref<Engine::Mesh> mesh = GetMesh(renderer);
    const auto& materials = renderer.SharedMaterials();
    // Part and material go together by index, and the shorter list decides: three parts with two
    // materials draw parts 0 and 1.
    for (int part = 0; mesh && part < std::min(mesh->PartCount(), static_cast<int>(materials.size())); ++part)
        if (const auto& material = materials[part])
            Engine::Sketch::Model(*mesh, part, *material, place, camera);
}
// A skinned renderer holds its mesh itself, while a plain one has it in a MeshFilter on the same
// object. Other kinds give none, and RenderMesh then draws nothing.
Engine::Ref<Engine::Mesh> RenderHelpers::GetMesh(const Engine::Renderer& renderer) {
    if (const auto* const skinned = dynamic_cast<const Engine::SkinnedMeshRenderer*>(&renderer))
        return skinned->GetMesh();
    const auto filter = dynamic_cast<const Engine::MeshRenderer*>(&renderer)
                            ? renderer.Object().Find<Engine::MeshFilter>()
                            : Engine::Ref<Engine::MeshFilter>();
    return filter ? filter->GetMesh() : Engine::Ref<Engine::Mesh>();
}

}  // namespace QARVO::Dunrail

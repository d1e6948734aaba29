#pragma once

#include "Engine/Math.h"
#include "Engine/Ref.h"

namespace Engine {
class Camera;
class Mesh;
class Renderer;
class SceneObject;
class Transform;
}  // namespace Engine

namespace QARVO::Dunrail {

/// Sketches models of templates at other places, each for one picture. Without a camera, all see them.
struct RenderHelpers {
    using Camera = Engine::Ref<Engine::Camera>;

    /// `origin` takes the place of the model's root. The turn goes around that place.
    static void RenderModel(const Camera& camera, const Engine::Ref<Engine::SceneObject>& model,
                            const Engine::Transform& origin, Engine::Vec3 worldOffset = {},
                            Engine::Quat worldRotation = {}, Engine::Vec3 scale = Engine::One);
    static void RenderMeshInModel(const Camera& camera, const Engine::Renderer& renderer,
                                  const Engine::SceneObject& model, const Engine::Transform& origin,
                                  Engine::Vec3 worldOffset, Engine::Quat worldRotation = {},
                                  Engine::Vec3 scale = Engine::One);
    static void RenderMesh(const Camera& camera, const Engine::Renderer& renderer, const Engine::Mat4& place);
    static Engine::Ref<Engine::Mesh> GetMesh(const Engine::Renderer& renderer);  // as it lies without bones
};

}  // namespace QARVO::Dunrail

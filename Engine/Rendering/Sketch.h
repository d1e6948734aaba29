#pragma once

#include "Engine/Rendering/Renderer.h"

namespace Engine {

class Camera;

/// Draws what no object shows: lines for those who look for the reason of something strange, and models that
/// aren't there yet for those who build.
///
/// All of it does nothing until the program begins to sketch, which `desktop --sketch` asks for.
class Sketch final : public Renderer {
public:
    static void Begin(Ref<Material> pencil);
    static bool HasBegun();

    // For so many seconds; at 0 for one picture.
    static void Line(Vec3 from, Vec3 to, Color color, float seconds = 0.0f);
    static void Box(const Bounds& box, Color color, float seconds = 0.0f);  // its edges
    static void Model(const Mesh& mesh, int part, const Material& material, const Mat4& place,
                      const Ref<Camera>& camera = {});  // none: for all

    Bounds GetBounds() const override { return {One * -1e5f, One * 1e5f}; }  // always in view

protected:
    void OnLateUpdate() override;
    void Draw(DrawList& list) const override;

private:
    struct DrawnLine {
        Vec3 from, to;
        Color color;
        double until;
    };
    struct DrawnModel {
        Ref<const Mesh> mesh;
        int part;
        Ref<const Material> material;
        Mat4 place;
        Ref<Camera> camera;
        bool isForAll;
        double until;
    };
    std::vector<DrawnLine> _lines;
    std::vector<DrawnModel> _models;
};

}  // namespace Engine

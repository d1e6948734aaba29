#pragma once

#include "Engine/Rendering/MeshData.h"

#include <filesystem>
#include <vector>

namespace Workshop {

/// Where a shape stands, and how it is turned and stretched.
struct Pose {
    Engine::Vec3 position;
    Engine::Quat rotation;
    Engine::Vec3 scale = Engine::One;
};

/// Builds meshes from solid shapes. Fronts and normals always look outwards, also after a mirroring.
class Sculptor {
public:
    struct Corner {
        Engine::Vec3 position, normal;
        Engine::Color color;
        Engine::Vec2 uv{};  // the lower left corner of the material's texture, unless it is printed
    };
    /// A form that the mesh can take on, such as closed eyes: it moves whole shapes.
    struct BlendShape {
        std::string name;  // empty for what stays
        Engine::Vec3 move;
    };
    struct Triangle {
        Corner corners[3];
        int part = 0;
        int bone = 0;
        BlendShape blendShape{};
    };

    int part = 0;  // for the shapes that follow
    int bone = 0;
    BlendShape blendShape;
    float bevel = 0.0f;  // width of the rounded edges of boxes

    void AddBox(Engine::Vec3 size, const Pose& pose, Engine::Color color);
    // With 0 sides or rings: as many as its size needs.
    void AddCylinder(int axis, float radius, float height, const Pose& pose, Engine::Color color, int sides = 0);
    void AddSphere(float radius, const Pose& pose, Engine::Color color, int rings = 0);
    void Add(const Sculptor& other, const Pose& pose);
    void AddFace(const Corner& a, const Corner& b, const Corner& c, const Corner& d) { AddQuad(a, b, c, d, {}); }

    /// Paints every other one of the fields into which it cuts that length, whose middle lies at 0.
    void Stripe(int axis, float length, int fields, Engine::Color other);
    void Darken(float height, float strength);  // softly towards the ground at height 0
    void Paint(
        const std::vector<std::pair<Engine::Color, Engine::Color>>& colors);  // what has the first gets the second
    void LeaveOutBacks();  // what looks away along z, or into the ground at height 0
    void Move(Engine::Vec3 offset);
    void KeepFront();  // only what looks back along z, for flat signs
    /// Spreads the material's texture over all triangles from that one on, seen from the front, where z is
    /// high.
    void Print(std::size_t first);
    std::size_t TriangleCount() const { return _triangles.size(); }
    void CutForBend(float step);  // the world bends at corners only, so no side may be long along z

    bool IsEmpty() const { return _triangles.empty(); }
    Engine::MeshData Mesh() const;  // with corners shared where they are alike

private:
    void AddTriangle(const Corner& a, const Corner& b, const Corner& c, const Pose& pose);
    void AddQuad(const Corner& a, const Corner& b, const Corner& c, const Corner& d, const Pose& pose);
    void CutAt(int axis, float place, float shortest);  // only triangles that are at least that long

    std::vector<Triangle> _triangles;
};

}  // namespace Workshop

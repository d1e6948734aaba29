#pragma once

#include "Engine/Math.h"

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// The shape of a mesh as plain numbers: what the workshop writes, and what a renderer draws.
///
/// Triangles show their front where their corners run clockwise, seen from outside.
struct MeshData {
    struct Vertex {
        Vec3 position;
        Vec3 normal;
        Vec2 uv;
        std::array<std::uint8_t, 4> color{255, 255, 255, 255};  // red, green, blue, alpha
        std::uint32_t bone = 0;                                 // place in `bones`
    };

    std::vector<Vertex> vertices;
    std::vector<std::vector<std::uint16_t>> parts;  // three corners a triangle; one material each

    /// Names of the nodes that carry the vertices. Each vertex lies in the space of its own bone, so that a
    /// pose needs no matrices but those of the nodes. Empty for a rigid mesh.
    std::vector<std::string> bones;
    /// A form that the mesh can take on, such as closed eyes: how far it moves each vertex.
    struct BlendShape {
        std::string name;
        std::vector<Vec3> moves;
    };
    std::vector<BlendShape> blendShapes;

    /// How it is drawn from afar: vertices and parts alone, one form for each level of detail but the first.
    /// Content has them from the workshop. A mesh without any gets them when it is first shown.
    std::vector<MeshData> coarser;

    Bounds ComputeBounds() const;

    std::string ToBytes() const;
    static MeshData FromBytes(std::string_view bytes);  // throws when they are no mesh
};

}  // namespace Engine

#pragma once

#include "Engine/Rendering/Mesh.h"

namespace Engine {

/// A mesh of so many corners, of which the first lies at the origin and all others at one place.
inline Mesh& MeshOf(std::size_t corners, Vec3 others = {}) {
    MeshData data;
    data.vertices.resize(corners);
    for (std::size_t i = 1; i < corners; ++i)
        data.vertices[i].position = others;
    data.parts = {{0, 1, 2}};
    Mesh& mesh = Mesh::Create("Mesh");
    mesh.SetData(std::move(data));
    return mesh;
}

}  // namespace Engine

#include "Engine/Rendering/Mesh.h"

#include "Engine/Content/Importer.h"
#include "Engine/World.h"

#include <stdexcept>

namespace Engine {

Mesh& Mesh::Create(std::string name) { return World::Current().CreateData<Mesh>(std::move(name)); }

void Mesh::SetData(MeshData data) {
    _data = std::move(data);
    Changed();
}
void Mesh::Changed() {
    _bounds = _data.ComputeBounds();
    ++_version;
}
void Mesh::SetPositions(std::span<const Vec3> positions) {
    if (positions.size() != _data.vertices.size())
        throw std::runtime_error("mesh \"" + Name() + "\" has " + std::to_string(_data.vertices.size()) +
                                 " corners, not " + std::to_string(positions.size()));
    for (std::size_t i = 0; i < positions.size(); ++i)
        _data.vertices[i].position = positions[i];
    _data.coarser.clear();
    Changed();
}

void Mesh::Combine(std::span<const Placed> meshes) {
    MeshData all;
    auto& corners = all.parts.emplace_back();
    for (const Placed& placed : meshes) {
        const MeshData& data = placed.mesh->Data();
        const std::size_t first = all.vertices.size();
        if (first + data.vertices.size() > 65535)
            throw std::runtime_error("the meshes for \"" + Name() +
                                     "\" have more than 65535 corners together");
        for (MeshData::Vertex vertex : data.vertices) {
            vertex.position = placed.place.Point(vertex.position);
            vertex.normal = Normalized(placed.place.Direction(vertex.normal));
            vertex.bone = 0;
            all.vertices.push_back(vertex);
        }
        for (const auto& part : data.parts)
            for (const std::uint16_t corner : part)
                corners.push_back(static_cast<std::uint16_t>(first + corner));
    }
    SetData(std::move(all));
}

void Describe(TypeBuilder<Mesh>& type) { type.Base<DataObject>(); }
static const Described<Mesh> mesh;
static DataObject& MakeEmptyMesh(std::string name) { return Mesh::Create(std::move(name)); }
static LateImport::Fill ReadMesh(std::string_view bytes) {
    const auto data = std::make_shared<MeshData>(MeshData::FromBytes(bytes));
    return [data](DataObject& made) { static_cast<Mesh&>(made).SetData(std::move(*data)); };
}
static const Importer meshImporter(".mesh", LateImport{MakeEmptyMesh, ReadMesh});

}  // namespace Engine

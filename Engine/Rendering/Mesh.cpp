/*
 * Keeps a shape that is read from its file only when its corners are asked for. Version 0 means
 * that nothing is known yet; Expect, the first reading or a change raises it. An empty vertex list
 * together with a file path means that the corners can be fetched, which Data does and DropCorners
 * makes possible again. Once code changes the shape, the path is forgotten and memory holds the
 * only copy.
 */
#include "Engine/Rendering/Mesh.h"

#include "Engine/Content/Importer.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/World.h"

#include <stdexcept>

namespace Engine {

Mesh& Mesh::Create(std::string name) { return World::Current().CreateData<Mesh>(std::move(name)); }

Mesh& Mesh::FromFile(std::string name, std::filesystem::path file) {
    Mesh& mesh = Create(std::move(name));
    mesh._file = std::move(file);
    return mesh;
}

// Fills the lists with empty entries, so that the counts are right while the vertices stay empty
// and Data still reads the file when needed.
void Mesh::Expect(const Bounds& bounds, int parts, int blendShapes, std::vector<std::string> bones) {
    if (_version != 0)  // somebody has read or changed it
        return;
    _bounds = bounds;
    _data.parts.resize(parts);
    _data.blendShapes.resize(blendShapes);
    _data.bones = std::move(bones);
    _version = 1;
}

const MeshData& Mesh::Data() const {
    if (_data.vertices.empty() && !_file.empty())
        Read();
    return _data;
}
const Mesh& Mesh::Read() const {
    try {
        // Replaces all of the data, the empty entries from Expect included.
        _data = MeshData::FromBytes(ReadFile(_file));
    } catch (const std::exception& error) {
        // With the path gone, later calls return what is there instead of trying the file again.
        LogError(_file.string() + ": " + error.what());
        _file.clear();  // told once, and then it stays as it is
    }
    // Skipped after Expect or an earlier reading: fetching the same corners once more is no change
    // and must not raise the version.
    if (_version == 0) {
        _bounds = _data.ComputeBounds();
        _version = 1;
    }
    return *this;
}
// Part count, blend shape names and bones stay known. Assigning new vectors gives the memory back,
// which clear() would not.
void Mesh::DropCorners() const {
    if (_file.empty() || !_data.blendShapes.empty())  // a face is shaped anew at each blink
        return;
    _data.vertices = std::vector<MeshData::Vertex>();
    _data.coarser = std::vector<MeshData>();
    for (std::vector<std::uint16_t>& part : _data.parts)
        part = std::vector<std::uint16_t>();
}

void Mesh::SetData(MeshData data) {
    _data = std::move(data);
    Changed();
}
void Mesh::Changed() {
    // Otherwise DropCorners could throw the new shape away and Data would bring back the old one.
    _file.clear();  // which has it as it was
    _bounds = _data.ComputeBounds();
    ++_version;
    if (!_isWrittenAnew)
        World::Current().Part<Rendering>().scenery.ShapeHasChanged();
}
void Mesh::SetPositions(std::span<const Vec3> positions) {
    // Data() also reads the corners in if they were dropped, so the loop below can write to
    // `_data` directly. Normals stay as they were.
    if (positions.size() != Data().vertices.size())
        throw std::runtime_error("mesh \"" + Name() + "\" has " + std::to_string(_data.vertices.size()) +
                                 " corners, not " + std::to_string(positions.size()));
    for (std::size_t i = 0; i < positions.size(); ++i)
        _data.vertices[i].position = positions[i];
    // The coarser forms still have the old positions.
    _data.coarser.clear();
    Changed();
}

// Everything is gathered in `all` first, so a throw leaves this mesh as it was. Corner numbers are
// shifted by the vertices before them: after a mesh of 100 corners, corner 5 of the next becomes
// 105.
void Mesh::Combine(std::span<const Placed> meshes) {
    MeshData all;
    auto& corners = all.parts.emplace_back();
    for (const Placed& placed : meshes) {
        const MeshData& data = placed.mesh->Data();
        const std::size_t first = all.vertices.size();
        // Triangles name their corners with 16 bits, so a larger sum would wrap round in the cast
        // below.
        if (first + data.vertices.size() > 65535)
            throw std::runtime_error("the meshes for \"" + Name() + "\" have more than 65535 corners together");
        for (MeshData::Vertex vertex : data.vertices) {
            vertex.position = placed.place.Point(vertex.position);
            vertex.normal = Normalized(placed.place.Direction(vertex.normal));
            // The result has no bones, and 0 is the one number allowed then.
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
static const Importer meshImporter(".mesh", [](std::string name, const std::filesystem::path& file) -> DataObject& {
    return Mesh::FromFile(std::move(name), file);
});

}  // namespace Engine

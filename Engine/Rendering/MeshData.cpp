/*
 * Writes a mesh to bytes and reads it back. The order is fixed: the mark, vertices and parts, bone
 * names, blend shapes, and last the coarser forms. Nothing in the bytes names these sections, so a
 * change to ToBytes needs the same change in FromBytes, and a new mark to turn old files away.
 * Reading also checks the numbers that point into other lists, so that later code can use them as
 * indices.
 */
#include "Engine/Rendering/MeshData.h"

#include "Engine/Content/Bytes.h"

namespace Engine {

namespace {
constexpr std::uint32_t Mark = 0x334d5244;  // "DRM3"

// Serves the mesh itself and its coarser forms, which therefore carry no bone names or blend
// shapes of their own.
void WriteShape(BytesWriter& out, const MeshData& mesh) {
    out.Add(mesh.vertices);
    out.Add(static_cast<std::uint32_t>(mesh.parts.size()));
    for (const auto& part : mesh.parts)
        out.Add(part);
}
void ReadShape(BytesReader& in, MeshData& mesh) {
    mesh.vertices = in.Read<std::vector<MeshData::Vertex>>();
    for (auto count = in.Read<std::uint32_t>(); count > 0; --count)
        mesh.parts.push_back(in.Read<std::vector<std::uint16_t>>());
    // With 100 vertices the highest corner allowed is 99. As coarser forms come through here too,
    // each is checked against its own vertices.
    for (const auto& part : mesh.parts)
        for (const std::uint16_t corner : part)
            if (corner >= mesh.vertices.size())
                throw std::runtime_error("a triangle names a vertex that isn't there");
}
}  // namespace

Bounds MeshData::ComputeBounds() const {
    if (vertices.empty())
        return {};
    // Starts from the first vertex, not from an empty box, which would draw the origin into the
    // bounds of a mesh that lies elsewhere.
    Bounds bounds{vertices[0].position, vertices[0].position};
    for (const Vertex& vertex : vertices)
        bounds = bounds.With(vertex.position);
    return bounds;
}

std::string MeshData::ToBytes() const {
    BytesWriter out;
    out.Add(Mark);
    WriteShape(out, *this);
    out.Add(static_cast<std::uint32_t>(bones.size()));
    for (const std::string& bone : bones)
        out.Add(bone);
    out.Add(static_cast<std::uint32_t>(blendShapes.size()));
    for (const BlendShape& shape : blendShapes) {
        out.Add(shape.name);
        out.Add(shape.moves);
    }
    out.Add(static_cast<std::uint32_t>(coarser.size()));
    for (const MeshData& form : coarser)
        WriteShape(out, form);
    return out.Bytes();
}

MeshData MeshData::FromBytes(std::string_view bytes) {
    BytesReader in(bytes);
    if (in.Read<std::uint32_t>() != Mark)
        throw std::runtime_error("this is no mesh, or one of another version");
    MeshData mesh;
    ReadShape(in, mesh);
    for (auto count = in.Read<std::uint32_t>(); count > 0; --count)
        mesh.bones.push_back(in.Read<std::string>());
    for (auto count = in.Read<std::uint32_t>(); count > 0; --count) {
        BlendShape& shape = mesh.blendShapes.emplace_back();
        shape.name = in.Read<std::string>();
        shape.moves = in.Read<std::vector<Vec3>>();
        // There must be one move for each vertex, because SkinnedMeshRenderer walks both lists
        // with one index.
        if (shape.moves.size() != mesh.vertices.size())
            throw std::runtime_error("the blend shape \"" + shape.name + "\" doesn't fit the mesh");
    }
    for (auto count = in.Read<std::uint32_t>(); count > 0; --count)
        ReadShape(in, mesh.coarser.emplace_back());
    // Can only be checked once the bone names are read, which come after the vertices. Bone 0
    // passes without any bones, since vertices of a rigid mesh have it by default.
    for (const Vertex& vertex : mesh.vertices)
        if (vertex.bone != 0 && vertex.bone >= mesh.bones.size())
            throw std::runtime_error("a vertex names a bone that isn't there");
    return mesh;
}

}  // namespace Engine

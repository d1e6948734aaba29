#pragma once

#include "Engine/DataObject.h"
#include "Engine/Rendering/MeshData.h"

#include <filesystem>
#include <memory>
#include <span>

namespace Engine {

template <class T>
class TypeBuilder;

/// A shape that renderers show. Content has them from the workshop; code can make others.
///
/// One from content reads its file when somebody asks for its corners: there are several cities, and a run shows one.
/// They go again once the graphics have them.
class Mesh final : public DataObject {
public:
    static Mesh& Create(std::string name);  // empty; lives until it is destroyed
    static Mesh& FromFile(std::string name, std::filesystem::path file);
    /// What the file will hold, so that nobody reads it only to know that.
    void Expect(const Bounds& bounds, int parts, int blendShapes, std::vector<std::string> bones);

    const MeshData& Data() const;
    void SetData(MeshData data);
    void SetPositions(std::span<const Vec3> positions);  // as many as there are

    /// For a shape that is written anew again and again: gives the numbers of before, to write into their memory.
    /// It looks the same from any distance. `Changed` makes it known.
    MeshData& Change() {
        _isWrittenAnew = true;
        return _data;
    }
    void Changed();
    bool IsWrittenAnew() const { return _isWrittenAnew; }

    // Known without the corners.
    const Bounds& GetBounds() const { return Known()._bounds; }
    int PartCount() const { return static_cast<int>(Known()._data.parts.size()); }
    int BlendShapeCount() const { return static_cast<int>(Known()._data.blendShapes.size()); }
    const std::vector<std::string>& Bones() const { return Known()._data.bones; }

    int VertexCount() const { return static_cast<int>(Data().vertices.size()); }

    struct Placed {
        Ref<Mesh> mesh;
        Mat4 place;
    };
    /// All of them as one part. Together they may have 65535 corners.
    void Combine(std::span<const Placed> meshes);

    /// Grows with each change.
    int Version() const { return _version; }

    /// What the graphics keep of it. It dies with the mesh.
    mutable std::shared_ptr<void> uploaded;
    mutable bool isExpected = false;  // somebody will show it: see Rendering::Expect
    /// For the graphics, once they have them. Whoever asks for them later has them read again.
    void DropCorners() const;

private:
    const Mesh& Known() const { return _version == 0 && !_file.empty() ? Read() : *this; }
    const Mesh& Read() const;

    mutable std::filesystem::path _file;  // of content
    mutable MeshData _data;
    mutable Bounds _bounds;
    mutable int _version = 0;
    bool _isWrittenAnew = false;
};
void Describe(TypeBuilder<Mesh>& type);

}  // namespace Engine

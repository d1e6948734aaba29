#pragma once

#include "Engine/DataObject.h"
#include "Engine/Rendering/MeshData.h"

#include <memory>
#include <span>

namespace Engine {

template <class T>
class TypeBuilder;

/// A shape that renderers show. Content has them from the workshop; code can make others.
class Mesh final : public DataObject {
public:
    static Mesh& Create(std::string name);  // empty; lives until it is destroyed

    const MeshData& Data() const { return _data; }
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

    int VertexCount() const { return static_cast<int>(_data.vertices.size()); }
    int PartCount() const { return static_cast<int>(_data.parts.size()); }
    int BlendShapeCount() const { return static_cast<int>(_data.blendShapes.size()); }
    const Bounds& GetBounds() const { return _bounds; }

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

private:
    MeshData _data;
    Bounds _bounds;
    int _version = 0;
    bool _isWrittenAnew = false;
};
void Describe(TypeBuilder<Mesh>& type);

}  // namespace Engine

#pragma once

#include "Engine/DataObject.h"
#include "Engine/Math.h"
#include "Engine/Ref.h"

#include <string>
#include <vector>

namespace Engine {

class Mesh;
template <class T>
class TypeBuilder;

/// What the workshop tells of all its meshes in one list. Without it a run would stumble where a mesh first comes near:
/// its whole file would be read only to know how large it is.
class KnownMeshes final : public DataObject {
public:
    struct Entry {
        Ref<Mesh> mesh;
        Vec3 min, max;  // of the box around it
        int parts = 0;
        int blendShapes = 0;
        std::vector<std::string> bones;
    };

protected:
    void OnEnabled() override;

private:
    friend void Describe(TypeBuilder<KnownMeshes>& type);
    std::vector<Entry> _meshes;
};

}  // namespace Engine

#include "Engine/Rendering/KnownMeshes.h"

#include "Engine/Rendering/Mesh.h"
#include "Engine/Types.h"

namespace Engine {

void KnownMeshes::OnEnabled() {
    for (Entry& entry : std::exchange(_meshes, {}))
        if (entry.mesh)
            entry.mesh->Expect({entry.min, entry.max}, entry.parts, entry.blendShapes, std::move(entry.bones));
}

static void Describe(TypeBuilder<KnownMeshes::Entry>& type) {
    type.Field("mesh", &KnownMeshes::Entry::mesh)
        .Field("min", &KnownMeshes::Entry::min)
        .Field("max", &KnownMeshes::Entry::max)
        .Field("parts", &KnownMeshes::Entry::parts)
        .Field("blendShapes", &KnownMeshes::Entry::blendShapes)
        .Field("bones", &KnownMeshes::Entry::bones);
}
static const Described<KnownMeshes::Entry> entry;

void Describe(TypeBuilder<KnownMeshes>& type) { type.Base<DataObject>().Field("meshes", &KnownMeshes::_meshes); }
static const Described<KnownMeshes> knownMeshes;

}  // namespace Engine

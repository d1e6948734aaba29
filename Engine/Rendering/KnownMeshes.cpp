/*
 * On being enabled, hands each listed mesh its box, counts and bone names through Mesh::Expect,
 * which ignores them if the mesh was already read or changed.
 */
#include "Engine/Rendering/KnownMeshes.h"

#include "Engine/Rendering/Mesh.h"
#include "Engine/Types.h"

namespace Engine {

void KnownMeshes::OnEnabled() {
    // The exchange leaves the member empty: the list is freed after the loop, and enabling this
    // again tells nothing twice.
    for (Entry& entry : std::exchange(_meshes, {}))
        if (entry.mesh)
            entry.mesh->Expect({entry.min, entry.max}, entry.parts, entry.blendShapes, std::move(entry.bones));
}

static void Describe(TypeBuilder<KnownMeshes::Entry>& type) {
    type.Field<&KnownMeshes::Entry::mesh>()
        .Field<&KnownMeshes::Entry::min>()
        .Field<&KnownMeshes::Entry::max>()
        .Field<&KnownMeshes::Entry::parts>()
        .Field<&KnownMeshes::Entry::blendShapes>()
        .Field<&KnownMeshes::Entry::bones>();
}
static const Described<KnownMeshes::Entry> entry;

void Describe(TypeBuilder<KnownMeshes>& type) { type.Base<DataObject>().Field("meshes", &KnownMeshes::_meshes); }
static const Described<KnownMeshes> knownMeshes;

}  // namespace Engine

/*
 * Writes meshes as binary files and keeps a list of what they hold, so that their bounds and parts
 * can be known without reading them. Each Write adds one entry and WriteList saves them all, so it
 * belongs after the last Write.
 */
#include "Workshop/MeshFolder.h"

#include "Engine/Rendering/Detail.h"
#include "Workshop/Json.h"

namespace Workshop {

MeshFolder::MeshFolder(std::filesystem::path folder) : _folder(std::move(folder)), _known(List()) {}

void MeshFolder::Write(const std::string& name, Engine::MeshData mesh) {
    // Set before ToBytes, so that the coarser forms are in the file too.
    mesh.coarser = Engine::CoarserForms(mesh);
    WriteFile(_folder / (name + ".mesh"), mesh.ToBytes());

    const Engine::Bounds bounds = mesh.ComputeBounds();
    const auto known = Object({{"mesh", name},
                               {"min", Vector(bounds.min)},
                               {"max", Vector(bounds.max)},
                               {"parts", static_cast<int>(mesh.parts.size())}});
    // Left out when there are none, so a reader must take a missing member as no bones.
    if (!mesh.bones.empty())
        known->Set("bones", List(std::vector<Engine::Value>(mesh.bones.begin(), mesh.bones.end())));
    if (!mesh.blendShapes.empty())
        known->Set("blendShapes", static_cast<int>(mesh.blendShapes.size()));
    _known->Add(known);
}

void MeshFolder::WriteList() const {
    WriteJsonFile(_folder / "KnownMeshes.json",
                  Object({{"type", "KnownMeshes"}, {"name", "KnownMeshes"}, {"meshes", _known}}));
}

}  // namespace Workshop

#pragma once

#include "Engine/Json/Json.h"
#include "Engine/Rendering/MeshData.h"

#include <filesystem>

namespace Workshop {

/// The meshes that the game loads, and a list of what it must know of each before it reads the corners.
class MeshFolder {
public:
    explicit MeshFolder(std::filesystem::path folder);

    const std::filesystem::path& Path() const { return _folder; }

    /// With the forms in which it is seen from afar, which would cost each start of the game a quarter of a second.
    void Write(const std::string& name, Engine::MeshData mesh);
    void WriteList() const;  // once all are there

private:
    std::filesystem::path _folder;
    std::shared_ptr<Engine::JsonList> _known;
};

}  // namespace Workshop

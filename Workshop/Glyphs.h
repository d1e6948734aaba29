#pragma once

#include <filesystem>

namespace Workshop {

/// Makes a mesh for each drawing of a ".glyphs" file: a round pen joins the cells that are "#".
///
/// The second part of the mesh is a broad line around the letter, a little behind it, for renderers with two
/// materials.
void WriteGlyphs(const std::filesystem::path& file, const std::filesystem::path& folder);

}  // namespace Workshop

#pragma once

#include <filesystem>

namespace Workshop {

/// Makes a mesh of small boxes for each drawing of a ".glyphs" file: "#" is filled, "." is not.
void WriteGlyphs(const std::filesystem::path& file, const std::filesystem::path& folder);

}  // namespace Workshop

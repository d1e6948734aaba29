#pragma once

#include <filesystem>

namespace Workshop {

/// Makes two meshes for each drawing of a ".glyphs" file: a round pen joins the cells that are "#".
///
/// "GlyphA" is solid. "SignA" is flat, for the screen; its second part is a broad line around it, a little
/// behind.
void WriteGlyphs(const std::filesystem::path& file, const std::filesystem::path& folder);

}  // namespace Workshop

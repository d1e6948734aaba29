#pragma once

#include "Workshop/Drawings.h"
#include "Workshop/MeshFolder.h"
#include "Workshop/Sculptor.h"

namespace Workshop {

/// Makes a mesh such as "GlyphA" of each drawing of a ".glyphs" file: a round pen joins the cells that are "#".
void WriteGlyphs(const std::filesystem::path& file, MeshFolder& folder);

std::vector<Drawing> ReadGlyphs(const std::filesystem::path& file);

/// Letters on a sign, for who looks along z. The word's middle lies at the pose's place, and "_" is a blank.
void PaintWord(Sculptor& to, const std::vector<Drawing>& glyphs, const std::string& word, float height,
               const Pose& pose, Engine::Color color);

}  // namespace Workshop

#pragma once

#include <filesystem>

namespace Workshop {

/// Turns `GameData/*.json` into the set that the game loads: each object compact, a manifest with the digest
/// of each, and the client manifest that names the set. A mistake names file, line and column; then there is
/// no set.
void WriteGameData(const std::filesystem::path& from, const std::filesystem::path& to);

}  // namespace Workshop

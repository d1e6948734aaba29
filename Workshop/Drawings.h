#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace Workshop {

/// A picture made of signs, with its name above it. Several stand side by side in a file.
struct Drawing {
    std::string name;
    std::vector<std::string> rows;
    int line = 0;  // of its name; the rows follow
};

/// Reads the drawings of a file, parted by empty lines. Lines before the first drawing of a block are offered
/// to `takes` first; those that it takes belong to no drawing.
std::vector<Drawing> ReadDrawings(const std::filesystem::path& file,
                                  const std::function<bool(const std::vector<std::string>& words)>& takes);

}  // namespace Workshop

#pragma once

#include <filesystem>
#include <string>

namespace Engine {

struct Pixels;

void WritePng(const Pixels& image, const std::filesystem::path& file);  // throws when it can't
std::string EncodePng(const Pixels& image);                             // the same in memory

}  // namespace Engine

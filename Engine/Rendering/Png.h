#pragma once

#include <filesystem>

namespace Engine {

struct Pixels;

void WritePng(const Pixels& image, const std::filesystem::path& file);  // throws when it can't

}  // namespace Engine

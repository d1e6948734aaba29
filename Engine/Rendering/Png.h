#pragma once

#include <filesystem>

namespace Engine {

struct Image;

void WritePng(const Image& image, const std::filesystem::path& file);  // throws when it can't

}  // namespace Engine

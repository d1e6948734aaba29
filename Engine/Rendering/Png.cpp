#include "Engine/Rendering/Png.h"

#include "Engine/Rendering/Graphics.h"

#include <png.h>

#include <stdexcept>

namespace Engine {

void WritePng(const Pixels& image, const std::filesystem::path& file) {
    png_image written{};
    written.version = PNG_IMAGE_VERSION;
    written.width = static_cast<png_uint_32>(image.width);
    written.height = static_cast<png_uint_32>(image.height);
    written.format = PNG_FORMAT_RGB;
    written.flags = PNG_IMAGE_FLAG_FAST;
    if (!png_image_write_to_file(&written, file.c_str(), 0, image.pixels.data(), 0, nullptr))
        throw std::runtime_error(file.string() + " can't be written: " + written.message);
}

}  // namespace Engine

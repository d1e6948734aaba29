/*
 * Turns a picture into PNG through libpng's simplified interface, in memory or straight into a
 * file; both ways start from the same header.
 */
#include "Engine/Rendering/Png.h"

#include "Engine/Rendering/Graphics.h"

#include <png.h>

#include <stdexcept>

namespace Engine {

static png_image HeaderOf(const Pixels& image) {
    png_image written{};
    written.version = PNG_IMAGE_VERSION;
    written.width = image.width;
    written.height = image.height;
    written.format = PNG_FORMAT_RGB;
    written.flags = PNG_IMAGE_FLAG_FAST;
    return written;
}

std::string EncodePng(const Pixels& image) {
    png_image written = HeaderOf(image);
    png_alloc_size_t size = 0;
    // Without a buffer libpng only reports the size, which the second call then needs. The row
    // stride of 0 stands for rows without padding between them, each of width times 3 bytes.
    if (!png_image_write_to_memory(&written, nullptr, &size, 0, image.pixels.data(), 0, nullptr))
        throw std::runtime_error(std::string("A picture can't be written: ") + written.message);
    std::string bytes(size, '\0');
    png_image_write_to_memory(&written, bytes.data(), &size, 0, image.pixels.data(), 0, nullptr);
    bytes.resize(size);
    return bytes;
}
void WritePng(const Pixels& image, const std::filesystem::path& file) {
    png_image written = HeaderOf(image);
    if (!png_image_write_to_file(&written, file.c_str(), 0, image.pixels.data(), 0, nullptr))
        throw std::runtime_error(file.string() + " can't be written: " + written.message);
}

}  // namespace Engine

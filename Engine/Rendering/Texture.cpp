#include "Engine/Rendering/Texture.h"

#include "Engine/Content/Importer.h"
#include "Engine/World.h"

#include <png.h>

#include <stdexcept>

namespace Engine {

void Texture::ReadPng(std::string_view bytes) {
    constexpr png_uint_32 largest = 8192;  // what each graphics card takes
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    const auto fail = [&image] {
        const std::string message = image.message;
        png_image_free(&image);
        throw std::runtime_error("this picture can't be read: " + message);
    };
    if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size()))
        fail();
    if (image.width > largest || image.height > largest) {
        png_image_free(&image);
        throw std::runtime_error("this picture is wider or higher than " + std::to_string(largest));
    }
    image.format = PNG_FORMAT_RGBA;
    std::vector<std::uint8_t> pixels(PNG_IMAGE_SIZE(image));
    const auto row = static_cast<png_int_32>(PNG_IMAGE_ROW_STRIDE(image));
    if (!png_image_finish_read(&image, nullptr, pixels.data(), -row, nullptr))
        fail();
    _width = static_cast<int>(image.width);
    _height = static_cast<int>(image.height);
    _pixels = std::move(pixels);
}

void Texture::SetTarget(int width, int height) {
    _width = width;
    _height = height;
    _isTarget = true;
    uploaded.reset();
}
void Texture::SetDistances(int side, std::vector<std::uint8_t> pixels) {
    _width = _height = side;
    _holdsDistances = true;
    _pixels = std::move(pixels);
}

void Describe(TypeBuilder<Texture>& type) { type.Base<DataObject>(); }
static const Described<Texture> texture;
static const Importer importer(".png", [](std::string name, std::string_view bytes) -> DataObject& {
    auto& made = World::Current().CreateData<Texture>(std::move(name));
    made.ReadPng(bytes);
    return made;
});

}  // namespace Engine

/*
 * Unpacks PNG pictures with libpng and holds their pixels as textures. The importer keeps the
 * packed bytes and reads just the size; Pixels unpacks them when asked, and DropPixels frees that
 * memory again. ReadPng unpacks at once, so that broken pixels show up as an exception there.
 */
#include "Engine/Rendering/Texture.h"

#include "Engine/Content/Importer.h"
#include "Engine/Platform/Log.h"
#include "Engine/World.h"

#include <png.h>

#include <stdexcept>

namespace Engine {

namespace {
/// A PNG whose size is read, and whose pixels can be.
class PngReader {
public:
    // The bytes must outlive the reader, for libpng goes on reading from them in Pixels.
    explicit PngReader(std::string_view bytes) {
        constexpr png_uint_32 largest = 8192;  // what each graphics card takes
        _image.version = PNG_IMAGE_VERSION;
        if (!png_image_begin_read_from_memory(&_image, bytes.data(), bytes.size()))
            Fail();
        if (_image.width > largest || _image.height > largest) {
            // A constructor that throws gets no destructor call, so libpng's memory is freed by
            // hand here.
            png_image_free(&_image);
            throw std::runtime_error("this picture is wider or higher than " + std::to_string(largest));
        }
    }
    PngReader(const PngReader&) = delete;
    ~PngReader() { png_image_free(&_image); }

    int Width() const { return _image.width; }
    int Height() const { return _image.height; }
    std::vector<std::uint8_t> Pixels() {
        // The format comes first, since the size and row macros below compute from it: four bytes
        // a pixel.
        _image.format = PNG_FORMAT_RGBA;
        std::vector<std::uint8_t> pixels(PNG_IMAGE_SIZE(_image));
        // Handed over as a negative stride, it makes libpng store the lowest row first. In a
        // picture of 2 by 2, bytes 0 to 7 are the bottom row.
        const auto row = static_cast<png_int_32>(PNG_IMAGE_ROW_STRIDE(_image));
        if (!png_image_finish_read(&_image, nullptr, pixels.data(), -row, nullptr))
            Fail();
        return pixels;
    }

private:
    [[noreturn]] void Fail() { throw std::runtime_error(std::string("this picture can't be read: ") + _image.message); }

    png_image _image{};
};
}  // namespace

void Texture::ReadPng(std::string_view bytes) {
    _pixels = PngReader(bytes).Pixels();
    KeepPng(std::string(bytes));
}
void Texture::KeepPng(std::string bytes) {
    // The size is read before anything is stored, so a throw leaves the texture as it was. _pixels
    // stay untouched, which ReadPng relies on.
    const PngReader png(bytes);
    _width = png.Width();
    _height = png.Height();
    _png = std::move(bytes);
}
void Texture::DropPixels() const {
    // Without a PNG, as with distances, the pixels couldn't be made again. A new vector gives the
    // memory back, which clear() would not.
    if (!_png.empty())
        _pixels = std::vector<std::uint8_t>();
}
const std::vector<std::uint8_t>& Texture::Pixels() const {
    if (_pixels.empty() && !_png.empty())
        try {
            _pixels = PngReader(_png).Pixels();
        } catch (const std::exception& error) {
            // Opaque white of the expected size takes their place, 20000 bytes for 100 by 50, so
            // callers can go on, and the error isn't logged again until the pixels are dropped.
            LogError("\"" + Name() + "\": " + error.what());
            _pixels.assign(_width * _height * 4, 255);
        }
    return _pixels;
}

void Texture::SetTarget(int width, int height) {
    _width = width;
    _height = height;
    _isTarget = true;
    // What the graphics kept was made for the former picture.
    uploaded.reset();
}
void Texture::SetDistances(int side, std::vector<std::uint8_t> pixels) {
    _width = _height = side;
    _holdsDistances = true;
    _pixels = std::move(pixels);
}

void Describe(TypeBuilder<Texture>& type) { type.Base<DataObject>(); }
static const Described<Texture> texture;
static const Importer importer(".png", [](std::string name, const std::filesystem::path& file) -> DataObject& {
    auto& made = World::Current().CreateData<Texture>(std::move(name));
    made.KeepPng(ReadFile(file));
    return made;
});

}  // namespace Engine

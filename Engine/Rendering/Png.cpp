#include "Engine/Rendering/Png.h"

#include "Engine/Rendering/Graphics.h"

#include <zlib.h>

#include <fstream>
#include <stdexcept>

namespace Engine {

static std::string BigEndian(std::size_t number) {
    std::string bytes;
    for (int shift = 24; shift >= 0; shift -= 8)
        bytes += static_cast<char>(number >> shift & 0xFF);
    return bytes;
}
static std::string Chunk(const std::string& kind, const std::string& content) {
    const std::string checked = kind + content;
    const auto sum =
        crc32(0, reinterpret_cast<const Bytef*>(checked.data()), static_cast<uInt>(checked.size()));
    return BigEndian(content.size()) + checked + BigEndian(sum);
}

void WritePng(const Image& image, const std::filesystem::path& file) {
    const auto width = static_cast<std::size_t>(image.width), height = static_cast<std::size_t>(image.height);
    std::string rows;  // each as its difference to the one above, which packs well
    rows.reserve((width * 3 + 1) * height);
    for (std::size_t row = 0; row < height; ++row) {
        rows += static_cast<char>(row == 0 ? 0 : 2);
        for (std::size_t i = row * width * 3; i < (row + 1) * width * 3; ++i)
            rows += static_cast<char>(image.pixels[i] - (row == 0 ? 0 : image.pixels[i - width * 3]));
    }
    uLongf size = compressBound(rows.size());
    std::string packed(size, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(rows.data()),
              rows.size(), 6);
    packed.resize(size);

    std::ofstream out(file, std::ios::binary);
    out << "\x89PNG\r\n\x1a\n"
        << Chunk("IHDR",
                 BigEndian(width) + BigEndian(height) + std::string("\x08\x02\0\0\0", 5))  // 8 bits, RGB
        << Chunk("IDAT", packed) << Chunk("IEND", "");
    if (!out.flush())
        throw std::runtime_error(file.string() + " can't be written");
}

}  // namespace Engine

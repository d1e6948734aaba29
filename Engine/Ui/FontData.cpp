/*
 * Writes a font as one run of bytes, the mark in front and the picture at the end, and reads it
 * back. Both methods go through the fields in the same order, so a change to one needs its match
 * in the other.
 */
#include "Engine/Ui/FontData.h"

#include "Engine/Content/Bytes.h"

namespace Engine {

namespace {
constexpr std::uint32_t Mark = 0x31465244;  // "DRF1"
constexpr std::int32_t LargestSide = 8192;  // what each graphics card takes
}  // namespace

std::string FontData::ToBytes() const {
    BytesWriter out;
    out.Add(Mark);
    out.Add(letters);
    out.Add(pairs);
    // Signs hold a string, so they go field by field behind their count.
    out.Add(static_cast<std::uint32_t>(signs.size()));
    for (const Sign& sign : signs) {
        out.Add(sign.name);
        out.Add(sign.code);
        out.Add(sign.isShape);
    }
    out.Add(side);
    out.Add(pixels);
    return out.Bytes();
}

FontData FontData::FromBytes(std::string_view bytes) {
    BytesReader in(bytes);
    if (in.Read<std::uint32_t>() != Mark)
        throw std::runtime_error("this is no font, or one of another version");
    FontData font;
    font.letters = in.Read<std::vector<Letter>>();
    font.pairs = in.Read<std::vector<Pair>>();
    for (auto count = in.Read<std::uint32_t>(); count > 0; --count) {
        Sign& sign = font.signs.emplace_back();
        sign.name = in.Read<std::string>();
        sign.code = in.Read<char32_t>();
        sign.isShape = in.Read<std::uint8_t>() != 0;
    }
    font.side = in.Read<std::int32_t>();
    font.pixels = in.Read<std::vector<std::uint8_t>>();
    // The range is tested first: it keeps a negative side out of the product, which is then at
    // most 8192 * 8192 = 67108864 pixels, one byte each.
    if (font.side <= 0 || font.side > LargestSide ||
        font.pixels.size() != static_cast<std::size_t>(font.side) * font.side)
        throw std::runtime_error("the font's picture is no square");
    return font;
}

}  // namespace Engine

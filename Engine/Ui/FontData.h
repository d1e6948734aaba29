#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// A font as plain numbers: what the workshop writes, and what `Font` shows.
///
/// The picture holds for each pixel how far it is from the edge of a letter, so one picture serves all sizes: 128 is
/// the edge itself, 255 lies `Margin` pixels inside of it, 0 as much outside.
struct FontData {
    static constexpr int LetterSize = 48;  // pixels of the picture for the height of the em
    static constexpr int Margin = 8;       // pixels around each letter

    struct Letter {
        char32_t code;
        float advance;                     // to where the next one begins, in em
        float left, bottom;                // where its picture begins, margin included, in em
        std::int32_t x, y, width, height;  // in the picture; the lowest row first
    };
    /// Two letters that stand closer together than others.
    struct Pair {
        char32_t first, second;
        float closer;  // in em; below 0 where they need more room
    };
    /// A picture among the letters that screens ask for by name.
    struct Sign {
        std::string name;
        char32_t code;
        bool isShape;  // to be stretched between its corners
    };

    std::vector<Letter> letters;
    std::vector<Pair> pairs;
    std::vector<Sign> signs;
    std::int32_t side = 0;  // the picture is a square
    std::vector<std::uint8_t> pixels;

    std::string ToBytes() const;
    static FontData FromBytes(std::string_view bytes);  // throws when they are no font
};

}  // namespace Engine

#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Engine {

/// How people of one language and region write.
struct Culture {
    std::string name;     // "pt-BR", or "pt" for all who speak it
    std::string code;     // of the language, in three letters: "por"
    std::string group;    // between thousands
    std::string decimal;  // before the fraction

    /// Any known language, with any region or none. Letter case doesn't matter, and "_" is as good as "-".
    /// None for other names. What it gives stays.
    static const Culture* Find(std::string_view name);
    static const Culture& English();
};

/// In capitals of Latin and Cyrillic: the scripts that have them, and that the game is written in.
std::string InCapitals(std::string_view text, const Culture& culture);

// Whole numbers for people, in groups of three digits. A fraction is rounded away.
std::string FormatWhole(std::int64_t number, const Culture& culture);
std::string FormatWhole(double number, const Culture& culture);

}  // namespace Engine

#pragma once

#include <algorithm>
#include <string>
#include <string_view>

namespace Engine {

/// The text without the blanks and line ends around it.
constexpr std::string_view Trimmed(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n\v\f";
    text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
    return text.substr(0, text.find_last_not_of(blanks) + 1);
}

/// The text with another one in place of each part like this.
inline std::string Replaced(std::string text, std::string_view part, std::string_view by) {
    for (std::size_t at = 0; (at = text.find(part, at)) != text.npos; at += by.size())
        text.replace(at, part.size(), by);
    return text;
}

// Of names and ids in plain letters: the player's language never changes what is the same.

constexpr char InSmallLetters(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c; }
inline std::string InSmallLetters(std::string text) {
    for (char& c : text)
        c = InSmallLetters(c);
    return text;
}
constexpr char InCapitals(char c) { return c >= 'a' && c <= 'z' ? static_cast<char>(c - ('a' - 'A')) : c; }
inline std::string InCapitals(std::string text) {
    for (char& c : text)
        c = InCapitals(c);
    return text;
}
inline bool AreEqualInAnyCase(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](char x, char y) { return InSmallLetters(x) == InSmallLetters(y); });
}

// UTF-8. What is broken reads as U+FFFD, byte by byte.

/// The first letter of a text that isn't empty. Cuts it off.
constexpr char32_t TakeLetter(std::string_view& text) {
    constexpr char32_t broken = 0xFFFD;
    const auto first = static_cast<unsigned char>(text[0]);
    text.remove_prefix(1);
    if (first < 0x80)
        return first;
    const std::size_t more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    if (first < 0xC2 || first > 0xF4 || text.size() < more)
        return broken;
    char32_t letter = first & (0x3Fu >> more);
    for (std::size_t i = 0; i < more; ++i) {
        if ((text[i] & 0xC0) != 0x80)
            return broken;
        letter = letter << 6 | (text[i] & 0x3F);
    }
    constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
    if (letter < smallest[more] || letter > 0x10FFFF || (letter >= 0xD800 && letter < 0xE000))
        return broken;
    text.remove_prefix(more);
    return letter;
}
inline void AppendLetter(std::string& text, char32_t letter) {
    const int more = letter < 0x80 ? 0 : letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
    constexpr unsigned heads[] = {0x00, 0xC0, 0xE0, 0xF0};
    text += static_cast<char>(heads[more] | letter >> (6 * more));
    for (int i = more - 1; i >= 0; --i)
        text += static_cast<char>(0x80 | (letter >> (6 * i) & 0x3F));
}

}  // namespace Engine

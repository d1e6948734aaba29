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

constexpr char InSmallLetters(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c;
}
inline std::string InSmallLetters(std::string text) {
    for (char& c : text)
        c = InSmallLetters(c);
    return text;
}
inline bool AreEqualInAnyCase(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](char x, char y) { return InSmallLetters(x) == InSmallLetters(y); });
}

}  // namespace Engine

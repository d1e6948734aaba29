#pragma once

#include <string>

namespace QARVO::Common {

// Of names in plain letters. Only the first one changes; an empty text stays empty.

inline std::string ToCamelCase(std::string text) {
    if (!text.empty() && text[0] >= 'A' && text[0] <= 'Z')
        text[0] = static_cast<char>(text[0] + ('a' - 'A'));
    return text;
}
inline std::string ToPascalCase(std::string text) {
    if (!text.empty() && text[0] >= 'a' && text[0] <= 'z')
        text[0] = static_cast<char>(text[0] - ('a' - 'A'));
    return text;
}

}  // namespace QARVO::Common

#pragma once

#include "Engine/Text.h"

namespace QARVO::Common {

// Of names in plain letters. Only the first one changes; an empty text stays empty.

inline std::string ToCamelCase(std::string text) {
    if (!text.empty())
        text[0] = Engine::InSmallLetters(text[0]);
    return text;
}
inline std::string ToPascalCase(std::string text) {
    if (!text.empty())
        text[0] = Engine::InCapitals(text[0]);
    return text;
}

}  // namespace QARVO::Common

#pragma once

#include "Engine/Math.h"

#include <string>
#include <string_view>

namespace QARVO::Common {

/// Colours as game data and texts on screens write them.
struct ColorHelper {
    static Engine::Color ParseHTMLColor(std::string_view text, Engine::Color fallbackColor = {}) {
        return Engine::ParseHtmlColor(text).value_or(fallbackColor);
    }
    static std::string ConvertToHTMLColor(Engine::Color color);  // "FF0000FF", without "#"
};

}  // namespace QARVO::Common

/*
 * Turns a colour into eight hex digits, two for each channel from red to alpha.
 */
#include "Foundation/Math/ColorHelper.h"

namespace QARVO::Common {

std::string ColorHelper::ConvertToHTMLColor(Engine::Color color) {
    constexpr std::string_view Digits = "0123456789ABCDEF";
    std::string text;
    for (const float channel : {color.r, color.g, color.b, color.a}) {
        // Clamping keeps value within 0..255, so both lookups stay inside Digits: 0.2 gives 51,
        // written "33".
        const int value = Engine::NearestInt(Engine::Clamp01(channel) * 255.0f);
        text += Digits[value / 16];
        text += Digits[value % 16];
    }
    return text;
}

}  // namespace QARVO::Common

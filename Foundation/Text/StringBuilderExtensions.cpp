/*
 * Appends numbers to an existing text. The overloads share one Append, which writes an unsigned
 * magnitude; the signed one puts the sign before it, and the float one calls it twice, for the
 * whole part and for the decimals.
 */
#include "Foundation/Text/StringBuilderExtensions.h"

#include "Engine/Platform/Exception.h"

#include <algorithm>
#include <cmath>

namespace QARVO::Components::Utilities {
namespace {

std::string& Append(std::string& text, std::uint64_t value, std::uint32_t padAmount, char padChar,
                    std::uint32_t baseVal) {
    if (baseVal < 2 || baseVal > 16)
        throw Engine::IndexException("Numbers are written in bases from 2 to 16.");
    // Starts at one, so that zero still gets a digit.
    std::uint32_t digits = 1;
    for (std::uint64_t rest = value / baseVal; rest > 0; rest /= baseVal)
        ++digits;
    // Fills the whole field with padding first, then overwrites it from the right: 42 in five
    // characters goes from "00000" to "00042".
    text.append(std::max(padAmount, digits), padChar);
    for (auto digit = text.rbegin(); digits > 0; --digits, value /= baseVal)
        *digit++ = "0123456789ABCDEF"[value % baseVal];
    return text;
}

}  // namespace

std::string& StringBuilderExtensions::Concat(std::string& text, std::uint32_t value, std::uint32_t padAmount,
                                             char padChar, std::uint32_t baseVal) {
    return Append(text, value, padAmount, padChar, baseVal);
}

std::string& StringBuilderExtensions::Concat(std::string& text, std::int32_t value, std::uint32_t padAmount,
                                             char padChar, std::uint32_t baseVal) {
    if (value < 0)
        text += '-';
    // Widened before the sign is dropped, because -2147483648 has no positive counterpart in 32
    // bits.
    const auto magnitude = static_cast<std::uint64_t>(std::abs(std::int64_t{value}));
    return Append(text, magnitude, padAmount, padChar, baseVal);
}

std::string& StringBuilderExtensions::Concat(std::string& text, float value, std::uint32_t decimalPlaces,
                                             std::uint32_t padAmount, char padChar) {
    if (!std::isfinite(value))
        return text += "-";
    const std::uint32_t places = std::min(decimalPlaces, 9u);  // a float has no more to tell
    const double scale = std::pow(10.0, places);
    // Rounding comes before the split, so a carry reaches the whole part: 1.996 with two places
    // becomes 200 and then "2.00".
    const double scaled = std::round(std::abs(static_cast<double>(value)) * scale);
    // Converting a double beyond the range of 64 bits is undefined, so larger values end at the
    // maximum.
    const auto digits = scaled < 1.8e19 ? static_cast<std::uint64_t>(scaled) : ~std::uint64_t{0};
    const auto unit = static_cast<std::uint64_t>(scale);
    // What rounds to zero gets no sign: -0.001 with two places is "0.00".
    if (value < 0.0f && digits > 0)
        text += '-';
    Append(text, digits / unit, padAmount, padChar, 10);
    if (places == 0)
        return text;
    text += '.';
    // Zeros keep the decimals in place: 105 with two places leaves 5, written as "05".
    Append(text, digits % unit, places, '0', 10);
    return text.append(decimalPlaces - places, '0');
}

std::string& StringBuilderExtensions::CleanAndConcat(std::string& text, std::int32_t value, std::uint32_t padAmount) {
    text.clear();
    return Concat(text, value, padAmount);
}

}  // namespace QARVO::Components::Utilities

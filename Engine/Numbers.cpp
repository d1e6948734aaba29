#include "Engine/Numbers.h"

#include <array>
#include <charconv>
#include <cmath>

namespace Engine {
namespace {

std::string_view WithoutPlus(std::string_view text) {
    const bool hasPlus = text.size() > 1 && text[0] == '+' && text[1] != '-';
    return hasPlus ? text.substr(1) : text;
}

/// Whether a number that a double cannot hold is nearer to 0 than to infinity.
bool IsTiny(std::string_view text) {
    const std::size_t exponentAt = text.find_first_of("eE");
    if (exponentAt != std::string_view::npos && exponentAt + 1 < text.size() && text[exponentAt + 1] == '-')
        return true;
    const std::size_t first = text.find_first_of("123456789");
    return exponentAt == std::string_view::npos && text.find('.') < first;
}

}  // namespace

std::string ToText(double number) {
    if (std::isnan(number))
        return "NaN";
    if (std::isinf(number))
        return number > 0 ? "Infinity" : "-Infinity";
    number += 0.0;  // "-0" would read back as a whole number, without its sign
    std::array<char, 40> buffer;
    for (const int digits : {15, 17}) {
        char* const end = std::to_chars(buffer.data(), buffer.data() + buffer.size(), number,
                                        std::chars_format::general, digits)
                              .ptr;
        double back = 0.0;
        std::from_chars(buffer.data(), end, back);
        if (back != number && digits == 15)
            continue;
        for (char* c = buffer.data(); c != end; ++c)
            if (*c == 'e')
                *c = 'E';
        return std::string(buffer.data(), end);
    }
    return {};
}

NumberFault ReadNumber(std::string_view text, double& number) {
    text = WithoutPlus(text);
    const char* const end = text.data() + text.size();
    const auto [stop, fault] = std::from_chars(text.data(), end, number);
    if (fault == std::errc::invalid_argument || stop != end || !(text.back() == '.' || text.back() <= '9'))
        return NumberFault::Format;  // the last test keeps out "inf" and "nan"
    if (fault == std::errc())
        return NumberFault::None;
    if (!IsTiny(text))
        return NumberFault::Overflow;
    number = 0.0;
    return NumberFault::None;
}

NumberFault ReadNumber(std::string_view text, std::int64_t& number) {
    text = WithoutPlus(text);
    const char* const end = text.data() + text.size();
    const auto [stop, fault] = std::from_chars(text.data(), end, number);
    if (fault == std::errc::invalid_argument || stop != end)
        return NumberFault::Format;
    return fault == std::errc() ? NumberFault::None : NumberFault::Overflow;
}

}  // namespace Engine

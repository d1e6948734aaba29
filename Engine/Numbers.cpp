#include "Engine/Numbers.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <limits>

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

/// From the first that isn't 0 on.
std::ptrdiff_t DigitsIn(std::string_view number) {
    number = number.substr(0, number.find('e'));
    number.remove_prefix(std::min(number.find_first_of("123456789"), number.size()));
    return std::ranges::count_if(number, [](char c) { return c != '.'; });
}

}  // namespace

std::string ToText(double number) {
    if (std::isnan(number))
        return "NaN";
    if (std::isinf(number))
        return number > 0 ? "Infinity" : "-Infinity";
    number += 0.0;  // "-0" would read back as a whole number, without its sign
    std::array<char, 40> buffer;
    const auto print = [&](auto... format) {
        return std::to_chars(buffer.data(), buffer.data() + buffer.size(), number, format...).ptr;
    };
    // 15 digits where they are enough, else 17. The fewest that are enough come much faster, and mostly look
    // the same.
    const double size = std::abs(number);
    const bool isShort = size == 0.0 || (size >= 1e-4 && size < 1e15);
    char* end = print(isShort ? std::chars_format::fixed : std::chars_format::scientific);
    if (DigitsIn({buffer.data(), end}) > 15)
        end = print(std::chars_format::general, 17);
    else if (size != 0.0 && size < std::numeric_limits<double>::min())
        end = print(std::chars_format::general, 15);
    std::replace(buffer.data(), end, 'e', 'E');
    return std::string(buffer.data(), end);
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

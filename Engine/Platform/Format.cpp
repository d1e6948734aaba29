/*
 * Fills patterns with arguments and writes numbers by forms. FillPattern walks the pattern once
 * and lets each argument append itself; real numbers with a form, and whole ones whose form is a
 * digit pattern, go on to FormatNumber. FormatList and FormatStrictly share that walk and differ
 * in whether a pattern that doesn't fit still gives a text.
 */
#include "Engine/Platform/Format.h"

#include "Engine/Numbers.h"
#include "Engine/Platform/StrictFormat.h"
#include "Engine/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

namespace Engine {
namespace {

constexpr std::size_t MostDigits = 99;

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

std::string ShortText(float number) {  // the fewest digits that give the same float again
    // 16777216 becomes 1.677722e+07 with 7 digits, which reads back as another float, so 8 are
    // tried. What 8 can't give goes to ToText.
    for (const int digits : {7, 8}) {
        char buffer[32];
        char* const end = std::to_chars(buffer, buffer + sizeof buffer, number, std::chars_format::general, digits).ptr;
        float back = 0.0f;
        std::from_chars(buffer, end, back);
        if (back != number)
            continue;
        std::replace(buffer, end, 'e', 'E');
        return std::string(buffer, end);
    }
    return ToText(number);
}

/// The number after a letter: 4 in "D4". None when the form is another.
std::optional<std::size_t> WidthOf(std::string_view form, char letter) {
    if (form.empty() || (form[0] | 0x20) != letter || !std::all_of(form.begin() + 1, form.end(), IsDigit))
        return {};
    std::size_t width = 0;
    std::from_chars(form.data() + 1, form.data() + form.size(), width);
    return std::min(width, MostDigits);
}

void AppendPadded(std::string& text, std::string_view digits, std::size_t width) {
    if (digits.size() < width)
        text.append(width - digits.size(), '0');
    text += digits;
}

}  // namespace

std::string FormatNumber(double number, std::string_view pattern) {
    // What stands before the first and after the last digit sign is copied as it is. By
    // "#,##0.0#", 1234.5 is split along "#,##0" and "0#" and becomes 1,234.5.
    const std::size_t from = pattern.find_first_of("#0");
    if (from == std::string_view::npos || !std::isfinite(number))
        return ToText(number);
    const std::size_t to = pattern.find_last_of("#0") + 1;
    const std::string_view digits = pattern.substr(from, to - from);
    const std::size_t point = std::min(digits.find('.'), digits.size());
    const std::string_view whole = digits.substr(0, point);
    const std::string_view fraction = digits.substr(std::min(point + 1, digits.size()));

    const std::size_t firstZero = std::min(whole.find('0'), whole.size());
    // From the first zero on, "#" counts too: "0##" writes 7 as 007, "##0" as 7.
    const auto wholeWidth =
        std::count_if(whole.begin() + firstZero, whole.end(), [](char c) { return c == '0' || c == '#'; });
    const std::size_t leastPlaces = fraction.rfind('0') + 1;  // npos + 1 is 0
    const auto places = static_cast<int>(std::min<std::size_t>(fraction.size(), 15));

    const double scale = std::pow(10.0, places);
    double magnitude = std::abs(number);
    // to_chars alone would make 0.125 into 0.12, as it takes halves to the even digit; here 12.5
    // is rounded to 13. From 9e15 on a scaled double is whole already, so rounding would gain
    // nothing.
    if (magnitude * scale < 9e15)
        magnitude = std::round(magnitude * scale) / scale;  // halves away from zero
    char buffer[400];
    const char* const end =
        std::to_chars(buffer, buffer + sizeof buffer, magnitude, std::chars_format::fixed, places).ptr;
    std::string_view written(buffer, static_cast<std::size_t>(end - buffer));
    const std::string_view writtenWhole = written.substr(0, written.find('.'));
    std::string_view writtenFraction = places > 0 ? written.substr(writtenWhole.size() + 1) : std::string_view();
    while (writtenFraction.size() > leastPlaces && writtenFraction.back() == '0')
        writtenFraction.remove_suffix(1);

    std::string grouped;
    // A whole part of 0 counts as no digits, so "#.0" writes 0.5 as .5 and "0.0" as 0.5.
    AppendPadded(grouped, writtenWhole == "0" ? "" : writtenWhole, wholeWidth);
    // Goes from the right, so a new comma doesn't move the places still to come: 1234567 becomes
    // 1234,567, then 1,234,567.
    if (whole.find(',') != std::string_view::npos)
        for (std::size_t i = grouped.size(); i > 3;)
            grouped.insert(i -= 3, 1, ',');

    std::string text;
    // -0.001 by "0.0" is rounded to 0 and gets no minus. The sign goes before the literal text: -5
    // by "$0" is -$5.
    if (number < 0 && magnitude > 0)
        text += '-';
    text += pattern.substr(0, from);
    text += grouped;
    if (!writtenFraction.empty())
        (text += '.') += writtenFraction;
    return text += pattern.substr(to);
}

void FormatArgument::AppendTo(std::string& text, std::string_view form) const {
    if (_kind == Kind::Text) {
        text += _owned.empty() ? _text : _owned;
        return;
    }
    if (_kind == Kind::Float || _kind == Kind::Double) {
        text += !form.empty()          ? FormatNumber(_real, form)
                : _kind == Kind::Float ? ShortText(static_cast<float>(_real))
                                       : ToText(_real);
        return;
    }
    const bool isNegative = _kind == Kind::Signed && static_cast<std::int64_t>(_whole) < 0;
    char buffer[24];
    if (const auto width = WidthOf(form, 'x')) {
        // A negative number was widened to 64 bits; the mask cuts it to its own size, so a
        // one-byte -1 is ff. Eight bytes go apart, as a shift by 64 is undefined.
        const std::uint64_t bits = _bytes == 8 ? _whole : _whole & ((1ull << 8 * _bytes) - 1);
        char* const end = std::to_chars(buffer, buffer + sizeof buffer, bits, 16).ptr;
        if (form[0] == 'X')
            std::transform(buffer, end, buffer, [](char c) { return InCapitals(c); });
        AppendPadded(text, {buffer, end}, *width);
        return;
    }
    // Unsigned negation is right even for the smallest 64-bit number, whose magnitude fits no
    // signed one.
    const std::uint64_t magnitude = isNegative ? 0 - _whole : _whole;
    // "D10" holds a 0 too, but there it belongs to a width.
    if (form.find_first_of("#0") != std::string_view::npos && !WidthOf(form, 'd')) {
        const double number = static_cast<double>(magnitude);
        text += FormatNumber(isNegative ? -number : number, form);
        return;
    }
    if (isNegative)
        text += '-';
    const char* const end = std::to_chars(buffer, buffer + sizeof buffer, magnitude).ptr;
    AppendPadded(text, {buffer, end}, WidthOf(form, 'd').value_or(0));
}

/// False when something in the pattern had to stay as it was written.
static bool FillPattern(std::string& text, std::string_view pattern, std::span<const FormatArgument> arguments) {
    bool fits = true;
    text.reserve(pattern.size() + 16 * arguments.size());
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        const char c = pattern[i];
        if ((c == '{' || c == '}') && i + 1 < pattern.size() && pattern[i + 1] == c) {
            text += c;
            ++i;
            continue;
        }
        const std::size_t close = c == '{' ? pattern.find('}', i) : std::string_view::npos;
        if (close == std::string_view::npos) {
            text += c;
            fits = fits && c != '{' && c != '}';
            continue;
        }
        const std::string_view inside = pattern.substr(i + 1, close - i - 1);
        const std::size_t colon = std::min(inside.find(':'), inside.size());
        std::size_t index = 0;
        const auto [stop, fault] = std::from_chars(inside.data(), inside.data() + colon, index);
        // Only the brace is copied and the walk goes on right after it, so "{7}" with two
        // arguments stays as written, and a good placeholder further inside is still filled.
        if (fault != std::errc() || stop != inside.data() + colon || index >= arguments.size()) {
            text += c;
            fits = false;
            continue;
        }
        // "{1:000}" gives index 1 and form "000", so 12 becomes 012; without a colon the form is
        // empty.
        arguments[index].AppendTo(text, inside.substr(std::min(colon + 1, inside.size())));
        i = close;
    }
    return fits;
}

std::string FormatList(std::string_view pattern, std::span<const FormatArgument> arguments) {
    std::string text;
    FillPattern(text, pattern, arguments);
    return text;
}
std::optional<std::string> FormatStrictly(std::string_view pattern, std::span<const FormatArgument> arguments) {
    std::string text;
    return FillPattern(text, pattern, arguments) ? std::optional(std::move(text)) : std::nullopt;
}

}  // namespace Engine

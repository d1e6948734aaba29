/*
 * Turns keys, dates and enumeration values into text and back, and cuts texts to a length limit.
 * Reading is strict: ParseDate and ParseEnum give none for a text that doesn't fit as a whole, not
 * the part read so far. ParseDate takes the form that the date overload of TextOf writes, so the
 * two must change together. ParseEnum splits joined flags with SplitAtCommas and leaves numbers in
 * text to ParseInt.
 */
#include "Components/Json/JsonText.h"

#include "Engine/Guid.h"
#include "Engine/Json/Json.h"
#include "Engine/Numbers.h"
#include "Engine/Text.h"

#include <algorithm>
#include <cstdio>

namespace QARVO::Components::Json {
namespace {

// Reads into 64 bits first, so a number too large for 32 bits is refused and not wrapped:
// "3000000000" gives none.
std::optional<std::int32_t> ParseInt(std::string_view text) {
    std::int64_t number = 0;
    const bool isNumber = Engine::ReadNumber(text, number) == Engine::NumberFault::None;
    return isNumber && std::in_range<std::int32_t>(number) ? std::optional(static_cast<std::int32_t>(number))
                                                           : std::nullopt;
}

}  // namespace

std::optional<std::string> TextOf(const Engine::ValueType& type, const void* value) {
    // GUIDs and dates are caught before the general path, which boxes the value through the type's
    // getter and converts the box. A type without a getter counts as none.
    if (type.id == typeid(Engine::Guid))
        return static_cast<const Engine::Guid*>(value)->ToText();
    if (type.id == typeid(Engine::DateTime))
        return TextOf(*static_cast<const Engine::DateTime*>(value));
    const Engine::Value boxed = type.get ? type.get(value) : Engine::Value();
    return boxed.IsNone() ? std::nullopt : std::optional(boxed.As<std::string>());
}

std::string TextOf(Engine::DateTime date) {
    const Engine::DateTime utc = date.ToUtc();
    std::array<char, 32> text;
    const auto fraction = static_cast<int>(utc.Ticks() % Engine::TimeSpan::TicksPerSecond);
    std::snprintf(text.data(), text.size(), "%04d-%02d-%02dT%02d:%02d:%02d.%07d", utc.Year(), utc.Month(), utc.Day(),
                  utc.Hour(), utc.Minute(), utc.Second(), fraction);
    std::string written(text.data());
    // Cuts back to the last character that isn't zero: .5000000 becomes .5. For a whole second the
    // cut stops at the point, which protects the zeros of the seconds; the next step then drops
    // the point.
    written.resize(written.find_last_not_of('0') + 1);
    if (written.back() == '.')
        written.pop_back();
    return written + 'Z';
}
std::optional<Engine::DateTime> ParseDate(std::string_view text) {
    constexpr std::string_view pattern = "0000-00-00T00:00:00";
    const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
    // The shortest valid text has the 19 characters of the pattern and the Z. Refusing shorter
    // ones here keeps the loop below within the text.
    if (text.size() <= pattern.size() || text.back() != 'Z')
        return std::nullopt;
    for (std::size_t i = 0; i < pattern.size(); ++i)
        if (pattern[i] == '0' ? !isDigit(text[i]) : text[i] != pattern[i])
            return std::nullopt;
    const auto number = [&](std::size_t at, std::size_t length) {
        int value = 0;
        for (const char c : text.substr(at, length))
            value = value * 10 + (c - '0');
        return value;
    };
    std::string_view fraction = text.substr(pattern.size(), text.size() - pattern.size() - 1);
    if (!fraction.empty()) {
        // At most a point and seven digits, as many as the tick count below takes up.
        if (fraction.size() > 8 || fraction[0] != '.' || !std::all_of(fraction.begin() + 1, fraction.end(), isDigit))
            return std::nullopt;
        fraction.remove_prefix(1);
    }
    std::int64_t ticks = 0;
    // Missing digits count as zeros on the right, so "5" gives 5000000 ticks and "05" gives
    // 500000.
    for (std::size_t i = 0; i < 7; ++i)
        ticks = ticks * 10 + (i < fraction.size() ? fraction[i] - '0' : 0);
    const auto whole = Engine::DateTime::From(number(0, 4), number(5, 2), number(8, 2), number(11, 2), number(14, 2),
                                              number(17, 2), Engine::DateTimeKind::Utc);
    return whole ? std::optional(Engine::DateTime(whole->Ticks() + ticks, Engine::DateTimeKind::Utc)) : std::nullopt;
}

std::vector<std::string> SplitAtCommas(std::string_view text) {
    std::vector<std::string> parts;
    // A start at the very end still counts, so an empty text gives one empty part, and "a," gives
    // "a" and an empty part.
    for (std::size_t start = 0; start <= text.size();) {
        const std::size_t comma = std::min(text.find(',', start), text.size());
        parts.emplace_back(Engine::Trimmed(text.substr(start, comma - start)));
        start = comma + 1;
    }
    return parts;
}

std::string FirstUnits(std::string_view text, std::size_t count) {
    std::size_t end = 0;
    while (end < text.size()) {
        std::size_t next = end + 1;
        // Continuation bytes belong to the character before them, so a cut never falls inside a
        // UTF-8 sequence.
        while (next < text.size() && (static_cast<unsigned char>(text[next]) & 0xC0) == 0x80)
            ++next;
        // Four bytes in UTF-8 are a surrogate pair in UTF-16. With one unit left, such a character
        // is dropped whole.
        const std::size_t units = next - end == 4 ? 2 : 1;
        if (units > count)
            break;
        count -= units;
        end = next;
    }
    return std::string(text.substr(0, end));
}

std::optional<std::int32_t> ParseEnum(const Engine::EnumInfo& names, const Engine::Value& value) {
    if (const auto* number = value.If<std::int64_t>())
        return static_cast<std::int32_t>(*number);
    const auto* text = value.If<std::string>();
    if (!text || text->empty())
        return std::nullopt;
    // Only a leading digit makes the whole text a number. "-1" goes through the loop, where it
    // matches no name and ParseInt reads it.
    if ((*text)[0] >= '0' && (*text)[0] <= '9')
        return ParseInt(*text);
    std::int32_t joined = 0;
    for (const std::string& part : SplitAtCommas(*text)) {
        const auto named = std::find_if(names.entries.begin(), names.entries.end(),
                                        [&](const auto& entry) { return Engine::AreEqualInAnyCase(entry.name, part); });
        const std::optional<std::int32_t> number =
            named != names.entries.end() ? std::optional(named->value) : ParseInt(part);
        if (!number)
            return std::nullopt;
        // Flags add up bit by bit: names with the values 1 and 2 give 3. One unknown part voids
        // the whole text.
        joined |= *number;
    }
    return joined;
}

}  // namespace QARVO::Components::Json

/*
 * Cuts UTF-8 text at positions given in 16-bit units, writes bytes as hex and joins the parts of
 * an address. PlaceOf walks from the start of the text to turn a unit into a byte offset;
 * SafeSubString uses it for both ends, and Slice checks the limits first. The views returned point
 * into the caller's text and last no longer than it does.
 */
#include "Foundation/Text/StringUtility.h"

#include "Engine/Json/Json.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Platform/Format.h"

#include <algorithm>

namespace QARVO::Components::Utilities {
namespace {

/// A position in 16-bit units, as a place in UTF-8.
struct Place {
    std::size_t byte;
    bool isInsidePair;  // between the two units of one character; `byte` is the character's first
};
Place PlaceOf(std::string_view text, std::int64_t unit) {
    std::size_t byte = 0;
    while (unit > 0 && byte < text.size()) {
        const auto first = static_cast<unsigned char>(text[byte]);
        // A first byte from 0xF0 on starts a four-byte character, which takes two 16-bit units;
        // with one unit left, the position falls between them.
        if (first >= 0xF0 && unit == 1)
            return {byte, true};
        unit -= first >= 0xF0 ? 2 : 1;
        do
            ++byte;
        while (byte < text.size() && (static_cast<unsigned char>(text[byte]) & 0xC0) == 0x80);
    }
    return {byte, false};
}

}  // namespace

std::vector<std::string_view> StringUtility::SplitStringOnNewlines(std::string_view source) {
    std::vector<std::string_view> parts;
    for (;;) {
        const std::size_t end = source.find_first_of("\r\n");
        parts.push_back(source.substr(0, end));
        if (end == std::string_view::npos)
            return parts;
        // "\r\n" counts as one break. A break at the very end leaves a last, empty part.
        source.remove_prefix(end + (source.substr(end).starts_with("\r\n") ? 2 : 1));
    }
}

std::string_view StringUtility::SafeSubString(std::string_view value, int start, int count) {
    std::int64_t from = std::max(start, 0);
    // Added in 64 bits, so a large count cannot overflow. A negative start uses up some of the
    // count: start -2 with count 5 gives units 0 to 3.
    std::int64_t to = std::int64_t{start} + count;
    if (to <= from)
        return {};
    Place first = PlaceOf(value, from);
    if (first.isInsidePair) {
        // A character whose first half lies before the range is left out, and the range moves on
        // by one unit to keep its length.
        first = PlaceOf(value, ++from);
        ++to;
    }
    Place last = PlaceOf(value, to);
    if (last.isInsidePair)
        last = PlaceOf(value, to + 1);
    return value.substr(first.byte, last.byte - first.byte);
}

std::string_view StringUtility::Slice(std::string_view source, int start, int end) {
    const auto length = static_cast<int>(Engine::CountUnits(source));
    if (end < 0)
        end += length;
    if (start < 0 || end < start || end > length)
        throw Engine::RangeException("The text has no such part.");
    return SafeSubString(source, start, end - start);
}

std::string FormatUtilities::FormatLowercaseHex(std::span<const std::uint8_t> bytes) {
    std::string text;
    text.reserve(2 * bytes.size());
    for (const std::uint8_t byte : bytes)
        Engine::FormatArgument(byte).AppendTo(text, "x2");
    return text;
}

std::string UriExtensions::Append(std::string_view uri, std::span<const std::string_view> paths) {
    std::string joined(uri);
    for (std::string_view path : paths) {
        // If the text is nothing but slashes, npos + 1 wraps to 0 and all of it is erased.
        joined.erase(joined.find_last_not_of('/') + 1);
        // "a/" and "/b" become "a/b"; an empty path still adds its slash.
        path.remove_prefix(std::min(path.find_first_not_of('/'), path.size()));
        (joined += '/') += path;
    }
    if (joined.find("://") == std::string::npos)
        throw Engine::FormatException("\"" + joined + "\" is no absolute address.");
    return joined;
}

}  // namespace QARVO::Components::Utilities

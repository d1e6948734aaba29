#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace QARVO::Components::Utilities {

/// Cuts texts. Positions and lengths count 16-bit units, as stored limits do; no character is ever cut in
/// two.
class StringUtility {
public:
    static std::vector<std::string_view> SplitStringOnNewlines(std::string_view source);  // of any kind

    /// As much of the range as the text has; never fails.
    static std::string_view SafeSubString(std::string_view value, int start, int count);

    /// Up to, not including, `end`; a negative end counts from the end of the text. Fails outside of it.
    static std::string_view Slice(std::string_view source, int start, int end);
};

class FormatUtilities {
public:
    static std::string FormatLowercaseHex(std::span<const std::uint8_t> bytes);
};

class UriExtensions {
public:
    /// Joined with exactly one slash between each two.
    static std::string Append(std::string_view uri, std::span<const std::string_view> paths);
};

}  // namespace QARVO::Components::Utilities

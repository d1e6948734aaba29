#pragma once

#include <cstdint>
#include <string>

namespace QARVO::Components::Utilities {

/// Appends numbers to a text that its owner keeps: labels that change with every coin make no garbage.
class StringBuilderExtensions {
public:
    static constexpr char DefaultPadChar = '0';
    static constexpr std::uint32_t DefaultDecimalPlaces = 5;

    /// In a field of at least padAmount characters, to the right. Bases from 2 to 16.
    static std::string& Concat(std::string& text, std::uint32_t value, std::uint32_t padAmount = 0,
                               char padChar = DefaultPadChar, std::uint32_t baseVal = 10);

    /// A minus sign stands before the padding: -5 in three characters is "-005".
    static std::string& Concat(std::string& text, std::int32_t value, std::uint32_t padAmount = 0,
                               char padChar = DefaultPadChar, std::uint32_t baseVal = 10);

    /// Halves are rounded away from zero. padAmount counts for the whole part.
    static std::string& Concat(std::string& text, float value, std::uint32_t decimalPlaces = DefaultDecimalPlaces,
                               std::uint32_t padAmount = 0, char padChar = DefaultPadChar);

    static std::string& CleanAndConcat(std::string& text, std::int32_t value, std::uint32_t padAmount = 0);
};

}  // namespace QARVO::Components::Utilities

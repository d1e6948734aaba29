#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// Numbers as text, the same in every language that a device may be set to.

/// The shortest of 15 or 17 digits that reads back as the same number: "100", "0.1", "1E-05".
std::string ToText(double number);

enum class NumberFault { None, Format, Overflow };

/// Reads the whole text. A number too small for a double is 0; one too large is an overflow.
NumberFault ReadNumber(std::string_view text, double& number);
NumberFault ReadNumber(std::string_view text, std::int64_t& number);

}  // namespace Engine

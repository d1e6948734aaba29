#pragma once

#include "Engine/Platform/DateTime.h"
#include "Engine/Types.h"

#include <optional>
#include <string>

namespace QARVO::Components::Json {

/// The text form of a key or a plain value: "12", "True", a GUID. None when the value is none.
std::optional<std::string> TextOf(const Engine::ValueType& type, const void* value);

/// "2026-03-01T12:00:00.5Z". Stored dates are in UTC; the fraction has no trailing zeros.
std::string TextOf(Engine::DateTime date);
std::optional<Engine::DateTime> ParseDate(std::string_view text);

/// Parts between commas, without the blanks around them.
std::vector<std::string> SplitAtCommas(std::string_view text);

/// The first 16-bit units of a text, so many as limits count them.
std::string FirstUnits(std::string_view text, std::size_t count);

/// An enumeration value from a name in any letter case, joined flag names, or a number. None: it isn't one.
std::optional<std::int32_t> ParseEnum(const Engine::EnumInfo& names, const Engine::Value& value);

}  // namespace QARVO::Components::Json

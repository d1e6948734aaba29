#pragma once

#include "Engine/ValueType.h"

#include <optional>

namespace Engine {

/// A name that nobody else will ever choose: 128 random bits.
struct Guid {
    std::array<std::uint8_t, 16> bytes{};

    static Guid New();                                        // any thread
    static std::optional<Guid> Parse(std::string_view text);  // also without hyphens, or in brackets
    std::string ToText() const;                               // "0f8fad5b-d9cb-469f-a165-70867728950e"
    friend bool operator==(const Guid&, const Guid&) = default;
};
template <>
inline constexpr bool IsWhole<Guid> = true;

}  // namespace Engine

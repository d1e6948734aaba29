#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Engine {

/// Marks an enumeration whose values are joined from bits. Specialize it beside the enumeration.
template <class E>
inline constexpr bool IsFlagSet = false;

/// Values that are not found by themselves. Specialize it beside the enumeration, as a std::array.
template <class E>
inline constexpr std::array<E, 0> FarValues{};

/// The names of an enumeration, taken from the code itself: nobody writes them twice.
///
/// Found are the values from -1 to 127, and each single bit above.
struct EnumInfo {
    struct Entry {
        std::string_view name;
        std::int32_t value;
    };
    std::vector<Entry> entries;   // ascending by value
    const char* prettyName = "";  // the compiler's text that holds the enumeration's own name
    bool isFlagSet = false;

    const Entry* Find(std::string_view name) const;
    const Entry* Find(std::int32_t value) const;
};

/// "Idle" for a value with a name; its number else.
std::string NameOf(const EnumInfo& info, std::int32_t value);

namespace Detail {

std::vector<EnumInfo::Entry> NamedValues(std::string_view prettyName, std::span<const std::int32_t> values);

// One text for all values, taken apart at run time: a text for each keeps the compiler busy for half a second.
template <class E, E... Values>
std::vector<EnumInfo::Entry> NamedAmong() {
    static constexpr std::int32_t values[] = {static_cast<std::int32_t>(Values)...};
    return NamedValues(__PRETTY_FUNCTION__, values);
}
template <class E, std::size_t... Near, std::size_t... Bits, std::size_t... Far>
std::vector<EnumInfo::Entry> EntriesOf(std::index_sequence<Near...>, std::index_sequence<Bits...>,
                                       std::index_sequence<Far...>) {
    constexpr int least = std::is_signed_v<std::underlying_type_t<E>> ? -1 : 0;
    return NamedAmong<E, static_cast<E>(static_cast<int>(Near) + least)..., static_cast<E>(1 << (Bits + 7))...,
                      FarValues<E>[Far]...>();
}

}  // namespace Detail

template <class T>
    requires std::is_enum_v<T>
const EnumInfo& EnumInfoOf() {
    static const char* const prettyName = __PRETTY_FUNCTION__;
    static const EnumInfo info = [] {
        EnumInfo made;
        made.prettyName = prettyName;
        made.entries =
            Detail::EntriesOf<T>(std::make_index_sequence<129>(), std::make_index_sequence<sizeof(T) == 4 ? 24 : 0>(),
                                 std::make_index_sequence<FarValues<T>.size()>());
        made.isFlagSet = IsFlagSet<T>;
        return made;
    }();
    return info;
}

}  // namespace Engine

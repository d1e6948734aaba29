#pragma once

#include <array>
#include <cstdint>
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

template <auto Value>
constexpr std::string_view PrettyName() {
    std::string_view text = __PRETTY_FUNCTION__;  // "... [Value = Game::Mood::Calm]", or "(Game::Mood)5"
    text = text.substr(text.find("Value = ") + 8);
    text = text.substr(0, text.find_first_of("];"));
    const bool isCast = text[0] == '(' && text.find("::", text.rfind(')')) == text.npos;
    if (isCast || text[0] == '-' || (text[0] >= '0' && text[0] <= '9'))
        return {};
    return text.substr(text.rfind(':') + 1);
}

template <class E, std::size_t... I>
void AddNamed(std::vector<EnumInfo::Entry>& entries, std::index_sequence<I...>) {
    constexpr int least = std::is_signed_v<std::underlying_type_t<E>> ? -1 : 0;
    constexpr std::array<std::string_view, sizeof...(I)> names = {
        PrettyName<static_cast<E>(static_cast<int>(I) + least)>()...};
    for (std::size_t i = 0; i < names.size(); ++i)
        if (!names[i].empty())
            entries.push_back({names[i], static_cast<int>(i) + least});
}
template <class E, std::size_t... I>
void AddBits(std::vector<EnumInfo::Entry>& entries, std::index_sequence<I...>) {
    constexpr std::array<std::string_view, sizeof...(I)> names = {
        PrettyName<static_cast<E>(1 << (I + 7))>()...};
    for (std::size_t i = 0; i < names.size(); ++i)
        if (!names[i].empty() && (entries.empty() || entries.back().value < 1 << (i + 7)))
            entries.push_back({names[i], 1 << (i + 7)});
}

template <class E, std::size_t... I>
void AddFar(std::vector<EnumInfo::Entry>& entries, std::index_sequence<I...>) {
    (entries.push_back({PrettyName<FarValues<E>[I]>(), static_cast<std::int32_t>(FarValues<E>[I])}), ...);
}

}  // namespace Detail

template <class T>
    requires std::is_enum_v<T>
const EnumInfo& EnumInfoOf() {
    static const char* const prettyName = __PRETTY_FUNCTION__;
    static const EnumInfo info = [] {
        EnumInfo made;
        made.prettyName = prettyName;
        Detail::AddNamed<T>(made.entries, std::make_index_sequence<129>());
        if constexpr (sizeof(T) == 4)
            Detail::AddBits<T>(made.entries, std::make_index_sequence<24>());
        Detail::AddFar<T>(made.entries, std::make_index_sequence<FarValues<T>.size()>());
        made.isFlagSet = IsFlagSet<T>;
        return made;
    }();
    return info;
}

}  // namespace Engine

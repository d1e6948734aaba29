/*
 * Looks up the names and values of flag sets in the engine's table of enumerations, and does bit
 * arithmetic on them. The lookups and the functions that change a value first pass
 * CheckFlagsAttribute, which throws for an enumeration that isn't a flag set. HasEnumFlag and
 * HasAnyEnumFlag work on the bits alone and don't check. ListEnumFlags joins both halves: it takes
 * all values from the table and keeps those that HasEnumFlag finds.
 */
#pragma once

#include "Engine/EnumNames.h"
#include "Engine/Numbers.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Platform/TypeNames.h"

#include <span>

namespace QARVO::Components::Utilities {

/// Names and values of flag sets. Other enumerations are refused. Nothing uses it yet.
class EnumUtility {
public:
    template <class E>
    static constexpr bool HasFlagsAttribute() {
        return Engine::IsFlagSet<E>;
    }
    // Returns true or throws, so that it can also stand inside a condition.
    template <class E>
    static bool CheckFlagsAttribute() {
        if (!Engine::IsFlagSet<E>)
            throw Engine::Exception("Instance of type " + Engine::FullNameOf(typeid(E)) +
                                    " must have attribute of type FlagsAttribute.");
        return true;
    }

    /// The value of that exact name or defined number, else the default.
    template <class E>
    static E Parse(std::string_view value, E defaultValue) {
        CheckFlagsAttribute<E>();
        const Engine::EnumInfo& info = Engine::EnumInfoOf<E>();
        const Engine::EnumInfo::Entry* entry = info.Find(value);
        std::int64_t number = 0;
        // The name goes first, the number second. Without the range check, "4294967297" would be
        // cut down to 1 and find the entry of that value.
        if (!entry && Engine::ReadNumber(value, number) == Engine::NumberFault::None &&
            std::in_range<std::int32_t>(number))
            entry = info.Find(static_cast<std::int32_t>(number));
        return entry ? static_cast<E>(entry->value) : defaultValue;
    }
    // In the order of the table, the same as in GetEnumNames, so equal places in both lists belong
    // together.
    template <class E>
    static std::vector<E> GetEnumValues() {
        CheckFlagsAttribute<E>();
        std::vector<E> values;
        for (const auto& entry : Engine::EnumInfoOf<E>().entries)
            values.push_back(static_cast<E>(entry.value));
        return values;
    }
    template <class E>
    static std::vector<std::string> GetEnumNames() {
        CheckFlagsAttribute<E>();
        std::vector<std::string> names;
        for (const auto& entry : Engine::EnumInfoOf<E>().entries)
            names.emplace_back(entry.name);
        return names;
    }
    /// Its place among the values, or -1.
    template <class E>
    static int GetEnumIndex(E instance) {
        const std::vector<E> values = GetEnumValues<E>();
        // When two names share a value, the place of the first is returned.
        for (int i = 0; i < std::ssize(values); ++i)
            if (values[i] == instance)
                return i;
        return -1;
    }
};

}  // namespace QARVO::Components::Utilities

/// Arithmetic with the values of flag sets.
namespace QARVO::Components::EditorExtensions {

/// Whether all bits of `entry` are set. The empty entry counts as set only on demand.
template <class E>
constexpr bool HasEnumFlag(E value, E entry, bool ignoreZeroValueEnum = true) {
    // All wanted bits must be there: value 6 has entry 2, but not entry 3, since 6 & 3 is only 2.
    const auto wanted = static_cast<std::int32_t>(entry);
    return (wanted != 0 || !ignoreZeroValueEnum) && (static_cast<std::int32_t>(value) & wanted) == wanted;
}
template <class E>
constexpr bool HasAnyEnumFlag(E value, std::span<const E> entries) {
    // An empty entry never matches here, and neither does an empty list.
    for (const E entry : entries)
        if (HasEnumFlag(value, entry))
            return true;
    return false;
}
template <class E>
bool HasMatchingEnumFlags(E value, E flag) {
    // Asks for equality, not for contained bits: value 6 doesn't match flag 2.
    return Utilities::EnumUtility::CheckFlagsAttribute<E>() && value == flag;
}
template <class E>
E AddEnumFlag(E value, E flag) {
    Utilities::EnumUtility::CheckFlagsAttribute<E>();
    return static_cast<E>(static_cast<std::int32_t>(value) | static_cast<std::int32_t>(flag));
}
template <class E>
E RemoveEnumFlag(E value, E flag) {
    Utilities::EnumUtility::CheckFlagsAttribute<E>();
    // Clears each bit of the flag and leaves the others: 3 without 6 is 1. Bits that weren't set
    // do no harm.
    return static_cast<E>(static_cast<std::int32_t>(value) & ~static_cast<std::int32_t>(flag));
}
template <class E>
E SetEnumFlag(E value, E flag, bool on) {
    return on ? AddEnumFlag(value, flag) : RemoveEnumFlag(value, flag);
}
template <class E>
std::vector<E> ListEnumFlags(E value) {
    std::vector<E> set = Utilities::EnumUtility::GetEnumValues<E>();
    // Named combinations are listed beside their parts: with entries 1, 2 and 3, the value 3 gives
    // all three. A zero entry is left out.
    std::erase_if(set, [value](E entry) { return !HasEnumFlag(value, entry); });
    return set;
}

}  // namespace QARVO::Components::EditorExtensions

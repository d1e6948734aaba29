#pragma once

#include <functional>

namespace QARVO::Components::Utilities {

/// A value as an object, which equals another one that holds an equal value. Nothing uses it yet.
template <class T>
struct ClassWrapper {
    T Value{};

    bool Equals(const ClassWrapper& other) const { return Value == other.Value; }
    std::size_t GetHashCode() const { return std::hash<T>()(Value); }
    friend bool operator==(const ClassWrapper&, const ClassWrapper&) = default;
};

}  // namespace QARVO::Components::Utilities

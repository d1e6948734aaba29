#pragma once

#include "Engine/Types.h"

#include <algorithm>

namespace QARVO::Build::Utilities {

/// Finds the classes that can stand for another, in the order of modules and names.
class ReflectionUtils {
public:
    using Found = std::vector<const Engine::TypeInfo*>;

    /// Of all modules whose name begins with the prefix. The base itself comes last, if it is wanted.
    static Found GetAllDerivedTypes(const Engine::TypeInfo& baseType, bool includeBase = false,
                                    std::string_view modulePrefix = {});

    /// Those that can be made and implement at least one of the interfaces.
    static Found GetAllInterfaceImplementations(std::string_view modulePrefix,
                                                std::span<const Engine::TypeInfo* const> interfaces);
};

class ListExtensions {
public:
    template <class T>
    static bool ContainsElement(std::span<const T> array, const T& element) {
        return std::find(array.begin(), array.end(), element) != array.end();
    }
};

}  // namespace QARVO::Build::Utilities

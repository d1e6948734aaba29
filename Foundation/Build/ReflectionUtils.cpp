/*
 * Filters the engine's list of types by module prefix and ancestry, keeping that list's order. An
 * empty prefix matches every module, and "Game" also matches "GameTools".
 */
#include "Foundation/Build/ReflectionUtils.h"

namespace QARVO::Build::Utilities {

ReflectionUtils::Found ReflectionUtils::GetAllDerivedTypes(const Engine::TypeInfo& baseType, bool includeBase,
                                                           std::string_view modulePrefix) {
    Found found;
    // The base is skipped here so that it can't appear twice. When wanted, it's added below
    // whatever its module. Abstract types are kept.
    for (const Engine::TypeInfo* type : Engine::Types::All())
        if (type != &baseType && type->module.starts_with(modulePrefix) && type->DerivesFrom(baseType))
            found.push_back(type);
    if (includeBase)
        found.push_back(&baseType);
    return found;
}

// A type that implements several of the interfaces is listed once; with no interfaces given, the
// result is empty.
ReflectionUtils::Found ReflectionUtils::GetAllInterfaceImplementations(
    std::string_view modulePrefix, std::span<const Engine::TypeInfo* const> interfaces) {
    Found found;
    for (const Engine::TypeInfo* type : Engine::Types::All())
        if (!type->isAbstract && type->module.starts_with(modulePrefix) &&
            std::any_of(interfaces.begin(), interfaces.end(),
                        [type](const auto* wanted) { return type->DerivesFrom(*wanted); }))
            found.push_back(type);
    return found;
}

}  // namespace QARVO::Build::Utilities

/*
 * Exception types that pass a message on to Engine::Exception and differ only by type, so a catch
 * clause can tell them apart.
 */
#pragma once

#include "Engine/Platform/Exception.h"

namespace QARVO::Components::Utilities {

struct InvalidOverrideException : Engine::Exception {
    explicit InvalidOverrideException(const std::string& message = {}) : Exception(message) {}
};

namespace Exceptions {

struct EnvironmentException : Engine::Exception {
    explicit EnvironmentException(const std::string& message = {}) : Exception(message) {}
};
struct InvalidDataException : Engine::Exception {
    using Exception::Exception;
};

/// Ends a case analysis that met a value it does not handle.
struct SwitchDefaultException : Engine::Exception {
    // Throw("Red") gives "Add case for 'Red'."
    explicit SwitchDefaultException(const std::string& missingValue)
        : Exception("Add case for '" + missingValue + "'.") {}
    // Being noreturn, it can end a function that returns a value without a return statement after
    // it.
    [[noreturn]] static void Throw(const std::string& missingValue = {}) { throw SwitchDefaultException(missingValue); }
};

}  // namespace Exceptions
}  // namespace QARVO::Components::Utilities

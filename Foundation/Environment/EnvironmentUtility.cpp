/*
 * Asks the system about the running process, its command line and its environment variables, and
 * can change the latter.
 */
#include "Foundation/Environment/EnvironmentUtility.h"

#include "Engine/Application.h"

#include <cstdlib>
#include <fstream>

namespace QARVO::Components::Utilities {

bool EnvironmentUtility::IsMainThread() { return Engine::Application::IsMainThread(); }

bool EnvironmentUtility::IsBatchMode() {
    // Linux separates the arguments in this file with zero bytes, hence the delimiter. If it can't
    // be opened, the loop doesn't run and the answer is false.
    std::ifstream arguments("/proc/self/cmdline");
    for (std::string argument; std::getline(arguments, argument, '\0');)
        if (argument == "-batchmode")
            return true;
    return false;
}

bool EnvironmentUtility::HasEnvironmentVariable(const char* name) {
    const char* const value = std::getenv(name);
    return value && *value;
}
std::optional<std::string> EnvironmentUtility::GetEnvironmentVariable(const char* name) {
    const char* const value = std::getenv(name);
    return value ? std::optional<std::string>(value) : std::nullopt;
}
void EnvironmentUtility::SetEnvironmentVariable(const char* name, const std::optional<std::string>& value) {
    // No value removes the variable, while an empty one sets it to empty text. The 1 replaces a
    // value that is already there.
    if (value)
        ::setenv(name, value->c_str(), 1);
    else
        ::unsetenv(name);
}

}  // namespace QARVO::Components::Utilities

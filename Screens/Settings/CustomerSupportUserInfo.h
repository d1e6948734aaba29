#pragma once

#include <string>
#include <string_view>

namespace QARVO::Dunrail {

/// Writes down what helps to help a player: his device, his account, and what he owns. The text leaves the device only
/// when he pastes it somewhere. Main thread.
class CustomerSupportUserInfo {
public:
    static std::string Build();

    // For whoever adds a section.
    static void Append(std::string_view text);  // one line
    static void AddIndent() { ++_indent; }
    static void RemoveIndent() { --_indent; }
    static void Breakline() { _builder += '\n'; }

private:
    static inline std::string _builder;
    static inline int _indent = 0;
};

}  // namespace QARVO::Dunrail

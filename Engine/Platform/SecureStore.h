#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// Secrets of this device, one text under each name. Nobody but the player's own user can read them.
class SecureStore {
public:
    static std::optional<std::string> Get(std::string_view name);  // a FileException when it can't tell
    static void Set(std::string_view name,
                    std::string_view text);  // in one step: the old text or the new one
    static void Remove(std::string_view name);

    /// A part of the store for one back end: an identity is worth nothing to another one. At first "".
    static void SetSection(std::string section);
};

}  // namespace Engine

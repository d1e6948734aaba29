#pragma once

#include <string>
#include <string_view>

namespace Engine {

/// Small things to remember on this device: a whole number or a text under each key. Main thread.
///
/// Changes reach the disk at the latest when the game loses focus or ends.
class Preferences {
public:
    static bool Has(std::string_view key);
    static int GetInt(std::string_view key, int defaultValue = 0);
    static std::string GetText(std::string_view key, std::string defaultValue = {});
    static void SetInt(std::string key, int value);
    static void SetText(std::string key, std::string value);
    static void Delete(std::string_view key);
    static void Save();
};

}  // namespace Engine

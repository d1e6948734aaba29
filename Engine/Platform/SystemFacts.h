#pragma once

#include "Engine/Platform/DateTime.h"

#include <string>

namespace Engine {

/// Nothing in the game depends on these. People who help a player want to know them.
struct SystemFacts {
    static constexpr const char* EngineVersion = "1.0";  // rises when content has to be made anew

    std::string deviceName = "unknown";  // that its owner gave it
    std::string deviceType = "unknown";  // "Desktop", "Laptop"
    std::string family = "unknown";      // "Linux"
    std::string installer = "unknown";   // what put the game on the device
    std::string installMode = "unknown";

    static SystemFacts& Current();  // main thread; the program that players start fills them in
};

/// Where the device's clock stands when there is no daylight saving.
struct TimeZone {
    std::string standardName;  // "CET"
    TimeSpan baseOffset;       // ahead of UTC

    static TimeZone Current();
};

/// A date and a time of day as the device's system writes them.
std::string SystemText(DateTime time);

}  // namespace Engine

#pragma once

#include <cstdint>
#include <string>

namespace Engine {
struct Culture;
}

namespace QARVO::Dunrail {

/// How much room the device has left, and the warning when it is too little to keep the player's progress.
class AppStorageSpace {
public:
    static constexpr std::int64_t MinimumStorageSpaceInBytes = 100'000'000;
    static constexpr std::int64_t MbInBytes = 1'048'576;

    std::int64_t GetAvailableSpaceInBytes() const;  // of whole megabytes
    bool CanWrite(std::int64_t bytes) const;        // and still have the minimum
    bool HasMinimumSpace() const { return CanWrite(0); }
    std::string GetFormattedAvailableSpace() const;  // "4.88 GB"

    std::string GetWarningHeader(const Engine::Culture& culture) const;
    std::string GetWarningBody(const Engine::Culture& culture) const;
    std::string GetConfirmLabel(const Engine::Culture& culture) const;
};

}  // namespace QARVO::Dunrail

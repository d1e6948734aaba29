#pragma once

#include "Foundation/DeviceRating/DeviceQualityConfig.h"
#include "Foundation/Systems/DataAssetSystem.h"

namespace QARVO::Components::Utilities::Device {
class DeviceQualityRating;
}
namespace QARVO::Common {
class GameVersion;
}

namespace QARVO::Common::DeviceRating {

/// Fits the cost of the game to the device.
///
/// The device is rated once for each version of the game, and the rating remembered. It selects the profile
/// that says how the game looks and runs.
class DeviceRatingSystem final : public DataAssetSystem {
public:
    void Initialize() override;

    int DeviceRating = 0;
    int GpuQualityRating = 0;  // told to analytics; nobody rates them yet
    int CpuQualityRating = 0;
    bool HasSetRatingThisRun = false;  // only at the first start of an installation

    DeviceLevels DeviceLevel() const;  // Unsupported without a profile
    bool IsSupportedDevice() const { return DeviceRating > 0; }
    bool HasFeature(Features feature) const { return _currentProfile && _currentProfile->HasFeature(feature); }
    int BootstrapTimeout() const;  // seconds for which the start waits for an ad
    std::string GetSystemInfo() const;

private:
    friend void Describe(Engine::TypeBuilder<DeviceRatingSystem>& type);

    int FindForcedRating() const;  // 0: none
    void ApplyRating();

    // Set in content.
    Engine::Ref<DeviceQualityConfig> _config;
    Engine::Ref<GameVersion> _version;
    Engine::Ref<Components::Utilities::Device::DeviceQualityRating> _deviceQualityRating;

    const DeviceQualityProfile* _currentProfile = nullptr;  // one of _config
};

}  // namespace QARVO::Common::DeviceRating

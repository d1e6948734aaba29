/*
 * Rates the device, remembers the rating and sets up the engine by the profile that fits it.
 * Initialize takes the stored rating if it was made by the same game version; otherwise it looks
 * for a forced one, then has the score calculated, and stores the result. ApplyRating turns the
 * rating into _currentProfile and passes that profile's settings to the engine. The level, the
 * features and the timeout are all read from _currentProfile, so they mean something only after
 * Initialize.
 */
#include "Foundation/DeviceRating/DeviceRatingSystem.h"

#include "Engine/Platform/Device.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Types.h"
#include "Foundation/Device/DeviceQualityRating.h"
#include "Foundation/Logging/AppLegacyLoggers.h"
#include "Foundation/Versions/GameVersion.h"

namespace QARVO::Common::DeviceRating {
namespace {

// Ratings on players' devices are stored under these names. With other names they would no longer
// be found, and each device would be rated anew.
constexpr const char* kRatingKey = "deviceRating.Rating";
constexpr const char* kGameVersionKey = "deviceRating.GameVersion";

int FrameRateOf(FPSCap cap) {
    const int refreshRate = Engine::Device::Current().refreshRate;
    switch (cap) {
        case FPSCap::Uncapped:
            return Engine::Quality::Uncapped;
        case FPSCap::CapTo60:
            return 60;
        case FPSCap::CapTo30:
            return 30;
        case FPSCap::BasedOnRefreshRate:
            // A refresh rate of 0 or less can't serve as a cap, so 60 takes its place.
            return refreshRate > 0 ? refreshRate : 60;
    }
    // Only a number outside the enum gets here.
    return 30;
}

}  // namespace

void DeviceRatingSystem::Initialize() {
    DataAssetSystem::Initialize();
    const std::string ratedVersion = Engine::Preferences::GetText(kGameVersionKey);
    const std::string version = _version->GetCleanVersion();
    // Any difference counts, so an older version rates the device anew just as a newer one does.
    if (ratedVersion == version) {
        DeviceRating = Engine::Preferences::GetInt(kRatingKey);
    } else {
        DeviceRating = FindForcedRating();
        // A listed rating of 0 or less counts as none, so the list can't mark a device as
        // unsupported. The total is read only after CalculateScore.
        if (DeviceRating <= 0) {
            _deviceQualityRating->CalculateScore();
            DeviceRating = _deviceQualityRating->TotalScoreInInterval;
        }
        // Rating and version are written together, as the next start trusts the number only by its
        // version.
        Engine::Preferences::SetInt(kRatingKey, DeviceRating);
        Engine::Preferences::SetText(kGameVersionKey, version);
        Engine::Preferences::Save();
    }
    ApplyRating();
    // Uses the version read before the new one was stored. After an update it isn't empty, so the
    // flag stays false although the device was rated again.
    HasSetRatingThisRun = ratedVersion.empty();
}

int DeviceRatingSystem::FindForcedRating() const {
    const Engine::Device& device = Engine::Device::Current();
    if (device.platform != Engine::Platform::Android)
        return 0;
    for (const RatedDevice& rated : _config->AndroidDevices())
        if (device.model.find(rated.Model()) != std::string::npos)
            return rated.Rating();
    return 0;
}

void DeviceRatingSystem::ApplyRating() {
    _currentProfile = _config->FindProfile(DeviceRating);
    // Without a profile the engine's settings stay untouched, DeviceLevel says Unsupported and
    // HasFeature is false for everything.
    if (!_currentProfile) {
        Dunrail::AppLegacyLoggers::Instance().DeviceRatingSystem.ErrorFormat(
            "\"{0}\" has no profile for a device rated {1}: give it one of level VeryLow", _config->Name(),
            DeviceRating);
        return;
    }
    Engine::Quality::SetTargetFrameRate(FrameRateOf(_currentProfile->FpsCap()));
    // The levels compare by their numbers: Medium, High and Fantastic turn the keyword on, Low and
    // VeryLow turn it off.
    if (const DeviceLevels level = DeviceLevel(); level != DeviceLevels::Unsupported)
        Engine::Quality::SetShaderKeyword("SHADER_QUALITY_HIGH", level >= DeviceLevels::Medium);
    Engine::Quality::SetShaderKeyword("OBJECT_RIMLIGHT", HasFeature(Features::Shaders_ObjectRimlight));
    Engine::Quality::SetLevel(_currentProfile->QualityLevel());
}

DeviceLevels DeviceRatingSystem::DeviceLevel() const {
    return _currentProfile ? _currentProfile->DeviceLevel() : DeviceLevels::Unsupported;
}

// The weaker the device, the longer the wait. Without a profile the level is Unsupported, and
// there is no wait at all.
int DeviceRatingSystem::BootstrapTimeout() const {
    switch (DeviceLevel()) {
        case DeviceLevels::VeryLow:
            return 15;
        case DeviceLevels::Low:
            return 10;
        case DeviceLevels::Medium:
            return 4;
        case DeviceLevels::High:
            return 2;
        case DeviceLevels::Fantastic:
            return 1;
        case DeviceLevels::Unsupported:
            return 0;
    }
    return 0;
}

std::string DeviceRatingSystem::GetSystemInfo() const {
    const Engine::Device& device = Engine::Device::Current();
    // The level is that of the profile, the number in brackets the rating itself, and the two may
    // differ: a rating of 30 can show the level Medium, which is 50.
    std::string info =
        Engine::Format("Current Device Level: {0}[{1}]\n\nModel: {2}", DeviceLevel(), DeviceRating, device.model);
    const std::pair<const char*, Engine::FormatArgument> facts[] = {
        {"GPU Name: ", device.graphicsName},
        {"GPU Vendor: ", device.graphicsVendor},
        {"GPU Version: ", device.graphicsVersion},
        {"GPU RAM: ", device.graphicsMemory},
        {"GPU Shader Level: ", device.graphicsShaderLevel},
        {"Max Texture Size: ", device.maxTextureSize},
        {"OS: ", device.operatingSystem},
        {"CPU Type: ", device.processorType},
        {"CPU Count: ", device.processorCount},
        {"RAM: ", device.systemMemory},
        {"Resolution: ", device.resolution},
    };
    for (const auto& [label, value] : facts) {
        (info += "\n") += label;
        value.AppendTo(info, {});
    }
    return info;
}

void Describe(Engine::TypeBuilder<DeviceRatingSystem>& type) {
    type.Base<DataAssetSystem>()
        .Field<&DeviceRatingSystem::_config>()
        .Field<&DeviceRatingSystem::_version>()
        .Field<&DeviceRatingSystem::_deviceQualityRating>();
}
static const Engine::Described<DeviceRatingSystem> system;

}  // namespace QARVO::Common::DeviceRating

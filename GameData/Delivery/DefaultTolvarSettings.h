#pragma once

#include "Foundation/Settings/Settings.h"

#include <string>

namespace QARVO::Tolvar {

struct DefaultTolvarSettingsPlatform {
    enum class Kind { Default, Android, IOS, Standalone };
    static constexpr Kind Current = Kind::Android;

    static std::string ToString(Kind platform);  // as it stands in the service's addresses
};

/// Where the game-data service is, and who asks. `Content/settings/qarvo.tolvar.default.json` says it.
struct DefaultTolvarSettings final : Core::Settings::ISettingsMergable<DefaultTolvarSettings> {
    std::string Game;
    std::string Secret;
    std::string Version;  // empty: that of the game
    DefaultTolvarSettingsPlatform::Kind Platform = DefaultTolvarSettingsPlatform::Current;
    std::string PersistantPath = "tolvar";  // of what the device keeps
    std::string BuiltinPath = "tolvar";     // of what came with the game
    std::string HostnameManifests = "manifests.invalid";
    std::string HostnameGamedata = "gamedata.invalid";
    std::string HostnameGamedataReferences = "references.invalid";

    void MergeSettings(const DefaultTolvarSettings& other) override;  // blank texts replace nothing
};

}  // namespace QARVO::Tolvar

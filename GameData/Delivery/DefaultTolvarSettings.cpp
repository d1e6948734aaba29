/*
 * Lays one set of service settings over another and gives the platform the name that addresses
 * use. A merge changes only what the other settings really say, so several sources can each supply
 * a part. The type is described under its settings name, field by field.
 */
#include "GameData/Delivery/DefaultTolvarSettings.h"

#include "Engine/Text.h"
#include "Engine/Types.h"

namespace QARVO::Tolvar {

std::string DefaultTolvarSettingsPlatform::ToString(Kind platform) {
    // Default falls through to "standalone", as Standalone does, so an address never gets an empty
    // platform part.
    return platform == Kind::Android ? "android" : platform == Kind::IOS ? "ios" : "standalone";
}

void DefaultTolvarSettings::MergeSettings(const DefaultTolvarSettings& other) {
    using Self = DefaultTolvarSettings;
    // Member pointers let one loop treat the eight texts alike. A new text field has to be listed
    // here too, or a merge would leave it out. Trimming serves the test only: " x " is copied with
    // its spaces.
    for (const auto field : {&Self::Game, &Self::Secret, &Self::Version, &Self::PersistantPath, &Self::BuiltinPath,
                             &Self::HostnameManifests, &Self::HostnameGamedata, &Self::HostnameGamedataReferences})
        if (!Engine::Trimmed(other.*field).empty())
            this->*field = other.*field;
    if (other.Platform != DefaultTolvarSettingsPlatform::Kind::Default)
        Platform = other.Platform;
}

static void Describe(Engine::TypeBuilder<DefaultTolvarSettings>& type) {
    type.Marked(Core::Settings::SettingsAttribute("qarvo.tolvar.default"))
        .Field<&DefaultTolvarSettings::Game>()
        .Field<&DefaultTolvarSettings::Secret>()
        .Field<&DefaultTolvarSettings::Version>()
        .Field<&DefaultTolvarSettings::Platform>()
        .Field<&DefaultTolvarSettings::PersistantPath>()
        .Field<&DefaultTolvarSettings::BuiltinPath>()
        .Field<&DefaultTolvarSettings::HostnameManifests>()
        .Field<&DefaultTolvarSettings::HostnameGamedata>()
        .Field<&DefaultTolvarSettings::HostnameGamedataReferences>();
}
static const Engine::Described<DefaultTolvarSettings> defaultTolvarSettings;

}  // namespace QARVO::Tolvar

#include "Backend/Providers/GameInfoSettings.h"

#include "Engine/Types.h"
#include "Foundation/Settings/Settings.h"

namespace QARVO::Vendor::GooglePlayGames {

void Describe(Engine::TypeBuilder<GameInfoSettings>& type) {
    type.Marked(Core::Settings::SettingsAttribute("qarvo.google-play"))
        .Field<&GameInfoSettings::ApplicationID>()
        .Field<&GameInfoSettings::WebClientId>()
        .Field<&GameInfoSettings::NearbyConnectionServiceId>();
}
static const Engine::Described<GameInfoSettings> gameInfoSettings;

}  // namespace QARVO::Vendor::GooglePlayGames

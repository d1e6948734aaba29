#include "Backend/Providers/GameInfoSettings.h"

#include "Engine/Types.h"
#include "Foundation/Settings/Settings.h"

namespace QARVO::Vendor::GooglePlayGames {

void Describe(Engine::TypeBuilder<GameInfoSettings>& type) {
    type.Marked(Core::Settings::SettingsAttribute("qarvo.google-play"))
        .Field("ApplicationID", &GameInfoSettings::ApplicationID)
        .Field("WebClientId", &GameInfoSettings::WebClientId)
        .Field("NearbyConnectionServiceId", &GameInfoSettings::NearbyConnectionServiceId);
}
static const Engine::Described<GameInfoSettings> gameInfoSettings;

}  // namespace QARVO::Vendor::GooglePlayGames

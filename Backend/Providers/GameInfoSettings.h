#pragma once

#include <string>

namespace QARVO::Vendor::GooglePlayGames {

/// As what Play Games knows the game. Each build has its own file, `settings/qarvo.google-play.json`; without
/// it nothing is set.
struct GameInfoSettings {
    std::string ApplicationID = "__APP_ID__";
    std::string WebClientId = "__WEB_CLIENTID__";
    std::string NearbyConnectionServiceId = "__NEARBY_SERVICE_ID__";
};

}  // namespace QARVO::Vendor::GooglePlayGames

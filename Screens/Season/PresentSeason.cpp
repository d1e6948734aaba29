/*
 * Hands out the manager's current season only if it has data, so callers may read Data unchecked.
 */
#include "Screens/Season/PresentSeason.h"

#include "App/AppManagers.h"
#include "Meta/Goals/SeasonHuntManager.h"

namespace QARVO::Dunrail {

std::shared_ptr<Meta::SeasonHunt> PresentSeason() {
    const auto season = Meta::AppManagers::SeasonHunt().CurrentSeasonHunt;
    return season && season->Data ? season : nullptr;
}

}  // namespace QARVO::Dunrail

#pragma once

#include "App/AppManagers.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"

namespace QARVO::Dunrail {

/// The season that is on, or the last one that was. None when there has never been any.
inline std::shared_ptr<Meta::SeasonHunt> PresentSeason() {
    const auto season = Meta::AppManagers::SeasonHunt().CurrentSeasonHunt;
    return season && season->Data ? season : nullptr;
}

}  // namespace QARVO::Dunrail

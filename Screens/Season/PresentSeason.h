#pragma once

#include "Meta/Goals/SeasonHunt.h"

#include <memory>

namespace QARVO::Dunrail {

/// The season that is on, or the last one that was. None when there has never been any.
std::shared_ptr<Meta::SeasonHunt> PresentSeason();

}  // namespace QARVO::Dunrail

#pragma once

#include "Foundation/Systems/DataAssetSystem.h"

namespace QARVO::Dunrail::Meta {

/// Stand-in: nobody measures how long people play.
class AnalyticsHelper final : public Common::DataAssetSystem {
public:
    void UpdateRunTime(float /*unscaledSeconds*/) {}
};

/// Stand-in: nobody is told where players come from.
class UserAttributionManager {
public:
    static void TrackTutorialStart() {}
    static void TrackTutorialEnd() {}
};

}  // namespace QARVO::Dunrail::Meta

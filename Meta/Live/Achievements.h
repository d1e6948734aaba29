#pragma once

#include "Foundation/Systems/DataAssetSystem.h"

namespace QARVO::Dunrail::Meta {

/// Stand-in: there are no achievements to save.
class AchievementsManager {
public:
    void SaveState() {}
};

/// Stand-in: no achievement follows the run.
class AchievementSystem final : public Common::DataAssetSystem {};

}  // namespace QARVO::Dunrail::Meta

// Stand-in: knows the tiers of the run's boosters; nobody can use one yet.
#pragma once

#include "Foundation/Systems/DataAssetSystem.h"

namespace QARVO::Dunrail {

class ActivePowerups;

/// Head starts and score boosters, which the player spends in a run.
class BoosterSystem final : public Common::DataAssetSystem {
public:
    int ScoreBoosterTier() const;  // 0 to 3
    bool ScoreBoosterMaxed() const { return ScoreBoosterTier() > 2; }

private:
    friend void Describe(Engine::TypeBuilder<BoosterSystem>& type);
    Engine::Ref<ActivePowerups> _activePowerups;  // set in content
};

}  // namespace QARVO::Dunrail

#pragma once

#include "Foundation/Systems/DataAssetSystem.h"

#include <string>

namespace QARVO::Dunrail {

class PowerConfig;
class PowerConfigSet;

/// A power that the player can make stronger.
struct PowerupUpgradeSet {
    std::string PowerupId;  // by which the profile knows its level
    Engine::Ref<Dunrail::PowerConfigSet> PowerConfigSet;
};

/// One of the powers that a mystery box may hold.
struct WeightedPowerConfig {
    Engine::Ref<Dunrail::PowerConfig> PowerConfig;
    int Weight = 0;
};

/// Knows how strong the player's powers are.
class UpgradeSystem final : public Common::DataAssetSystem {
public:
    Engine::Ref<PowerConfig> GetJetpackPower() const { return GetPowerAtCurrentLevel(_jetpackUpgradeSet); }
    Engine::Ref<PowerConfig> GetSuperSneakersPower() const { return GetPowerAtCurrentLevel(_superSneakersUpgradeSet); }
    Engine::Ref<PowerConfig> GetMagnetPower() const { return GetPowerAtCurrentLevel(_magnetUpgradeSet); }
    Engine::Ref<PowerConfig> GetDoubleScorePower() const { return GetPowerAtCurrentLevel(_doubleScoreUpgradeSet); }
    Engine::Ref<PowerConfig> GetPowerAtCurrentLevel(const PowerupUpgradeSet& set) const;
    Engine::Ref<PowerConfigSet> GetPowerConfigSet(const std::string& powerupId) const;  // may be none

private:
    friend void Describe(Engine::TypeBuilder<UpgradeSystem>& type);

    // Set in content.
    PowerupUpgradeSet _jetpackUpgradeSet;
    PowerupUpgradeSet _superSneakersUpgradeSet;
    PowerupUpgradeSet _magnetUpgradeSet;
    PowerupUpgradeSet _doubleScoreUpgradeSet;
};

}  // namespace QARVO::Dunrail

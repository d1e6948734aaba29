#pragma once

#include "Engine/OrderedMap.h"
#include "GameData/Currency.h"
#include "Profile/ModelBase.h"

namespace QARVO::Dunrail::Meta {

/// How far the power-ups are upgraded, and whether each coin counts double.
class UpgradesModel final : public ModelBase {
public:
    static constexpr int MaxPowerupUpgradeLevel = 6;

    Engine::Signal<const std::string&, int, RewardOrigin> OnUpgradeLevelChanged;  // power-up, wanted level
    Engine::Signal<> OnDoubleCoinsChanged;

    bool DoubleCoinsActive = false;
    Engine::OrderedMap<std::string, int> PowerupLevels;

    std::string_view Identifier() const override { return "upgrades"; }

    int GetPowerupLevel(const std::string& powerupId) const;
    /// Levels only rise, up to the highest. Listeners hear of each wish, also of one that changes nothing.
    void UpgradePowerupLevel(const std::string& powerupId, int targetLevel, RewardOrigin origin);
    void ActivateDoubleCoins();
};
void Describe(Engine::TypeBuilder<UpgradesModel>& type);

}  // namespace QARVO::Dunrail::Meta

/*
 * Stores power-up levels and the double-coin switch; each change raises its own signal first and
 * NotifyChanges after.
 */
#include "Profile/Models/UpgradesModel.h"

namespace QARVO::Dunrail::Meta {

int UpgradesModel::GetPowerupLevel(const std::string& powerupId) const {
    const int* const level = PowerupLevels.Find(powerupId);
    return level ? *level : 0;
}
void UpgradesModel::UpgradePowerupLevel(const std::string& powerupId, int targetLevel, RewardOrigin origin) {
    // A target above 6 is dropped, not cut down: from level 3, a wish for 7 leaves 3. The level is
    // stored before the signal, so listeners can ask GetPowerupLevel for the real one.
    if (targetLevel <= MaxPowerupUpgradeLevel && targetLevel > GetPowerupLevel(powerupId))
        PowerupLevels.Set(powerupId, targetLevel);
    OnUpgradeLevelChanged.Raise(powerupId, targetLevel, origin);
    NotifyChanges();
}
void UpgradesModel::ActivateDoubleCoins() {
    DoubleCoinsActive = true;
    OnDoubleCoinsChanged.Raise();
    NotifyChanges();
}

void Describe(Engine::TypeBuilder<UpgradesModel>& type) {
    type.Base<ModelBase>()
        .Field("doubleCoinsActive", &UpgradesModel::DoubleCoinsActive)
        .Field("powerupLevels", &UpgradesModel::PowerupLevels);
}
static const Engine::Described<UpgradesModel> upgradesModel;

}  // namespace QARVO::Dunrail::Meta

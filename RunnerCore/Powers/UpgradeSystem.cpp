/*
 * Finds the config of an upgradable power for the level that the player's profile holds. The id in
 * each upgrade set links the two: it looks up the level in the profile, and it also finds the set
 * itself when a caller only knows the id.
 */
#include "RunnerCore/Powers/UpgradeSystem.h"

#include "Engine/Types.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Powers/PowerConfig.h"

namespace QARVO::Dunrail {

Engine::Ref<PowerConfig> UpgradeSystem::GetPowerAtCurrentLevel(const PowerupUpgradeSet& set) const {
    const auto* profile = Meta::ProfileManager::Current();
    // Without a profile the lowest level counts. A level beyond the list ends at its last config,
    // as GetPowerAtLevel clamps it.
    return set.PowerConfigSet->GetPowerAtLevel(profile ? profile->Upgrades.GetPowerupLevel(set.PowerupId) : 0);
}
Engine::Ref<PowerConfigSet> UpgradeSystem::GetPowerConfigSet(const std::string& powerupId) const {
    // Walks pointers, so the sets are not copied. The first match wins, and an unknown id ends in
    // an empty reference that the caller has to test.
    for (const PowerupUpgradeSet* set :
         {&_jetpackUpgradeSet, &_superSneakersUpgradeSet, &_magnetUpgradeSet, &_doubleScoreUpgradeSet})
        if (set->PowerupId == powerupId)
            return set->PowerConfigSet;
    return {};
}

void Describe(Engine::TypeBuilder<PowerupUpgradeSet>& type) {
    type.Field<&PowerupUpgradeSet::PowerupId>().Field<&PowerupUpgradeSet::PowerConfigSet>();
}
static const Engine::Described<PowerupUpgradeSet> powerupUpgradeSet;
void Describe(Engine::TypeBuilder<WeightedPowerConfig>& type) {
    type.Field<&WeightedPowerConfig::PowerConfig>().Field<&WeightedPowerConfig::Weight>();
}
static const Engine::Described<WeightedPowerConfig> weightedPowerConfig;
void Describe(Engine::TypeBuilder<UpgradeSystem>& type) {
    type.Base<Common::DataAssetSystem>()
        .Field<&UpgradeSystem::_jetpackUpgradeSet>()
        .Field<&UpgradeSystem::_superSneakersUpgradeSet>()
        .Field<&UpgradeSystem::_magnetUpgradeSet>()
        .Field<&UpgradeSystem::_doubleScoreUpgradeSet>();
}
static const Engine::Described<UpgradeSystem> upgradeSystem;

}  // namespace QARVO::Dunrail

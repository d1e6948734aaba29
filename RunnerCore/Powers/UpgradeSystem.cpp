#include "RunnerCore/Powers/UpgradeSystem.h"

#include "Engine/Types.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Powers/PowerConfig.h"

namespace QARVO::Dunrail {

Engine::Ref<PowerConfig> UpgradeSystem::GetPowerAtCurrentLevel(const PowerupUpgradeSet& set) const {
    const auto* profile = Meta::ProfileManager::Current();
    return set.PowerConfigSet->GetPowerAtLevel(profile ? profile->Upgrades.GetPowerupLevel(set.PowerupId) : 0);
}
Engine::Ref<PowerConfigSet> UpgradeSystem::GetPowerConfigSet(const std::string& powerupId) const {
    for (const PowerupUpgradeSet* set :
         {&_jetpackUpgradeSet, &_superSneakersUpgradeSet, &_magnetUpgradeSet, &_doubleScoreUpgradeSet})
        if (set->PowerupId == powerupId)
            return set->PowerConfigSet;
    return {};
}

void Describe(Engine::TypeBuilder<PowerupUpgradeSet>& type) {
    type.Field("PowerupId", &PowerupUpgradeSet::PowerupId).Field("PowerConfigSet", &PowerupUpgradeSet::PowerConfigSet);
}
static const Engine::Described<PowerupUpgradeSet> powerupUpgradeSet;
void Describe(Engine::TypeBuilder<WeightedPowerConfig>& type) {
    type.Field("PowerConfig", &WeightedPowerConfig::PowerConfig).Field("Weight", &WeightedPowerConfig::Weight);
}
static const Engine::Described<WeightedPowerConfig> weightedPowerConfig;
void Describe(Engine::TypeBuilder<UpgradeSystem>& type) {
    type.Base<Common::DataAssetSystem>()
        .Field("_jetpackUpgradeSet", &UpgradeSystem::_jetpackUpgradeSet)
        .Field("_superSneakersUpgradeSet", &UpgradeSystem::_superSneakersUpgradeSet)
        .Field("_magnetUpgradeSet", &UpgradeSystem::_magnetUpgradeSet)
        .Field("_doubleScoreUpgradeSet", &UpgradeSystem::_doubleScoreUpgradeSet);
}
static const Engine::Described<UpgradeSystem> upgradeSystem;

}  // namespace QARVO::Dunrail

#include "Profile/ProfileModel.h"

namespace QARVO::Dunrail::Meta {

std::vector<ModelBase*> ProfileModel::Models() {
    return {&Wallet,     &DataConsent, &Settings,       &Stats,         &Identity, &Boards,
            &Characters, &Cities,      &Missions,       &Achievements,  &Trophies, &TopRun,
            &Challenge,  &SeasonHunt,  &WordHunt,       &CharacterHunt, &Tutorial, &InGameNotifications,
            &RateApp,    &AdPlacement, &RewardedPopups, &UISeen,        &Shop,     &Upgrades,
            &Revive,     &CloudSync,   &WalletOnRun};
}

}  // namespace QARVO::Dunrail::Meta

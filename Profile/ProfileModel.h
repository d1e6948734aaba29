#pragma once

#include "Profile/Models/AchievementsModel.h"
#include "Profile/Models/AdPlacementsModel.h"
#include "Profile/Models/BoardsInventoryModel.h"
#include "Profile/Models/ChallengeModel.h"
#include "Profile/Models/CharactersInventoryModel.h"
#include "Profile/Models/CityInventoryModel.h"
#include "Profile/Models/DataConsentModel.h"
#include "Profile/Models/HuntModels.h"
#include "Profile/Models/InGameNotificationsModel.h"
#include "Profile/Models/MissionsModel.h"
#include "Profile/Models/RewardedPopupModel.h"
#include "Profile/Models/SeasonHuntModel.h"
#include "Profile/Models/ShopModel.h"
#include "Profile/Models/SmallModels.h"
#include "Profile/Models/TopRunModel.h"
#include "Profile/Models/TrophiesModel.h"
#include "Profile/Models/UpgradesModel.h"
#include "Profile/Models/WalletModel.h"

namespace QARVO::Dunrail::Meta {

/// All that is remembered of one player.
class ProfileModel {
public:
    WalletModel Wallet;
    DataConsentModel DataConsent;
    SettingsModel Settings;
    UserStatsModel Stats;
    IdentityModel Identity;
    BoardsInventoryModel Boards;
    CharactersInventoryModel Characters;
    CityInventoryModel Cities;
    MissionsModel Missions;
    AchievementsModel Achievements;
    TrophiesModel Trophies;
    TopRunModel TopRun;
    ChallengeModel Challenge;
    SeasonHuntModel SeasonHunt;
    WordHuntModel WordHunt;
    CharacterHuntModel CharacterHunt;
    TutorialModel Tutorial;
    InGameNotificationsModel InGameNotifications;
    RateAppModel RateApp;
    AdPlacementsModel AdPlacement;
    RewardedPopupModel RewardedPopups;
    UISeenModel UISeen;
    ShopModel Shop;
    UpgradesModel Upgrades;
    ReviveModel Revive;
    CloudSyncModel CloudSync;
    WalletOnRunModel WalletOnRun;

    bool HasDataConsent = true;     // a cloud copy of the previous release knows nothing of it
    bool HoldsLaterModels = false;  // of a cloud copy: only a later release can read some of it

    std::vector<ModelBase*> Models();  // in the order above

    /// A clock that was ahead has left times that are yet to come. They count as now: else gifts and films would wait
    /// until then.
    void ForgetTheFuture(Engine::DateTime now);
    void ApplyOnRunWallet() { WalletOnRun.TransferTo(Wallet); }
    bool IsPayee() const { return Upgrades.DoubleCoinsActive || Stats.TotalIAPs > 0; }
    bool AllowsSocialRewards() const { return DataConsent.Region != "de"; }  // its law forbids them
};

}  // namespace QARVO::Dunrail::Meta

#pragma once

#include "Engine/DataObject.h"
#include "Engine/Types.h"
#include "Profile/Models/SmallModels.h"
#include "Profile/Models/WalletModel.h"

#include <memory>

namespace QARVO::Dunrail::Meta {

/// All that is remembered of one player.
class ProfileModel {
public:
    WalletModel Wallet;
    WalletOnRunModel WalletOnRun;
    UserStatsModel Stats;
    TutorialModel Tutorial;
    ReviveModel Revive;
    SettingsModel Settings;
    UpgradesModel Upgrades;
    BoardsInventoryModel Boards;
    CharacterHuntModel CharacterHunt;

    void ApplyOnRunWallet() { WalletOnRun.TransferTo(Wallet); }
};

/// What a new player begins with.
class StartingProfile final : public Engine::DataObject {
public:
    struct Amount {
        CurrencyType Type = CurrencyType::None;
        int Value = 0;
        bool AllowedInRun = false;
    };
    const std::vector<Amount>& Balances() const { return _balances; }
    bool RunTutorialCompleted() const { return _runTutorialCompleted; }

private:
    friend void Describe(Engine::TypeBuilder<StartingProfile>& type);

    // Set in content.
    std::vector<Amount> _balances;
    bool _runTutorialCompleted = true;
};

/// Stand-in: one profile in memory, announced once at start-up. Nothing is saved but the best score and
/// that the player has learned to run, and save points do nothing.
class ProfileManager {
public:
    Engine::Signal<ProfileModel&> OnProfileLoaded;
    Engine::Signal<ProfileModel&> OnProfileMerged;

    static ProfileModel* Current();  // none before a profile is loaded
    /// The player knows how to run. So he does before a profile is loaded: there is nobody to teach.
    static bool IsRunTutorialCompleted();

    void Load(const Engine::Ref<StartingProfile>& start = {});
    void ExecuteRemoteSavePoint() {}
    void EnableRemoteSave(bool /*enable*/) {}

private:
    std::unique_ptr<ProfileModel> _current;
};

}  // namespace QARVO::Dunrail::Meta

/*
 * Implements the longer methods of several small profile models and names the stored fields of
 * each. Most methods change their fields first and notify afterwards, so listeners see a finished
 * state. WalletOnRunModel is the one that reaches beyond itself: it collects what a run earns, and
 * TransferTo hands that to the lasting wallet.
 */
#include "Profile/Models/SmallModels.h"

#include "Profile/Models/WalletModel.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

void UserStatsModel::SetHighscore(std::int64_t score) {
    // An equal score is no new record, so it raises no signal.
    if (score <= Highscore)
        return;
    Highscore = score;
    // Highscore is already updated here, so a listener that reads the model gets the same value as
    // the one passed to it.
    OnHighScoreChanged.Raise(score);
    NotifyChanges();
}

void TutorialModel::MarkTutorialAsCompleted(Engine::DateTime time) {
    // Written before the flag, so whoever reacts to the completed tutorial finds its time in
    // place.
    TutorialCompletionTime = time;
    Set(RunTutorialCompleted, true);
}
void TutorialModel::Override(Engine::DateTime time, bool isDone) {
    TutorialCompletionTime = time;
    // Skipping sets all three flags and replaying clears them, so the hoverboard steps always go
    // along with the tutorial. Plain assignments let one notification cover the whole change.
    RunTutorialCompleted = HoverboardAllowed = FinalHoverboardNudgeShown = isDone;
    NotifyChanges();
}

bool UISeenModel::HasBeenSeen(const std::string& id) const {
    return std::ranges::find(FTUEPopupsSeen, id) != FTUEPopupsSeen.end();
}
void UISeenModel::AddFTUEPopup(const std::string& id) {
    // Keeps each id in the list once, however often its pop-up is reported.
    if (HasBeenSeen(id))
        return;
    FTUEPopupsSeen.push_back(id);
    NotifyChanges();
}

// Discards the run's earnings without paying them out; to keep them, TransferTo has to come first.
void WalletOnRunModel::Reset() {
    Coins = Keys = 0;
    LootboxQueue.ClearAll();
    NotifyChanges();
}
void WalletOnRunModel::TransferTo(WalletModel& wallet) {
    // Pays one amount into the wallet and sets it to zero at once, so a second transfer can't pay
    // it again. With 120 coins and 0 keys, the wallet gets 120 coins and the keys are skipped.
    const auto move = [&](int& amount, CurrencyType type) {
        if (amount <= 0)
            return;
        wallet.AddCurrency(type, amount, RewardOrigin::Run);
        amount = 0;
        // Only marks the model as changed, where Reset also notifies.
        MarkAsDirty();
    };
    move(Coins, CurrencyType::Coins);
    move(Keys, CurrencyType::Keys);
    if (LootboxQueue.UnopenedLootBoxes.IsEmpty())
        return;
    // The wallet must receive the boxes before the queue is cleared, or they would be lost.
    wallet.AddPendingLootBoxes(LootboxQueue);
    LootboxQueue.ClearAll();
    MarkAsDirty();
}

void Describe(Engine::TypeBuilder<SettingsModel>& type) {
    type.Base<ModelBase>()
        .Field("musicEnabled", &SettingsModel::MusicEnabled)
        .Field("soundEnabled", &SettingsModel::SoundEnabled)
        .Field("remindersEnabled", &SettingsModel::RemindersEnabled)
        .Field("topRunFriendsVisible", &SettingsModel::TopRunFriendsVisible);
}
// OnHighScoreChanged is left out, being a signal for listeners and not part of the player's data.
void Describe(Engine::TypeBuilder<UserStatsModel>& type) {
    type.Base<ModelBase>()
        .Field("totalRuns", &UserStatsModel::TotalRuns)
        .Field("totalIAPs", &UserStatsModel::TotalIAPs)
        .Field("totalTimeInRuns", &UserStatsModel::TotalTimeInRuns)
        .Field("highscore", &UserStatsModel::Highscore);
}
// IsNewAccount and HasBeenMigratedFromMombi are missing here because they hold for the current
// start only.
void Describe(Engine::TypeBuilder<IdentityModel>& type) {
    type.Base<ModelBase>()
        .Field("profileID", &IdentityModel::ProfileID)
        .Field("creationDate", &IdentityModel::CreationDate)
        .Field("device", &IdentityModel::Device)
        .Field("gameVersion", &IdentityModel::GameVersion);
}
void Describe(Engine::TypeBuilder<TutorialModel>& type) {
    type.Base<ModelBase>()
        .Field("runTutorialCompleted", &TutorialModel::RunTutorialCompleted)
        .Field("tutorialCompletionTime", &TutorialModel::TutorialCompletionTime)
        .Field("hoverboardAllowed", &TutorialModel::HoverboardAllowed)
        .Field("finalHoverboardNudgeShown", &TutorialModel::FinalHoverboardNudgeShown);
}
void Describe(Engine::TypeBuilder<UISeenModel>& type) {
    type.Base<ModelBase>()
        .Field("updateAppViewLastSeen", &UISeenModel::UpdateAppViewLastSeen)
        .Field("ftuePopupsSeen", &UISeenModel::FTUEPopupsSeen)
        .Field("hasSeenFirstTimeWelcome", &UISeenModel::HasSeenFirstTimeWelcome)
        .Field("lastSeenDailyEvent", &UISeenModel::LastSeenDailyEvent);
}
void Describe(Engine::TypeBuilder<ReviveModel>& type) {
    type.Base<ModelBase>()
        .Field("runsWithoutReviving", &ReviveModel::RunsWithoutReviving)
        .Field("numberOfIgnoredReviveBonuses", &ReviveModel::NumberOfIgnoredReviveBonuses);
}
void Describe(Engine::TypeBuilder<RateAppModel>& type) {
    type.Base<ModelBase>()
        .Field("askAfterRunNumber", &RateAppModel::AskAfterRunNumber)
        .Field("hasRated", &RateAppModel::HasRated)
        .Field("neverAskForRating", &RateAppModel::NeverAskForRating);
}
// The mark for a copy read in part belongs to the LastSync string itself, so it is stored without
// a field of its own and HasReadAll still answers no after a restart.
void Describe(Engine::TypeBuilder<CloudSyncModel>& type) {
    type.Base<ModelBase>().Field("lastSync", &CloudSyncModel::LastSync);
}
// The run's earnings are stored like any other model, so a run that was cut off can still be paid
// out later.
void Describe(Engine::TypeBuilder<WalletOnRunModel>& type) {
    type.Base<ModelBase>()
        .Field("coins", &WalletOnRunModel::Coins)
        .Field("keys", &WalletOnRunModel::Keys)
        .Field("lootboxQueue", &WalletOnRunModel::LootboxQueue);
}

static const Engine::Described<SettingsModel> settingsModel;
static const Engine::Described<UserStatsModel> userStatsModel;
static const Engine::Described<IdentityModel> identityModel;
static const Engine::Described<TutorialModel> tutorialModel;
static const Engine::Described<UISeenModel> uiSeenModel;
static const Engine::Described<ReviveModel> reviveModel;
static const Engine::Described<RateAppModel> rateAppModel;
static const Engine::Described<CloudSyncModel> cloudSyncModel;
static const Engine::Described<WalletOnRunModel> walletOnRunModel;

}  // namespace QARVO::Dunrail::Meta

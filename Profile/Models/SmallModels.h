#pragma once

#include "Profile/ModelBase.h"
#include "Profile/Models/PendingLootboxes.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

class WalletModel;

class SettingsModel final : public ModelBase {
public:
    bool MusicEnabled = true;
    bool SoundEnabled = true;
    bool RemindersEnabled = true;
    bool TopRunFriendsVisible = true;

    std::string_view Identifier() const override { return "settings"; }

    void SetMusicEnabled(bool isEnabled) { Set(MusicEnabled, isEnabled); }
    void SetSoundEnabled(bool isEnabled) { Set(SoundEnabled, isEnabled); }
    void SetRemindersEnabled(bool areEnabled) { Set(RemindersEnabled, areEnabled); }
    void SetTopRunFriendsVisible(bool areVisible) { Set(TopRunFriendsVisible, areVisible); }
};

class UserStatsModel final : public ModelBase {
public:
    Engine::Signal<std::int64_t> OnHighScoreChanged;

    int TotalRuns = 0;
    int TotalIAPs = 0;  // purchases for money
    float TotalTimeInRuns = 0.0f;
    std::int64_t Highscore = 0;

    std::string_view Identifier() const override { return "stats"; }

    int CurrentRun() const { return TotalRuns + 1; }
    void AddTotalRuns(int runs) { Set(TotalRuns, TotalRuns + runs); }
    void AddTotalIAPs() { Set(TotalIAPs, TotalIAPs + 1); }
    void AddTimeInRuns(float seconds) {  // each frame of a run, so it tells nobody
        TotalTimeInRuns += seconds;
        MarkAsDirty();
    }
    void SetHighscore(std::int64_t score);  // it only rises
};

/// Who this player is, for the cloud, for support and for reports of failures.
class IdentityModel final : public ModelBase {
public:
    std::string ProfileID;
    Engine::DateTime CreationDate = Engine::DateTime::UtcNow();
    std::string Device;
    std::string GameVersion;

    // Of this start alone; never stored.
    bool IsNewAccount = false;
    bool HasBeenMigratedFromMombi = false;  // it was read from a save of the game's first publisher

    std::string_view Identifier() const override { return "identity"; }
};

class TutorialModel final : public ModelBase {
public:
    bool RunTutorialCompleted = false;
    Engine::DateTime TutorialCompletionTime;
    bool HoverboardAllowed = false;
    bool FinalHoverboardNudgeShown = false;

    std::string_view Identifier() const override { return "tutorial"; }

    bool IsRunTutorialCompleted() const { return RunTutorialCompleted; }
    bool IsHoverBoardAllowed() const { return HoverboardAllowed; }
    bool IsFinalHoverboardNudgeShown() const { return FinalHoverboardNudgeShown; }
    Engine::DateTime GetTutorialStartTime() const { return TutorialCompletionTime; }
    Engine::DateTime GetTimeAfterTutorial(Engine::TimeSpan duration) const { return TutorialCompletionTime + duration; }
    void MarkTutorialAsCompleted(Engine::DateTime time);
    void SkipTutorialOverride(Engine::DateTime time) { Override(time, true); }
    void PlayTutorialOverride(Engine::DateTime time) { Override(time, false); }
    void SetHoverboardAllowed(bool isAllowed) { Set(HoverboardAllowed, isAllowed); }
    void SetFinalHoverboardNudgeShown(bool wasShown) { Set(FinalHoverboardNudgeShown, wasShown); }

private:
    void Override(Engine::DateTime time, bool isDone);
};

/// What is shown once only.
class UISeenModel final : public ModelBase {
public:
    Engine::DateTime UpdateAppViewLastSeen;
    std::vector<std::string> FTUEPopupsSeen;
    bool HasSeenFirstTimeWelcome = false;
    std::string LastSeenDailyEvent;

    std::string_view Identifier() const override { return "UISeen"; }

    void UpdateAppUpdatedViewLastSeen() { Set(UpdateAppViewLastSeen, Engine::DateTime::UtcNow()); }
    void AddFTUEPopup(const std::string& id);
    bool HasBeenSeen(const std::string& id) const;
    void MarkFirstTimeWelcome() { Set(HasSeenFirstTimeWelcome, true); }
    void SetLastSeenDailyEvent(std::string id) { Set(LastSeenDailyEvent, std::move(id)); }
};

/// Counts runs that ended without a revive, for offers that come after several of them.
class ReviveModel final : public ModelBase {
public:
    int RunsWithoutReviving = 0;
    int NumberOfIgnoredReviveBonuses = 0;

    std::string_view Identifier() const override { return "revive"; }

    void IncrementRunsWithoutReviving() { Set(RunsWithoutReviving, RunsWithoutReviving + 1); }
    void IncrementNumberOfIgnoredReviveBonuses() {
        Set(NumberOfIgnoredReviveBonuses, NumberOfIgnoredReviveBonuses + 1);
    }
    void ResetRunsWithoutReviving() { Set(RunsWithoutReviving, 0); }
    void ResetNumberOfIgnoredReviveBonuses() { Set(NumberOfIgnoredReviveBonuses, 0); }
};

/// When to ask whether the player likes the game.
class RateAppModel final : public ModelBase {
public:
    static constexpr int RunsDelayWhenPostponing = 10;

    int AskAfterRunNumber = 10;
    bool HasRated = false;
    bool NeverAskForRating = false;

    std::string_view Identifier() const override { return "rateApp"; }

    bool ShouldAskForRating(int totalRuns) const {
        return totalRuns >= AskAfterRunNumber && !HasRated && !NeverAskForRating;
    }
    void SetHasRated() { Set(HasRated, true); }
    void SetNeverAskAgain() { Set(NeverAskForRating, true); }
    void SetAskAfterRunNumber(int number) { Set(AskAfterRunNumber, number); }
};

/// Which cloud copy this device has seen last.
class CloudSyncModel final : public ModelBase {
public:
    std::string LastSync;  // the hash of that copy; empty before the first

    std::string_view Identifier() const override { return "cloudSync"; }

    void SetLastSync(std::string hash) { Set(LastSync, std::move(hash)); }
    /// A later release has written that copy: once this device is updated, it merges the rest.
    void MarkAsReadInPart() { LastSync += InPart; }
    bool HasReadAll() const { return !LastSync.empty() && !LastSync.ends_with(InPart); }

private:
    static constexpr std::string_view InPart = " in part";
};

/// The coins, keys and boxes of a run that is going on, kept so that they survive a run that never ends.
class WalletOnRunModel final : public ModelBase {
public:
    int Coins = 0;
    int Keys = 0;
    PendingLootboxes LootboxQueue;

    std::string_view Identifier() const override { return "walletOnRun"; }

    void SetCoins(int total) { SetTotal(Coins, total); }
    void SetKeys(int total) { SetTotal(Keys, total); }
    void SetLootboxes(const PendingLootboxes& all) { SetTotal(LootboxQueue, all); }
    void Reset();
    void TransferTo(WalletModel& wallet);

private:
    template <class T>
    void SetTotal(T& field, const T& total) {
        if (field != total)
            Set(field, total);
    }
};

void Describe(Engine::TypeBuilder<SettingsModel>& type);
void Describe(Engine::TypeBuilder<UserStatsModel>& type);
void Describe(Engine::TypeBuilder<IdentityModel>& type);
void Describe(Engine::TypeBuilder<TutorialModel>& type);
void Describe(Engine::TypeBuilder<UISeenModel>& type);
void Describe(Engine::TypeBuilder<ReviveModel>& type);
void Describe(Engine::TypeBuilder<RateAppModel>& type);
void Describe(Engine::TypeBuilder<CloudSyncModel>& type);
void Describe(Engine::TypeBuilder<WalletOnRunModel>& type);

}  // namespace QARVO::Dunrail::Meta

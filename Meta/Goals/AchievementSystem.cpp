/*
 * Turns what happens in runs, the collection and other goals into progress of the achievements.
 * Initialize subscribes to the sources and fills a map from type to achievement; the handlers then
 * report gains or totals under a type name. UpdateAchievementProgress applies an amount, announces
 * a reached tier and saves as its save option asks. The achievements are shared with
 * AchievementsManager, which also stores them, so handlers that change several at once skip saving
 * and call SaveState once at the end.
 */
#include "Meta/Goals/AchievementSystem.h"

#include "Ads/AdPlacementsManager.h"
#include "App/AppManagers.h"
#include "Backend/Friends/LeaderboardsManager.h"
#include "Engine/Types.h"
#include "Foundation/Events/DescribeChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Competition/TopRunManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Goals/Achievement.h"
#include "Meta/Goals/AchievementsManager.h"
#include "Meta/Goals/CharacterHuntManager.h"
#include "Meta/Goals/MissionTargetHelper.h"
#include "Meta/Goals/MissionsManager.h"
#include "Meta/Goals/WordHuntManager.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Profile/ProfileManager.h"

#include <cmath>

namespace QARVO::Dunrail {

static const Common::DescribedChannel<EventChannelAchievement> achievementChannel;

}  // namespace QARVO::Dunrail

namespace QARVO::Dunrail::Meta {

using enum AchievementSaveOption;

static constexpr const char* TopRunRank0AchievementBracket = "diamond";
static constexpr const char* TopRunRank1AchievementBracket = "gold";

void AchievementSystem::Initialize() {
    // Without this each event would be handled twice after a second Initialize, and the amounts
    // counted double.
    _subscriptions.clear();  // the run may be initialised again
    ListenToRun();
    ListenToCollection();
    ListenToGoals();
    HandleAchievementsUpdated();
}

// Also runs when the manager reports updated achievements, so the map doesn't go on pointing at
// objects that were replaced. The map is filled before the profile check: without a profile the
// achievements can still be found, only the totals aren't refreshed.
void AchievementSystem::HandleAchievementsUpdated() {
    _achievements = {};
    for (const auto& achievement : AppManagers::Achievements().AllAchievements())
        _achievements.Set(achievement->Type(), achievement);
    const ProfileModel* const profile = ProfileManager::Current();
    if (!profile)
        return;
    // Totals are taken afresh from the profile, which makes up for anything added while nobody
    // listened. They can be derived again at any time, so there is no need to save them here.
    Set("OwnCharacters", profile->Characters.OwnedCharacters.Count(), SkipSave);
    Set("OwnOutfits", profile->Characters.NumberOfOwnedOutfits(), SkipSave);
    Set("OwnBoards", profile->Boards.OwnedBoards.Count(), SkipSave);
    // At word 0 the hunt has no finished word, so the count for a single event starts over.
    if (profile->CharacterHunt.CurrentWordIndex == 0)
        ResetAchievementProgress("WordysCompleteSingleEvent");
}

// Null for an unknown type, which lets updates and resets of achievements missing from the data
// pass without effect.
std::shared_ptr<Achievement> AchievementSystem::TryGetAchievement(std::string_view type) const {
    const auto* const found = _achievements.Find(type);
    return found ? *found : nullptr;
}

void AchievementSystem::UpdateAchievementProgress(std::string_view type, int amount, bool setProgress,
                                                  AchievementSaveOption saveOption) {
    const auto achievement = TryGetAchievement(type);
    if (!achievement || achievement->IsAchievementCompleted())
        return;
    Achievement& award = *achievement;
    // Single-run achievements count in SingleRunProgress, and Progress keeps the best run: after a
    // best of 40, a run of 25 leaves 40. Those tracked exactly wait for HandleRunEnded instead,
    // because the count may still move past the goal during the run.
    if (award.IsSingleRun()) {
        award.SingleRunProgress = setProgress ? amount : award.SingleRunProgress + amount;
        if (!award.IsTrackedExactly())
            award.Progress = std::max(award.Progress, award.SingleRunProgress);
    } else {
        award.Progress = setProgress ? amount : award.Progress + amount;
    }
    // The index of the highest tier reached: with goals 10, 20, 30, 40 a progress of 20 gives
    // active tier 2, so 1. With all reached it is 4, as GetCurrentActiveTier then goes one
    // further.
    const int reached = award.GetCurrentActiveTier() - 1;
    if (award.Progress >= award.Goal && award.NotifiedTier < reached && !award.IsTrackedExactly() &&
        award.HasJustCompletedTier()) {
        // Set before the event is raised and the state is saved, so the same tier isn't announced
        // twice, even if a listener reports progress again.
        award.NotifiedTier = reached;
        _achievementCompleteEvent->Raise(achievement);
        if (saveOption == SaveIfComplete)
            AppManagers::Achievements().SaveState();
        AppManagers::InGameNotifications().AddOrUpdateNotification(award.NotificationPath(),
                                                                   UINotificationType::Generic, {}, true);
    }
    if (saveOption == AlwaysSave)
        AppManagers::Achievements().SaveState();
}
// For a single-run achievement only the running count is cleared, and the best result in Progress
// stays. Nothing is saved here.
void AchievementSystem::ResetAchievementProgress(std::string_view type) {
    if (const auto achievement = TryGetAchievement(type))
        (achievement->IsSingleRun() ? achievement->SingleRunProgress : achievement->Progress) = 0;
}

// Runs

void AchievementSystem::ListenToRun() {
    // Keeps what Subscribe returns, so that Initialize can drop it all before subscribing again.
    const auto listen = [this](auto& source, auto reaction) {
        _subscriptions.push_back(source.Subscribe({this, reaction}));
    };
    using Self = AchievementSystem;
    listen(*_runStarted, &Self::HandleRunStarted);
    listen(*_gameEndedRunEvent, &Self::HandleRunEnded);
    listen(*_sneakersEnabled, &Self::HandleSneakersEnabled);
    listen(*_sneakersDisabled, &Self::HandleSneakersDisabled);
    listen(_missionTargetHelper->TargetUpdate, &Self::HandleTargetUpdate);
    // Leaving the lane starts the score for a single lane over; resets of other targets are of no
    // interest here.
    listen(_missionTargetHelper->TargetReset, [this](MissionTarget target) {
        if (target == MissionTarget::StayInLane)
            ResetAchievementProgress("ScoreSingleLane");
    });
}
void AchievementSystem::HandleRunStarted() {
    // A negative value means that no sneakers are running; 0 is a valid start at the beginning of
    // a run.
    _sneakerTimer = -1.0f;
    for (const auto& [type, achievement] : _achievements)
        achievement->SingleRunProgress = 0;
}
void AchievementSystem::HandleRunEnded() {
    // Only now is the count final. With a goal of 100, a run that ends on 100 is taken over, while
    // one that passed it and ended on 103 leaves Progress as it was.
    for (const auto& [type, achievement] : _achievements)
        if (achievement->IsTrackedExactly() && achievement->SingleRunProgress == achievement->Goal)
            achievement->Progress = achievement->SingleRunProgress;
    AppManagers::Achievements().SaveState();
}
void AchievementSystem::HandleSneakersEnabled() {
    // Sneakers picked up while others are still on keep the first start, so the whole stretch
    // counts as one.
    if (_sneakerTimer < 0.0f)
        _sneakerTimer = _missionTargetHelper->SecondsOfRun();
}
void AchievementSystem::HandleSneakersDisabled() {
    constexpr float lastFrame = 0.1f;  // it ends them before it counts as a part of the run
    // From 12.0 to 21.95 seconds is 9.95, and with the last frame 10.05, which counts as 10
    // instead of 9. The exchange also clears the timer, so a second disabling adds nothing.
    if (const float start = std::exchange(_sneakerTimer, -1.0f); start >= 0.0f)
        Add("SneakersActive", static_cast<int>(std::floor(_missionTargetHelper->SecondsOfRun() - start + lastFrame)),
            SaveIfComplete);
}

// One target can feed several achievements and interrupt others: a coin adds to the coins of the
// run and clears the score made without coins, a dodge clears the score made without dodging.
// Score itself goes to all three conditional achievements, since their resets take care of the
// conditions.
void AchievementSystem::HandleTargetUpdate(MissionTarget target, int amount) {
    switch (target) {
        case MissionTarget::PickupPowerups:
            return Add("PickupPowerups", amount, SaveIfComplete);
        case MissionTarget::PickupKeys:
            return Add("PickupKeys", amount, SaveIfComplete);
        case MissionTarget::PickupCoins:
            Add("PickupCoinsSingleRun", amount, SaveIfComplete);
            return ResetAchievementProgress("ScoreNoCoinsSingleRun");
        case MissionTarget::DodgeBarriers:
            return ResetAchievementProgress("ScoreNoDodgeSingleRun");
        case MissionTarget::CollectScore:
            Add("ScoreNoCoinsSingleRun", amount, SaveIfComplete);
            Add("ScoreNoDodgeSingleRun", amount, SaveIfComplete);
            return Add("ScoreSingleLane", amount, SaveIfComplete);
        case MissionTarget::DailyChallengeClaim:
            return Add("DailyChallengeClaim", amount, AlwaysSave);
        case MissionTarget::DailyChallengeComplete:
            return Add("DailyChallengeComplete", amount, AlwaysSave);
        default:
            return;
    }
}

// What the player owns

void AchievementSystem::ListenToCollection() {
    const auto listen = [this](auto& source, auto reaction) {
        _subscriptions.push_back(source.Subscribe({this, reaction}));
    };
    CharactersManager& characters = AppManagers::Characters();
    // The owned count is set rather than raised by one, here and for outfits and boards, so a
    // repeated event can't count the same thing twice.
    listen(characters.OnCharacterAdded, [this](const CharacterOutfitIdentifier&, RewardOrigin) {
        Set("OwnCharacters", ProfileManager::Current()->Characters.OwnedCharacters.Count(), AlwaysSave);
    });
    listen(characters.OnOutfitAdded, [this](const CharacterOutfitIdentifier&, RewardOrigin) {
        Set("OwnOutfits", ProfileManager::Current()->Characters.NumberOfOwnedOutfits(), AlwaysSave);
    });
    listen(AppManagers::Boards().OnBoardAdded, [this](const BoardUpgradeIdentifier&, RewardOrigin) {
        Set("OwnBoards", ProfileManager::Current()->Boards.OwnedBoards.Count(), AlwaysSave);
    });
    RewardsManager& rewards = AppManagers::Rewards();
    listen(rewards.MysteryBoxOpened, [this] { Add("OpenMysteryBoxes", 1, AlwaysSave); });
    listen(rewards.SuperMysteryBoxOpened, [this] { Add("OpenSuperMysteryBoxes", 1, AlwaysSave); });
    listen(rewards.JackpotAquired, [this] { Add("Jackpots", 1, AlwaysSave); });
    // Binds to the trophies of the profile that is current at this moment; without one there is
    // nothing to subscribe to.
    if (ProfileModel* const profile = ProfileManager::Current())
        listen(profile->Trophies.OnChanged, &AchievementSystem::HandleTrophies);
}
// The event doesn't say which set has changed, so all are recomputed. Each set's id doubles as the
// type of its achievement.
void AchievementSystem::HandleTrophies() {
    const AchievementsManager& manager = AppManagers::Achievements();
    for (const Data::TrophyData* set : manager.GetTrophySets())
        Set(set->Id, manager.GetTrophyAchievementProgress(set->Id), SkipSave);
    AppManagers::Achievements().SaveState();
}

// Other goals

void AchievementSystem::ListenToGoals() {
    const auto listen = [this](auto& source, auto reaction) {
        _subscriptions.push_back(source.Subscribe({this, reaction}));
    };
    listen(AppManagers::Achievements().AchievementsUpdated, &AchievementSystem::HandleAchievementsUpdated);
    listen(AppManagers::Missions().OnMissionCompleted, [this](const MissionsManager::Mission&) {
        Add("CompleteMissions", 1, SaveIfComplete);
        // A mission can also be completed outside a run, and then it must not count towards those
        // of a single run.
        if (_isInPlayState->Value())
            Add("MissionsSingleRun", 1, SaveIfComplete);
    });
    // The streak is taken over as it stands rather than added to, because the profile already does
    // the counting.
    listen(AppManagers::WordHunt().OnWordHuntCompleted,
           [this] { Set("CompleteDailyInRow", ProfileManager::Current()->WordHunt.CurrentStreak, AlwaysSave); });
    // Each finished hunt counts for both, but the second is cleared in HandleAchievementsUpdated
    // when the hunt is at its first word.
    listen(AppManagers::CharacterHunt().OnCharacterHuntCompleted, [this] {
        Add("WordysComplete", 1, SkipSave);
        Add("WordysCompleteSingleEvent", 1, SkipSave);
        AppManagers::Achievements().SaveState();
    });
    listen(AppManagers::Leaderboards().CollectedCoinsFromFriend,
           [this](int amount) { Add("CoinsFromFriends", amount, AlwaysSave); });
    listen(AppManagers::AdPlacements().OnDailyVideoWatched, [this] { Add("WatchAdForKeys", 1, AlwaysSave); });
    listen(AppManagers::TopRun().OnCollectTopRunReward, &AchievementSystem::HandleTopRunReward);
}
// Any bracket earns the medal; the two named ones count for an achievement of their own on top of
// that.
void AchievementSystem::HandleTopRunReward(const std::string& bracketId) {
    Add("TopRunMedal", 1, SkipSave);
    if (bracketId == TopRunRank0AchievementBracket)
        Add("TopRunRank0", 1, SkipSave);
    if (bracketId == TopRunRank1AchievementBracket)
        Add("TopRunRank1", 1, SkipSave);
    AppManagers::Achievements().SaveState();
}

// Lists the events, variables and helper that the handlers use. The map, the subscriptions and the
// sneaker timer are left out: they are state that Initialize and the handlers build up themselves.
void Describe(Engine::TypeBuilder<AchievementSystem>& type) {
    using Self = AchievementSystem;
    type.Base<Common::DataAssetSystem>()
        .Field<&Self::_missionTargetHelper>()
        .Field<&Self::_runStarted>()
        .Field<&Self::_sneakersEnabled>()
        .Field<&Self::_sneakersDisabled>()
        .Field<&Self::_gameEndedRunEvent>()
        .Field<&Self::_achievementCompleteEvent>()
        .Field<&Self::_isInPlayState>();
}
static const Engine::Described<AchievementSystem> achievementSystem;

}  // namespace QARVO::Dunrail::Meta

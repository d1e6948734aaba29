/*
 * Picks the challenge for a date, joins the player to it, and turns his best score into unlocked
 * and then claimed rewards. What he has joined is kept in the profile's ChallengeModel;
 * CurrentChallenge and the requirements multiplier are worked out from it when a profile is loaded
 * or merged, and again when a new challenge is set up. A run's score comes in through
 * UpdateLocalChallengeProgress, which opens tiers, and ClaimReward pays them out. Entering the
 * main screen or starting a run can move him on to the next challenge.
 */
#include "Meta/Competition/ChallengeManager.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/Platform/Exception.h"
#include "Foundation/Logging/LogChannels.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Scheduler.h"
#include "Meta/Competition/Account.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Meta/LiveOps/TimeSlotRules.h"
#include "Meta/Notices/InGameNotificationsHelper.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

using Engine::DateTime;

static const Core::Logging::Log& ChallengeLog() {
    static const Core::Logging::Log log(
        Core::Logging::LogChannels::Engine("DailyChallengeManager", Core::Logging::LogLevel::Error));
    return log;
}
// Without game data this gives an empty record, so callers can loop over its sets and fallbacks
// without a null check. That record is shared by all calls and should only be read.
static Data::DailyChallengeData& ChallengeRecords() {
    static Data::DailyChallengeData none;
    auto* const challenges = GameDataManager::Instance().Challenges();
    return challenges ? challenges->DailyChallenge : none;
}
// Needs a loaded profile. Where there may be none, ask ChallengeInHand first, which gives null
// then.
static ChallengeModel& SavedChallenge() { return ProfileManager::Current()->Challenge; }
static std::shared_ptr<ChallengeState> ChallengeInHand() {
    return ProfileManager::Current() ? SavedChallenge().DefaultChallengeState() : nullptr;
}

void ChallengeManager::Initialize() {
    AppManagers::Profiles().OnProfileLoaded.Add({this, &ChallengeManager::HandleProfileLoaded});
    // A merge can replace the saved challenge just as a load does, so both run the same handler.
    AppManagers::Profiles().OnProfileMerged.Add({this, &ChallengeManager::HandleProfileLoaded});
    ProgressTracker.RegisterProgressProvider(*this);
}
void ChallengeManager::HandleProfileLoaded() {
    // The challenge is looked up by the date on which the saved one began, not by today's, so that
    // prizes of one that is over can still be claimed.
    CurrentChallenge = HasChallenge() ? ChallengeForDate(ChallengeInHand()->StartDate) : nullptr;
    CacheRequirementsMultiplier();
    // Comes after the two lines above: the reporter's constructor calls Reset, which reads
    // CurrentChallenge and the requirements from this manager.
    ChallengeReporter = std::make_unique<Meta::ChallengeReporter>();
    ChallengeReporter->OnChallengeTierReached.Add({this, [this] { OnChallengeTierReached.Raise(); }});
}

// Which challenge is on

/// How it stood, or will stand, on that date: prizes of yesterday's challenge are asked for today.
static TimeSlotStatus SlotOfSet(const Data::ChallengeSet& set, DateTime date) {
    if (!set.TimeSlot)
        return {};
    // The start is asked for with the player's profile, and the status is then worked out for the
    // given date instead of the present.
    const DateTime start = AppManagers::Scheduler().GetActualStartTime(*set.TimeSlot, ProfileManager::Current());
    return TimeSlotRules::Status(*set.TimeSlot, start, date);
}

// Both ends of the slot count as inside it. Where slots overlap, the set that comes first in the
// records wins.
const Data::ChallengeSet* ChallengeManager::ChallengeSetForDate(DateTime date) const {
    for (const Data::ChallengeSet& set : ChallengeRecords().SeasonChallengeSets) {
        const TimeSlotStatus slot = SlotOfSet(set, date);
        if (slot.StartTime <= date && date <= slot.EndTime)
            return &set;
    }
    return nullptr;
}

/// When the last challenge of the latest season's set ends. From then on the regular ones take turns by the day.
DateTime ChallengeManager::GetLatestChallengeSetEndDate(DateTime date) const {
    const Data::ChallengeSet* latest = nullptr;
    DateTime start;
    for (const Data::ChallengeSet& set : ChallengeRecords().SeasonChallengeSets) {
        const TimeSlotStatus slot = SlotOfSet(set, date);
        // Leaves out sets that haven't begun by the date, and those that began before the best one
        // found so far.
        if (slot.StartTime > date || slot.StartTime < start)
            continue;
        latest = &set;
        start = slot.StartTime;
        // This set has begun and isn't over, so the search can stop here.
        if (slot.EndTime >= date)
            break;
    }
    // The end is the sum of the challenges' durations, not the end of the slot. A set that starts
    // on 1 March with three challenges of one day each ends on 4 March.
    if (latest)
        for (const Data::Challenge* challenge : latest->Challenges)
            start = start + challenge->Duration();
    return start;
}

// Looks in the season's set first and then among the fallbacks. Null means that there is neither.
// If startTime is given, it receives the start of the challenge that was found, or an empty date
// with null.
const Data::Challenge* ChallengeManager::ChallengeForDate(DateTime date, DateTime* startTime) const {
    const auto tellStart = [startTime](DateTime start) {
        if (startTime)
            *startTime = start;
    };
    if (const Data::ChallengeSet* const set = ChallengeSetForDate(date)) {
        DateTime start = SlotOfSet(*set, date).StartTime;
        // The challenges of a set follow each other without a gap. In a set from 1 March with
        // durations of two days and one day, 3 March 05:00 is past the end of the first (3 March
        // 00:00), so the second is returned with 3 March as its start. If the slot outlasts its
        // challenges, the loop ends without a result and the fallbacks take over.
        for (const Data::Challenge* challenge : set->Challenges) {
            if (date < start + challenge->Duration()) {
                tellStart(start);
                return challenge;
            }
            start = start + challenge->Duration();
        }
    }
    const auto& fallbacks = ChallengeRecords().FallbackChallenges;
    if (fallbacks.empty()) {
        tellStart({});
        return nullptr;
    }
    const DateTime end = GetLatestChallengeSetEndDate(date);
    // Whole days since the last set's challenges ended choose the fallback. With an end on 4
    // March, 9 March 10:00 gives 5 days; of three fallbacks that is index 5 % 3 = 2, and it starts
    // on 9 March 00:00.
    const int days = (date - end).DaysPart();
    // The remainder is taken with an unsigned size, in which a negative count would become a huge
    // number. Hence the lower limit of 0.
    const auto index = std::max(days, 0) % fallbacks.size();
    tellStart(end.AddDays(days));
    ChallengeLog().InfoFormat("Grabbing fallback challenge with index {0}", index);
    return fallbacks[index];
}

// The empty date means that no challenge is available. In a season's set the first challenge end
// after now is the answer; otherwise it is reckoned from the start of the one the player has
// joined.
DateTime ChallengeManager::GetNextEndTime() const {
    if (!IsChallengeAvailable())
        return {};
    const DateTime now = AppCore::ClientTime();
    if (const Data::ChallengeSet* const set = ChallengeSetForDate(now)) {
        DateTime end = AppManagers::Scheduler().GetTimeSlotStatus(set->TimeSlot).StartTime;
        for (const Data::Challenge* challenge : set->Challenges)
            if ((end = end + challenge->Duration()) > now)
                return end;
    }
    const auto state = ChallengeInHand();
    return state && CurrentChallenge ? state->StartDate + CurrentChallenge->Duration() : DateTime();
}

int ChallengeManager::MinimumMultiplier() const { return ChallengeRecords().MinimumMultiplier; }
bool ChallengeManager::IsScoreShared() const { return Account::IsScoreShared(); }
bool ChallengeManager::DoesPlayerQualify() const {
    return AppManagers::ScoreMultiplier().BaseMultiplier() >= MinimumMultiplier();
}
bool ChallengeManager::HasActiveChallenge() const {
    const auto state = ChallengeInHand();
    const DateTime now = AppCore::ClientTime();
    // The duration used below is that of the challenge in force now, not of the saved one. With no
    // challenge for today, nothing counts as active, whatever the profile holds.
    const Data::Challenge* const challenge = state ? ChallengeForDate(now) : nullptr;
    // Who has flown west may be back before its start. One that begins later still was joined by a wrong clock.
    return challenge && state->StartDate < now + challenge->Duration() &&
           now < state->StartDate + challenge->Duration();
}
bool ChallengeManager::HasChallenge() const {
    const auto state = ChallengeInHand();
    // A start date of zero ticks means that no challenge has been joined yet.
    if (!state || state->StartDate.Ticks() == 0)
        return false;
    const Data::Challenge* const challenge = ChallengeForDate(state->StartDate);
    return challenge && !challenge->ID.empty();
}
bool ChallengeManager::IsChallengeAvailable() const {
    return ChallengeForDate(AppCore::ClientTime()) || HasActiveChallenge();
}

// Joins the player to the challenge of this moment. It does nothing while one is active, when his
// multiplier is too low, or when there is no challenge for now, so callers needn't check these
// first.
void ChallengeManager::SetupLocalChallenge() {
    if (HasActiveChallenge())
        return ChallengeLog().Info("Attempting to start a new challenge with one already active! No can do, buddy!");
    if (!DoesPlayerQualify())
        return ChallengeLog().Info(
            "Attempting to start a new challenge without enough score multiplier! No can do, buddy!");
    const DateTime now = AppCore::ClientTime();
    DateTime start;
    const Data::Challenge* const next = ChallengeForDate(now, &start);
    if (!next)
        return;
    ChallengeLog().Info("Setting up new challenge");
    // Must come before the reset: claiming needs the old CurrentChallenge together with the old
    // reward states, and the reset would lose what is still unclaimed.
    ClaimAllAvailableRewards();
    SavedChallenge().ResetDailyChallenge();
    CurrentChallenge = next;
    const Data::ChallengeSet* const set = ChallengeSetForDate(now);
    // Rounds the start down to the full hour by taking off what the time of day has beyond it:
    // 09:20:15 becomes 09:00:00.
    start = start - Engine::TimeSpan{start.TimeOfDay().ticks % (3600 * Engine::TimeSpan::TicksPerSecond)};
    // The base multiplier is handed over here because the requirements are scaled by its value at
    // the start. Where no set covers this moment, "fallback" takes the place of a slot id.
    SavedChallenge().SetNewChallengeState(AppManagers::ScoreMultiplier().BaseMultiplier(), start,
                                          static_cast<int>(next->RewardTiers.size()),
                                          set && set->TimeSlot ? set->TimeSlot->ID : "fallback");
    ClearCachedGroup();
    // Needs the new state, whose MultiplierOnStart it reads. The reporter comes last, since it
    // computes its goals with the multiplier cached here.
    CacheRequirementsMultiplier();
    if (ChallengeReporter)
        ChallengeReporter->Reset();
}

// Requirements

void ChallengeManager::CacheRequirementsMultiplier() {
    const auto state = ChallengeInHand();
    // Built on the multiplier at the start of the challenge, so a multiplier raised later doesn't
    // move the goals of one that is under way.
    _requirementsMultiplier = state ? ChallengeRecords().GetRequirementsMultiplier(state->MultiplierOnStart) : 1.0f;
}
// Gives the first tier that is still locked, in the order of the list, or -1 if there is none.
int ChallengeManager::GetNextUnlockedRewardIndex(const ChallengeState& state) const {
    const auto locked = std::ranges::find(state.RewardStates, RewardState::Locked);
    return locked == state.RewardStates.end() ? -1 : static_cast<int>(locked - state.RewardStates.begin());
}
float ChallengeManager::RequirementForNextLockedTier() const {
    const auto state = ChallengeInHand();
    // An index of -1 turns into the largest size_t here, so the range check below also covers the
    // case that no tier is locked.
    const auto index = state ? static_cast<std::size_t>(GetNextUnlockedRewardIndex(*state)) : SIZE_MAX;
    return CurrentChallenge && index < CurrentChallenge->RewardTiers.size()
               ? RequirementForTier(CurrentChallenge->RewardTiers[index])
               : -1.0f;
}
// Measures against the points of the current run, not the saved best. At a requirement of 3000,
// 2400 points leave 600. The result can be zero or negative once the run has passed the goal,
// because tiers are unlocked from a run's final points.
std::int64_t ChallengeManager::PointsToNextLockedTier() const {
    const float requirement = RequirementForNextLockedTier();
    return requirement < 0.0f
               ? -1
               : static_cast<std::int64_t>(
                     requirement - static_cast<float>(AppManagers::CoreRunner().RunSessionData().PointsEarned()));
}
std::int64_t ChallengeManager::GetReviveHintDisplayValueOfNextTier() const {
    const std::int64_t points = PointsToNextLockedTier();
    // The largest number stands for "nothing left to reach", so that it can't be mistaken for a
    // goal close at hand.
    return points <= 0 ? std::numeric_limits<std::int64_t>::max() : points;
}
std::vector<const Data::RewardTier*> ChallengeManager::GetLockedRewardTiersForActiveDefault() const {
    std::vector<const Tier*> locked;
    if (!CurrentChallenge || !HasActiveChallenge())
        return locked;
    const auto& states = ChallengeInHand()->RewardStates;
    // The saved states and the tiers in the game data can differ in number, so the loop stops at
    // the shorter list.
    for (std::size_t i = 0; i < std::min(states.size(), CurrentChallenge->RewardTiers.size()); ++i)
        if (states[i] == RewardState::Locked)
            locked.push_back(&CurrentChallenge->RewardTiers[i]);
    return locked;
}

// Progress

std::int64_t ChallengeManager::GetDefaultChallengeScore() const {
    const auto state = ChallengeInHand();
    return state ? state->CurrentScore : 0;
}
// Returns true only if the run beat the saved best; an equal score changes nothing. The progress
// tracker uses the answer to decide whose scores to submit.
bool ChallengeManager::UpdateLocalChallengeProgress(const RunSessionData& run) {
    const std::int64_t score = run.EndGamePoints();
    // One that ends after midnight counts for the challenge in which it began.
    if (!DoesPlayerQualify() || !HasChallenge() || GetDefaultChallengeScore() >= score)
        return false;
    SavedChallenge().SetScore(score);
    UpdateRewardStates(score);
    if (LatestChallengeGroup && LatestChallengeGroup->Me)
        LatestChallengeGroup->Me->SetScore(score);
    return true;
}
void ChallengeManager::UpdateRewardStates(std::int64_t score) {
    if (!CurrentChallenge)
        return ChallengeLog().Warning("Attempting to update rewards state with no active challenge. Shouldn't happen");
    const auto state = ChallengeInHand();
    // With requirements of 1500, 3000 and 6000, a score of 3200 turns the first two tiers from
    // locked to unclaimed in one pass. Tiers that are already unclaimed or claimed are skipped, so
    // their signal isn't raised again.
    for (std::size_t i = 0; i < std::min(state->RewardStates.size(), CurrentChallenge->RewardTiers.size()); ++i) {
        const Tier& tier = CurrentChallenge->RewardTiers[i];
        if (state->RewardStates[i] != RewardState::Locked || static_cast<float>(score) < RequirementForTier(tier))
            continue;
        SavedChallenge().SetRewardState(static_cast<int>(i), RewardState::Unclaimed);
        OnChallengeRewardUnlocked.Raise(tier, *CurrentChallenge, state->TimeSlotId);
        AppManagers::InGameNotifications().AddOrUpdateNotification(
            InGameNotificationsHelper::ChallengeRewardNotification(), UINotificationType::Generic, {}, true);
    }
    // The reporter's goals were taken from the states before this change, so it has to gather them
    // again.
    if (ChallengeReporter)
        ChallengeReporter->Reset();
}
void ChallengeManager::SetNumberOfRewardStates(int numTiers) {
    // New places are locked, surplus ones are cut off at the end, and a negative number counts as
    // 0. There must be a challenge in hand.
    ChallengeInHand()->RewardStates.resize(static_cast<std::size_t>(std::max(numTiers, 0)), RewardState::Locked);
    SavedChallenge().NotifyChanges();
}

// Claiming

std::vector<Data::RewardItemData> ChallengeManager::GetClaimableRewardsForTier(int tierIndex) const {
    std::vector<Data::RewardItemData> rewards;
    const auto index = static_cast<std::size_t>(tierIndex);
    if (!ChallengeInHand() || !SavedChallenge().CanRewardTierBeClaimed(tierIndex) || !CurrentChallenge ||
        index >= CurrentChallenge->RewardTiers.size())
        return rewards;
    // Each entry is first resolved for this player, which may give its fallback, and is left out
    // if it isn't available.
    for (const Data::RewardWithFallback& each : CurrentChallenge->RewardTiers[index].Rewards)
        if (const auto& reward = AppManagers::Rewards().ForPlayer(each);
            AppManagers::Rewards().IsRewardAvailable(reward))
            rewards.push_back(reward);
    return rewards;
}
int ChallengeManager::NumUnclaimedRewards() const {
    const auto state = ChallengeInHand();
    return state ? static_cast<int>(std::ranges::count(state->RewardStates, RewardState::Unclaimed)) : 0;
}
// Does nothing for a tier that can't be claimed, so it may be called for any index.
void ChallengeManager::ClaimReward(int tierIndex) {
    const auto index = static_cast<std::size_t>(tierIndex);
    if (!ChallengeInHand() || tierIndex < 0 || !SavedChallenge().CanRewardTierBeClaimed(tierIndex) ||
        !CurrentChallenge || index >= CurrentChallenge->RewardTiers.size())
        return;
    // Gathered before the state changes, because GetClaimableRewardsForTier itself asks whether
    // the tier can still be claimed.
    const auto rewards = GetClaimableRewardsForTier(tierIndex);
    SavedChallenge().SetRewardState(tierIndex, RewardState::Claimed);
    // All tiers share one notification, so it stays until the last unclaimed reward is gone.
    if (!HasUnclaimedReward())
        AppManagers::InGameNotifications().RemoveNotification(InGameNotificationsHelper::ChallengeRewardNotification(),
                                                              UINotificationType::Generic);
    OnChallengeRewardCollected.Raise(CurrentChallenge->RewardTiers[index], *CurrentChallenge,
                                     ChallengeInHand()->TimeSlotId);
    AppManagers::Rewards().AddRewardsToWallet(rewards, RewardOrigin::DailyChallenge);
}
void ChallengeManager::ClaimAllAvailableRewards() {
    if (CurrentChallenge)
        for (int i = 0; i < std::ssize(CurrentChallenge->RewardTiers); ++i)
            ClaimReward(i);
}

// Screens

void ChallengeManager::HandleMainScreenEntered() {
    // Unclaimed rewards hold the new challenge back, since setting it up would claim them without
    // the player seeing it.
    if (DoesPlayerQualify() && !HasActiveChallenge() && !HasUnclaimedReward())
        SetupLocalChallenge();
    UpdateNewChallengeNotification();
}
void ChallengeManager::HandleRunStarted() {
    // Here unclaimed rewards are no hindrance, but a player who has never joined a challenge isn't
    // joined by a run.
    if (HasChallenge() && !HasActiveChallenge())
        SetupLocalChallenge();
}
void ChallengeManager::UpdateNewChallengeNotification() {
    if (!ProfileManager::Current())
        return;
    InGameNotificationsManager& notices = AppManagers::InGameNotifications();
    const std::string path = InGameNotificationsHelper::NewChallengeNotification();
    // In the cases that neither branch covers, such as onboarding shown but no active challenge,
    // the notification is left as it is.
    if (SavedChallenge().OnboardingShown && HasActiveChallenge())
        notices.RemoveNotification(path, UINotificationType::Generic);
    else if (!SavedChallenge().OnboardingShown && DoesPlayerQualify())
        notices.AddOrUpdateNotification(path, UINotificationType::Generic, {}, true);
}

}  // namespace QARVO::Dunrail::Meta

/*
 * Picks the word of the day from the schedule and counts its letters in the profile. Refresh
 * copies word, reward and end time into WordHuntInstance, while the letter index is read live from
 * the profile. Each pickup raises that index, and the one that completes the word pays the reward,
 * lengthens the streak and reports the completion. Refresh therefore has to run before pickups
 * count, since without a word the hunt passes for completed.
 */
#include "Meta/Goals/WordHuntManager.h"

#include "Analytics/AnalyticsHelper.h"
#include "Analytics/AnalyticsManager.h"
#include "Analytics/Events/WordHuntCompletedDataEvent.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/Text.h"
#include "Foundation/Logging/Log.h"
#include "Foundation/Logging/LogChannels.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Hunts.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Run/ReviveSystem.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

static const Core::Logging::Log& WordHuntLog() {
    using Core::Logging::LogLevel;
    static const Core::Logging::Log log(
        Core::Logging::LogChannels::Engine("WordHuntManager", LogLevel::Error | LogLevel::Info));
    return log;
}
static const Data::WordHuntData& WordHuntRules() {
    // Stands in while there is no hunt data, so callers get empty lists instead of having to test
    // for null.
    static const Data::WordHuntData none;
    Data::HuntData* const hunts = GameDataManager::Instance().Hunts();
    return hunts ? hunts->WordHunt : none;
}

int BaseWordHuntInstanceData::WordHuntTimeLeft() const {
    return static_cast<int>((NextWordTime - AppCore::ClientTime()).TotalSeconds());
}
int WordHuntInstanceData::CurrentLetterIndex() const {
    // Read from the profile on each call, so a merged or newly loaded profile counts at once.
    const ProfileModel* const profile = ProfileManager::Current();
    return profile ? profile->WordHunt.CurrentLetterIndex : 0;
}

void WordHuntManager::Initialize() {
    AppManagers::Profiles().OnProfileLoaded.Add({this, &WordHuntManager::Refresh});
    AppManagers::Profiles().OnProfileMerged.Add({this, &WordHuntManager::Refresh});
    GameDataManager::Instance().OnGameDataProcessed.Add({this, &WordHuntManager::Refresh});
}

int WordHuntManager::GetCurrentWordIndex() const {
    return AppManagers::Scheduler().GetTimeSlotStatus(WordHuntRules().TimeSlot).Occurrence;
}
std::string WordHuntManager::GetCurrentWord() const {
    const auto& words = WordHuntRules().Words;
    if (words.empty())
        return {};
    // A negative occurrence becomes 0, as the cast would turn it into a huge number. With 3 words,
    // occurrence 7 gives 7 % 3 = 1, the second word.
    const auto day = static_cast<std::size_t>(std::max(GetCurrentWordIndex(), 0));
    return Engine::InSmallLetters(words[day % words.size()]);
}
const std::vector<Data::RewardItemData>& WordHuntManager::GetWordHuntRewards() const {
    return WordHuntRules().RewardProgression;
}
/// Past the last one it stays the last.
Data::RewardItemData WordHuntManager::GetNextReward() const {
    const auto& rewards = GetWordHuntRewards();
    const auto streak = static_cast<std::size_t>(std::max(ProfileManager::Current()->WordHunt.CurrentStreak, 0));
    // With 3 rewards, a streak of 0 gives the first and a streak of 5 the third. The test for an
    // empty list must come first, since size() - 1 would wrap around. Needs a current profile.
    return rewards.empty() ? Data::RewardItemData() : rewards[std::min(streak, rewards.size() - 1)];
}

void WordHuntManager::Refresh() {
    ProfileModel* const profile = ProfileManager::Current();
    if (!profile)
        return;
    const TimeSlotStatus status = AppManagers::Scheduler().GetTimeSlotStatus(WordHuntRules().TimeSlot);
    WordHuntInstance.CurrentWord = GetCurrentWord();
    WordHuntInstance.CurrentReward = GetNextReward();
    WordHuntInstance.NextWordTime = status.EndTime;
    if (status.Happening)  // a clock from before the first word would end the streak
        profile->WordHunt.SetCurrentWord(WordHuntInstance.CurrentWord, AppCore::ClientTime());
    AppManagers::Scheduler().ObserveTimeSlot(WordHuntRules().TimeSlot);
    WordHuntLog().InfoFormat("Word of the day is {0}! Letters captured: {1}", WordHuntInstance.CurrentWord,
                             WordHuntInstance.CurrentLetterIndex());
}

void WordHuntManager::WordHuntLetterPickedUp() {
    ProfileModel* const profile = ProfileManager::Current();
    // Also true for an empty word, so nothing is counted or paid when there is none.
    if (!profile || WordHuntInstance.HasCompletedHunt())
        return;
    profile->WordHunt.IncrementLetterIndex();
    // Sees the new index through the profile: in a word of four letters the fourth pickup moves it
    // from 3 to 4, where no letter is left.
    const bool isCompleted = WordHuntInstance.HasCompletedHunt();
    NotifyLetterUpdated();
    if (!isCompleted)
        return;
    // An empty reward list leaves the type at Default. Then nothing is paid, but the day still
    // counts for the streak.
    if (WordHuntInstance.CurrentReward.Type != Data::RewardType::Default)
        AppManagers::Rewards().AddRewardToWallet(&WordHuntInstance.CurrentReward, RewardOrigin::WordHunt);
    // Raised before the report, so the event carries the streak with this word included.
    // CurrentReward keeps its value until the next Refresh.
    profile->WordHunt.IncrementStreak();
    NotifyWordHuntCompleted();
}

void WordHuntManager::NotifyWordHuntCompleted() {
    const ProfileModel& profile = *ProfileManager::Current();
    const auto run = AnalyticsHelper::Instance();
    WordHuntCompletedDataEvent event;
    // Outside a run there is no helper instance, and the run number is sent as 0.
    AppManagers::Analytics().LogEvent(event.Configure(profile.Stats.TotalRuns, WordHuntInstance.CurrentWord,
                                                      profile.WordHunt.CurrentStreak,
                                                      run ? run->RunStats.RunNumber : 0));
    OnWordHuntCompleted.Raise();
}

}  // namespace QARVO::Dunrail::Meta

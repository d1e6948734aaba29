/*
 * Builds the player's achievements from game data and the saved profile, pays for finished tiers
 * and writes progress back. The list is made anew when a profile is loaded or merged or game data
 * is processed, and it fills only once both are there. In between, the live objects hold the
 * progress and SaveState copies it into the profile. A rebuild reads the profile again, so
 * progress that was not saved by then is lost. Collecting a tier changes the live object and ends
 * in a save.
 */
#include "Meta/Goals/AchievementsManager.h"

#include "Analytics/AnalyticsManager.h"
#include "Analytics/Events/AchievementCollectedEvent.h"
#include "App/AppManagers.h"
#include "Engine/Platform/Log.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "GameData/GameDataManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Goals/Achievement.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

// Looked up on each call, so a change of profile is followed. There must be a current profile.
static AchievementsModel& SavedAchievements() { return ProfileManager::Current()->Achievements; }

void AchievementsManager::Initialize() {
    AppManagers::Profiles().OnProfileLoaded.Add({this, &AchievementsManager::PrepareAchievements});
    AppManagers::Profiles().OnProfileMerged.Add({this, &AchievementsManager::PrepareAchievements});
    GameDataManager::Instance().OnGameDataProcessed.Add({this, &AchievementsManager::PrepareAchievements});
}

// Makes new objects instead of updating the old ones. One that a screen still holds lives on, but
// GetAchievement no longer finds it.
void AchievementsManager::PrepareAchievements() {
    _achievements.clear();
    const ProfileModel* const profile = ProfileManager::Current();
    auto* const records = GameDataManager::Instance().Achievements();
    if (profile && records)
        for (Data::AchievementData& definition : records->Achievements) {
            if (definition.Tiers.size() < Achievement::MaximumTiers) {
                Engine::LogError("The achievement " + definition.Type + " has too few tiers.");
                continue;  // what is saved of it stays
            }
            // Left out of the list only: SaveState passes over definitions without a live
            // achievement, so an earlier record stays.
            if (definition.RequiresFacebook() && !profile->AllowsSocialRewards())
                continue;
            const auto saved = SavedAchievements().GetByType(definition.Type);
            // The trophies in the profile decide here, not the number saved last: 1 for a complete
            // set, otherwise 0.
            if (saved && definition.IsTrophy())
                saved->Progress = GetTrophyAchievementProgress(definition.Type);
            const auto achievement = std::make_shared<Achievement>(definition, saved ? saved->Tier : 0);
            if (!achievement->IsAchievementCompleted()) {
                achievement->Progress = saved ? saved->Progress : 0;
                achievement->BeginTier();
            }
            // Comes after tier and progress are in place. With an active tier of 2, NotifiedTier
            // becomes 1.
            achievement->NotifiedTier = achievement->GetCurrentActiveTier() - 1;
            _achievements.push_back(achievement);
        }
    // Raised for an empty list too, so that listeners let go of the old one.
    AchievementsUpdated.Raise();
}

AchievementsManager::Award AchievementsManager::GetAchievement(const std::string& type) const {
    const auto found = std::ranges::find(_achievements, type, &Achievement::Type);
    return found == _achievements.end() ? nullptr : *found;
}

void AchievementsManager::CollectAchievement(const Achievement& achievement) {
    // A screen may hold one from before the list was built anew; only the live one is saved.
    const Award live = GetAchievement(achievement.Type());
    // Keeps a tier from being paid twice: if a screen holds an old object at tier 1 and the live
    // one is at 2, nothing happens.
    if (!live || live->CurrentTier != achievement.CurrentTier || live->IsAchievementCompleted())
        return;
    // A copy of the reward of the tier being closed, taken before BeginTier; payout and analytics
    // both use it.
    const Data::RewardItemData reward = *live->NextReward;
    AppManagers::Rewards().AddRewardToWallet(&reward, RewardOrigin::Achievement);
    AchievementCollectedEvent event;
    // Logged before the tier is raised, so the event carries the goal and number of the tier just
    // collected.
    AppManagers::Analytics().LogEvent(event.Configure(live->Type(), live->Goal, live->CurrentTier, reward.Value));
    ++live->CurrentTier;
    live->NotifiedTier = live->GetCurrentActiveTier() - 1;  // by what was reached, before it is cleared
    if (!live->IsAchievementCompleted()) {
        live->BeginTier();
        if (!live->KeepsProgressBetweenTiers())
            live->Progress = 0;
        // Reached only if another tier follows. After the last one the trophies are left alone.
        if (const Data::TrophyData* const set = live->IsTrophy() ? GetTrophySet(live->Type()) : nullptr)
            ProfileManager::Current()->Trophies.RemoveTrophySet(set->Targets);
    }
    SaveState();
}

/// Progress never drops within a tier.
void AchievementsManager::SaveState() {
    auto* const records = GameDataManager::Instance().Achievements();
    if (!ProfileManager::Current() || !records)
        return;
    bool hasChanged = false;
    for (Data::AchievementData& definition : records->Achievements) {
        const Award live = GetAchievement(definition.Type);
        if (!live)
            continue;
        std::shared_ptr<AchievementState> saved = SavedAchievements().GetByType(definition.Type);
        // A new record counts as a change even at progress 0, so it is saved at once.
        if (!saved) {
            saved = std::make_shared<AchievementState>();
            saved->Type = definition.Type;
            SavedAchievements().Achievements.push_back(saved);
            hasChanged = true;
        }
        // For achievements that carry progress over, the higher number wins: 30 live and 45 saved
        // give 45.
        const int progress =
            live->KeepsProgressBetweenTiers() ? std::max(live->Progress, saved->Progress) : live->Progress;
        // A higher tier is enough by itself. After collecting, progress may fall from 50 to 0
        // while the tier goes from 0 to 1, and both are written. In the same tier a lower number
        // is ignored.
        if (progress > saved->Progress || live->CurrentTier > saved->Tier) {
            saved->Progress = progress;
            saved->Tier = live->CurrentTier;
            hasChanged = true;
        }
    }
    if (!hasChanged)
        return;
    SavedAchievements().NotifyChanges();
    AchievementsStateSaved.Raise();
}

// Trophies

const Data::TrophyData* AchievementsManager::GetTrophySet(const std::string& id) const {
    auto* const sets = GameDataManager::Instance().TrophySets();
    return sets ? sets->GetDataById(id) : nullptr;
}
// The pointers lead into the game data's own list, so they hold only as long as that list is
// unchanged.
std::vector<const Data::TrophyData*> AchievementsManager::GetTrophySets() const {
    std::vector<const Data::TrophyData*> all;
    if (auto* const sets = GameDataManager::Instance().TrophySets())
        for (const Data::TrophyData& set : sets->Sets)
            all.push_back(&set);
    return all;
}
// Keeps the order of the sets. A target that belongs to two sets appears twice.
std::vector<std::string> AchievementsManager::GetAllTrophyTargets() const {
    std::vector<std::string> targets;
    for (const Data::TrophyData* set : GetTrophySets())
        targets.insert(targets.end(), set->Targets.begin(), set->Targets.end());
    return targets;
}
// Needs a current profile if the set is known. An unknown set is logged, reported to Crashlytics
// and counted as not complete.
int AchievementsManager::GetTrophyAchievementProgress(const std::string& setId) const {
    if (const Data::TrophyData* const set = GetTrophySet(setId))
        return ProfileManager::Current()->Trophies.IsSetComplete(set->Targets) ? 1 : 0;
    const std::string message = "Error while trying to fetch progress for trophy achievement " + setId + ".";
    Engine::LogError(message);
    FirebaseCrashlyticsWrapper::LogException(DunrailException(message));
    return 0;
}

// Showing

float AchievementsManager::GetProgressRatio(const Achievement& achievement) const {
    // Trophy achievements show the share of trophies earned: 3 of 4 give 0.75, although their
    // progress is still 0.
    float done = static_cast<float>(achievement.Progress), all = static_cast<float>(achievement.Goal);
    if (const Data::TrophyData* const set = achievement.IsTrophy() ? GetTrophySet(achievement.Type()) : nullptr) {
        done = static_cast<float>(ProfileManager::Current()->Trophies.CountEarnedTrophies(set->Targets));
        all = static_cast<float>(set->Targets.size());
    }
    // Progress beyond the goal stays at 1, and a goal of 0 gives 0 instead of a division by zero.
    return all > 0.0f ? std::clamp(done / all, 0.0f, 1.0f) : 0.0f;
}
// Stores the ratios of this moment in the shared objects. GetProgressRatio computes a fresh one
// without storing it.
void AchievementsManager::RefreshProgressRatios() {
    for (const Award& achievement : _achievements)
        achievement->ProgressRatio = GetProgressRatio(*achievement);
}

}  // namespace QARVO::Dunrail::Meta

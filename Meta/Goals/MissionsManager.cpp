/*
 * Moves the player through sets of missions, with all lasting state in the profile's model.
 * Loading a profile or new game data copies the current set's definitions into the active entries
 * and keeps their saved progress. Target updates then add to matching entries, and those that
 * reach their goal pass through SetMissionAsCompleted to UpdateMissionState, which pays for a full
 * set and begins the next. Because that step can replace the active list, loops first collect what
 * is reached and complete it afterwards. Until a profile is there the model is null, and the calls
 * that come from runs return at once.
 */
#include "Meta/Goals/MissionsManager.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/Random.h"
#include "Foundation/Logging/Log.h"
#include "Foundation/Logging/LogChannels.h"
#include "GameData/GameDataManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Goals/MissionConditionHelper.h"
#include "Profile/ProfileManager.h"

#include <algorithm>
#include <limits>

namespace QARVO::Dunrail::Meta {

static constexpr double HoursBetweenFilms = 8.0;

static const Core::Logging::Log& MissionsLog() {
    using Core::Logging::LogLevel;
    static const Core::Logging::Log log(
        Core::Logging::LogChannels::Engine("MissionsManager", LogLevel::Error | LogLevel::Info));
    return log;
}
// Gives an empty record when there is no data, so callers need no null check. It is static because
// callers keep references into the result.
static const Data::MissionsData& MissionsRecords() {
    static const Data::MissionsData none;
    const Data::MissionsData* const missions = GameDataManager::Instance().Missions();
    return missions ? *missions : none;
}

void MissionsManager::Initialize() {
    // Three events lead to the same setup, because each can make the model pointer or the copied
    // definitions stale.
    AppManagers::Profiles().OnProfileLoaded.Add({this, &MissionsManager::InitializeMissions});
    AppManagers::Profiles().OnProfileMerged.Add({this, &MissionsManager::InitializeMissions});
    GameDataManager::Instance().OnGameDataProcessed.Add({this, &MissionsManager::InitializeMissions});
}
void MissionsManager::InitializeMissions() {
    ProfileModel* const profile = ProfileManager::Current();
    _model = profile ? &profile->Missions : nullptr;
    if (!_model)
        return;
    _model->CurrentMissionSet = std::max(_model->CurrentMissionSet, 0);  // below it a skip would pay the player
    // Activation comes first: it can mark missions as completed under a changed goal, and the
    // update after it then pays for a set that is full.
    ActivateMissionSet();
    UpdateMissionState();
}

// Sets

const Data::MissionSetData* MissionsManager::GetMissionSet(int index) const {
    // Negative numbers are raised to 0 before the cast, which would otherwise turn them into huge
    // indices.
    const auto number = static_cast<std::size_t>(std::max(index, 0));
    const auto& story = MissionsRecords().StorySets;
    const auto& repeatable = MissionsRecords().RepeatableSets;
    if (number < story.size())
        return &story[number];
    // Past the story the sets go round: with 3 story sets and 2 repeatable ones, index 6 gives (6
    // - 3) % 2 = 1, the second repeatable set.
    if (!repeatable.empty())
        return &repeatable[(number - story.size()) % repeatable.size()];
    MissionsLog().Error("There are no repeatable mission sets available.");
    return nullptr;
}
const Data::RewardItemData* MissionsManager::CurrentReward() const {
    const Data::MissionSetData* const set = GetMissionSet(CurrentMissionSetIndex());
    return set ? set->Reward.get() : nullptr;
}

void MissionsManager::ActivateMissionSet() {
    const Data::MissionSetData* const set = GetMissionSet(_model->CurrentMissionSet);
    if (!set)
        return;
    // Entries that exist are overwritten in place, so their progress and completion survive a
    // reload. Missing ones are added with fresh state.
    for (int i = 0; i < std::ssize(set->Missions); ++i) {
        if (std::ssize(_model->ActiveMissions) <= i)
            _model->ActiveMissions.push_back(std::make_shared<MissionEntry>());
        MissionEntry& entry = *_model->ActiveMissions[i];
        entry.Target = set->Missions[i].Target;
        entry.Condition = set->Missions[i].Condition;
        entry.Goal = set->Missions[i].Goal;
        // Holds for the one drawn index at most. With -1 there no mission matches.
        entry.ValidForAdsBasedCompletion =
            !_model->IsCurrentSetCompletedOnceWithAds && i == _model->CurrentSkipWithAdsMission;
        // This only ever turns completion on: a goal raised later does not take a finished mission
        // back.
        entry.Completed = entry.Completed || entry.Progress >= entry.Goal;  // the goal may have been lowered
    }
}

void MissionsManager::UpdateMissionState() {
    if (_model->IsSetCompleted()) {
        // The set is looked up before CompleteSet, while the index still points at the set to be
        // paid for. If none is found, nothing is paid but the model still moves on.
        if (const Data::MissionSetData* const set = GetMissionSet(_model->CurrentMissionSet)) {
            OnMissionSetCompleted.Raise(*set);
            AppManagers::Rewards().AddRewardToWallet(set->Reward.get(), RewardOrigin::Mission);
        }
        _model->CompleteSet();
        ActivateMissionSet();
    }
    // Comes after the switch to a new set, so that a film is offered for a mission of the set now
    // active.
    UpdateCompleteWithAds();
    OnActiveMissionSetUpdated.Raise();
}

/// One mission of a set may be done by a film, and hours lie between two such offers.
void MissionsManager::UpdateCompleteWithAds() {
    if (_model->IsCurrentSetCompletedOnceWithAds || _model->IsSetCompleted()) {
        _model->CurrentSkipWithAdsMission = -1;
        return;
    }
    const Engine::DateTime now = AppCore::ClientTime();
    // An offer that stands is kept and not drawn again. Otherwise 8 hours must have passed since
    // the last draw: after one at 09:00 the next can come at 17:00.
    if (_model->CurrentSkipWithAdsMission >= 0 ||
        now - _model->CurrentCompleteWithAdsMissionSetAt < Engine::TimeSpan::Hours(HoursBetweenFilms))
        return;
    // Collects positions and not missions, because the model saves the offer as an index. Finished
    // missions are left out so that the offer is of use.
    std::vector<int> open;
    for (int i = 0; i < std::ssize(_model->ActiveMissions); ++i)
        if (!_model->ActiveMissions[i]->Completed)
            open.push_back(i);
    const int drawn = Engine::Random::Element(open);
    _model->CurrentSkipWithAdsMission = drawn;
    // ActivateMissionSet has set these flags before the draw, so the chosen entry needs its flag
    // now.
    _model->ActiveMissions[drawn]->ValidForAdsBasedCompletion = true;
    _model->CurrentCompleteWithAdsMissionSetAt = now;
    _model->MarkAsDirty();
}
void MissionsManager::SetMissionSetAsCompletedWithAds() { _model->SetMissionAsCompletedWithAds(); }

Currency MissionsManager::GetMissionSkipCost() const {
    // The price grows by a fixed step per set up to a cap. With a minimum of 1000, a step of 500
    // and a maximum of 3000, set 3 costs 2500 and set 5 costs 3000 instead of 3500.
    return {CurrencyType::Coins,
            std::min(MissionsRecords().SkipPriceMin + CurrentMissionSetIndex() * MissionsRecords().SkipInflation,
                     MissionsRecords().SkipPriceMax)};
}

// Progress

void MissionsManager::SetMissionProgress(const Mission& mission, int progress) {
    // Stores the value as given and does not complete the mission, even at its goal: callers
    // decide that, since some conditions have to wait.
    mission->Progress = progress;
    _model->MarkAsDirty();
    OnMissionProgressUpdated.Raise(mission);
}

/// Takes its mission by value: the next set may begin inside this call, and clears the list that holds it.
void MissionsManager::SetMissionAsCompleted(Mission mission, MissionCompletion completion) {
    // The entry is in its final state before any signal goes out, so listeners see it completed.
    // Progress is set to the goal, which fills it for a purchase and trims what a run has
    // overshot.
    mission->Completed = true;
    mission->CompletionType = completion;
    mission->Progress = mission->Goal;
    OnMissionProgressUpdated.Raise(mission);
    OnMissionCompleted.Raise(mission);
    if (completion == MissionCompletion::Purchase)
        OnMissionPurchased.Raise(mission);
    // Comes after the mission's own signals, so listeners hear of the mission before its set is
    // paid and replaced. It needs a model, so a profile must have been loaded.
    UpdateMissionState();
    _model->NotifyChanges();
}
void MissionsManager::Complete(const std::vector<Mission>& missions) {
    for (const Mission& mission : missions)
        if (!mission->Completed)  // one may have completed another
            SetMissionAsCompleted(mission, MissionCompletion::Objective);
}

void MissionsManager::OnTargetUpdate(MissionTarget target, int amount, const MissionConditionHelper& conditions) {
    if (!_model)
        return;
    // The points change in every frame of a run, so what completes nothing takes no memory.
    std::vector<Mission> reached;
    // A signal is raised inside this loop. Going by index and holding an own pointer keeps the
    // loop valid if a listener changes the list.
    for (std::size_t i = 0; i < _model->ActiveMissions.size(); ++i) {
        const Mission mission = _model->ActiveMissions[i];
        if (mission->Completed || mission->Target != target || !conditions.ConditionCheck(mission->Condition))
            continue;
        // The sum is made in 64 bits and then capped: 2147483000 + 1000 would overflow an int, and
        // is stored as 2147483647.
        const std::int64_t sum = std::int64_t{mission->Progress} + amount;
        SetMissionProgress(mission, static_cast<int>(std::min<std::int64_t>(sum, std::numeric_limits<int>::max())));
        // An exact goal can still be overshot, so it is judged only when the run ends.
        if (mission->Progress >= mission->Goal && mission->Condition != MissionCondition::Exactly)
            reached.push_back(mission);
    }
    // Mere progress marks the model as dirty, while changes are announced only once a mission is
    // completed.
    if (reached.empty())
        return _model->MarkAsDirty();
    Complete(reached);
    _model->NotifyChanges();
}

// Shared by both resets, which differ only in the test they pass. Completed missions are left
// alone.
template <class F>
void MissionsManager::ResetWhere(F applies) {
    if (!_model)
        return;
    bool hasReset = false;
    for (std::size_t i = 0; i < _model->ActiveMissions.size(); ++i)
        if (const Mission mission = _model->ActiveMissions[i]; !mission->Completed && applies(*mission)) {
            // Each coin resets some condition: a mission that stands at 0 need not be saved for that.
            hasReset = hasReset || mission->Progress != 0;
            SetMissionProgress(mission, 0);
        }
    if (hasReset)
        _model->NotifyChanges();
    else
        _model->MarkAsDirty();
}
void MissionsManager::OnTargetReset(MissionTarget target) {
    ResetWhere([target](const MissionEntry& mission) { return mission.Target == target; });
}
void MissionsManager::OnConditionReset(MissionCondition condition) {
    ResetWhere([condition](const MissionEntry& mission) { return mission.Condition == condition; });
}

// Runs

static bool IsOfOneRun(const MissionEntry& mission) {
    // Staying in a lane counts within one run whatever its condition says.
    return mission.Target == MissionTarget::StayInLane || mission.Condition == MissionCondition::SingleRun;
}
void MissionsManager::ClearMissionsBeforeRun() {
    if (!_model)
        return;
    // Writes the progress directly, so no progress signal goes out for these missions.
    for (const Mission& mission : _model->ActiveMissions)
        if (!mission->Completed && IsOfOneRun(*mission))
            mission->Progress = 0;
    _model->NotifyChanges();
}
void MissionsManager::CalculateMissionsStateAfterRun() {
    if (!_model)
        return;
    std::vector<Mission> reached;
    for (const Mission& mission : _model->ActiveMissions) {
        if (mission->Completed)
            continue;
        // For an exact goal of 5, a run that ends at 5 completes it, while 4 or 6 sets it back to
        // 0. Missions of one run that are still open also start over, and the rest keep their
        // progress.
        const bool isExact = mission->Condition == MissionCondition::Exactly;
        if (isExact && mission->Progress == mission->Goal)
            reached.push_back(mission);
        else if (isExact || IsOfOneRun(*mission))
            mission->Progress = 0;
    }
    // Done after the loop, because completing the last mission of a set changes the list that the
    // loop walks through.
    Complete(reached);
    _model->NotifyChanges();
}
void MissionsManager::CalculateMissionsAfterDied(float runTime) {
    if (!_model)
        return;
    std::vector<Mission> reached;
    // The goal is a time limit here, and it is strict: with a goal of 10, a run of 9.5 completes
    // the mission and one of 10.0 does not.
    for (const Mission& mission : _model->ActiveMissions)
        if (!mission->Completed && mission->Target == MissionTarget::LoseBefore &&
            static_cast<float>(mission->Goal) > runTime)
            reached.push_back(mission);
    Complete(reached);
    _model->NotifyChanges();
}

}  // namespace QARVO::Dunrail::Meta

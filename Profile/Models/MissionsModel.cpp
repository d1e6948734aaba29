/*
 * Tracks the missions of the set being played and moves on to the next set. Progress lives in the
 * shared entries of ActiveMissions; IsSetCompleted reads them, and CompleteSet drops them and
 * raises the set number by one. The Describe functions tie each field to the name it is stored
 * under.
 */
#include "Profile/Models/MissionsModel.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

void MissionEntry::Merge(const MissionEntry& other) {
    // Progress towards different goals can't be compared, so this entry then stays as it is. With
    // equal goals, 3 and 7 of 10 give 7.
    if (Goal != other.Goal)
        return;
    Progress = std::max(Progress, other.Progress);
    Completed = Completed || other.Completed;
}

// An empty list counts as completed, which is the state CompleteSet leaves until new missions are
// put in.
bool MissionsModel::IsSetCompleted() const {
    return std::ranges::all_of(ActiveMissions, [](const auto& mission) { return mission->Completed; });
}
void MissionsModel::CompleteSet() {
    ActiveMissions.clear();
    IsCurrentSetCompletedOnceWithAds = false;
    // Goes last, so the list and the flag are already reset when the new number is set.
    Set(CurrentMissionSet, CurrentMissionSet + 1);
}
void MissionsModel::SetMissionAsCompletedWithAds() {
    CurrentSkipWithAdsMission = -1;
    for (const auto& mission : ActiveMissions)
        mission->ValidForAdsBasedCompletion = false;
    Set(IsCurrentSetCompletedOnceWithAds, true);
}

static void Describe(Engine::TypeBuilder<MissionEntry>& type) {
    type.Field("missionGoal", &MissionEntry::Goal)
        .Field("missionProgress", &MissionEntry::Progress)
        .Field("missionCompleted", &MissionEntry::Completed)
        .Field<&MissionEntry::Target>()
        .Field<&MissionEntry::Condition>()
        .Field<&MissionEntry::CompletionType>()
        .Field<&MissionEntry::ValidForAdsBasedCompletion>();
}
void Describe(Engine::TypeBuilder<MissionsModel>& type) {
    type.Base<ModelBase>()
        .Field("currentMissionSet", &MissionsModel::CurrentMissionSet)
        .Field("activeMissions", &MissionsModel::ActiveMissions)
        .Field("isCurrentSetCompletedOnceWithAds", &MissionsModel::IsCurrentSetCompletedOnceWithAds)
        .Field("currentCompleteWithAdsMissionSetAt", &MissionsModel::CurrentCompleteWithAdsMissionSetAt)
        .Field("currentSkipWithAdsMission", &MissionsModel::CurrentSkipWithAdsMission);
}
static const Engine::Described<MissionEntry> missionEntry;
static const Engine::Described<MissionsModel> missionsModel;

}  // namespace QARVO::Dunrail::Meta

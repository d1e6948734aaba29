#pragma once

#include "GameData/Missions.h"
#include "Profile/ModelBase.h"

#include <memory>
#include <vector>

namespace QARVO::Dunrail::Meta {

enum class MissionCompletion { Incomplete, Objective, Purchase, Video, Debug };  // stored by number

/// One mission of the set that is being played.
struct MissionEntry {
    int Goal = 0;
    int Progress = 0;
    bool Completed = false;
    MissionTarget Target = MissionTarget::None;
    MissionCondition Condition = MissionCondition::None;
    MissionCompletion CompletionType = MissionCompletion::Objective;
    bool ValidForAdsBasedCompletion = false;

    float NormalizedProgress() const { return static_cast<float>(Progress) / static_cast<float>(Goal); }
    void Merge(const MissionEntry& other);  // the further one, when both have the same goal
};

class MissionsModel final : public ModelBase {
public:
    int CurrentMissionSet = 0;
    std::vector<std::shared_ptr<MissionEntry>> ActiveMissions;
    bool IsCurrentSetCompletedOnceWithAds = false;
    Engine::DateTime CurrentCompleteWithAdsMissionSetAt;
    int CurrentSkipWithAdsMission = -1;  // the active mission that a film would complete; -1: none

    std::string_view Identifier() const override { return "missions"; }

    bool IsSetCompleted() const;
    void CompleteSet();
    void SetMissionAsCompletedWithAds();
};
void Describe(Engine::TypeBuilder<MissionsModel>& type);

}  // namespace QARVO::Dunrail::Meta

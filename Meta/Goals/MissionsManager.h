#pragma once

#include "Engine/Event.h"
#include "GameData/Currency.h"
#include "GameData/Records/MissionSets.h"
#include "Profile/Models/MissionsModel.h"

#include <memory>
#include <vector>

namespace QARVO::Dunrail::Meta {

class MissionConditionHelper;

/// A few missions at a time. When all of a set are done, its reward is paid and the next set comes; each set
/// of the story raises the score multiplier by one.
class MissionsManager {
public:
    using Mission = std::shared_ptr<MissionEntry>;  // screens keep them while the next set begins

    Engine::Signal<> OnActiveMissionSetUpdated;                         // also when it is the same
    Engine::Signal<const Data::MissionSetData&> OnMissionSetCompleted;  // before its reward is paid
    Engine::Signal<const Mission&> OnMissionProgressUpdated;
    Engine::Signal<const Mission&> OnMissionCompleted;
    Engine::Signal<const Mission&> OnMissionPurchased;  // after that it is completed

    void Initialize();
    int CurrentMissionSetIndex() const { return _model ? _model->CurrentMissionSet : 0; }
    const Data::RewardItemData* CurrentReward() const;           // none: the multiplier is its reward
    const Data::MissionSetData* GetMissionSet(int index) const;  // the story, then the others for ever
    bool IsSetCompleted() const { return _model && _model->IsSetCompleted(); }

    // Done at once, for coins or for a film

    Currency GetMissionSkipCost() const;
    void SetMissionAsPurchased(const Mission& mission) { SetMissionAsCompleted(mission, MissionCompletion::Purchase); }
    void SetMissionAsCompletedByAds(const Mission& mission) {
        SetMissionAsCompleted(mission, MissionCompletion::Video);
    }
    void SetMissionSetAsCompletedWithAds();
    void SetMissionAsCompleted(Mission mission, MissionCompletion completion);
    void SetMissionProgress(const Mission& mission, int progress);

    // From runs

    void ClearMissionsBeforeRun();
    void CalculateMissionsStateAfterRun();
    void CalculateMissionsAfterDied(float runTime);
    void OnTargetUpdate(MissionTarget target, int amount, const MissionConditionHelper& conditions);
    void OnTargetReset(MissionTarget target);
    void OnConditionReset(MissionCondition condition);

private:
    void InitializeMissions();
    void ActivateMissionSet();
    void UpdateMissionState();
    void UpdateCompleteWithAds();
    void Complete(const std::vector<Mission>& missions);
    template <class F>
    void ResetWhere(F applies);

    MissionsModel* _model = nullptr;
};

}  // namespace QARVO::Dunrail::Meta

#pragma once

#include "Engine/Event.h"
#include "GameData/Records/RewardItemData.h"

#include <optional>

namespace QARVO::Dunrail::Meta {

struct MissionSetData {
    std::optional<Data::RewardItemData> Reward;
};

/// Stand-in: the player is at the first set of missions and stays there. It is reported once, with the
/// profile: the score multiplier starts from it.
class MissionsManager {
public:
    Engine::Signal<> OnActiveMissionSetUpdated;
    Engine::Signal<const MissionSetData&> OnMissionSetCompleted;

    void Initialize();
    int CurrentMissionSetIndex() const { return 0; }
};

}  // namespace QARVO::Dunrail::Meta

#pragma once

#include "Engine/Event.h"
#include "GameData/Records/MissionSets.h"

namespace QARVO::Dunrail::Meta {

/// Stand-in: the player is at the first set of missions and stays there. It is reported once, with the
/// profile: the score multiplier starts from it.
class MissionsManager {
public:
    Engine::Signal<> OnActiveMissionSetUpdated;
    Engine::Signal<const Data::MissionSetData&> OnMissionSetCompleted;

    void Initialize();
    int CurrentMissionSetIndex() const { return 0; }
};

}  // namespace QARVO::Dunrail::Meta

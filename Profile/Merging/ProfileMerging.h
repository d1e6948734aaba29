#pragma once

#include "GameData/TimeSlotStatus.h"

#include <string>

namespace QARVO::Dunrail::Meta {

class ProfileModel;

/// What a merge must know of the running game.
struct MergeGameSnapshot {
    Engine::DateTime DateTime;
    std::string CurrentSeasonHuntId;  // empty: none is on
    TimeSlotStatus CurrentSeason = {};
};

/// Folds the cloud copy of a player's profile into the one on this device.
///
/// Only the local models change; their records may come from the other profile as they are. Each model has
/// its own rule, and what a rule doesn't name stays local. Nobody is told but of a higher score, and nothing
/// is saved: the caller writes the whole profile.
void MergeProfiles(ProfileModel& local, const ProfileModel& remote, const MergeGameSnapshot& game);

}  // namespace QARVO::Dunrail::Meta

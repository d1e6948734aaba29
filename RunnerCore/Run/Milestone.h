#pragma once

#include "Backend/LeaderboardsManager.h"

#include <cstdint>
#include <optional>

namespace QARVO::Dunrail {

enum class MilestoneType { None, TopRun, Leaderboard, Challenge };

/// A score worth chasing in a run.
struct Milestone {
    std::optional<Meta::MetaPlayer> Player;  // whom to pass; none for a challenge
    std::int64_t Score = 0;
    Dunrail::MilestoneType MilestoneType = Dunrail::MilestoneType::None;
};

}  // namespace QARVO::Dunrail

#pragma once

#include "Backend/Friends/MetaPlayer.h"

#include <cstdint>
#include <memory>

namespace QARVO::Dunrail {

enum class MilestoneType { None, TopRun, Leaderboard, Challenge };

/// A score worth chasing in a run.
struct Milestone {
    std::shared_ptr<const Meta::MetaPlayer> Player;  // whom to pass; none for a challenge
    std::int64_t Score = 0;
    Dunrail::MilestoneType MilestoneType = Dunrail::MilestoneType::None;
};

}  // namespace QARVO::Dunrail

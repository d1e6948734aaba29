#pragma once

#include "GameData/Records/LiveEvents.h"
#include "GameData/Records/RunConfiguration.h"
#include "Meta/Run/Milestone.h"

#include <cstdint>
#include <optional>
#include <string>

namespace QARVO::Dunrail {

/// What the revive screen says to make the player want to go on.
struct ReviveHintInfo {
    virtual ~ReviveHintInfo() = default;
    virtual std::int64_t GetValue() const = 0;  // points still missing; -1 when unknown
    virtual bool IsValid() const = 0;

    Meta::Data::ReviveHintType HintType() const { return HintData ? HintData->Type : Meta::Data::ReviveHintType::None; }

    std::optional<Meta::Data::ReviveHintData> HintData;
    std::string HeaderText;
    std::string DescriptionText;
};

struct NoneHintInfo final : ReviveHintInfo {
    std::int64_t GetValue() const override { return -1; }
    bool IsValid() const override { return true; }
};

/// Somebody is only a little ahead.
struct ReviveScoreMilestoneInfo final : ReviveHintInfo {
    std::int64_t GetValue() const override;
    bool IsValid() const override { return NextMilestone && NextMilestone->Player; }

    std::int64_t PlayerHighScore = 0;  // points of this run when the hint was made
    std::shared_ptr<const Meta::MetaPlayer> PlayerMetaPlayer;
    std::optional<Milestone> NextMilestone;
};

/// The next reward of the daily challenge is near.
struct DailyChallengeMilestoneInfo final : ReviveHintInfo {
    std::int64_t GetValue() const override { return ScoreForNextLockedReward - ScoreAtDeath; }
    bool IsValid() const override { return ScoreForNextLockedReward > 0; }

    std::int64_t ScoreAtDeath = 0;
    std::int64_t ScoreForNextLockedReward = 0;
    std::shared_ptr<const Meta::MetaPlayer> PlayerMetaPlayer;
};

}  // namespace QARVO::Dunrail

/*
 * Gives missions two vocabularies: one number for what is counted, and a set of bits for the
 * conditions under which it counts. A mission target is a single value, while conditions combine.
 */
#pragma once

#include "Engine/EnumNames.h"

namespace QARVO::Dunrail::Meta {

/// What a mission counts. Stored by number, so new ones come last.
enum class MissionTarget {
    None = 0,
    BeatHighScore = 1,
    BuyMysteryBox = 2,
    BoardTrain = 3,
    CollectCoins = 4,
    CollectHeadstarts = 5,
    CollectHoverboards = 6,
    CollectKeys = 7,
    CollectScore = 8,
    CollectScoreBoosters = 9,
    CompleteWords = 10,
    DodgeBarriers = 11,
    Jump = 12,
    JumpTrains = 13,
    LoseBefore = 14,
    PickupCoins = 15,
    PickupJetpacks = 16,
    PickupKeys = 17,
    PickupMagnets = 18,
    PickupMysteryBoxes = 19,
    PickupPogoSticks = 20,
    PickupPowerups = 21,
    PickupScoreMultiplers = 22,  // data knows it so
    PickupSneakers = 23,
    PickupWordTokens = 24,
    Roll = 25,
    SkipMissions = 26,
    SpendCoins = 27,
    SpendHeadstarts = 28,
    SpendHoverboards = 29,
    SpendKeys = 30,
    SpendScoreBoosters = 31,
    StayInLane = 32,
    StumbleIntoBarriers = 33,
    StumbleIntoBushes = 34,
    StumbleIntoLights = 35,
    StumbleIntoTrains = 36,
    DailyChallengeClaim = 37,
    DailyChallengeComplete = 38,
};

/// Under which conditions it counts, joined from bits.
enum class MissionCondition {
    // Each condition needs a bit of its own, so the next free one is 1 << 15. SingleRun with
    // OnLeftLane is 2 | 4 = 6. Opposites such as WithMagnet and WithoutPowerups are separate bits,
    // and nothing in the enum keeps them apart.
    None = 0,
    Exactly = 1 << 0,
    SingleRun = 1 << 1,
    OnLeftLane = 1 << 2,
    OnMiddleLane = 1 << 3,
    OnRightLane = 1 << 4,
    WithJetpack = 1 << 5,
    WithMagnet = 1 << 6,
    WithPogoStick = 1 << 7,
    WithSneakers = 1 << 8,
    WithScoreBooster = 1 << 9,
    WithoutCoins = 1 << 10,
    WithoutJumps = 1 << 11,
    WithoutRolls = 1 << 12,
    WithoutPowerups = 1 << 13,
    WithoutScoreBooster = 1 << 14,
};

}  // namespace QARVO::Dunrail::Meta

// Stands outside the namespace above because a specialization has to be declared in a namespace
// that encloses its template. It must also be seen before the first use of the flag for this enum.
template <>
inline constexpr bool Engine::IsFlagSet<QARVO::Dunrail::Meta::MissionCondition> = true;

#pragma once

#include <optional>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

/// What it costs to go on after a crash.
struct ReviveCostsData {
    float ReviveTime = 5.0f;        // seconds for which the offer stands
    float MinTimeToDismiss = 1.0f;  // seconds before it can be waved away
    int BaseKeyCost = 1;            // of the first revive in a run
    int KeyCostMultiplier = 2;      // for each further one
    int KeyCostCap = 64;            // above it no keys are taken
    int ReviveWithAdsPerRunCap = 3;
    int FirstAllowedRunForAdsRevive = 1;
    int FirstAllowedRunForKeysRevive = 1;
};

enum class ReviveHintType { None, HighScore, DailyChallenge };

/// A hint beside the offer to revive, such as how close the next goal is.
struct ReviveHintData {
    std::string ID;
    ReviveHintType Type = ReviveHintType::None;
    std::string HeadlineTextKey;
    std::string DescritionTextKey;
    std::string MilestoneReachedHeadlineTextKey;
    std::string MilestoneReachedDescritionTextKey;
    std::vector<float> ActivationChancesPerDefaultRevive;  // by the number of revives in the run
    std::vector<float> ActivationChancesPerBonusRevive;    // the same while a bonus is offered

    /// 0 when no chance is given.
    float GetHintActivationChance(bool isReviveBonus, int runRevives) const;
};

struct ReviveHintsConfiguration {
    bool ReviveHintsEnabled = false;
    std::vector<ReviveHintData> ReviveHintsCollection;

    const ReviveHintData* GetByType(ReviveHintType type) const;  // the first one
};

struct RunConfigurationData {
    ReviveCostsData ReviveCosts;
    std::optional<ReviveHintsConfiguration> HintsConfiguration;
};

struct ReviveBonusData {
    std::string Id;
    std::string LocalizationKey;
    int Weight = 0;
};

/// A live event that adds a gift to some offers to revive.
struct ReviveWithBonusData {
    std::vector<int> BonusOfferAppearsAtReviveNumbers;
    int UnrevivedRunsBeforeBonusOffer = 0;
    int MaxAmountOfIgnoresBeforeUnrevivedReset = 0;
    float ReviveTimeoutOverride = 0.0f;
    float ReviveDelayBeforeInputOverride = 0.0f;
    std::vector<ReviveBonusData> Bonuses;
};

enum class TemporaryMultiplierType { Default, Character, Hoverboard };

/// What a live event adds to the score multiplier of a character or a board.
struct TemporaryMultiplierData {
    TemporaryMultiplierType Type = TemporaryMultiplierType::Default;
    std::string Id;
    int Value = 0;
};

}  // namespace QARVO::Dunrail::Meta::Data

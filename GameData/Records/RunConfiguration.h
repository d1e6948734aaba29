#pragma once

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

/// What it costs to go on after a crash.
struct ReviveCostsData {
    float ReviveTime = 0.0f;        // seconds for which the offer stands
    float MinTimeToDismiss = 0.0f;  // seconds before it can be waved away
    int BaseKeyCost = 0;            // of the first revive in a run
    int KeyCostMultiplier = 0;      // for each further one
    int KeyCostCap = 0;             // above it no keys are taken
    int ReviveWithAdsPerRunCap = 3;
    int FirstAllowedRunForAdsRevive = 1;
    int FirstAllowedRunForKeysRevive = 5;
};

enum class ReviveHintType { None, HighScore, DailyChallenge };

/// A hint beside the offer to revive, such as how close the next goal is.
struct ReviveHintData {
    std::string ID;
    ReviveHintType Type = ReviveHintType::None;
    std::string HeadlineTextKey;
    std::string DescritionTextKey;  // data knows it so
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
    std::shared_ptr<ReviveHintsConfiguration> HintsConfiguration;
};

}  // namespace QARVO::Dunrail::Meta::Data

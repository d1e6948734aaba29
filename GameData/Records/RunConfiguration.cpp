/*
 * Answers which revive hint applies and how likely it is to appear, and gives the written form of
 * the run's revive settings. GetByType picks a hint by its type, and GetHintActivationChance then
 * reads the chance from one of that hint's two lists, by the kind of revive and the number of
 * revives.
 */
#include "GameData/Records/RunConfiguration.h"

#include "GameData/Records/Lookup.h"
#include "GameData/Records/Marks.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta::Data {

// Revives past the end of the list keep its last chance. With chances 0.1, 0.3 and 0.5, runRevives
// 0 gives 0.1, 2 gives 0.5 and 7 still gives 0.5; a negative count is treated as 0.
float ReviveHintData::GetHintActivationChance(bool isReviveBonus, int runRevives) const {
    const auto& chances = isReviveBonus ? ActivationChancesPerBonusRevive : ActivationChancesPerDefaultRevive;
    // Must come before the clamp: an empty list would make last -1, and std::clamp is undefined
    // when its upper bound lies below the lower.
    if (chances.empty())
        return 0.0f;
    const auto last = static_cast<int>(chances.size()) - 1;
    return chances[std::clamp(runRevives, 0, last)];
}

const ReviveHintData* ReviveHintsConfiguration::GetByType(ReviveHintType type) const {
    return FirstWith(ReviveHintsCollection, &ReviveHintData::Type, type);
}

static void Describe(Engine::TypeBuilder<ReviveCostsData>& type) {
    const AtLeast zero(0);
    type.Field("reviveTime", &ReviveCostsData::ReviveTime, Required, zero)
        .Field("minTimeToDismiss", &ReviveCostsData::MinTimeToDismiss, Required, zero)
        .Field("baseKeyCost", &ReviveCostsData::BaseKeyCost, Required, zero)
        .Field("keyCostMultiplier", &ReviveCostsData::KeyCostMultiplier, Required, zero)
        .Field("keyCostCap", &ReviveCostsData::KeyCostCap, Required, zero)
        .Field("reviveWithAdsPerRunCap", &ReviveCostsData::ReviveWithAdsPerRunCap, Required, zero)
        .Field("firstAllowedRunForAdsRevive", &ReviveCostsData::FirstAllowedRunForAdsRevive, Required, zero)
        .Field("firstAllowedRunForKeysRevive", &ReviveCostsData::FirstAllowedRunForKeysRevive, Required, zero);
}
static const Engine::Described<ReviveCostsData> reviveCostsData;

// Both lists of chances are marked NotEmpty, yet GetHintActivationChance does its own check and
// doesn't rely on that.
static void Describe(Engine::TypeBuilder<ReviveHintData>& type) {
    type.Field("id", &ReviveHintData::ID, Required)
        .Field("type", &ReviveHintData::Type, ByName, Required)
        .Field("headlineTextKey", &ReviveHintData::HeadlineTextKey, Required)
        .Field("descritionTextKey", &ReviveHintData::DescritionTextKey, Required)
        .Field("milestoneReachedHeadlineTextKey", &ReviveHintData::MilestoneReachedHeadlineTextKey, Required)
        .Field("milestoneReachedDescritionTextKey", &ReviveHintData::MilestoneReachedDescritionTextKey, Required)
        .Field("activationChancesPerDefaultRevive", &ReviveHintData::ActivationChancesPerDefaultRevive, Required,
               NotEmpty)
        .Field("activationChancesPerBonusRevive", &ReviveHintData::ActivationChancesPerBonusRevive, Required, NotEmpty);
}
static const Engine::Described<ReviveHintData> reviveHintData;

// GetByType doesn't look at ReviveHintsEnabled, so a hint can be found even while hints are
// switched off.
static void Describe(Engine::TypeBuilder<ReviveHintsConfiguration>& type) {
    type.Field("reviveHintsEnabled", &ReviveHintsConfiguration::ReviveHintsEnabled)
        .Field("hints", &ReviveHintsConfiguration::ReviveHintsCollection, Required);
}
static const Engine::Described<ReviveHintsConfiguration> reviveHintsConfiguration;

// The costs are Required, the hints are not.
static void Describe(Engine::TypeBuilder<RunConfigurationData>& type) {
    type.Field("reviveCosts", &RunConfigurationData::ReviveCosts, Required)
        .Field("reviveHintsConfiguration", &RunConfigurationData::HintsConfiguration);
}
static const Engine::Described<RunConfigurationData> runConfigurationData;

}  // namespace QARVO::Dunrail::Meta::Data

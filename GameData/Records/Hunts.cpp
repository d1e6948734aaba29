/*
 * Binds the records of the word, character and season hunts to the field names of the game data,
 * and gives fields the marks by which that data is checked. HuntData is the root: it holds one
 * word hunt, one character hunt and a list of season hunts, whose parts hold the reward steps. A
 * Describe overload and the static object after it belong together, and no code here calls
 * Describe or uses those objects by name. The single lookup finds the character among the rewards
 * of a season step.
 */
#include "GameData/Records/Hunts.h"

#include "GameData/Records/Lookup.h"
#include "GameData/Records/Marks.h"
#include "GameData/Records/Scheduler.h"

namespace QARVO::Dunrail::Meta::Data {

// Goes through TierRewards in order and stops at the first character, so a second one is not seen,
// and FallbackRewards are not searched. Null means the step gives no character. The pointer leads
// into TierRewards and holds only while that list is unchanged.
const RewardItemData* SeasonHuntRewardData::GetCharacterReward() const {
    return FirstWith(TierRewards, &RewardItemData::Type, RewardType::Character);
}

static void Describe(Engine::TypeBuilder<WordHuntData>& type) {
    // The record does not own its time slot: the data carries just the slot's key.
    type.Field("timeSlot", &WordHuntData::TimeSlot, ByKey, Required)
        .Field("words", &WordHuntData::Words, Required)
        .Field("rewardProgression", &WordHuntData::RewardProgression, Required);
}
static const Engine::Described<WordHuntData> wordHuntData;

static void Describe(Engine::TypeBuilder<CharacterSetData>& type) {
    // This id is what CharacterSetSelectionData names when a live event picks a set.
    type.Field("id", &CharacterSetData::ID, Key).Field("characters", &CharacterSetData::Characters);
}
static const Engine::Described<CharacterSetData> characterSetData;

static void Describe(Engine::TypeBuilder<CharacterHuntData>& type) {
    // Without filler characters in the data the shared pointer stays null, so check it before use.
    type.Field("characterSets", &CharacterHuntData::Sets)
        .Field("fillerCharacters", &CharacterHuntData::FillerSet)
        .Field("reward", &CharacterHuntData::Reward, Required)
        .Field("skipCost", &CharacterHuntData::SkipCost, Required);
}
static const Engine::Described<CharacterHuntData> characterHuntData;

static void Describe(Engine::TypeBuilder<SeasonHuntConfigurationData>& type) {
    using Configuration = SeasonHuntConfigurationData;
    // The numbers are all required once the block is there, but HuntData may come without the
    // block.
    type.Field("skipPricePerToken", &Configuration::SkipPricePerToken, Required)
        .Field("eventCoinsExchangeRate", &Configuration::EventCoinsExchangeRate, Required)
        .Field("keysToEventCoinsMax", &Configuration::KeysToEventCoinsMax, Required)
        .Field("keysToEventCoinsSteepness", &Configuration::KeysToEventCoinsSteepness, Required)
        .Field("keysToEventCoinsSheerness", &Configuration::KeysToEventCoinsSheerness, Required);
}
static const Engine::Described<SeasonHuntConfigurationData> seasonHuntConfigurationData;

static void Describe(Engine::TypeBuilder<SeasonHuntRewardData>& type) {
    // tokensRequired is a running total, not a price per step: with steps at 10 and 25, the second
    // comes 15 tokens after the first.
    type.Field("tierRewards", &SeasonHuntRewardData::TierRewards, Required)
        .Field("fallbackRewards", &SeasonHuntRewardData::FallbackRewards)
        .Field("specialVisuals", &SeasonHuntRewardData::HasSpecialVisuals)
        .Field("tokensRequired", &SeasonHuntRewardData::TokensRequired, Required);
}
static const Engine::Described<SeasonHuntRewardData> seasonHuntRewardData;

static void Describe(Engine::TypeBuilder<SeasonPartData>& type) {
    // endDay also counts from the season's start: parts ending on days 7 and 14 make the second
    // one seven days long.
    type.Field("endDay", &SeasonPartData::EndDay, Required)
        .Field("totalTokens", &SeasonPartData::TotalTokens, Required)
        .Field("rewards", &SeasonPartData::Rewards, Required, NotEmpty);
}
static const Engine::Described<SeasonPartData> seasonPartData;

static void Describe(Engine::TypeBuilder<SeasonHuntData>& type) {
    // seasonParts must be given but has no minimum length; GetLastPart answers null for an empty
    // list.
    type.Field("timeSlot", &SeasonHuntData::TimeSlot, ByKey, Required)
        .Field("seasonTokenId", &SeasonHuntData::SeasonTokenId, Required)
        .Field("seasonParts", &SeasonHuntData::SeasonParts, Required)
        .Field("uiColors", &SeasonHuntData::UIColors, NotEmpty)
        .Field("currencyVisualsId", &SeasonHuntData::CurrencyVisualsId);
}
static const Engine::Described<SeasonHuntData> seasonHuntData;

static void Describe(Engine::TypeBuilder<HuntData>& type) {
    // The order of seasonHunts matters, as the first one happening wins over later ones that
    // overlap it.
    type.Field("wordHunt", &HuntData::WordHunt, Required)
        .Field("characterHunt", &HuntData::CharacterHunt, Required)
        .Field("seasonHuntConfiguration", &HuntData::SeasonHuntConfiguration)
        .Field("seasonHunts", &HuntData::SeasonHunts, Required);
}
static const Engine::Described<HuntData> huntData;

}  // namespace QARVO::Dunrail::Meta::Data

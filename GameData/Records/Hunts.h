#pragma once

#include "GameData/Records/RewardItemData.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

struct TimeSlotData;

/// Letters of a word, found in runs.
struct WordHuntData {
    TimeSlotData* TimeSlot = nullptr;
    std::vector<std::string> Words;
    std::vector<RewardItemData> RewardProgression;  // by words in a row; the last one stays
};

struct CharacterSetData {
    std::string ID;
    std::vector<std::string> Characters;
};
/// Letters of a character's name.
struct CharacterHuntData {
    std::vector<CharacterSetData> Sets;
    std::shared_ptr<CharacterSetData> FillerSet;
    RewardItemData Reward;
    Currency SkipCost;
};

/// How event coins change hands.
struct SeasonHuntConfigurationData {
    Currency SkipPricePerToken;
    float EventCoinsExchangeRate = 0.0f;
    float KeysToEventCoinsMax = 0.0f;
    float KeysToEventCoinsSteepness = 0.0f;
    float KeysToEventCoinsSheerness = 0.0f;
};

/// One step of a season. Steps are counted through all parts.
struct SeasonHuntRewardData {
    std::vector<RewardItemData> TierRewards;
    std::vector<RewardItemData> FallbackRewards;  // for whoever has the others already; as many, or none
    bool HasSpecialVisuals = false;
    int TokensRequired = 0;  // since the season began

    const RewardItemData* GetCharacterReward() const;
};
struct SeasonPartData {
    int EndDay = 0;  // days after the season's start
    int TotalTokens = 0;
    std::vector<SeasonHuntRewardData> Rewards;
};
/// Tokens, found in runs for weeks.
struct SeasonHuntData {
    TimeSlotData* TimeSlot = nullptr;
    std::string SeasonTokenId;
    std::vector<SeasonPartData> SeasonParts;
    std::vector<std::string> UIColors;
    std::string CurrencyVisualsId;

    const SeasonPartData* GetLastPart() const { return SeasonParts.empty() ? nullptr : &SeasonParts.back(); }
};

struct HuntData {
    WordHuntData WordHunt;
    CharacterHuntData CharacterHunt;
    std::shared_ptr<SeasonHuntConfigurationData> SeasonHuntConfiguration;
    std::vector<SeasonHuntData> SeasonHunts;  // the first that is happening counts
};

}  // namespace QARVO::Dunrail::Meta::Data

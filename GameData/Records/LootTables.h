#pragma once

#include "Engine/OrderedMap.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

struct LootTableData;

enum class LootTableEntryType { None, Currency, Token, Trophy, LootBox };
enum class RollFallbackBehaviour { None, Reroll, Reward };

/// A box that players open.
struct LootBoxData {
    std::string ID;
    std::string Name;
    std::string VisualId;
    LootTableData* LootTable = nullptr;
};
struct LootBoxDataCollection {
    Engine::OrderedMap<std::string, std::shared_ptr<LootBoxData>> LootBoxes;

    LootBoxData* GetLootBoxData(std::string_view id) const;
};

/// One thing that may come out.
struct LootTableEntryData {
    LootTableEntryType Type = LootTableEntryType::None;
    std::string ID;  // by type: a currency, a token or none for any, a set of trophies, a box
    int Weight = 0;
    int Min = 0;
    int Max = 0;
    int Multiplier = 0;

    friend bool operator==(const LootTableEntryData& a, const LootTableEntryData& b) {  // however likely
        return a.Type == b.Type && a.ID == b.ID && a.Min == b.Min && a.Max == b.Max && a.Multiplier == b.Multiplier;
    }
};
/// Another table for one of the first openings.
struct LootTableRewardOverrideData {
    int LootBoxIndex = 0;  // how many were opened before
    LootTableData* LootTable = nullptr;
};
/// What happens when the player has no use for what came out.
struct RollFallbackData {
    RollFallbackBehaviour Behaviour = RollFallbackBehaviour::None;
    std::shared_ptr<LootTableEntryData> Reward;
};

struct LootTableData {
    std::string ID;
    std::vector<LootTableEntryData> Entries;
    std::vector<LootTableRewardOverrideData> RewardOverrides;
    std::vector<RollFallbackData> FallbackBehaviours;

    LootTableEntryData* GetEntryAt(int index);  // none outside
    LootTableRewardOverrideData* GetRewardOverrideAt(int lootBoxIndex);
};

/// A character's token, drawn by weight.
struct WeightedToken {
    std::string ID;
    int Weight = 0;
};

struct LootTableDataCollection {
    Engine::OrderedMap<std::string, float> TokenWeights;
    std::vector<LootTableData> LootTables;

    LootTableData* GetLootTableData(std::string_view id);
    const std::vector<WeightedToken>& GetWeightedTokens();

private:
    std::vector<WeightedToken> _weightedTokens;  // made when first asked for
};

/// Entries that others take the place of while a live event lasts.
struct LootTableOverride {
    std::string LootTableId;
    std::vector<LootTableEntryData> ToOverride;
    std::vector<LootTableEntryData> ToOverrideWith;  // in the same order
};

}  // namespace QARVO::Dunrail::Meta::Data

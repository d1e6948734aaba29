/*
 * Finds loot boxes, loot tables and their entries, turns the token weights into a list for
 * drawing, and binds all these records to the field names of the game data. A box points to its
 * table, and a table may name another table for certain openings. The lookups answer null for a
 * miss. The list of weighted tokens is the only state built here: it is made on the first request
 * and kept.
 */
#include "GameData/Records/LootTables.h"

#include "GameData/Records/Lookup.h"
#include "GameData/Records/Marks.h"

namespace QARVO::Dunrail::Meta::Data {

LootBoxData* LootBoxDataCollection::GetLootBoxData(std::string_view id) const { return At(LootBoxes, id); }

// std::ssize gives a signed size, so the comparison with an int works without conversion to
// unsigned. The pointer leads into Entries and holds until that list changes.
LootTableEntryData* LootTableData::GetEntryAt(int index) {
    return index >= 0 && index < std::ssize(Entries) ? &Entries[index] : nullptr;
}
// The index is the number of boxes opened before, so 0 is the first opening. With overrides at 0
// and 2, the first and third openings get another table, and the second gets null, meaning no
// override.
LootTableRewardOverrideData* LootTableData::GetRewardOverrideAt(int lootBoxIndex) {
    return FirstWith(RewardOverrides, &LootTableRewardOverrideData::LootBoxIndex, lootBoxIndex);
}

// Searches the list from the front, so of two tables with one id the first is found. Tables are
// stored by value: adding to LootTables may move them and leave earlier pointers dangling.
LootTableData* LootTableDataCollection::GetLootTableData(std::string_view id) {
    return FirstWith(LootTables, &LootTableData::ID, id);
}
// The reference stays tied to this collection. The first call writes the member without a lock, so
// have it made before several threads ask.
const std::vector<WeightedToken>& LootTableDataCollection::GetWeightedTokens() {
    // An empty list stands for "not made yet", so weights changed after the first call are not
    // picked up. The cast drops fractions: 2.9 counts as 2.
    if (_weightedTokens.empty())
        for (const auto& [id, weight] : TokenWeights)
            _weightedTokens.push_back({id, static_cast<int>(weight)});
    return _weightedTokens;
}

static void Describe(Engine::TypeBuilder<LootBoxData>& type) {
    type.Field("id", &LootBoxData::ID, Key)
        .Field("name", &LootBoxData::Name, Required)
        .Field("visuals", &LootBoxData::VisualId, Required)
        .Field("lootTable", &LootBoxData::LootTable, ByKey, Required);
}
static const Engine::Described<LootBoxData> lootBoxData;

static void Describe(Engine::TypeBuilder<LootBoxDataCollection>& type) {
    type.Field("lootboxes", &LootBoxDataCollection::LootBoxes);
}
static const Engine::Described<LootBoxDataCollection> lootBoxDataCollection;

static void Describe(Engine::TypeBuilder<LootTableEntryData>& type) {
    // A weight of 0 passes the check, but min and max must be stated, as the 0 they start with
    // does not.
    type.Field("type", &LootTableEntryData::Type, ByName, Required)
        .Field("id", &LootTableEntryData::ID)
        .Field("weight", &LootTableEntryData::Weight, Required, AtLeast(0))
        .Field("min", &LootTableEntryData::Min, Required, AtLeast(1))
        .Field("max", &LootTableEntryData::Max, Required, AtLeast(1))
        .Field("multiplier", &LootTableEntryData::Multiplier);
}
static const Engine::Described<LootTableEntryData> lootTableEntryData;

static void Describe(Engine::TypeBuilder<LootTableRewardOverrideData>& type) {
    type.Field("index", &LootTableRewardOverrideData::LootBoxIndex, Required, AtLeast(0))
        .Field("lootTable", &LootTableRewardOverrideData::LootTable, ByKey, Required);
}
static const Engine::Described<LootTableRewardOverrideData> lootTableRewardOverrideData;

static void Describe(Engine::TypeBuilder<RollFallbackData>& type) {
    // The reward stays null when the data leaves it out, whichever behaviour is named.
    type.Field("behaviour", &RollFallbackData::Behaviour, ByName, Required).Field("reward", &RollFallbackData::Reward);
}
static const Engine::Described<RollFallbackData> rollFallbackData;

static void Describe(Engine::TypeBuilder<LootTableData>& type) {
    type.Field("id", &LootTableData::ID, Key)
        .Field("entries", &LootTableData::Entries, Required, NotEmpty)
        .Field("rewardOverrides", &LootTableData::RewardOverrides)
        .Field("fallbackBehaviours", &LootTableData::FallbackBehaviours);
}
static const Engine::Described<LootTableData> lootTableData;

static void Describe(Engine::TypeBuilder<LootTableDataCollection>& type) {
    // A map needs its own mark for the minimum, as NotEmpty is for lists. One weight at least also
    // keeps the emptiness test in GetWeightedTokens meaningful.
    type.Field("tokenWeights", &LootTableDataCollection::TokenWeights, Required, NotEmptyMap)
        .Field("lootTables", &LootTableDataCollection::LootTables, Required, NotEmpty);
}
static const Engine::Described<LootTableDataCollection> lootTableDataCollection;

static void Describe(Engine::TypeBuilder<LootTableOverride>& type) {
    // The two lists pair up by position, so keep them equally long. Entries compare equal whatever
    // their weight.
    type.Field("lootTableId", &LootTableOverride::LootTableId)
        .Field("toOverride", &LootTableOverride::ToOverride)
        .Field("toOverrideWith", &LootTableOverride::ToOverrideWith);
}
static const Engine::Described<LootTableOverride> lootTableOverride;

}  // namespace QARVO::Dunrail::Meta::Data

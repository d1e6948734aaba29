// How rewards are drawn from the tables of loot boxes.

#include "GameData/Records/LootTables.h"
#include "App/AppManagers.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Achievements.h"
#include "GameData/Records/Characters.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

using Data::LootTableData;
using Data::LootTableEntryData;
using Data::LootTableEntryType;
using Data::RollFallbackBehaviour;

// Draws in this class go through here. A source made for want of one is kept, so the warning comes
// once and later draws go on from it, until SetRandom puts another in its place.
QarvoRandom& RewardsManager::Random() {
    if (!_random) {
        Engine::LogWarning(
            "No random was assigned to RewardsMetaController, using a new one to avoid crashing. Fix this.");
        _random = std::make_shared<QarvoRandom>();
    }
    return *_random;
}

// Null when game data has no trophy sets. Callers check the result and treat null as a set from
// which nothing is missing.
static const Data::TrophyData* FindTrophies(const std::string& setId) {
    auto* const sets = GameDataManager::Instance().TrophySets();
    return sets ? sets->GetDataById(setId) : nullptr;
}

// Tokens

bool RewardsManager::HasTokensToReceive(const std::string& token) const {
    // With 30 in the wallet and 50 still required, more can be given; at 50 no more. Without a
    // profile the answer is no.
    const CurrencyType type = Currency::ToCurrency(token);
    const ProfileModel* const profile = ProfileManager::Current();
    return profile && profile->Wallet.GetCurrency(type) < AppManagers::Characters().GetRemainingRequiredTokens(type);
}
// Tokens keep their weights from game data, so one that drops out leaves its share to the rest.
// Empty when there are no tables, no profile, or nothing left to collect.
std::vector<Data::WeightedToken> RewardsManager::GetAvailableTokens() const {
    auto* const tables = GameDataManager::Instance().LootTables();
    std::vector<Data::WeightedToken> tokens;
    if (tables)
        std::ranges::copy_if(tables->GetWeightedTokens(), std::back_inserter(tokens),
                             [this](const auto& token) { return HasTokensToReceive(token.ID); });
    return tokens;
}
// The id is copied out because the drawn element belongs to a list that ends with this call.
std::optional<std::string> RewardsManager::GetRandomCharacterTokenFromWeights() {
    const auto tokens = GetAvailableTokens();
    const auto* const drawn = Random().WeightedElement(tokens);
    return drawn ? std::optional(drawn->ID) : std::nullopt;
}

// Entries

bool RewardsManager::IsValid(const LootTableEntryData* entry) const {
    // Null counts as invalid, so callers can pass on the result of a draw, or a fallback's reward,
    // without a check of their own.
    if (!entry)
        return false;
    // A token entry without an id stands for any token, and holds as long as one is still wanted.
    if (entry->Type == LootTableEntryType::Token)
        return entry->ID.empty() ? !GetAvailableTokens().empty() : HasTokensToReceive(entry->ID);
    if (entry->Type != LootTableEntryType::Trophy)
        return true;
    const Data::TrophyData* const set = FindTrophies(entry->ID);
    const ProfileModel* const profile = ProfileManager::Current();
    return set && profile && !profile->Trophies.GetMissingTrophies(set->Targets).empty();
}

// Draws once, from the table at which the overrides end, and uses that table's fallbacks rather
// than those of `first`. The result points into a table, so it is good only as long as that table
// is.
const LootTableEntryData* RewardsManager::GetRewardFromLootTable(int index, LootTableData& first) {
    // A table may leave the first boxes to others, and these to others in turn; each is asked once.
    LootTableData* table = &first;
    // If A leaves this index to B and B leaves it to A again, `asked` holds both by then, the loop
    // ends, and the draw is made from B's own entries. An override without a table ends it
    // likewise.
    std::vector<LootTableData*> asked;
    while (const auto* const instead = table->GetRewardOverrideAt(index)) {
        asked.push_back(table);
        if (!instead->LootTable || std::ranges::find(asked, instead->LootTable) != asked.end())
            break;
        table = instead->LootTable;
    }
    // Entries that can't be given take part in this draw. With weights of 90 for a good entry and
    // 10 for a spent one, the fallbacks decide one time in ten.
    const LootTableEntryData* const drawn = Random().WeightedElement(table->Entries);
    return IsValid(drawn) ? drawn : GetFallbackRewardFromLootTable(*table);
}

// Fallbacks are tried in the order of the table. One whose reward can't be given, or a reroll with
// nothing open, passes to the next; an unknown behaviour ends the search, whatever follows it.
const LootTableEntryData* RewardsManager::GetFallbackRewardFromLootTable(LootTableData& table) {
    for (const Data::RollFallbackData& fallback : table.FallbackBehaviours) {
        if (fallback.Behaviour == RollFallbackBehaviour::Reward) {
            // Only logged: IsValid refuses null just below, and the loop goes on.
            if (!fallback.Reward)
                Engine::LogError("Null reward for fallback behaviour of type `Reward`. Please fix. Loot table: " +
                                 table.ID);
            if (IsValid(fallback.Reward.get()))
                return fallback.Reward.get();
        } else if (fallback.Behaviour == RollFallbackBehaviour::Reroll) {
            // Only among those that can be given: else it might go on for ever.
            std::vector<const LootTableEntryData*> open;
            // Pointers are gathered, not copies, so that what is returned lies in the table and
            // not in this list.
            for (const LootTableEntryData& entry : table.Entries)
                if (entry.Weight > 0 && IsValid(&entry))
                    open.push_back(&entry);
            if (const auto* const drawn = Random().WeightedElement(open))
                return *drawn;
        } else {
            Engine::LogError(Engine::Format("{0}: Invalid fallback behaviour for loot table.", table.ID));
            return nullptr;
        }
    }
    return nullptr;
}

// Changes its own copy. The first fallback whose reward can be given stands in for each entry that
// can't; without such a fallback the table comes back as it was.
LootTableData RewardsManager::ForPlayer(LootTableData table) const {
    const auto instead = std::ranges::find_if(table.FallbackBehaviours,
                                              [this](const auto& fallback) { return IsValid(fallback.Reward.get()); });
    if (instead != table.FallbackBehaviours.end())
        for (LootTableEntryData& entry : table.Entries)
            if (!IsValid(&entry)) {
                // The assignment replaces the whole entry, so its weight has to be saved. A spent
                // entry of weight 20 becomes the fallback's reward, still with weight 20, and the
                // odds of the others don't move.
                const int weight = entry.Weight;
                entry = *instead->Reward;
                entry.Weight = weight;
            }
    return table;
}

std::optional<RewardsManager::Reward> RewardsManager::GetRewardItemFromLootTable(LootTableData& table, int index) {
    if (const LootTableEntryData* const entry = GetRewardFromLootTable(index, table))
        return GetRewardFromEntry(*entry);
    Engine::LogError(
        Engine::Format("{0}: Invalid loot table entry was selected and no fallback behaviour could fix it.", table.ID));
    return std::nullopt;
}

// Turns a chosen entry into something definite: an amount, a token or a trophy. Where a token or
// trophy can't be found, the reward keeps its default type.
RewardsManager::Reward RewardsManager::GetRewardFromEntry(const LootTableEntryData& entry) {
    Reward reward;
    reward.Multiplier = entry.Multiplier;
    // One is added so that Max itself can come up: 100 to 300 asks for Range(100, 301).
    const auto drawAmount = [&] { reward.Value = Random().Range(entry.Min, entry.Max + 1); };
    switch (entry.Type) {
        case LootTableEntryType::Currency:
            reward.Type = Data::RewardType::Currency;
            reward.ID = entry.ID;
            drawAmount();
            break;
        case LootTableEntryType::Token: {
            // A named token is taken as it is. Whether the player still needs it is for IsValid to
            // settle before.
            const auto token = entry.ID.empty() ? GetRandomCharacterTokenFromWeights() : std::optional(entry.ID);
            if (!token)
                break;  // nothing can be given
            reward.Type = Data::RewardType::Currency;
            reward.ID = *token;
            drawAmount();
            break;
        }
        case LootTableEntryType::Trophy: {
            const Data::TrophyData* const set = FindTrophies(entry.ID);
            const ProfileModel* const profile = ProfileManager::Current();
            // Looked up again, since this method can be called with an entry that never went
            // through IsValid.
            const auto missing =
                set && profile ? profile->Trophies.GetMissingTrophies(set->Targets) : std::vector<std::string>();
            if (missing.empty())
                break;
            reward.Type = Data::RewardType::Trophy;
            reward.ID = Random().RandomElement(missing);
            break;
        }
        case LootTableEntryType::LootBox:
            reward.Type = Data::RewardType::LootBox;
            reward.ID = entry.ID;
            drawAmount();
            break;
        default:
            break;
    }
    return reward;
}

int RewardsManager::GetEntryIndexFromLootable(LootTableData& table, const Reward& reward) {
    for (int i = 0; i < std::ssize(table.Entries); ++i)
        if (GetRewardFromEntry(table.Entries[i]) == reward)
            return i;
    return -1;
}

}  // namespace QARVO::Dunrail::Meta

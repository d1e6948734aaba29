/*
 * Turns four models of version 1, the wallet, characters, boards and season hunt, into their
 * present classes. The Describe functions tie the stored field names to the members of the old
 * classes, so that a save can be read into them. A Migrate function then builds the new model from
 * such an object, using the smaller conversions that are also open to other callers.
 * RegisterMigrators hands these functions to the ModelMigrators and is the way to reach them,
 * since they are local to this file.
 */
#include "Profile/Migration/EarlierShapes.h"

#include "Profile/Storage/ModelMigrators.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

// The old amounts had no end, so only the value is given here and the expiration keeps its
// defaults.
Engine::OrderedMap<CurrencyType, ExpirableValue<int>> MigrateCurrencies(
    const Engine::OrderedMap<CurrencyType, int>& amounts) {
    Engine::OrderedMap<CurrencyType, ExpirableValue<int>> currencies;
    for (const auto& [currency, amount] : amounts)
        currencies.Set(currency, {amount});
    return currencies;
}
// Any number of store ids becomes one common id at the end of the list, so a player who has both
// still gets a single entry. A list without them stays unchanged, and so a second call does
// nothing.
void MigrateCoinDoubler(std::vector<std::string>& ownedProducts) {
    const auto isOfOneStore = [](const std::string& id) {
        return id == "zestra_coin_doubler_android" || id == "zestra_coin_doubler_ios";
    };
    if (std::erase_if(ownedProducts, isOfOneStore) > 0)
        ownedProducts.emplace_back("coin_doubler");
}
// Gives one new state for each old one in the same order. The single status of version 1 becomes
// the content of the new state's second member.
std::vector<std::shared_ptr<SeasonHuntRewardState>> MigrateRewardsState(
    const std::vector<SeasonHuntRewardStateV1>& earlier) {
    std::vector<std::shared_ptr<SeasonHuntRewardState>> states;
    for (const SeasonHuntRewardStateV1& each : earlier)
        states.push_back(
            std::make_shared<SeasonHuntRewardState>(SeasonHuntRewardState{each.TierIndex, {each.MainRewardsStatus}}));
    return states;
}

// Takes the old wallet apart: the lists and maps that kept their type are moved out, so it must
// not be used afterwards.
static std::shared_ptr<WalletModel> MigrateWallet(WalletModelV1& earlier) {
    const auto wallet = std::make_shared<WalletModel>();
    wallet->LootboxQueue = std::move(earlier.LootboxQueue);
    wallet->CurrencyAllowedInRun = std::move(earlier.CurrencyAllowedInRun);
    wallet->LootBoxesOpened = std::move(earlier.LootBoxesOpened);
    wallet->OwnedOnlyBuyOnceProducts = std::move(earlier.OwnedOnlyBuyOnceProducts);
    wallet->Currencies = MigrateCurrencies(earlier.Currencies);
    // Works on the list of the new wallet, so it has to come after the products have been moved
    // there.
    MigrateCoinDoubler(wallet->OwnedOnlyBuyOnceProducts);
    return wallet;
}
static std::shared_ptr<CharactersInventoryModel> MigrateCharacters(CharactersInventoryModelV1& earlier) {
    const auto characters = std::make_shared<CharactersInventoryModel>();
    characters->SelectedCharacter = earlier.SelectedCharacter;
    // The list becomes a map by ID that points to the same state objects. Entries a, b and a again
    // leave two, with the first a.
    characters->OwnedCharacters = MigrateOwned(earlier.OwnedCharacters);
    return characters;
}
static std::shared_ptr<BoardsInventoryModel> MigrateBoards(BoardsInventoryModelV1& earlier) {
    const auto boards = std::make_shared<BoardsInventoryModel>();
    boards->SelectedBoard = earlier.SelectedBoard;
    boards->OwnedBoards = MigrateOwned(earlier.OwnedBoards);
    return boards;
}
static std::shared_ptr<SeasonHuntModel> MigrateSeasonHunt(SeasonHuntModelV1& earlier) {
    const auto hunt = std::make_shared<SeasonHuntModel>();
    hunt->CollectedTokens = earlier.CollectedTokens;
    hunt->CurrentTimeSlotId = earlier.CurrentTimeSlotId;
    // Version 1 kept no start of the season, so the time of its last save stands in for it.
    hunt->CurrentSeasonStart = earlier.LastSaved;
    hunt->Rewards = MigrateRewardsState(earlier.Rewards);
    hunt->ShownNewSeasonPopup = earlier.ShownNewSeasonPopup;
    hunt->LastUnlockedTierSeen = earlier.LastUnlockedTierSeen;
    hunt->HasClaimedFirstSeasonHuntReward = earlier.HasClaimedFirstSeasonHuntReward;
    return hunt;
}
// Only the functions are passed, so their signatures must name the old and the new class. A
// further migrator needs a line here to be known at all.
void RegisterMigrators(ModelMigrators& migrators) {
    migrators.Add(&MigrateCharacters);
    migrators.Add(&MigrateBoards);
    migrators.Add(&MigrateWallet);
    migrators.Add(&MigrateSeasonHunt);
}

// The quoted names are the keys in stored saves. A member may be renamed, but its text must stay,
// or the value in an old save is no longer found.
static void Describe(Engine::TypeBuilder<WalletModelV1>& type) {
    type.Base<ModelBase>()
        .Field("currencies", &WalletModelV1::Currencies)
        .Field("lootboxQueue", &WalletModelV1::LootboxQueue)
        .Field("currencyAllowedInRun", &WalletModelV1::CurrencyAllowedInRun)
        .Field("lootBoxesOpened", &WalletModelV1::LootBoxesOpened)
        .Field("ownedOnlyBuyOnceProducts", &WalletModelV1::OwnedOnlyBuyOnceProducts);
}
static void Describe(Engine::TypeBuilder<CharactersInventoryModelV1>& type) {
    type.Base<ModelBase>()
        .Field("selected", &CharactersInventoryModelV1::SelectedCharacter)
        .Field("owned", &CharactersInventoryModelV1::OwnedCharacters);
}
static void Describe(Engine::TypeBuilder<BoardsInventoryModelV1>& type) {
    type.Base<ModelBase>()
        .Field("selected", &BoardsInventoryModelV1::SelectedBoard)
        .Field("owned", &BoardsInventoryModelV1::OwnedBoards);
}
// A part of a model and not a model itself, so it has no base to name.
static void Describe(Engine::TypeBuilder<SeasonHuntRewardStateV1>& type) {
    type.Field("tierIndex", &SeasonHuntRewardStateV1::TierIndex)
        .Field("mainRewardStatus", &SeasonHuntRewardStateV1::MainRewardsStatus);
}
// Two keys differ from their members, rewardsThisSeason and hasClaimedSeasonHuntReward. LastSaved,
// which the migration needs, is inherited, so the base belongs in this description.
static void Describe(Engine::TypeBuilder<SeasonHuntModelV1>& type) {
    type.Base<ModelBase>()
        .Field("collectedTokens", &SeasonHuntModelV1::CollectedTokens)
        .Field("currentTimeSlotId", &SeasonHuntModelV1::CurrentTimeSlotId)
        .Field("rewardsThisSeason", &SeasonHuntModelV1::Rewards)
        .Field("shownNewSeasonPopup", &SeasonHuntModelV1::ShownNewSeasonPopup)
        .Field("lastUnlockedTierSeen", &SeasonHuntModelV1::LastUnlockedTierSeen)
        .Field("hasClaimedSeasonHuntReward", &SeasonHuntModelV1::HasClaimedFirstSeasonHuntReward);
}
// Nothing refers to these objects by name. Constructing them is their whole use, so they are not
// leftovers.
static const Engine::Described<WalletModelV1> walletModelV1;
static const Engine::Described<CharactersInventoryModelV1> charactersInventoryModelV1;
static const Engine::Described<BoardsInventoryModelV1> boardsInventoryModelV1;
static const Engine::Described<SeasonHuntRewardStateV1> seasonHuntRewardStateV1;
static const Engine::Described<SeasonHuntModelV1> seasonHuntModelV1;

}  // namespace QARVO::Dunrail::Meta

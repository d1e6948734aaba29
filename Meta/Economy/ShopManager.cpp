/*
 * Sells products for in-game currency, and tells what the player owns and what the shop holds.
 * TryPurchaseProduct makes its checks first, then PurchaseWithCurrency takes the price, and
 * ProcessPurchasedProduct passes the items to RewardsManager. That order matters, for nothing here
 * gives a price back once it is taken. Products added to a group at run time are kept apart in
 * `_groupExtraProducts`, by group id, and joined to the group's own list only when somebody asks.
 */
#include "Meta/Economy/ShopManager.h"

#include "App/AppManagers.h"
#include "Engine/Platform/Log.h"
#include "Engine/Task.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "GameData/GameDataManager.h"
#include "GameData/ItemIdentifiers.h"
#include "GameData/Records/Boards.h"
#include "GameData/Records/Characters.h"
#include "GameData/Records/LootTables.h"
#include "GameData/Records/Products.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

using Data::ProductType;
using Data::RewardType;
using Product = Data::ProductData;

static constexpr const char* FailedHeader = "ui.dropdown.purchaseFailed";
static constexpr const char* FailedText = "ui.dropdown.tryAgainLater";
const PurchaseError PurchaseError::None{"None", "", "", -1};
// These three share their texts, so the number alone tells them apart for the player: this one
// reads "Code: 1000".
const PurchaseError PurchaseError::InsuffientFunds{"InsuffientFunds", FailedHeader, FailedText, 1000};
const PurchaseError PurchaseError::AlreadyPurchased{"AlreadyPurchased", FailedHeader, FailedText, 1001};
const PurchaseError PurchaseError::ProductNotFound{"ProductNotFound", FailedHeader, FailedText, 1002};

// May be null, so callers check it.
static Data::ShopData* Shop() { return GameDataManager::Instance().Shop(); }

// Buying

/// Whether game data has all that the item names. Asked before anybody pays for it.
static bool CanBeGranted(const Data::RewardItemData& item) {
    const GameDataManager& data = GameDataManager::Instance();
    switch (item.Type) {
        case RewardType::LootBox:
            return data.LootBoxes() && data.LootBoxes()->GetLootBoxData(item.ID);
        case RewardType::Currency:
            return Currency::ToCurrency(item.ID) != CurrencyType::None;
        case RewardType::Character: {
            const auto id = CharacterOutfitIdentifier::FromID(item.ID);
            auto* const character = data.Characters() ? data.Characters()->GetCharacter(id.Character) : nullptr;
            // An id without an outfit needs a character that has at least one; an id with an
            // outfit needs that very one.
            return character &&
                   (id.Outfit.empty() ? !character->Outfits.empty() : character->GetOutfit(id.Outfit) != nullptr);
        }
        case RewardType::Hoverboard: {
            const auto id = BoardUpgradeIdentifier::FromID(item.ID);
            auto* const board = data.Boards() ? data.Boards()->GetBoard(id.Board) : nullptr;
            // The default upgrade comes with the board, so only the board has to exist.
            return board && (id.IsDefault() || board->GetUpgrade(id.Upgrade));
        }
        case RewardType::City:
            return AppManagers::Cities().GetCity(item.ID) != nullptr;
        case RewardType::Default:
            return false;
        // Other types, upgrades and trophies among them, pass without being looked up.
        default:
            return true;
    }
}
// An upgrade needs at least one item because AddProductToProfile takes its level from the first.
// Otherwise a single unknown item is enough to refuse the whole product.
static bool CanBeGranted(const Product& product) {
    return (product.ProductType != ProductType::Upgrade || !product.Items.empty()) &&
           std::ranges::all_of(product.Items, [](const auto& item) { return CanBeGranted(item); });
}

// Yields once, so that a refusal arrives after TryPurchaseProduct has returned. Both parameters
// are taken by value because the caller's own may be gone by then.
static Engine::Task<void> TellLater(PurchaseEventData result, PurchaseCallback callback) {
    co_await Engine::Yield();
    callback(result);
}

// Callers must be ready for the callback at either time: refusals from the first checks come
// later, while a purchase that reaches payment, even one that fails for lack of funds, calls back
// before this method returns.
void ShopManager::TryPurchaseProduct(const Product* product, PurchaseCallback callback) {
    // A missing profile is reported in the same way as a missing product, and the result then
    // carries no product.
    if (!product || !ProfileManager::Current()) {
        FirebaseCrashlyticsWrapper::LogException(
            DunrailException("Attempted to purchase an unexpectedly null product"));
        return Detach(TellLater(PurchaseEventData::BuildFailure(nullptr, PurchaseError::ProductNotFound), callback));
    }
    // Asked before the look-up in game data, so an owned product is reported as owned even when
    // its items are no longer known.
    if (IsProductOwned(*product))
        return Detach(TellLater(PurchaseEventData::BuildAlreadyPurchased(product), callback));
    if (!CanBeGranted(*product)) {
        Engine::LogError("The product " + product->Id + " holds something that game data doesn't know.");
        return Detach(TellLater(PurchaseEventData::BuildFailure(product, PurchaseError::ProductNotFound), callback));
    }
    const PurchaseEventData result = PurchaseWithCurrency(*product);
    // Granting comes before the callback, which therefore sees the profile with the items in it.
    if (result.IsSuccess())
        ProcessPurchasedProduct(*product);
    callback(result);
}

// Takes the whole price or nothing. What is missing is worked out while the wallet is still
// untouched.
PurchaseEventData ShopManager::PurchaseWithCurrency(const Product& product) {
    WalletModel& wallet = ProfileManager::Current()->Wallet;
    if (product.Cost.CurrencyType == CurrencyType::None)  // free at any amount
        return PurchaseEventData::BuildSuccess(&product);
    if (!wallet.CanAfford(product.Cost))
        return PurchaseEventData::BuildInsufficientFunds(&product, wallet.GetMissingCurrency(product.Cost));
    wallet.RemoveCurrency(product.Cost);
    return PurchaseEventData::BuildSuccess(&product);
}

void ShopManager::ProcessPurchasedProduct(const Product& product) {
    // Listeners hear of this before the items are in the profile; ProductAcquiredWithCurrency
    // comes after them.
    PurchaseComplete.Raise(&product);
    // Free is tested first, so a product that costs nothing is a FreeUnlock whatever currency it
    // names.
    AddProductToProfile(product, product.IsFree()         ? RewardOrigin::FreeUnlock
                                 : product.Cost.IsToken() ? RewardOrigin::TokenUnlock
                                                          : RewardOrigin::IngameCurrencyPurchase);
    ProductAcquiredWithCurrency_SendAnalyticsEvent(product);
}

void ShopManager::ProductAcquiredWithCurrency_SendAnalyticsEvent(const Product& product) {
    // The balance is read after both payment and grant: 500 coins, less a price of 200, plus 50 in
    // the product, are reported as 350.
    ProductAcquiredWithCurrency.Raise(
        {&product, ProfileManager::Current()->Wallet.GetCurrency(product.Cost.CurrencyType)});
}

void ShopManager::AddProductToProfile(const Product& product, RewardOrigin origin) {
    WalletModel& wallet = ProfileManager::Current()->Wallet;
    if (product.CanOnlyBeBoughtOnce) {
        // TryPurchaseProduct has already turned away an owned product; this holds for a call that
        // comes by any other way, and then nothing is granted.
        if (wallet.OwnsProduct(product.Id))
            return Engine::LogError("Trying to buy product " + product.Id + ", which is already owned");
        wallet.AddOwnedProduct(product.Id);
    }
    RewardsManager& rewards = AppManagers::Rewards();
    // The first item carries the level, and the product's id goes with it. All items then go to
    // the wallet as well, where Grant passes over power-ups.
    if (product.ProductType == ProductType::Upgrade && !product.Items.empty())
        rewards.AddPurchasedUpgrade(product.Id, product.Items[0], origin);
    rewards.AddRewardsToWallet(product.Items, origin);
}

// What the player owns, and what there is

bool ShopManager::IsProductOwned(const Product& product) const {
    // The wallet's record alone decides here. Having the items from elsewhere doesn't make such a
    // product owned.
    if (product.CanOnlyBeBoughtOnce) {
        const ProfileModel* const profile = ProfileManager::Current();
        return profile && profile->Wallet.OwnsProduct(product.Id);
    }
    // One item that isn't owned, such as coins, keeps the product on sale. A product without items
    // counts as owned.
    return std::ranges::all_of(product.Items, [this](const auto& item) { return IsProductItemOwned(item); });
}

bool ShopManager::IsProductItemOwned(const Data::RewardItemData& item) const {
    switch (item.Type) {
        case RewardType::Character:
            return AppManagers::Characters().IsOwned(CharacterOutfitIdentifier::FromID(item.ID));
        case RewardType::Hoverboard:
            return AppManagers::Boards().IsOwned(BoardUpgradeIdentifier::FromID(item.ID));
        case RewardType::City: {
            const auto city = AppManagers::Cities().GetCity(item.ID);
            // Only permanent ownership counts, the kind that Grant gives with a city.
            return city && city->IsPermanentlyOwned();
        }
        case RewardType::Upgrade: {
            const ProfileModel* const profile = ProfileManager::Current();
            // A power-up item names the level it leads to: with a Value of 3, level 3 or above
            // owns it and level 2 does not.
            return profile && (UpgradesMetaHelper::IsDoubleCoins(item.ID)
                                   ? profile->Upgrades.DoubleCoinsActive
                                   : profile->Upgrades.GetPowerupLevel(item.ID) >= item.Value);
        }
        default:
            return false;
    }
}

// The first pack, in the shop's order, that the player doesn't have yet; null when he has them all
// or when there is no profile.
const Product* ShopManager::GetNextValuePackProduct() const {
    Data::ShopData* const shop = Shop();
    auto* const packs = shop ? shop->GetValuePacksProductsGroup() : nullptr;
    const ProfileModel* const profile = ProfileManager::Current();
    // Uses `profile` without a check, so it may only be called once that is known to be there, as
    // below.
    const auto isHad = [&](const Product& product) {  // itself, or all in it that is for keeps
        return profile->Wallet.OwnsProduct(product.Id) ||
               (product.ContainsNonConsumable() && std::ranges::all_of(product.Items, [this](const auto& item) {
                    // Consumables are passed over: a character with 5,000 coins counts as had once
                    // the character is owned. A pack of coins alone would pass this test at once,
                    // hence the question before it whether it holds anything for keeps.
                    return item.IsConsumable() || IsProductItemOwned(item);
                }));
    };
    if (packs && profile)
        for (const Product* product : packs->Products)
            if (!isHad(*product))
                return product;
    return nullptr;
}
const Product* ShopManager::GetCoinDoublerProduct() const {
    auto* const products = GameDataManager::Instance().Products();
    return products ? products->GetProduct(DoubleCoinsProductId) : nullptr;
}

// A new list: the group's own products first, then the extras in the order they were added.
// Changing it changes neither source.
std::vector<Product*> ShopManager::GetProductsInGroup(const Data::ProductGroupData& group) const {
    std::vector<Product*> products = group.Products;
    if (const auto* const extra = _groupExtraProducts.Find(group.Id))
        products.insert(products.end(), extra->begin(), extra->end());
    return products;
}
bool ShopManager::IsProductInGroup(const std::string& productId, const std::string& groupId) const {
    Data::ShopData* const shop = Shop();
    auto* const group = shop ? shop->GetProductGroup(groupId) : nullptr;
    return group &&
           std::ranges::any_of(GetProductsInGroup(*group), [&](const Product* each) { return each->Id == productId; });
}
// Keeps a pointer, so the product must live until it is cleared from the group. An id already
// among the extras is ignored, and keeps its earlier origin.
void ShopManager::AddProductToGroup(Product& product, const Data::ProductGroupData& group, Data::ProductOrigin origin) {
    auto& extra = _groupExtraProducts[group.Id];
    if (std::ranges::any_of(extra, [&](const Product* each) { return each->Id == product.Id; }))
        return;
    // The origin is written on the product, not on its place in the group, so adding it to a
    // second group changes what ClearGroupExtraProducts finds in the first.
    product.Origin = origin;
    extra.push_back(&product);
}
// Goes through all groups and drops the pointers only; the products and the groups' own lists stay
// as they are.
void ShopManager::ClearGroupExtraProducts(Data::ProductOrigin origin) {
    for (auto& [group, products] : _groupExtraProducts)
        std::erase_if(products, [origin](const Product* each) { return each->Origin == origin; });
}

}  // namespace QARVO::Dunrail::Meta

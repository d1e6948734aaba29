/*
 * Picks the sales with which a due promotion takes part: the whole list, one by the number of the
 * occurrence, or one drawn from products that still hold something new for the player. A strategy
 * first empties the promotion's product list and then passes its choice to TryAdd, which fills
 * that list and appends to the active sales that the promotions of a pass share. The product
 * collection has to be set beforehand, since without it no product is found. A random choice is
 * saved in the profile, so that later passes repeat it.
 */
#include "Meta/LiveOps/PromotionStrategies.h"

#include "App/AppCore.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "GameData/GameDataManager.h"
#include "GameData/ItemIdentifiers.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Promotions.h"
#include "GameData/Records/Scheduler.h"
#include "Meta/Economy/UpgradesMetaHelper.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

using ActiveSales = std::vector<Data::SalesData*>;

Data::ProductData* AbstractPromotionStrategy::GetProduct(const std::string& id) const {
    return _products ? _products->GetProduct(id) : nullptr;
}
void AbstractPromotionStrategy::TryAdd(Data::SalesData& sale, Data::ScheduledPromotionData& promotion,
                                       ActiveSales& activeSales) const {
    // Listing the product and activating the sale are separate: a product sale that fails the test
    // further down has still put its product into the promotion.
    if (sale.IsProductSale()) {
        if (Data::ProductData* const product = GetProduct(sale.ProductID))
            promotion.PromotionData->ProductsData.push_back(product);
        else
            Engine::LogError(Engine::Format(
                " Trying to retrieve a ProductData from an unexisting/non-valid productId: {0}", sale.ProductID));
    }
    // Compared by address, so one record enters once; a sale that is already active also keeps the
    // slot it was given first.
    if (!sale.IsValidSale() || std::ranges::find(activeSales, &sale) != activeSales.end())
        return;
    sale.TimeSlot = promotion.TimeSlotData;
    activeSales.push_back(&sale);
}

void DefaultPromotionStrategy::ResolveProductSales(Data::ScheduledPromotionData& promotion, ActiveSales& activeSales,
                                                   const TimeSlotStatus& /*status*/) {
    // TryAdd only appends, so resolving the same record again without this would list its products
    // twice.
    promotion.PromotionData->ProductsData.clear();
    for (Data::SalesData& sale : promotion.PromotionData->ProductSales)
        TryAdd(sale, promotion, activeSales);
}

void RecurringPromotionStrategy::ResolveProductSales(Data::ScheduledPromotionData& promotion, ActiveSales& activeSales,
                                                     const TimeSlotStatus& status) {
    promotion.PromotionData->ProductsData.clear();
    if (Data::SalesData* const sale = SaleOf(*promotion.PromotionData, status.Occurrence))
        TryAdd(*sale, promotion, activeSales);
}
Data::SalesData* RecurringPromotionStrategy::SaleOf(Data::PromotionData& promotion, int occurrence) {
    auto& sales = promotion.ProductSales;
    // With three sales, occurrences 0, 1, 2 and 3 give the sales 0, 1, 2 and 0. A negative number
    // counts as 0, as the unsigned remainder would otherwise take it for a huge one.
    return sales.empty() ? nullptr : &sales[std::max(occurrence, 0) % sales.size()];
}

// Products that the player doesn't own

/// By the saved models alone: nothing else is up to date yet.
static bool Owns(const ProfileModel& profile, const Data::RewardItemData& item) {
    switch (item.Type) {
        case Data::RewardType::Character:
            return profile.Characters.HasOutfit(CharacterOutfitIdentifier::FromID(item.ID));
        case Data::RewardType::Hoverboard:
            return profile.Boards.HasBoardUpgrade(BoardUpgradeIdentifier::FromID(item.ID));
        case Data::RewardType::City:
            return profile.Cities.HasCity(item.ID);
        case Data::RewardType::Upgrade:
            // Double coins is a plain flag. Other upgrades count as owned from the offered level
            // on: with Value 3, level 2 is not enough and level 3 is.
            return UpgradesMetaHelper::IsDoubleCoins(item.ID) ? profile.Upgrades.DoubleCoinsActive
                                                              : profile.Upgrades.GetPowerupLevel(item.ID) >= item.Value;
        // Kinds not listed count as not owned, so a lasting item of such a kind keeps its product
        // on offer.
        default:
            return false;
    }
}
static bool HasSomethingToOwn(const ProfileModel& profile, const Data::ProductData& product) {
    if (product.CanOnlyBeBoughtOnce && profile.Wallet.OwnsProduct(product.Id))
        return false;
    // Stays true for a product of consumables alone, which can thus be offered repeatedly. A
    // consumable with an owned character gives false; add a board he lacks and the answer is true.
    bool holdsNothingToOwn = true;
    for (const Data::RewardItemData& item : product.Items) {
        if (item.IsConsumable())
            continue;
        if (!Owns(profile, item))
            return true;
        holdsNothingToOwn = false;
    }
    return holdsNothingToOwn;
}

/// Whether it is one of those that each player is offered at a time of his own.
static const Data::UserCateredPromotionData* FindUserCatered(const Data::ScheduledPromotionData& promotion) {
    const Data::PromotionDataCollection* const promotions = GameDataManager::Instance().Promotions();
    if (promotions)
        for (const Data::UserCateredPromotionData& each : promotions->UserCateredPromotions)
            if (&each == &promotion)
                return &each;
    return nullptr;
}

void RandomNotOwnedPromotionStrategy::ResolveProductSales(Data::ScheduledPromotionData& promotion,
                                                          ActiveSales& activeSales, const TimeSlotStatus& /*status*/) {
    promotion.PromotionData->ProductsData.clear();
    ProfileModel* const profile = ProfileManager::Current();
    if (!profile)
        return;
    std::string offeredBefore;
    if (const auto resolved = profile->Shop.GetResolvedPromotion(promotion.ID)) {
        const Data::UserCateredPromotionData* const catered = FindUserCatered(promotion);
        // With an OfferFrequency of 86400, a choice made 90000 seconds ago is due again and one
        // made exactly 86400 seconds ago is not. A promotion that isn't user-catered keeps its
        // saved choice.
        const bool isDueAgain =
            catered && (AppCore::ClientTime() - resolved->OfferTime).TotalSeconds() > catered->OfferFrequency;
        if (!isDueAgain) {
            if (auto* const sale = promotion.PromotionData->FindSalesFromProductId(resolved->ProductOffered))
                TryAdd(*sale, promotion, activeSales);
            return;
        }
        offeredBefore = resolved->ProductOffered;
    }
    if (Data::SalesData* const sale = Choose(*promotion.PromotionData, offeredBefore)) {
        TryAdd(*sale, promotion, activeSales);
        // The slot's ID goes along because SchedulerManager looks up the start of a
        // "PromotionOffered" slot by it. When nothing could be chosen, nothing is saved, and the
        // next pass draws again.
        profile->Shop.SaveResolvedPromotion(promotion.ID, promotion.TimeSlotData ? promotion.TimeSlotData->ID : "",
                                            sale->ProductID);
    }
}

Data::SalesData* RandomNotOwnedPromotionStrategy::Choose(Data::PromotionData& promotion,
                                                         const std::string& offeredBefore) {
    const ProfileModel& profile = *ProfileManager::Current();
    std::vector<Data::SalesData*> open;
    for (Data::SalesData& sale : promotion.ProductSales)
        if (const auto* const product = GetProduct(sale.ProductID); product && HasSomethingToOwn(profile, *product))
            open.push_back(&sale);
    const auto before = std::ranges::find(open, offeredBefore, &Data::SalesData::ProductID);
    // The last offer is left out while there is another: of A and B, after A comes B, but A alone
    // is offered again.
    if (before != open.end() && open.size() > 1)
        open.erase(before);
    return open.empty() ? nullptr : _random.RandomElement(open);
}

}  // namespace QARVO::Dunrail::Meta

// Which promotions of the shop are on, and whether they still have something to offer.

#include "App/AppManagers.h"
#include "Foundation/Logging/Log.h"
#include "Foundation/Logging/LogChannels.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Promotions.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

using Promotion = Data::ScheduledPromotionData;

static const Core::Logging::Log& ShopPromotionsLog() {
    using Core::Logging::LogLevel;
    static const Core::Logging::Log log(
        Core::Logging::LogChannels::Engine("ShopManager", LogLevel::Error | LogLevel::Info));
    return log;
}

// Falls back to a static empty list when there are no promotions, so the loops below need no null
// check and the returned reference outlives the call.
static const std::vector<Promotion*>& AllPromotions() {
    static const std::vector<Promotion*> none;
    auto* const promotions = GameDataManager::Instance().Promotions();
    return promotions ? promotions->AllPromotions : none;
}
static bool IsOn(const Promotion& promotion) {
    return AppManagers::Scheduler().GetTimeSlotStatus(promotion.TimeSlotData).Happening;
}

Data::PromotionData* ShopManager::GetPromotionData(const std::string& promotionId) const {
    auto* const promotions = GameDataManager::Instance().Promotions();
    return promotions ? promotions->GetPromotionData(promotionId) : nullptr;
}
Promotion* ShopManager::GetScheduledPromotionData(const std::string& promotionId) const {
    auto* const promotions = GameDataManager::Instance().Promotions();
    return promotions ? promotions->GetScheduledDataPromotion(promotionId) : nullptr;
}

// The result says only that the product is mapped to a promotion. The pointer can still be null
// then, if no scheduled data has the mapped id, so check it as well. It is overwritten on each
// call, also when the result is false.
bool ShopManager::IsPromotionProduct(const std::string& productId, Promotion*& promotion) const {
    const std::string* const id = productId.empty() ? nullptr : _productPromotionMapping.Find(productId);
    promotion = id ? GetScheduledPromotionData(*id) : nullptr;
    return id != nullptr;
}

// The null checks come first because the later conditions read through PromotionData. Callers
// build on that: after true they use PromotionData without a check of their own.
bool ShopManager::IsValidPromotion(Promotion* promotion, Data::DisplayInfoType displayType) const {
    return promotion && promotion->PromotionData && promotion->PromotionData->GetDisplayOfType(displayType) &&
           IsOn(*promotion);
}

/// Of what it holds, only what can be owned counts.
bool ShopManager::ShouldShowPromotionContent(const Product& product) const {
    // Stays true if the loop meets only consumables, so a product without anything to own is still
    // shown. One owned item plus consumables gives false; one owned and one missing item gives
    // true as soon as the missing one is met.
    bool holdsNothingToOwn = true;
    for (const Data::RewardItemData& item : product.Items) {
        if (item.IsConsumable())
            continue;
        if (!IsProductItemOwned(item))
            return true;
        holdsNothingToOwn = false;
    }
    return holdsNothingToOwn;
}

bool ShopManager::ArePromotionProductsOwned(Data::PromotionData& promotion) const {
    // Without sales there is nothing to own, so the promotion must not count as used up.
    if (promotion.ProductSales.empty())
        return false;
    if (promotion.ProductsData.empty()) {
        if (promotion.PromotionType == Data::PromotionType::RandomNotOwned)
            return true;  // it looked for one that the player doesn't own
        ShopPromotionsLog().ErrorFormat("None product added to Promotion {0}", promotion.ID);
        return false;
    }
    const ProfileModel* const profile = ProfileManager::Current();
    // A bundle sold only once is settled by the wallet's record of the purchase. Its items can't
    // always settle it: if they are all consumables, ShouldShowPromotionContent stays true after
    // the purchase. Without a profile only the items decide.
    return std::ranges::all_of(promotion.ProductsData, [&](const Product* product) {
        return (product->ProductType == Data::ProductType::Bundle && product->CanOnlyBeBoughtOnce && profile &&
                profile->Wallet.OwnsProduct(product->Id)) ||
               !ShouldShowPromotionContent(*product);
    });
}
// An unknown id gives false, the same answer as for a promotion that isn't owned yet.
bool ShopManager::ArePromotionProductsOwned(const std::string& promotionId) const {
    Data::PromotionData* const promotion = GetPromotionData(promotionId);
    return promotion && ArePromotionProductsOwned(*promotion);
}

std::vector<Promotion*> ShopManager::FindPromotionsByGroupId(const std::string& promotionGroupId) const {
    std::vector<Promotion*> found;
    for (Promotion* promotion : AllPromotions())
        if (promotion->PromotionGroupID == promotionGroupId &&
            IsValidPromotion(promotion, Data::DisplayInfoType::ShopWidget))
            found.push_back(promotion);
    return found;
}
// Looks only at promotions that are on and have a shop widget. If the group has none of these the
// result is true, since all_of holds for an empty list.
bool ShopManager::AllPromotionsInGroupOwned(const std::string& promotionGroupId) const {
    return std::ranges::all_of(FindPromotionsByGroupId(promotionGroupId),
                               [this](Promotion* promotion) { return ArePromotionProductsOwned(promotion->ID); });
}

Promotion* ShopManager::FindValidPromotionForWidget(const Data::ShopWidgetData& widget) const {
    for (Promotion* promotion : AllPromotions())
        if (promotion->MatchesId(widget.Promotion) && IsValidPromotion(promotion, Data::DisplayInfoType::ShopWidget))
            return promotion;
    return nullptr;
}
bool ShopManager::IsAnyPromotionShopWidgetActive(Data::PromotionShopWidgetType subType) const {
    return std::ranges::any_of(AllPromotions(), [&](Promotion* promotion) {
        return IsValidPromotion(promotion, Data::DisplayInfoType::ShopWidget) &&
               promotion->PromotionData->GetShopDisplayDataBySubtype(subType) &&
               !ArePromotionProductsOwned(*promotion->PromotionData);
    });
}

Promotion* ShopManager::GetActivePromotionByDisplayType(Data::DisplayInfoType displayType) const {
    Promotion* best = nullptr;
    int highest = 0;
    for (Promotion* promotion : AllPromotions()) {
        // Equal priority passes, so a later promotion replaces an earlier one: with 0, 5, 5, 3 in
        // list order, best moves to the first, second and third, and the 3 is skipped. An owned
        // promotion leaves highest alone, so it can't hide one of lower priority.
        if (!IsValidPromotion(promotion, displayType) || promotion->PromotionData->Priority < highest ||
            ArePromotionProductsOwned(*promotion->PromotionData))
            continue;
        best = promotion;
        highest = promotion->PromotionData->Priority;
    }
    return best;
}

}  // namespace QARVO::Dunrail::Meta

/*
 * Decides which layout and button a promotion gets and whether it may open by itself on the home
 * screen. Layouts come from the display data or, failing that, from the products. To pick a
 * pop-up, GetPromotionToOpen asks the scheduler, the shop and then CanShowPopup, which reads a
 * cooldown from the preferences. ResetCooldownForPopup writes that cooldown, so it and
 * GetMainPromotionTimestamp must agree on key and text format. Nothing is cached here: each call
 * asks the managers and preferences again.
 */
#include "Screens/Shop/PromotionsHelper.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/Platform/Preferences.h"
#include "Foundation/Logging/AppLegacyLoggers.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Products.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/LiveOps/SchedulerManager.h"

#include <algorithm>
#include <cstdio>

namespace QARVO::Dunrail {

using namespace Meta;

using Engine::DateTime;

// The key is stored on the player's device. If it changes, cooldowns that are already running are
// no longer found.
static std::string CooldownKey(const Data::PromotionData& promotion) {
    return "PromotionsDateCachedKey_" + promotion.ID;
}
static const Core::Logging::Log& OfferLog() { return AppLegacyLoggers::Instance().Meta; }

static bool OffersOneBundle(const Data::PromotionData& promotion) {
    return promotion.ProductsData.size() == 1 && promotion.ProductsData[0]->ProductType == Data::ProductType::Bundle;
}

Data::PromotionPopupType PromotionsHelper::GetPromotionPopupTypeByPromotionProduct(const Promotion& promotion) {
    using enum Data::PromotionPopupType;
    // A subtype set in the data wins. Default means that the number of products decides: 3 give
    // ThreeSeparateItems, while 1, 2 or 4 give SingleProduct.
    if (promotion.PopupPromotionDisplayData && promotion.PopupPromotionDisplayData->SubType != Default)
        return promotion.PopupPromotionDisplayData->SubType;
    return promotion.ProductsData.size() == 3 ? ThreeSeparateItems : SingleProduct;
}
Data::PromotionEndRunBannerWidgetType PromotionsHelper::GetEndRunBannerTypeByPromotionProduct(
    const Promotion& promotion) {
    using enum Data::PromotionEndRunBannerWidgetType;
    if (promotion.EndRunBannerDisplayData && promotion.EndRunBannerDisplayData->SubType != Default)
        return promotion.EndRunBannerDisplayData->SubType;
    // Mixed content is tested first, so a single bundle that counts as mixed gets MixedContent and
    // not SingleProduct.
    return promotion.HasMixedContent() ? MixedContent : OffersOneBundle(promotion) ? SingleProduct : Default;
}
Data::PromotionButtonVisualState PromotionsHelper::GetButtonVisualState(const Data::BasePromotionDisplayData& display,
                                                                        Promotion& promotion) {
    using enum Data::PromotionButtonVisualState;
    if (promotion.ProductsData.empty()) {
        OfferLog().Warning(" Error fetching the product from the promotion " + promotion.ID +
                           " . This shouldn't happen, please check the config for this promotion!");
        return None;
    }
    switch (display.GetCallActionType()) {
        case Data::CallToActionType::OpenPopup:
            return View;
        case Data::CallToActionType::PurchaseOrView:
            // The same ownership test decides in GetAction between selling and opening the view,
            // so the button's look and its effect follow one rule.
            return AppManagers::Shop().ArePromotionProductsOwned(promotion) ? View : Purchase;
        default:
            return None;
    }
}
bool PromotionsHelper::ShouldShowThumbnails(const Promotion& promotion) {
    // Only one case goes without thumbnails: a single bundle that has no consumables.
    return !OffersOneBundle(promotion) || !promotion.GetConsumablesFromPromoBundle().empty();
}
bool PromotionsHelper::ValidNavigationForItem(const Data::RewardItemData& item) {
    // OpenView takes whatever passes here and isn't a hoverboard for a character. A further type
    // needs a branch of its own there.
    return item.Type == Data::RewardType::Character || item.Type == Data::RewardType::Hoverboard;
}
Data::RewardItemData PromotionsHelper::GetItemToView(const Promotion& promotion, const Data::ProductData& product) {
    if (OffersOneBundle(promotion)) {
        const auto& items = promotion.ProductsData[0]->Items;
        // The first match in item order wins: for a consumable, a board and a character it is the
        // board. A bundle with neither falls through to the product's main item.
        if (const auto item = std::ranges::find_if(items, &ValidNavigationForItem); item != items.end())
            return *item;
    }
    const Data::RewardItemData* const main = product.GetMainItem();
    return main ? *main : Data::RewardItemData();
}

Data::ScheduledPromotionData* PromotionsHelper::GetPromotionToOpen() {
    Data::PromotionDataCollection* const promotions = GameDataManager::Instance().Promotions();
    if (!promotions)
        return nullptr;
    // The order of the collection is the priority, since the first promotion that passes all tests
    // is returned.
    for (Data::ScheduledPromotionData* promotion : promotions->AllPromotions) {
        if (!AppManagers::Scheduler().GetTimeSlotStatus(promotion->TimeSlotData).Happening)
            continue;
        // Tested before the shop is asked, as the next conditions dereference the data. Such an
        // entry is logged and the search goes on.
        if (!promotion->PromotionData)
            OfferLog().Warning("Trying to show a promotion with no data - " + promotion->ID);
        else if (!AppManagers::Shop().ArePromotionProductsOwned(*promotion->PromotionData) &&
                 CanShowPopup(*promotion->PromotionData))
            return promotion;
    }
    return nullptr;
}
bool PromotionsHelper::CanShowPopup(const Promotion& promotion) {
    // A cooldown of 0 or less means that the pop-up never opens by itself. TryShowPromotionPopup
    // also relies on the null test made here.
    return promotion.PopupPromotionDisplayData && promotion.PopupPromotionDisplayData->MainScreenCooldownSeconds > 0 &&
           IsMainMenuCooldownOverForPopup(promotion);
}
bool PromotionsHelper::IsMainMenuCooldownOverForPopup(const Promotion& promotion) {
    // The stored time is the end of the cooldown, and the moment itself already counts as over.
    return GetMainPromotionTimestamp(promotion) <= AppCore::ClientTime();
}

DateTime PromotionsHelper::GetMainPromotionTimestamp(const Promotion& promotion) {
    int month = 0, day = 0, year = 0, hour = 0, minute = 0, second = 0;
    const std::string text = Engine::Preferences::GetText(CooldownKey(promotion));
    // Month comes before day, as in ResetCooldownForPopup. Anything but six numbers, such as the
    // empty text of a promotion that hasn't been shown, gives a default DateTime.
    if (std::sscanf(text.c_str(), "%d/%d/%d %d:%d:%d", &month, &day, &year, &hour, &minute, &second) != 6)
        return {};
    return DateTime::From(year, month, day, hour, minute, second).value_or(DateTime());
}
void PromotionsHelper::ResetCooldownForPopup(const Data::PopupPromotionDisplayData& popup, const Promotion& promotion) {
    // The end is stored, not the start, so a cooldown changed in the data applies only from the
    // next showing. With 3600 seconds, 23:30:00 becomes 00:30:00 of the next day, which is why the
    // date is stored too.
    const DateTime end = AppCore::ClientTime().AddSeconds(popup.MainScreenCooldownSeconds);
    char text[40];
    std::snprintf(text, sizeof text, "%02d/%02d/%04d %02d:%02d:%02d", end.Month(), end.Day(), end.Year(), end.Hour(),
                  end.Minute(), end.Second());
    Engine::Preferences::SetText(CooldownKey(promotion), text);
    Engine::Preferences::Save();
}

}  // namespace QARVO::Dunrail

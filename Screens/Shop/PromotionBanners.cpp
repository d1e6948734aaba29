/*
 * Fills the shop's banners: a plain line of text, a pointer to the limited deals, and banners for
 * a promotion or a currency sale. A promotion banner finds its schedule entry once per build, then
 * takes from it the promotion, the display, and from that its texts, colours and end time. The
 * sales banner changes only the two lookups, so that it can find a running sale by its currency
 * when the record leads to none.
 */
#include "Screens/Shop/PromotionBanners.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Logging/AppLegacyLoggers.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Promotions.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "UI/Log.h"
#include "UI/Looks/ColorReceivers.h"
#include "UI/Navigation/TabbedSlice.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;
using enum Meta::Data::PromotionShopWidgetType;

// The record's text is used as a key, so the label does the translating.
void BannerShopWidget::RefreshWidget() {
    if (_bannerText)
        _bannerText->SetKey(ShopWidgetData()->Text);
}
// Whether any promotion widget of the Default kind is active decides alone; the record is ignored.
bool LimitedDealsBannerWiget::ShouldShowWidget(const Record& /*record*/) const {
    return AppManagers::Shop().IsAnyPromotionShopWidgetActive(Default);
}

// The page is looked for among the parents, so the banner has to sit inside a TabbedSlice;
// elsewhere the call does nothing.
void LimitedDealsBannerWiget::ChooseTab(int index) {
    if (const auto page = Object().Find<TabbedSlice>(Engine::Scope::Parents))
        page->ChooseTab(index);
}

// The entry found for the old record must be forgotten here, since RefreshWidget searches only
// while there is none.
void PromotionBannerWidget::BuildElement(const Record* record, int index, TryPurchase onTryPurchaseProduct) {
    _scheduledPromotionData = nullptr;
    ShopWidget::BuildElement(record, index, std::move(onTryPurchaseProduct));
}
// Reads _promotionData, so RefreshWidget sets that first. The first coin or key banner in the list
// wins, whichever it is. The list is taken by reference because the result points into it.
PromotionBannerWidget::Display* PromotionBannerWidget::GetPromotionDisplayData() const {
    auto& displays = _promotionData->ShopPromotionDisplayData;
    const auto found = std::ranges::find_if(
        displays, [](const Display& display) { return display.SubType == CoinBanner || display.SubType == KeyBanner; });
    return found == displays.end() ? nullptr : &*found;
}
void PromotionBannerWidget::RefreshWidget() {
    // A plain refresh reuses the entry found before, so the banner stays with its promotion until
    // BuildElement runs again.
    if (!_scheduledPromotionData)
        _scheduledPromotionData = FindValidPromotionData(*ShopWidgetData());
    if (!_scheduledPromotionData)
        return Engine::LogWarning("ScheduledPromotionData for this " + Name() +
                                  " is null. This message shouldn't be seen");
    _promotionData = _scheduledPromotionData->PromotionData;
    if (!_promotionData)
        return Engine::LogWarning("Promotion Data for this " + Name() + " is null. This message shouldn't be seen");
    const Display* const display = GetPromotionDisplayData();
    if (!display)
        return AppLegacyLoggers::Instance().Meta.Warning("display data for this " + ShopWidgetData()->Widget +
                                                         " is null. Currency promotion Game data isnt setup correcly");
    // Without shared data a default record takes its place, so the lines below can read the texts
    // without testing a pointer.
    const auto& shared = display->SharedDisplayData;
    const Meta::Data::SharedPromotionDisplayData texts = shared ? *shared : Meta::Data::SharedPromotionDisplayData();
    if (_headerText)
        _headerText->SetText(LocalizationHelper::GetString(texts.HeadlineTextKey));
    if (_descriptionText)
        _descriptionText->SetText(LocalizationHelper::GetString(texts.DescriptionTextKey));
    if (_colorSchemaReceiver)
        _colorSchemaReceiver->ApplySchema(texts.ColorSchema);
    else
        UiLog().Warning(
            "[PromotionBannerWidget] Missing reference for the ColorSchemaReceiver. Please, check the "
            "widget and fix the null ref in case you want to apply color schemas!");
    // Entries without a time slot have no end to count towards, and the indicator is then left
    // alone.
    if (_timeIndicator && _scheduledPromotionData->TimeSlotData)
        _timeIndicator->SetTargetTime(
            AppManagers::Scheduler().GetTimeSlotStatus(_scheduledPromotionData->TimeSlotData).EndTime);
}

// Any currency but coins gives the key banner, so a further currency would need its own case here.
static Meta::Data::PromotionShopWidgetType BannerFor(Meta::CurrencyType currency) {
    return currency == Meta::CurrencyType::Coins ? CoinBanner : KeyBanner;
}
// A promotion that the record leads to comes first. Otherwise the first valid one in the list with
// a banner for this currency is taken. The loop goes by reference because the address of the entry
// is returned and kept by the base class; that of a copy would dangle.
ShopWidget::Promotion* SalesBannerWidget::FindValidPromotionData(const Record& record) const {
    if (Promotion* const named = PromotionBannerWidget::FindValidPromotionData(record))
        return named;
    auto* const promotions = Meta::GameDataManager::Instance().Promotions();
    if (!promotions)
        return nullptr;
    for (Promotion& promotion : promotions->AdHocPromotions)
        if (AppManagers::Shop().IsValidPromotion(&promotion, Meta::Data::DisplayInfoType::ShopWidget) &&
            promotion.PromotionData->GetShopDisplayDataBySubtype(BannerFor(_currencyType)))
            return &promotion;
    return nullptr;
}
// Stricter than the base version: if a promotion lists a key banner and then a coin banner, the
// base takes the key one, while a banner set to coins takes the coin one.
PromotionBannerWidget::Display* SalesBannerWidget::GetPromotionDisplayData() const {
    return PromotionData()->GetShopDisplayDataBySubtype(BannerFor(_currencyType));
}

void Describe(Engine::TypeBuilder<BannerShopWidget>& type) {
    type.Base<ShopWidget>().Field<&BannerShopWidget::_bannerText>(Engine::MayBeNone());
}
// ChooseTab has no caller in this code; it is offered by name through this description.
static void Describe(Engine::TypeBuilder<LimitedDealsBannerWiget>& type) {
    type.Base<BannerShopWidget>().Operation("ChooseTab", &LimitedDealsBannerWiget::ChooseTab);
}
void Describe(Engine::TypeBuilder<PromotionBannerWidget>& type) {
    using Engine::MayBeNone;
    using Self = PromotionBannerWidget;
    // All four may be missing, and RefreshWidget tests each before use.
    type.Base<ShopWidget>()
        .Field<&Self::_headerText>(MayBeNone())
        .Field<&Self::_descriptionText>(MayBeNone())
        .Field<&Self::_timeIndicator>(MayBeNone())
        .Field<&Self::_colorSchemaReceiver>(MayBeNone());
}
void Describe(Engine::TypeBuilder<SalesBannerWidget>& type) {
    // The currency is set in content, so one class serves for both coins and keys.
    type.Base<PromotionBannerWidget>().Field<&SalesBannerWidget::_currencyType>();
}
// Built at start-up in this order, with each base class ahead of those derived from it.
static const Engine::Described<BannerShopWidget> bannerShopWidget;
static const Engine::Described<LimitedDealsBannerWiget> limitedDealsBanner;
static const Engine::Described<PromotionBannerWidget> promotionBanner;
static const Engine::Described<SalesBannerWidget> salesBanner;

}  // namespace QARVO::Dunrail

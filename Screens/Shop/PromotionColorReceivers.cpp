#include "Screens/Shop/PromotionColorReceivers.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "UI/Log.h"

namespace QARVO::Dunrail {

void DiscountBadgeColorReceiver::ApplyColorData(const ColorData* data) {
    const auto* const colors = dynamic_cast<const DiscountBadgeColorData*>(data);
    if (!colors)
        return UiLog().Warning(" [DiscountBadgeColorData] Attempt to apply color data that is NULL");
    ApplyColors(_bg, colors->Background);
    for (const TextRef& text : _discountTexts)
        ApplyColor(text, colors->DiscountText);
}

template <class Schema>
void SchemaColorReceiver<Schema>::ApplySchema(const UIColorSchema* schema) {
    if (const auto* const known = dynamic_cast<const Schema*>(schema))
        Paint(*known);
    else
        UiLog().Warning("Attempt to apply a color schema not valid");
}

void PromotionColorSchemaReceiver::Paint(const PromotionMixedContentWidgetColorSchema& schema) {
    ApplyFontStyle(_headlineText, schema.Headline);
    ApplyFontStyle(_descriptionText, schema.Description);
    ApplyReceiverData(_timerColorReceiver, &schema.TimerColorData);
    ApplyReceiverData(_discountBadgeColorReceiver, &schema.DiscountBadgeColorData);
    ApplyReceiverData(_thumbnailsColorReceiver, &schema.ThumbnailColorData);
    const auto forEachPair = [](const auto& targets, const auto& colors, auto paint) {
        for (std::size_t i = 0; i < std::min(targets.size(), colors.size()); ++i)
            paint(targets[i], colors[i]);
    };
    forEachPair(_backgroundColorReceivers, schema.BackgroundColorsData,
                [](const auto& receiver, const auto& colors) { ApplyReceiverData(receiver, &colors); });
    forEachPair(_rewardBackgrounds, schema.RewardLayoutData,
                [](const auto& image, const auto& colors) { ApplyColor(image, colors.BaseColor); });
    forEachPair(_rewardTexts, schema.RewardLayoutData,
                [](const auto& text, const auto& colors) { ApplyFontStyle(text, colors.LabelFontColor); });
}
void PromotionSingleItemColorReceiver::Paint(const PromotionSingleItemWidgetColorSchema& schema) {
    ApplyFontStyle(_productNameText, schema.ProductFontData);
    ApplyFontStyle(_priceText, schema.PriceFontData);
    ApplyFontStyle(_ownedText, schema.LabelOwnedFontData);
    ApplyColor(_priceRibbon, schema.PriceRibbonColor);
    ApplyColor(_ownedRibbon, schema.OwnedRibbonColor);
    ApplyReceiverData(_bgColorReceiver, &schema.BgColorData);
    ApplyReceiverData(_ownedBgColorReceiver, &schema.OwnedBgColorData);
}
void CurrencySalesColorSchemaReceiver::Paint(const CurrencySaleWidgetColorSchema& schema) {
    ApplyColor(_productText, schema.ProductText);
    ApplyColor(_productDiscountText, schema.DiscountProductText);
    ApplyColor(_crossingOutImage, schema.CrossingOut);
    ApplyColors(_bannerBg, schema.BannerBg);
    ApplyColor(_bannerText, schema.BannerText);
    if (!schema.BackgroundColorsData.empty())
        ApplyReceiverData(_backgroundColorReceiver, &schema.BackgroundColorsData.front());
    ApplyColor(_headline, schema.HeadlineText);
    ApplyColor(_description, schema.DescriptionText);
    ApplyReceiverData(_timerColorReceiver, &schema.TimerColorData);
}

void Describe(Engine::TypeBuilder<DiscountBadgeColorReceiver>& type) {
    type.Base<UIElementColorReceiver>()
        .Field("_bg", &DiscountBadgeColorReceiver::_bg)
        .Field("_discountTexts", &DiscountBadgeColorReceiver::_discountTexts);
}
void Describe(Engine::TypeBuilder<PromotionColorSchemaReceiver>& type) {
    using Engine::MayBeNone;
    using Self = PromotionColorSchemaReceiver;
    type.Base<UIElementColorReceiver>()
        .Field("_timerColorReceiver", &Self::_timerColorReceiver, MayBeNone())
        .Field("_discountBadgeColorReceiver", &Self::_discountBadgeColorReceiver, MayBeNone())
        .Field("_backgroundColorReceivers", &Self::_backgroundColorReceivers)
        .Field("_headlineText", &Self::_headlineText, MayBeNone())
        .Field("_descriptionText", &Self::_descriptionText, MayBeNone())
        .Field("_rewardBackgrounds", &Self::_rewardBackgrounds)
        .Field("_rewardTexts", &Self::_rewardTexts)
        .Field("_thumbnailsColorReceiver", &Self::_thumbnailsColorReceiver, MayBeNone());
}
void Describe(Engine::TypeBuilder<PromotionSingleItemColorReceiver>& type) {
    using Engine::MayBeNone;
    using Self = PromotionSingleItemColorReceiver;
    type.Base<UIElementColorReceiver>()
        .Field("_productNameText", &Self::_productNameText, MayBeNone())
        .Field("_priceText", &Self::_priceText, MayBeNone())
        .Field("_ownedText", &Self::_ownedText, MayBeNone())
        .Field("_priceRibbon", &Self::_priceRibbon, MayBeNone())
        .Field("_ownedRibbon", &Self::_ownedRibbon, MayBeNone())
        .Field("_bgColorReceiver", &Self::_bgColorReceiver, MayBeNone())
        .Field("_ownedBgColorReceiver", &Self::_ownedBgColorReceiver, MayBeNone());
}
void Describe(Engine::TypeBuilder<CurrencySalesColorSchemaReceiver>& type) {
    using Engine::MayBeNone;
    using Self = CurrencySalesColorSchemaReceiver;
    type.Base<UIElementColorReceiver>()
        .Field("_backgroundColorReceiver", &Self::_backgroundColorReceiver, MayBeNone())
        .Field("_bannerBg", &Self::_bannerBg)
        .Field("_bannerText", &Self::_bannerText, MayBeNone())
        .Field("_purchasedBannerBg", &Self::_purchasedBannerBg, MayBeNone())
        .Field("_purchasedBannerText", &Self::_purchasedBannerText, MayBeNone())
        .Field("_productText", &Self::_productText, MayBeNone())
        .Field("_productDiscountText", &Self::_productDiscountText, MayBeNone())
        .Field("_crossingOutImage", &Self::_crossingOutImage, MayBeNone())
        .Field("_headline", &Self::_headline, MayBeNone())
        .Field("_description", &Self::_description, MayBeNone())
        .Field("_timerColorReceiver", &Self::_timerColorReceiver, MayBeNone());
}
static const Engine::Described<DiscountBadgeColorReceiver> discountBadgeColors;
static const Engine::Described<PromotionColorSchemaReceiver> promotionColors;
static const Engine::Described<PromotionSingleItemColorReceiver> singleItemColors;
static const Engine::Described<CurrencySalesColorSchemaReceiver> currencySalesColors;

}  // namespace QARVO::Dunrail

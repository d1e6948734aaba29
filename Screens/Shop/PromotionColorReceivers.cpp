/*
 * Takes the colours chosen for a promotion and spreads them over the texts, images and nested
 * receivers of a widget. ApplySchema checks that the schema is of the kind the receiver was made
 * for and hands it to Paint, which gives colours and font styles to the receiver's own elements
 * and sends whole groups of colours on to nested receivers. The discount badge is one of those
 * nested receivers: it gets its group as plain ColorData and checks the type itself. The Describe
 * functions list the fields that content fills and that the painting code reads.
 */
#include "Screens/Shop/PromotionColorReceivers.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "UI/Log.h"

namespace QARVO::Dunrail {

void DiscountBadgeColorReceiver::ApplyColorData(const ColorData* data) {
    // The cast gives null both for a null pointer and for colour data of another type, so the
    // warning below covers either case and the badge keeps the colours it had.
    const auto* const colors = dynamic_cast<const DiscountBadgeColorData*>(data);
    if (!colors)
        return UiLog().Warning(" [DiscountBadgeColorData] Attempt to apply color data that is NULL");
    ApplyColors(_bg, colors->Background);
    for (const TextRef& text : _discountTexts)
        ApplyColor(text, colors->DiscountText);
}

// This body stands in the source file, so it is instantiated just for the schemas used here. A
// receiver for a further schema that is derived in another source file would have no definition to
// link against.
template <class Schema>
void SchemaColorReceiver<Schema>::ApplySchema(const UIColorSchema* schema) {
    // A null schema fails this cast just as one of another kind does, so Paint can take a
    // reference and needs no check of its own.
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
    // Pairs targets with colours by position and stops at the shorter list. With three targets and
    // two colours, the third target keeps the colour it had; surplus colours are ignored.
    const auto forEachPair = [](const auto& targets, const auto& colors, auto paint) {
        for (std::size_t i = 0; i < std::min(targets.size(), colors.size()); ++i)
            paint(targets[i], colors[i]);
    };
    forEachPair(_backgroundColorReceivers, schema.BackgroundColorsData,
                [](const auto& receiver, const auto& colors) { ApplyReceiverData(receiver, &colors); });
    // The same reward entries feed both lists: entry i gives BaseColor to background i and
    // LabelFontColor to text i. Content must therefore list backgrounds and texts in the same
    // order, though the lists may differ in length.
    forEachPair(_rewardBackgrounds, schema.RewardLayoutData,
                [](const auto& image, const auto& colors) { ApplyColor(image, colors.BaseColor); });
    forEachPair(_rewardTexts, schema.RewardLayoutData,
                [](const auto& text, const auto& colors) { ApplyFontStyle(text, colors.LabelFontColor); });
}
// Colours the price and the owned elements in one pass without asking which of them is showing, so
// the result doesn't depend on whether the item is owned.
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
    // The schema holds a list of backgrounds but this widget has a single one, so the first entry
    // is used. The check is needed because front() on an empty list is undefined.
    if (!schema.BackgroundColorsData.empty())
        ApplyReceiverData(_backgroundColorReceiver, &schema.BackgroundColorsData.front());
    ApplyColor(_headline, schema.HeadlineText);
    ApplyColor(_description, schema.DescriptionText);
    ApplyReceiverData(_timerColorReceiver, &schema.TimerColorData);
}

void Describe(Engine::TypeBuilder<DiscountBadgeColorReceiver>& type) {
    type.Base<UIElementColorReceiver>()
        .Field<&DiscountBadgeColorReceiver::_bg>()
        .Field<&DiscountBadgeColorReceiver::_discountTexts>();
}
void Describe(Engine::TypeBuilder<PromotionColorSchemaReceiver>& type) {
    using Engine::MayBeNone;
    using Self = PromotionColorSchemaReceiver;
    // The single references are marked as optional, while the three lists are not: an empty list
    // needs no mark, as the pairing in Paint then runs zero times.
    type.Base<UIElementColorReceiver>()
        .Field<&Self::_timerColorReceiver>(MayBeNone())
        .Field<&Self::_discountBadgeColorReceiver>(MayBeNone())
        .Field<&Self::_backgroundColorReceivers>()
        .Field<&Self::_headlineText>(MayBeNone())
        .Field<&Self::_descriptionText>(MayBeNone())
        .Field<&Self::_rewardBackgrounds>()
        .Field<&Self::_rewardTexts>()
        .Field<&Self::_thumbnailsColorReceiver>(MayBeNone());
}
void Describe(Engine::TypeBuilder<PromotionSingleItemColorReceiver>& type) {
    using Engine::MayBeNone;
    using Self = PromotionSingleItemColorReceiver;
    type.Base<UIElementColorReceiver>()
        .Field<&Self::_productNameText>(MayBeNone())
        .Field<&Self::_priceText>(MayBeNone())
        .Field<&Self::_ownedText>(MayBeNone())
        .Field<&Self::_priceRibbon>(MayBeNone())
        .Field<&Self::_ownedRibbon>(MayBeNone())
        .Field<&Self::_bgColorReceiver>(MayBeNone())
        .Field<&Self::_ownedBgColorReceiver>(MayBeNone());
}
void Describe(Engine::TypeBuilder<CurrencySalesColorSchemaReceiver>& type) {
    using Engine::MayBeNone;
    using Self = CurrencySalesColorSchemaReceiver;
    type.Base<UIElementColorReceiver>()
        .Field<&Self::_backgroundColorReceiver>(MayBeNone())
        .Field<&Self::_bannerBg>()
        .Field<&Self::_bannerText>(MayBeNone())
        .Field<&Self::_purchasedBannerBg>(MayBeNone())
        .Field<&Self::_purchasedBannerText>(MayBeNone())
        .Field<&Self::_productText>(MayBeNone())
        .Field<&Self::_productDiscountText>(MayBeNone())
        .Field<&Self::_crossingOutImage>(MayBeNone())
        .Field<&Self::_headline>(MayBeNone())
        .Field<&Self::_description>(MayBeNone())
        .Field<&Self::_timerColorReceiver>(MayBeNone());
}
// Nothing here reads these constants by name. They matter for what their construction does during
// static initialisation, whose order relative to other source files the language leaves open.
static const Engine::Described<DiscountBadgeColorReceiver> discountBadgeColors;
static const Engine::Described<PromotionColorSchemaReceiver> promotionColors;
static const Engine::Described<PromotionSingleItemColorReceiver> singleItemColors;
static const Engine::Described<CurrencySalesColorSchemaReceiver> currencySalesColors;

}  // namespace QARVO::Dunrail

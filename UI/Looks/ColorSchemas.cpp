#include "UI/Looks/ColorSchemas.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Types.h"
#include "UI/Log.h"

namespace QARVO::Dunrail {

template <class T>
const Engine::TypeInfo& UIColorSchemaGroupOf<T>::GetSchemaType() const {
    return Engine::Types::Of<T>();
}
template <class T>
void UIColorSchemaGroupOf<T>::OnEnabled() {
    std::vector<std::string_view> known;
    for (const auto* list : {&_schemas, &_defaultSchemas})
        for (const T& schema : *list)
            if (std::ranges::find(known, schema.ID) == known.end())
                known.push_back(schema.ID);
            else
                UiLog().ErrorFormat("\"{0}\" has two colour schemas \"{1}\"; the first one counts.", Name(), schema.ID);
}

const UIColorSchemaGroup* UIColorSchemaCollection::GroupFor(const std::type_info& schema) const {
    for (const auto& group : _groups)
        if (group && group->GetSchemaType().id == schema)
            return group.Get();
    return nullptr;
}
void UIColorSchemaCollection::OnEnabled() {
    for (std::size_t i = 0; i < _groups.size(); ++i)
        for (std::size_t other = 0; other < i; ++other)
            if (_groups[i] && _groups[other] && &_groups[i]->GetSchemaType() == &_groups[other]->GetSchemaType())
                UiLog().ErrorFormat("\"{0}\" has two groups of {1}; the first one counts.", Name(),
                                    _groups[i]->GetSchemaType().name);
}
std::vector<std::string> UIColorSchemaCollection::GetAllSchemaIDs() const {
    std::vector<std::string> all;
    for (const auto& group : _groups)
        if (group) {
            const std::vector<std::string> ids = group->GetAllSchemaIDs();
            all.insert(all.end(), ids.begin(), ids.end());
        }
    return all;
}

static void Describe(Engine::TypeBuilder<LabelFontData>& type) {
    type.Field("TextColor", &LabelFontData::TextColor)
        .Field("FontMaterial", &LabelFontData::FontMaterial, Engine::MayBeNone());
}
static void Describe(Engine::TypeBuilder<ColorData>&) {}
static void Describe(Engine::TypeBuilder<StripedBackgroundColorData>& type) {
    using Data = StripedBackgroundColorData;
    type.Base<ColorData>()
        .Field("Outline", &Data::Outline)
        .Field("Shadow", &Data::Shadow)
        .Field("Highlight", &Data::Highlight)
        .Field("BaseColor", &Data::BaseColor)
        .Field("GradientTop", &Data::GradientTop)
        .Field("GradientBottom", &Data::GradientBottom)
        .Field("Stripes", &Data::Stripes)
        .Field("Glow", &Data::Glow)
        .Field("GradientLeft", &Data::GradientLeft)
        .Field("GradientRight", &Data::GradientRight);
}
static void Describe(Engine::TypeBuilder<ThumbnailColorData>& type) {
    using Data = ThumbnailColorData;
    type.Base<ColorData>()
        .Field("BaseColor", &Data::BaseColor)
        .Field("GradientTop", &Data::GradientTop)
        .Field("GradientBottom", &Data::GradientBottom)
        .Field("Glow", &Data::Glow)
        .Field("TextColor", &Data::TextColor)
        .Field("FontMaterial", &Data::FontMaterial, Engine::MayBeNone());
}
static void Describe(Engine::TypeBuilder<TimerColorData>& type) {
    type.Base<ColorData>()
        .Field("Background", &TimerColorData::Background)
        .Field("TimeColor", &TimerColorData::TimeColor)
        .Field("EndsInTimeColor", &TimerColorData::EndsInTimeColor)
        .Field("ClockColor", &TimerColorData::ClockColor);
}
static void Describe(Engine::TypeBuilder<DiscountBadgeColorData>& type) {
    type.Base<ColorData>()
        .Field("Background", &DiscountBadgeColorData::Background)
        .Field("DiscountText", &DiscountBadgeColorData::DiscountText);
}
static void Describe(Engine::TypeBuilder<RewardLayoutColorData>& type) {
    type.Base<ColorData>()
        .Field("BaseColor", &RewardLayoutColorData::BaseColor)
        .Field("LabelFontColor", &RewardLayoutColorData::LabelFontColor);
}
static void Describe(Engine::TypeBuilder<UIColorSchema>& type) { type.Field("ID", &UIColorSchema::ID); }
static void Describe(Engine::TypeBuilder<BasePromoWidgetColorSchema>& type) {
    using Schema = BasePromoWidgetColorSchema;
    type.Base<UIColorSchema>()
        .Field("Headline", &Schema::Headline)
        .Field("Description", &Schema::Description)
        .Field("BackgroundColorsData", &Schema::BackgroundColorsData);
}
static void Describe(Engine::TypeBuilder<CurrencySaleWidgetColorSchema>& type) {
    using Schema = CurrencySaleWidgetColorSchema;
    type.Base<BasePromoWidgetColorSchema>()
        .Field("BannerBg", &Schema::BannerBg)
        .Field("BannerText", &Schema::BannerText)
        .Field("PurchasedBannerBg", &Schema::PurchasedBannerBg)
        .Field("PurchasedBannerText", &Schema::PurchasedBannerText)
        .Field("ProductText", &Schema::ProductText)
        .Field("DiscountProductText", &Schema::DiscountProductText)
        .Field("CrossingOut", &Schema::CrossingOut)
        .Field("HeadlineText", &Schema::HeadlineText)
        .Field("DescriptionText", &Schema::DescriptionText)
        .Field("TimerColorData", &Schema::TimerColorData);
}
static void Describe(Engine::TypeBuilder<PromotionWidgetColorSchema>& type) {
    type.Base<BasePromoWidgetColorSchema>()
        .Field("DiscountBadgeColorData", &PromotionWidgetColorSchema::DiscountBadgeColorData)
        .Field("TimerColorData", &PromotionWidgetColorSchema::TimerColorData);
}
static void Describe(Engine::TypeBuilder<PromotionMixedContentWidgetColorSchema>& type) {
    using Schema = PromotionMixedContentWidgetColorSchema;
    type.Base<PromotionWidgetColorSchema>()
        .Field("ThumbnailColorData", &Schema::ThumbnailColorData)
        .Field("RewardLayoutData", &Schema::RewardLayoutData);
}
static void Describe(Engine::TypeBuilder<PromotionSingleItemWidgetColorSchema>& type) {
    using Schema = PromotionSingleItemWidgetColorSchema;
    type.Base<UIColorSchema>()
        .Field("ProductFontData", &Schema::ProductFontData)
        .Field("PriceFontData", &Schema::PriceFontData)
        .Field("BgColorData", &Schema::BgColorData)
        .Field("PriceRibbonColor", &Schema::PriceRibbonColor)
        .Field("OwnedBgColorData", &Schema::OwnedBgColorData)
        .Field("LabelOwnedFontData", &Schema::LabelOwnedFontData)
        .Field("OwnedRibbonColor", &Schema::OwnedRibbonColor);
}
static void Describe(Engine::TypeBuilder<UIColorSchemaGroup>& type) { type.Base<Engine::DataObject>(); }
template <class S>
void Describe(Engine::TypeBuilder<UIColorSchemaGroupOf<S>>& type) {
    type.template Base<UIColorSchemaGroup>()
        .Field("_schemas", &UIColorSchemaGroupOf<S>::_schemas)
        .Field("_defaultSchemas", &UIColorSchemaGroupOf<S>::_defaultSchemas);
}
static void Describe(Engine::TypeBuilder<CurrencySaleWidgetColorSchemaGroup>& type) {
    type.Base<UIColorSchemaGroupOf<CurrencySaleWidgetColorSchema>>();
}
static void Describe(Engine::TypeBuilder<PromotionWidgetColorSchemaGroup>& type) {
    type.Base<UIColorSchemaGroupOf<PromotionMixedContentWidgetColorSchema>>();
}
static void Describe(Engine::TypeBuilder<PromotionWidgetSingleItemColorSchemaGroup>& type) {
    type.Base<UIColorSchemaGroupOf<PromotionSingleItemWidgetColorSchema>>();
}
void Describe(Engine::TypeBuilder<UIColorSchemaCollection>& type) {
    type.Base<Engine::DataObject>().Field("_groups", &UIColorSchemaCollection::_groups);
}
static void Describe(Engine::TypeBuilder<UIColorSchemaProvider>& type) {
    type.Base<Engine::Component>().Field("Schemas", &UIColorSchemaProvider::Schemas, Engine::MayBeNone());
}

static const Engine::Described<LabelFontData> labelFontDataDescription;
static const Engine::Described<ColorData> colorDataDescription;
static const Engine::Described<StripedBackgroundColorData> stripedBackgroundColorDataDescription;
static const Engine::Described<ThumbnailColorData> thumbnailColorDataDescription;
static const Engine::Described<TimerColorData> timerColorDataDescription;
static const Engine::Described<DiscountBadgeColorData> discountBadgeColorDataDescription;
static const Engine::Described<RewardLayoutColorData> rewardLayoutColorDataDescription;
static const Engine::Described<UIColorSchema> uiColorSchemaDescription;
static const Engine::Described<BasePromoWidgetColorSchema> basePromoWidgetColorSchemaDescription;
static const Engine::Described<CurrencySaleWidgetColorSchema> currencySaleWidgetColorSchemaDescription;
static const Engine::Described<PromotionWidgetColorSchema> promotionWidgetColorSchemaDescription;
static const Engine::Described<PromotionMixedContentWidgetColorSchema> promotionMixedContentDescription;
static const Engine::Described<PromotionSingleItemWidgetColorSchema> promotionSingleItemDescription;
static const Engine::Described<UIColorSchemaGroup> uiColorSchemaGroupDescription;
static const Engine::Described<UIColorSchemaGroupOf<CurrencySaleWidgetColorSchema>> currencySaleGroupBase;
static const Engine::Described<UIColorSchemaGroupOf<PromotionMixedContentWidgetColorSchema>> mixedContentGroupBase;
static const Engine::Described<UIColorSchemaGroupOf<PromotionSingleItemWidgetColorSchema>> singleItemGroupBase;
static const Engine::Described<CurrencySaleWidgetColorSchemaGroup> currencySaleGroupDescription;
static const Engine::Described<PromotionWidgetColorSchemaGroup> promotionGroupDescription;
static const Engine::Described<PromotionWidgetSingleItemColorSchemaGroup> singleItemGroupDescription;
static const Engine::Described<UIColorSchemaCollection> uiColorSchemaCollectionDescription;
static const Engine::Described<UIColorSchemaProvider> uiColorSchemaProviderDescription;

}  // namespace QARVO::Dunrail

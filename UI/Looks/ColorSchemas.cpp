/*
 * Finds colour schemas' groups by type, checks content for duplicates and describes the schema
 * data to the engine. A collection holds groups, and each group holds schemas of one type in two
 * lists, told apart by ID. GroupFor leads from a schema type to its group, while GetAllSchemaIDs
 * gathers the IDs across groups. Both OnEnabled methods only log duplicates and leave the lists
 * unchanged. The rest describes fields and base types, from plain colour data up to the provider
 * component, and one static object per type puts each description to use.
 */
#include "UI/Looks/ColorSchemas.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Types.h"
#include "UI/Log.h"

namespace QARVO::Dunrail {

// The template's members are defined here and not in its header, so other source files can use
// them only for schema types that this file instantiates. The descriptions at the end do so for
// three; a group of a new schema type needs its own entry there.
template <class T>
const Engine::TypeInfo& UIColorSchemaGroupOf<T>::GetSchemaType() const {
    return Engine::Types::Of<T>();
}
template <class T>
void UIColorSchemaGroupOf<T>::OnEnabled() {
    // These views point into the schemas' own IDs, so neither list may change while the loops run.
    std::vector<std::string_view> known;
    // Both lists share one set of known IDs, so a default schema that repeats an ID of _schemas is
    // reported as well. With a and b in _schemas and b among the defaults, the second b is logged.
    // An ID that occurs three times is logged twice.
    for (const auto* list : {&_schemas, &_defaultSchemas})
        for (const T& schema : *list)
            if (std::ranges::find(known, schema.ID) == known.end())
                known.push_back(schema.ID);
            else
                UiLog().ErrorFormat("\"{0}\" has two colour schemas \"{1}\"; the first one counts.", Name(), schema.ID);
}

// Goes by the exact type, not by inheritance, and returns null when no group matches. Empty
// entries are skipped, and of two groups with the same type the earlier one wins. The group still
// belongs to the collection, so callers must not delete it.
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
// IDs come in the order of the groups and are not made unique: groups with a, b and with b give a,
// b, b.
std::vector<std::string> UIColorSchemaCollection::GetAllSchemaIDs() const {
    std::vector<std::string> all;
    for (const auto& group : _groups)
        if (group) {
            // Held in a local so that begin and end below belong to the same vector.
            const std::vector<std::string> ids = group->GetAllSchemaIDs();
            all.insert(all.end(), ids.begin(), ids.end());
        }
    return all;
}

static void Describe(Engine::TypeBuilder<LabelFontData>& type) {
    // The material is optional because ApplyFontStyle leaves a text's own material in place when
    // there is none.
    type.Field<&LabelFontData::TextColor>().Field<&LabelFontData::FontMaterial>(Engine::MayBeNone());
}
// There are no fields to list, but the colour data types below name ColorData as their base, and
// its own description object needs an overload to call.
static void Describe(Engine::TypeBuilder<ColorData>&) {}
// StripedBackgroundColorReceiver::ApplyColorData reads each of these fields. A further colour has
// to be added both here and there before it can come from content and show.
static void Describe(Engine::TypeBuilder<StripedBackgroundColorData>& type) {
    using Data = StripedBackgroundColorData;
    type.Base<ColorData>()
        .Field<&Data::Outline>()
        .Field<&Data::Shadow>()
        .Field<&Data::Highlight>()
        .Field<&Data::BaseColor>()
        .Field<&Data::GradientTop>()
        .Field<&Data::GradientBottom>()
        .Field<&Data::Stripes>()
        .Field<&Data::Glow>()
        .Field<&Data::GradientLeft>()
        .Field<&Data::GradientRight>();
}
static void Describe(Engine::TypeBuilder<ThumbnailColorData>& type) {
    using Data = ThumbnailColorData;
    type.Base<ColorData>()
        .Field<&Data::BaseColor>()
        .Field<&Data::GradientTop>()
        .Field<&Data::GradientBottom>()
        .Field<&Data::Glow>()
        .Field<&Data::TextColor>()
        .Field<&Data::FontMaterial>(Engine::MayBeNone());
}
// TimeColor paints the timer's text, EndsInTimeColor the label beside it, and ClockColor the
// animated images.
static void Describe(Engine::TypeBuilder<TimerColorData>& type) {
    type.Base<ColorData>()
        .Field<&TimerColorData::Background>()
        .Field<&TimerColorData::TimeColor>()
        .Field<&TimerColorData::EndsInTimeColor>()
        .Field<&TimerColorData::ClockColor>();
}
static void Describe(Engine::TypeBuilder<DiscountBadgeColorData>& type) {
    type.Base<ColorData>().Field<&DiscountBadgeColorData::Background>().Field<&DiscountBadgeColorData::DiscountText>();
}
static void Describe(Engine::TypeBuilder<RewardLayoutColorData>& type) {
    type.Base<ColorData>().Field<&RewardLayoutColorData::BaseColor>().Field<&RewardLayoutColorData::LabelFontColor>();
}
// The ID is the key that the duplicate check in the groups compares, and every schema type below
// inherits it.
static void Describe(Engine::TypeBuilder<UIColorSchema>& type) { type.Field<&UIColorSchema::ID>(); }
static void Describe(Engine::TypeBuilder<BasePromoWidgetColorSchema>& type) {
    using Schema = BasePromoWidgetColorSchema;
    type.Base<UIColorSchema>()
        .Field<&Schema::Headline>()
        .Field<&Schema::Description>()
        .Field<&Schema::BackgroundColorsData>();
}
// HeadlineText and DescriptionText are fields of their own, separate from Headline and
// Description, which come with the base. Content therefore sets all four.
static void Describe(Engine::TypeBuilder<CurrencySaleWidgetColorSchema>& type) {
    using Schema = CurrencySaleWidgetColorSchema;
    type.Base<BasePromoWidgetColorSchema>()
        .Field<&Schema::BannerBg>()
        .Field<&Schema::BannerText>()
        .Field<&Schema::PurchasedBannerBg>()
        .Field<&Schema::PurchasedBannerText>()
        .Field<&Schema::ProductText>()
        .Field<&Schema::DiscountProductText>()
        .Field<&Schema::CrossingOut>()
        .Field<&Schema::HeadlineText>()
        .Field<&Schema::DescriptionText>()
        .Field<&Schema::TimerColorData>();
}
// Both fields are named like colour data types; the qualified names here refer to the members.
static void Describe(Engine::TypeBuilder<PromotionWidgetColorSchema>& type) {
    type.Base<BasePromoWidgetColorSchema>()
        .Field<&PromotionWidgetColorSchema::DiscountBadgeColorData>()
        .Field<&PromotionWidgetColorSchema::TimerColorData>();
}
static void Describe(Engine::TypeBuilder<PromotionMixedContentWidgetColorSchema>& type) {
    using Schema = PromotionMixedContentWidgetColorSchema;
    type.Base<PromotionWidgetColorSchema>().Field<&Schema::ThumbnailColorData>().Field<&Schema::RewardLayoutData>();
}
// Derives straight from UIColorSchema, so it has no Headline, Description or BackgroundColorsData,
// unlike the other promotion schemas.
static void Describe(Engine::TypeBuilder<PromotionSingleItemWidgetColorSchema>& type) {
    using Schema = PromotionSingleItemWidgetColorSchema;
    type.Base<UIColorSchema>()
        .Field<&Schema::ProductFontData>()
        .Field<&Schema::PriceFontData>()
        .Field<&Schema::BgColorData>()
        .Field<&Schema::PriceRibbonColor>()
        .Field<&Schema::OwnedBgColorData>()
        .Field<&Schema::LabelOwnedFontData>()
        .Field<&Schema::OwnedRibbonColor>();
}
static void Describe(Engine::TypeBuilder<UIColorSchemaGroup>& type) { type.Base<Engine::DataObject>(); }
template <class S>
void Describe(Engine::TypeBuilder<UIColorSchemaGroupOf<S>>& type) {
    // The word template is needed because the builder's type depends on S. Field names are given
    // as text here, so renaming a member does not change the name it is described under.
    type.template Base<UIColorSchemaGroup>()
        .Field("_schemas", &UIColorSchemaGroupOf<S>::_schemas)
        .Field("_defaultSchemas", &UIColorSchemaGroupOf<S>::_defaultSchemas);
}
static void Describe(Engine::TypeBuilder<CurrencySaleWidgetColorSchemaGroup>& type) {
    type.Base<UIColorSchemaGroupOf<CurrencySaleWidgetColorSchema>>();
}
// The group holds mixed content schemas, despite its name. GroupFor finds it under
// PromotionMixedContentWidgetColorSchema, not under the base PromotionWidgetColorSchema.
static void Describe(Engine::TypeBuilder<PromotionWidgetColorSchemaGroup>& type) {
    type.Base<UIColorSchemaGroupOf<PromotionMixedContentWidgetColorSchema>>();
}
static void Describe(Engine::TypeBuilder<PromotionWidgetSingleItemColorSchemaGroup>& type) {
    type.Base<UIColorSchemaGroupOf<PromotionSingleItemWidgetColorSchema>>();
}
void Describe(Engine::TypeBuilder<UIColorSchemaCollection>& type) {
    type.Base<Engine::DataObject>().Field<&UIColorSchemaCollection::_groups>();
}
static void Describe(Engine::TypeBuilder<UIColorSchemaProvider>& type) {
    // A provider may be left without a collection.
    type.Base<Engine::Component>().Field<&UIColorSchemaProvider::Schemas>(Engine::MayBeNone());
}

// Each base stands above the types that name it, for example UIColorSchema, then
// BasePromoWidgetColorSchema, then PromotionWidgetColorSchema. Statics of one file are initialised
// from top to bottom, so new entries belong below their base.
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
// The template instances need entries of their own, since the three concrete groups below name
// them as bases.
static const Engine::Described<UIColorSchemaGroupOf<CurrencySaleWidgetColorSchema>> currencySaleGroupBase;
static const Engine::Described<UIColorSchemaGroupOf<PromotionMixedContentWidgetColorSchema>> mixedContentGroupBase;
static const Engine::Described<UIColorSchemaGroupOf<PromotionSingleItemWidgetColorSchema>> singleItemGroupBase;
static const Engine::Described<CurrencySaleWidgetColorSchemaGroup> currencySaleGroupDescription;
static const Engine::Described<PromotionWidgetColorSchemaGroup> promotionGroupDescription;
static const Engine::Described<PromotionWidgetSingleItemColorSchemaGroup> singleItemGroupDescription;
static const Engine::Described<UIColorSchemaCollection> uiColorSchemaCollectionDescription;
static const Engine::Described<UIColorSchemaProvider> uiColorSchemaProviderDescription;

}  // namespace QARVO::Dunrail

/*
 * Keeps the colour sets of promotion widgets as plain data and finds them by schema type and id.
 * The provider component hands a request to its collection, the collection picks a group by the
 * type asked for, and the group searches its own two lists. What comes back is a bare pointer into
 * one of those lists, so it must not outlive the group or a change to its lists. Null means that
 * there is no collection, no group for that type or no schema with that id; the caller can't tell
 * which.
 */
#pragma once

#include "Engine/Component.h"
#include "Engine/DataObject.h"
#include "Engine/Math.h"

#include <algorithm>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace Engine {
class Material;
}

namespace QARVO::Dunrail {

// The colours of a promotion's parts. A colour whose alpha is 0 hides what it paints.

struct LabelFontData {
    Engine::Color TextColor;
    Engine::Ref<Engine::Material> FontMaterial;  // may be none
};

/// What a receiver of colours accepts.
struct ColorData {
    // The virtual destructor makes the type polymorphic, so code that holds only a ColorData can
    // find out with dynamic_cast which set of colours it got.
    virtual ~ColorData() = default;
};
struct StripedBackgroundColorData final : ColorData {
    Engine::Color Outline, Shadow, Highlight, BaseColor, GradientTop, GradientBottom, Stripes, Glow, GradientLeft,
        GradientRight;
};
struct ThumbnailColorData final : ColorData {
    Engine::Color BaseColor, GradientTop, GradientBottom, Glow, TextColor;
    Engine::Ref<Engine::Material> FontMaterial;  // may be none
};
struct TimerColorData final : ColorData {
    Engine::Color Background, TimeColor, EndsInTimeColor, ClockColor;
};
struct DiscountBadgeColorData final : ColorData {
    Engine::Color Background, DiscountText;
};
struct RewardLayoutColorData final : ColorData {
    Engine::Color BaseColor;
    LabelFontData LabelFontColor;
};

/// All colours of one look, under the name by which game data asks for it.
struct UIColorSchema {
    // Besides clean deletion through the base, this makes the dynamic_cast in
    // UIColorSchemaCollection::Get possible, which needs a polymorphic source.
    virtual ~UIColorSchema() = default;
    // Compared character by character, so upper and lower case differ.
    std::string ID;
};
struct BasePromoWidgetColorSchema : UIColorSchema {
    LabelFontData Headline, Description;
    // One entry for each background; the type sets no number, so check the size before indexing.
    std::vector<StripedBackgroundColorData> BackgroundColorsData;
};
struct CurrencySaleWidgetColorSchema final : BasePromoWidgetColorSchema {
    Engine::Color BannerBg, BannerText, PurchasedBannerBg, PurchasedBannerText, ProductText, DiscountProductText,
        CrossingOut, HeadlineText, DescriptionText;
    // The type is written with its namespace because the member bears the same name and hides it
    // inside this struct.
    Dunrail::TimerColorData TimerColorData;
};
struct PromotionWidgetColorSchema : BasePromoWidgetColorSchema {
    Dunrail::DiscountBadgeColorData DiscountBadgeColorData;
    Dunrail::TimerColorData TimerColorData;
};
struct PromotionMixedContentWidgetColorSchema final : PromotionWidgetColorSchema {
    Dunrail::ThumbnailColorData ThumbnailColorData;
    std::vector<RewardLayoutColorData> RewardLayoutData;
};
// Derives straight from UIColorSchema, so code written for BasePromoWidgetColorSchema, with its
// headline and list of backgrounds, can't take it.
struct PromotionSingleItemWidgetColorSchema final : UIColorSchema {
    LabelFontData ProductFontData, PriceFontData;
    StripedBackgroundColorData BgColorData;
    Engine::Color PriceRibbonColor;
    StripedBackgroundColorData OwnedBgColorData;
    LabelFontData LabelOwnedFontData;
    Engine::Color OwnedRibbonColor;
};

/// The schemas of one kind.
class UIColorSchemaGroup : public Engine::DataObject {
public:
    virtual const Engine::TypeInfo& GetSchemaType() const = 0;
    virtual const UIColorSchema* GetSchema(std::string_view id) const = 0;  // none when there is none
    virtual const UIColorSchema* GetDefaultSchema(std::string_view id) const = 0;
    virtual std::vector<std::string> GetAllSchemaIDs() const = 0;  // the default ones first
};

template <class T>
class UIColorSchemaGroupOf : public UIColorSchemaGroup {
public:
    const Engine::TypeInfo& GetSchemaType() const override;
    // An entry in _schemas wins over a default of the same id. If both lists hold "gold", this
    // gives the one from _schemas and GetDefaultSchema the other; an id that stands only among the
    // defaults is still found here.
    const UIColorSchema* GetSchema(std::string_view id) const override {
        const T* const found = Find(_schemas, id);
        return found ? found : Find(_defaultSchemas, id);
    }
    const UIColorSchema* GetDefaultSchema(std::string_view id) const override { return Find(_defaultSchemas, id); }
    // Each id is listed once, at its first place: defaults A, B and schemas B, C give A, B, C. The
    // search through the result keeps that order, which a set would lose.
    std::vector<std::string> GetAllSchemaIDs() const override {
        std::vector<std::string> ids;
        // Pointers are put in the list because the vectors themselves would be copied into it.
        for (const auto* list : {&_defaultSchemas, &_schemas})
            for (const T& schema : *list)
                if (std::find(ids.begin(), ids.end(), schema.ID) == ids.end())
                    ids.push_back(schema.ID);
        return ids;
    }

protected:
    void OnEnabled() override;  // tells of ids that stand twice

private:
    // Befriends the function for every S, so the private lists of each kind of group can be
    // described by one template.
    template <class S>
    friend void Describe(Engine::TypeBuilder<UIColorSchemaGroupOf<S>>& type);
    // The first match wins, so a later entry with the same id is never reached. The result points
    // at the vector's own element and dangles once the vector reallocates.
    static const T* Find(const std::vector<T>& list, std::string_view id) {
        const auto found = std::find_if(list.begin(), list.end(), [&](const T& each) { return each.ID == id; });
        return found == list.end() ? nullptr : &*found;
    }

    std::vector<T> _schemas;
    std::vector<T> _defaultSchemas;
};
class CurrencySaleWidgetColorSchemaGroup final : public UIColorSchemaGroupOf<CurrencySaleWidgetColorSchema> {};
// The elements are PromotionMixedContentWidgetColorSchema, not their base
// PromotionWidgetColorSchema, which the name of the group suggests.
class PromotionWidgetColorSchemaGroup final : public UIColorSchemaGroupOf<PromotionMixedContentWidgetColorSchema> {};
class PromotionWidgetSingleItemColorSchemaGroup final
    : public UIColorSchemaGroupOf<PromotionSingleItemWidgetColorSchema> {};

/// All schemas, one group for each kind.
class UIColorSchemaCollection final : public Engine::DataObject {
public:
    template <class T>
    const T* Get(std::string_view id) const {
        const UIColorSchemaGroup* const group = GroupFor(typeid(T));
        // The cast lets a null from GetSchema through, and gives null instead of a wrong pointer
        // should the group hold schemas of another type.
        return group ? dynamic_cast<const T*>(group->GetSchema(id)) : nullptr;
    }
    template <class T>
    std::vector<std::string> GetGroupSchemas() const {
        const UIColorSchemaGroup* const group = GroupFor(typeid(T));
        // A missing group and an empty one look the same to the caller: both give an empty list.
        return group ? group->GetAllSchemaIDs() : std::vector<std::string>();
    }
    std::vector<std::string> GetAllSchemaIDs() const;

protected:
    void OnEnabled() override;  // tells of kinds that have two groups

private:
    friend void Describe(Engine::TypeBuilder<UIColorSchemaCollection>& type);
    const UIColorSchemaGroup* GroupFor(const std::type_info& schema) const;  // the first one
    // The order matters where two groups have the same kind, since GroupFor settles for the first.
    std::vector<Engine::Ref<UIColorSchemaGroup>> _groups;
};

/// Where the widgets find the schemas: the screens' root has it.
class UIColorSchemaProvider final : public Engine::Component {
public:
    Engine::Ref<UIColorSchemaCollection> Schemas;  // set in content; none: there are no schemas

    template <class T>
    const T* Get(std::string_view id) const {
        return Schemas ? Schemas->Get<T>(id) : nullptr;
    }
    template <class T>
    std::vector<std::string> GetGroupSchemas() const {
        return Schemas ? Schemas->GetGroupSchemas<T>() : std::vector<std::string>();
    }
    std::vector<std::string> GetAllSchemaIDs() const {
        return Schemas ? Schemas->GetAllSchemaIDs() : std::vector<std::string>();
    }
};

}  // namespace QARVO::Dunrail

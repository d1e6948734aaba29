#pragma once

#include "UI/Looks/ColorReceivers.h"

namespace QARVO::Dunrail {

class DiscountBadgeColorReceiver final : public UIElementColorReceiver {
public:
    void ApplyColorData(const ColorData* data) override;

private:
    friend void Describe(Engine::TypeBuilder<DiscountBadgeColorReceiver>& type);

    // Set in content.
    std::vector<GraphicRef> _bg;
    std::vector<TextRef> _discountTexts;
};

/// Paints all of a widget or pop-up in the colours that its promotion names. A schema that isn't of the
/// receiver's own kind changes nothing.
template <class Schema>
class SchemaColorReceiver : public UIElementColorReceiver {
public:
    void ApplySchema(const std::string& schemaID) override { ApplySchema(GetSchema<Schema>(schemaID)); }
    void ApplySchema(const UIColorSchema* schema) override;

protected:
    virtual void Paint(const Schema& schema) = 0;
};

/// Paints promotions of whatever they hold.
class PromotionColorSchemaReceiver final : public SchemaColorReceiver<PromotionMixedContentWidgetColorSchema> {
    friend void Describe(Engine::TypeBuilder<PromotionColorSchemaReceiver>& type);
    void Paint(const PromotionMixedContentWidgetColorSchema& schema) override;

    // Set in content. Each may be none.
    Engine::Ref<TimerColorReceiver> _timerColorReceiver;
    Engine::Ref<DiscountBadgeColorReceiver> _discountBadgeColorReceiver;
    std::vector<Engine::Ref<StripedBackgroundColorReceiver>> _backgroundColorReceivers;
    TextRef _headlineText;
    TextRef _descriptionText;
    std::vector<GraphicRef> _rewardBackgrounds;
    std::vector<TextRef> _rewardTexts;
    Engine::Ref<ThumbnailsColorReceiver> _thumbnailsColorReceiver;
};

/// Paints promotions of a single character or board.
class PromotionSingleItemColorReceiver final : public SchemaColorReceiver<PromotionSingleItemWidgetColorSchema> {
    friend void Describe(Engine::TypeBuilder<PromotionSingleItemColorReceiver>& type);
    void Paint(const PromotionSingleItemWidgetColorSchema& schema) override;

    // Set in content. Each may be none.
    TextRef _productNameText;
    TextRef _priceText;
    TextRef _ownedText;
    GraphicRef _priceRibbon;
    GraphicRef _ownedRibbon;
    Engine::Ref<StripedBackgroundColorReceiver> _bgColorReceiver;
    Engine::Ref<StripedBackgroundColorReceiver> _ownedBgColorReceiver;
};

/// Paints coins and keys on sale.
class CurrencySalesColorSchemaReceiver final : public SchemaColorReceiver<CurrencySaleWidgetColorSchema> {
    friend void Describe(Engine::TypeBuilder<CurrencySalesColorSchemaReceiver>& type);
    void Paint(const CurrencySaleWidgetColorSchema& schema) override;

    // Set in content. Each may be none.
    Engine::Ref<StripedBackgroundColorReceiver> _backgroundColorReceiver;
    std::vector<GraphicRef> _bannerBg;
    GraphicRef _bannerText;
    GraphicRef _purchasedBannerBg;
    GraphicRef _purchasedBannerText;
    GraphicRef _productText;
    GraphicRef _productDiscountText;
    GraphicRef _crossingOutImage;
    GraphicRef _headline;
    GraphicRef _description;
    Engine::Ref<TimerColorReceiver> _timerColorReceiver;
};

}  // namespace QARVO::Dunrail

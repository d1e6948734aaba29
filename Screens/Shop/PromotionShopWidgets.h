#pragma once

#include "Screens/Shop/ShopWidget.h"

namespace Engine {
class Image;
}

namespace QARVO::Dunrail {

class BaseLocalized;
class ImageLoader;
class ProductWidget;
class PromotionColorSchemaReceiver;
class QARVOButton;
class RewardItemWidget;
class UITimeIndicator;
class ViewConfigLibrary;
namespace Meta::Data {
struct PromotionData;
struct ShopPromotionDisplayData;
}  // namespace Meta::Data

/// Shows a promotion on a page of the shop, while it is on and has something left to sell.
class BasePromotionShopWidget : public ShopWidget {
public:
    bool ShouldShowWidget(const Record& record) const override;
    void BuildElement(const Record* record, int index, TryPurchase onTryPurchaseProduct) override;
    void RefreshWidget() override;

protected:
    void OnRemoved() override { _click.End(); }

    virtual void BuildPromotion();
    virtual bool TryValidatePromotion();
    virtual void BuildProducts() = 0;
    virtual bool ShouldShowAddedValueLabel() const;
    virtual void HandleOnClickPromotionButton();

    Meta::Data::PromotionData* PromotionData() const { return _promotionData; }
    const Meta::Data::ShopPromotionDisplayData* PromotionDisplayData() const { return _promotionDisplayData; }

private:
    friend void Describe(Engine::TypeBuilder<BasePromotionShopWidget>& type);

    // Set in content. Widgets leave out what they don't show.
    Engine::Ref<BaseLocalized> _promotionHeaderText;
    Engine::Ref<BaseLocalized> _promotionBodyText;
    Engine::Ref<ViewConfigLibrary> _viewConfigLibrary;
    Engine::Ref<Engine::Image> _backgroundImage;
    Engine::Ref<ImageLoader> _backgroundImageLoader;
    Engine::Ref<UITimeIndicator> _timeIndicator;
    Engine::Ref<Engine::SceneObject> _badgeRoot;  // "50 % more"
    Engine::Ref<BaseLocalized> _badgeText;
    Engine::Ref<Engine::SceneObject> _purchaseButton;
    Engine::Ref<PromotionColorSchemaReceiver> _colorSchemaReceiver;
    Engine::Ref<QARVOButton> _viewButton;

    Promotion* _scheduledPromotionData = nullptr;
    Meta::Data::PromotionData* _promotionData = nullptr;
    const Meta::Data::ShopPromotionDisplayData* _promotionDisplayData = nullptr;
    Engine::Subscription _click;
};
void Describe(Engine::TypeBuilder<BasePromotionShopWidget>& type);

/// Shows a promotion of one product.
class DefaultPromotionShopWidget : public BasePromotionShopWidget {
public:
    std::string GetBreadcrumbNotificationPath(const Record& record) const override;
    void SetRenderElements(const ShopRenderElements& elements) override;
    void CleanupElement() override;

protected:
    bool TryValidatePromotion() override;
    void BuildProducts() override;

private:
    friend void Describe(Engine::TypeBuilder<DefaultPromotionShopWidget>& type);
    Engine::Ref<ProductWidget> _productWidget;  // set in content
};
void Describe(Engine::TypeBuilder<DefaultPromotionShopWidget>& type);

/// A bundle whose first item is shown large.
class BundleWithHighlightPromotionWidget final : public DefaultPromotionShopWidget {
public:
    void SetRenderElements(const ShopRenderElements& elements) override;
    void CleanupElement() override;

protected:
    void BuildProducts() override;

private:
    friend void Describe(Engine::TypeBuilder<BundleWithHighlightPromotionWidget>& type);
    Engine::Ref<RewardItemWidget> _highlightedItemWidget;  // set in content; may be none
};

/// Several bundles. They are bought in the promotion's pop-up.
class MultipleBundlesPromotionShopWidget final : public BasePromotionShopWidget {
public:
    void CleanupElement() override;

protected:
    bool TryValidatePromotion() override;
    void BuildProducts() override;
    bool ShouldShowAddedValueLabel() const override;

private:
    friend void Describe(Engine::TypeBuilder<MultipleBundlesPromotionShopWidget>& type);

    // Set in content.
    std::vector<Engine::Ref<ProductWidget>> _productWidgets;
    bool _mustMatchProductCount = true;
    int _moreValueBundleIndex = 0;  // of the bundle that holds more than usual
};

}  // namespace QARVO::Dunrail

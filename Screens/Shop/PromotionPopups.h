#pragma once

#include "Screens/Shop/PromotionPopup.h"

namespace Engine {
class Camera;
class Image;
class Sprite;
}  // namespace Engine

namespace QARVO::Dunrail {

class AddedMultiplierWidget;
class BaseRewardWidget;
class ImageLoader;
class PriceDisplay;
class ProductWidget;
class RewardItemWidget;
class ViewConfig;

/// Offers one product, with a button that buys it or leads to it.
class SingleProductPromotionPopup : public PromotionPopup {
public:
    void PrepareShow() override;
    void Hide() override;

protected:
    void ApplyStateInfo(const ProductPromotionStateInfo& state) override;
    virtual void SetProducts();
    void UpdateButtons() override;

private:
    friend void Describe(Engine::TypeBuilder<SingleProductPromotionPopup>& type);
    void CloseWhenBought();
    void RequestImages();

    // Set in content. Each may be none.
    Engine::Ref<Engine::Image> _promotionIcon;
    Engine::Ref<Engine::Image> _promotionWidgetImage;
    Engine::Ref<ImageLoader> _promotionIconLoader;
    Engine::Ref<ImageLoader> _promotionImageLoader;
    Engine::Ref<ProductWidget> _productWidget;
    Engine::Ref<PriceDisplay> _priceDisplay;
    Engine::Ref<QARVOButton> _viewButton;

    Engine::Subscription _lastRewardShown, _click;
};
void Describe(Engine::TypeBuilder<SingleProductPromotionPopup>& type);

/// A bundle whose first item is shown large.
class BundleWithHighlightPopup final : public SingleProductPromotionPopup {
protected:
    void SetProducts() override;

private:
    friend void Describe(Engine::TypeBuilder<BundleWithHighlightPopup>& type);

    // Set in content.
    Engine::Ref<RewardItemWidget> _highlightedItemWidget;
    Engine::Ref<Engine::Transform> _3dModelRoot;
    Engine::Ref<Engine::Camera> _3dRenderCamera;
};

/// Three characters or boards side by side, each with a button of its own.
class ThreeSeparateProductsPromotionsPopup final : public PromotionPopup {
public:
    void PrepareShow() override;
    void UpdateContext() override;
    void Hide() override;

protected:
    void ApplyStateInfo(const ProductPromotionStateInfo& state) override;
    void UpdateButtons() override;

private:
    friend void Describe(Engine::TypeBuilder<ThreeSeparateProductsPromotionsPopup>& type);
    void SetProducts();
    bool BindButton(std::size_t index);

    // Set in content.
    std::vector<Engine::Ref<QARVOButton>> _purchaseButtons;
    std::vector<Engine::Ref<QARVOButton>> _viewButtons;
    std::vector<Engine::Ref<BaseRewardWidget>> _rewardItemWidgets;
    std::vector<Engine::Ref<AddedMultiplierWidget>> _eventMultipliers;
    Engine::Ref<ImageLoader> _promotionImageLoader;  // may be none
    Engine::Ref<Engine::Transform> _rewardItemRoot;
    Engine::Ref<Engine::Camera> _3dCamera;
    Engine::Ref<ViewConfig> _charactersView;
    Engine::Ref<ViewConfig> _boardsView;
    Engine::Ref<Engine::Sprite> _defaultPromotionImage;  // may be none

    std::vector<Engine::Subscription> _clicks;
};

/// Several bundles, each of which can be bought.
class MultipleBundlesPromotionPopup final : public PromotionPopup {
protected:
    void ApplyStateInfo(const ProductPromotionStateInfo& state) override;
    bool ShouldShowAddedValueLabel() const override;

private:
    friend void Describe(Engine::TypeBuilder<MultipleBundlesPromotionPopup>& type);
    void SetProducts();
    void HandlePurchased();

    // Set in content.
    std::vector<Engine::Ref<ProductWidget>> _productWidgets;
    bool _mustMatchProductCount = true;
    int _moreValueBundleIndex = 0;  // of the bundle that holds more than usual
};

}  // namespace QARVO::Dunrail

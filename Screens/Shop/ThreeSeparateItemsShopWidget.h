#pragma once

#include "Screens/Shop/ProductShopWidget.h"

namespace Engine {
class Image;
}

namespace QARVO::Dunrail {

class BaseRewardWidget;
class ImageLoader;
class UITimeIndicator;

/// A promotion of three things, side by side, or a picture of them.
class ThreeSeparateItemsShopWidget final : public ProductShopWidget {
public:
    bool ShouldShowWidget(const Record& record) const override;
    void SetRenderElements(const ShopRenderElements& elements) override;
    void CleanupElement() override;

protected:
    void BuildPromotion() override;

private:
    friend void Describe(Engine::TypeBuilder<ThreeSeparateItemsShopWidget>& type);
    bool ShowItems();  // false when there are more or fewer than fit
    void ShowBadge();

    // Set in content.
    Engine::Ref<Engine::SceneObject> _productsRoot;
    std::vector<Engine::Ref<BaseRewardWidget>> _rewardItemWidgets;
    Engine::Ref<Engine::Image> _promotedImage;      // may be none
    Engine::Ref<ImageLoader> _promotedImageLoader;  // the same
    Engine::Ref<UITimeIndicator> _timeIndicator;    // the same
    Engine::Ref<Engine::SceneObject> _badgeRoot;    // the same
    Engine::Ref<Engine::TextLabel> _badgeText;      // the same
};

}  // namespace QARVO::Dunrail

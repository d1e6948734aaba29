#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "GameData/Records/Promotions.h"

#include <vector>

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class BaseLocalized;
class DailyVideoAdWatchingControl;
class ImageLoader;
class PriceDisplay;
class PromotionColorSchemaReceiver;
class PurchaseFlowController;
class QARVOButton;
class ThumbnailsLayoutWidget;
class ViewConfigLibrary;

/// Offers a promotion below the result of a run.
class EndRunSingleProductPromoWidget final : public Engine::Component {
public:
    void SetData(const Meta::Data::EndRunBannerDisplayData& display, Meta::Data::ScheduledPromotionData& promotion,
                 const Engine::Ref<PurchaseFlowController>& purchaseFlow);

private:
    friend void Describe(Engine::TypeBuilder<EndRunSingleProductPromoWidget>& type);
    void RefreshBadge(const Meta::Data::PromotionData& promotion, const std::string& textKey);
    void UpdateThumbnails(const Meta::Data::PromotionData& promotion);

    // Set in content.
    Engine::Ref<BaseLocalized> _headlineText;
    Engine::Ref<BaseLocalized> _badgeText;
    Engine::Ref<QARVOButton> _button;
    Engine::Ref<Engine::SceneObject> _badgeRoot;
    Engine::Ref<ViewConfigLibrary> _viewConfigLibrary;
    Engine::Ref<ImageLoader> _promoImageLoader;
    Engine::Ref<ThumbnailsLayoutWidget> _thumbnailsLayoutWidget;  // in place of that picture
    Engine::Ref<PromotionColorSchemaReceiver> _colorSchemaReceiver;

    Engine::Subscription _click;
};

struct EndRunPromotionBannerMapping {
    Meta::Data::PromotionEndRunBannerWidgetType type = Meta::Data::PromotionEndRunBannerWidgetType::Default;
    Engine::Ref<EndRunSingleProductPromoWidget> widget;  // a template
};

/// Makes one offer below the result of a run, the best that there is: a film, a promotion, coins that count
/// twice, or else the way to the shop.
class EndRunBanner final : public Engine::Component {
public:
    static constexpr const char* EndRunAdPlacementID = "dailyVideo_endRun";  // under which its films are counted

    void Initialize(bool doRefresh);
    void Refresh();
    void Dismiss();

protected:
    void OnRemoved() override { Dismiss(); }

private:
    friend void Describe(Engine::TypeBuilder<EndRunBanner>& type);
    void HideAllVisuals();
    void ForceVisualFallback();
    bool DailyVideoAvailable() const;
    void RefreshAds();
    void HandleAdWatchedSuccess();
    void HandleAdFailed();
    void RefreshPromotion(Meta::Data::ScheduledPromotionData& promotion);
    const Engine::Ref<EndRunSingleProductPromoWidget>& TryGetPromotionWidget(
        Meta::Data::PromotionEndRunBannerWidgetType type) const;
    void RefreshCoinDoubler();
    void HandleCoinDoublerClicked();

    // Set in content.
    Engine::Ref<Engine::SceneObject> _adsBanner;
    Engine::Ref<Engine::SceneObject> _coinDoublerBanner;
    Engine::Ref<Engine::SceneObject> _gotoShopBanner;
    Engine::Ref<DailyVideoAdWatchingControl> _dailyVideoControl;
    Engine::Ref<Engine::Transform> _promotionBannerRoot;
    Engine::Ref<PriceDisplay> _buyDoubleCoinsPriceDisplay;
    Engine::Ref<QARVOButton> _coinDoublerButton;
    Engine::Ref<PurchaseFlowController> _purchaseFlowController;
    std::vector<EndRunPromotionBannerMapping> _endRunPromotionBannerCollection;

    int _dailyVideoEndRunCap = 0;  // films after one run; 0: any number
    bool _hasAdFailed = false;     // others are offered until the network changes
    Engine::Ref<EndRunSingleProductPromoWidget> _currentPromoWidget;
    Engine::Subscription _coinDoublerClick, _network;
    Engine::Subscription _doubled;  // the result sells it elsewhere, too
    Engine::Subscription _newDay;   // the result may lie there overnight
    std::vector<Engine::Subscription> _ads;
};

}  // namespace QARVO::Dunrail

#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Platform/DateTime.h"

#include <functional>
#include <vector>

namespace Engine {
class Image;
class Sprite;
}  // namespace Engine

namespace QARVO::Dunrail {

class ImageLoader;
class PurchaseFlowController;
class QARVOButton;
class UIItemVisualsSystem;
class UITimeIndicator;
class ViewConfigLibrary;

namespace Meta::Data {
struct HomeButtonPromotionDisplayData;
struct ScheduledPromotionData;
}  // namespace Meta::Data

/// Shows one promotion on the home screen, and how long it lasts. It hides when that is over.
class PromotionMenuButton final : public Engine::Component {
public:
    void SetData(const Meta::Data::HomeButtonPromotionDisplayData& display,
                 Meta::Data::ScheduledPromotionData& promotion);
    void SetEndTime(Engine::DateTime endTime);

protected:
    void OnEnabled() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<PromotionMenuButton>& type);
    void SetAction(std::function<void()> action);  // none: a tap does nothing

    // Set in content.
    Engine::Ref<UITimeIndicator> _timeIndicator;
    Engine::Ref<QARVOButton> _button;
    Engine::Ref<Engine::Image> _backgroundImage;  // may be none
    Engine::Ref<ImageLoader> _widgetIconLoader;
    Engine::Ref<Engine::Sprite> _defaultIcon;
    Engine::Ref<ViewConfigLibrary> _viewConfigLibrary;
    Engine::Ref<PurchaseFlowController> _purchaseFlowController;
    Engine::Ref<UIItemVisualsSystem> _itemVisualsSystem;

    Engine::DateTime _endTime;
    Engine::Subscription _click;
};

/// What the home screen offers besides the run: as many promotions as it has buttons, a companion, and a box.
class PromotionsButtonWidget final : public Engine::Component {
public:
    void ShowPromotions();

private:
    friend void Describe(Engine::TypeBuilder<PromotionsButtonWidget>& type);
    void ShowGenericPromotions();
    void ShowZentrikPromotion();
    void ShowFreeTokenButton();

    // Set in content.
    std::vector<Engine::Ref<PromotionMenuButton>> _promotionButtons;
    Engine::Ref<Engine::SceneObject> _zentrikButton;  // may be none
    Engine::Ref<Engine::SceneObject> _freeTokenBoxButton;
};

}  // namespace QARVO::Dunrail

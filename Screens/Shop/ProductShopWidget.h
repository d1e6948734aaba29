#pragma once

#include "Engine/Platform/DateTime.h"
#include "Screens/Shop/ShopWidget.h"
#include "UI/Readouts/UIHelper.h"

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class BaseLocalized;
class ProductWidget;
class QARVOButton;
class UIElementColorReceiver;
class ViewConfigLibrary;

namespace Meta::Data {
struct PromotionData;
struct ShopPromotionDisplayData;
}  // namespace Meta::Data

/// Shows a product on a card, or what a promotion offers, with the time that is left for it.
class ProductShopWidget : public ShopWidget {
public:
    bool ShouldShowWidget(const Record& record) const override;
    void SetRenderElements(const ShopRenderElements& elements) override;
    void CleanupElement() override;
    void BuildElement(const Record* record, int index, TryPurchase onTryPurchaseProduct) override;
    void RefreshWidget() override;

protected:
    void OnUpdate() override;

    virtual bool IsAlreadyOwned() const { return false; }
    virtual void BuildPromotion();
    virtual void BuildProduct();
    virtual void HandleOnClickViewButton();
    void CountDown(double seconds);  // from there to 0, in the label for it
    float TimeLeft() const { return _timeLeft; }

    const Engine::Ref<Dunrail::ProductWidget>& ProductWidget() const { return _productWidget; }
    const Engine::Ref<Engine::SceneObject>& PurchaseButton() const { return _purchaseButton; }
    const Engine::Ref<Engine::SceneObject>& AlreadyOwned() const { return _alreadyOwned; }
    Meta::Data::PromotionData* PromotionData() const { return _promotionData; }  // what it shows; may be none
    const Meta::Data::ShopPromotionDisplayData* PromotionDisplayData() const { return _promotionDisplayData; }
    Promotion* ScheduledPromotionData() const { return _scheduledPromotionData; }

private:
    friend void Describe(Engine::TypeBuilder<ProductShopWidget>& type);
    void SetLowerPanelButtons();

    // Set in content.
    Engine::Ref<Dunrail::ProductWidget> _productWidget;
    Engine::Ref<Engine::SceneObject> _alreadyOwned;  // may be none
    Engine::Ref<ViewConfigLibrary> _viewConfigLibrary;
    Engine::Ref<BaseLocalized> _promotionHeaderText;   // may be none
    Engine::Ref<BaseLocalized> _promotionBodyText;     // may be none
    Engine::Ref<Engine::TextLabel> _timeLeftText;      // may be none
    Engine::Ref<Engine::SceneObject> _purchaseButton;  // whose click asks the page to sell
    Engine::Ref<QARVOButton> _viewButton;              // may be none

    Promotion* _scheduledPromotionData = nullptr;
    Meta::Data::PromotionData* _promotionData = nullptr;
    Meta::Data::ShopPromotionDisplayData* _promotionDisplayData = nullptr;
    float _timeLeft = 0.0f;  // seconds
    Engine::TimeSpan _previousTimeLeft = UIHelper::NoTime;
    Engine::Subscription _viewClick;
};
void Describe(Engine::TypeBuilder<ProductShopWidget>& type);

/// A pack of coins or keys. A sale makes it larger for the same price.
class CurrencyShopWidget final : public ProductShopWidget {
public:
    std::string GetBreadcrumbNotificationPath(const Record& record) const override;
    void RefreshWidget() override;

protected:
    void BuildProduct() override;

private:
    friend void Describe(Engine::TypeBuilder<CurrencyShopWidget>& type);
    const Meta::Data::ShopPromotionDisplayData* FindSaleDisplay(const Product& pack) const;
    void ApplyColorSchema(const std::string& schemaId);

    // Set in content. Each but the second may be none.
    Engine::Ref<BaseLocalized> _previousProductName;
    Engine::Ref<BaseLocalized> _currentProductName;
    Engine::Ref<Engine::SceneObject> _bannerGroup;
    Engine::Ref<Engine::TextLabel> _bannerText;
    Engine::Ref<UIElementColorReceiver> _colorSchemaReceiver;
};

/// Twice as many coins, for good.
class CoinDoublerShopWidget final : public ShopWidget {
public:
    bool ShouldShowWidget(const Record& record) const override;
    void RefreshWidget() override;

private:
    friend void Describe(Engine::TypeBuilder<CoinDoublerShopWidget>& type);
    Engine::Ref<Dunrail::ProductWidget> _productWidget;  // set in content
};

}  // namespace QARVO::Dunrail

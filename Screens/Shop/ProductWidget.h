#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "GameData/Currency.h"

#include <functional>
#include <string>
#include <vector>

namespace Engine {
class Camera;
class SceneObject;
class TextLabel;
class Transform;
}  // namespace Engine

namespace QARVO::Dunrail {

class AdsButtonWidget;
class BaseLocalized;
class ImageLoader;
class PriceDisplay;
class QARVOButton;

namespace Meta::Data {
struct AdPlacementData;
struct ProductData;
}  // namespace Meta::Data

/// A card with a product: its name, picture and price, and a button that its owner answers.
class ProductWidget : public Engine::Component {
public:
    using Product = Meta::Data::ProductData;
    using ProductCallback = std::function<void(const Product&)>;

    /// Some products can be had for watching an ad, too. Then their owner gives what they hold.
    virtual void SetData(const Product* product, ProductCallback onTryPurchase,
                         ProductCallback onTryWatchAdSuccess = {}, std::function<void()> onTryWatchAdFailure = {});
    virtual void Refresh();
    virtual void SetRenderElements(const Engine::Ref<Engine::Camera>& /*renderCamera*/,
                                   const Engine::Ref<Engine::Transform>& /*modelRoot*/) {}
    virtual void Cleanup() {}

    void OnPurchaseButtonPressed();
    const Product* ProductData() const { return _productData; }
    bool IsOwned() const { return _isOwned; }
    bool IsBuyableWithAds() const;

protected:
    void OnRemoved() override { _clicks.clear(); }

    virtual void InitializeButtons();
    virtual void SetProductItemVisuals(const Product& product);
    virtual void SetNameAndDescription(const Product& product);
    virtual void SetPrice(const Product& product);
    virtual void HandleWatchAdSuccess();
    virtual void HandleWatchAdFailure();

private:
    friend void Describe(Engine::TypeBuilder<ProductWidget>& type);

    // Set in content. Cards leave out what they don't show.
    Engine::Ref<BaseLocalized> _productName;
    Engine::Ref<BaseLocalized> _productDescription;
    Engine::Ref<PriceDisplay> _priceDisplay;
    Engine::Ref<ImageLoader> _productIconLoader;
    Engine::Ref<Engine::SceneObject> _ownedGroup;
    Engine::Ref<QARVOButton> _purchaseButton;
    Engine::Ref<AdsButtonWidget> _watchAdButton;

    const Product* _productData = nullptr;
    Meta::Data::AdPlacementData* _adPlacementData = nullptr;  // none: it can't be had for an ad
    bool _isOwned = false;
    ProductCallback _onTryPurchaseCallback;
    ProductCallback _onTryWatchAdSuccessCallback;
    std::function<void()> _onTryWatchAdFailureCallback;
    std::vector<Engine::Subscription> _clicks;
};
void Describe(Engine::TypeBuilder<ProductWidget>& type);

/// Shows how much of its currency the player has, too.
class CurrencyProductWidget final : public ProductWidget {
protected:
    void OnEnabled() override;
    void OnDisabled() override { _balance.End(); }
    void SetProductItemVisuals(const Product& product) override;

private:
    friend void Describe(Engine::TypeBuilder<CurrencyProductWidget>& type);
    void ShowBalance();

    Engine::Ref<Engine::TextLabel> _ownedCurrencyText;            // set in content; may be none
    Meta::CurrencyType _currencyType = Meta::CurrencyType::None;  // the same

    Engine::Subscription _balance;
};

}  // namespace QARVO::Dunrail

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

class BaseLocalized;
class ImageLoader;
class PriceDisplay;
class QARVOButton;

namespace Meta::Data {
struct ProductData;
}

/// A card with a product: its name, picture and price, and a button that its owner answers.
class ProductWidget : public Engine::Component {
public:
    using Product = Meta::Data::ProductData;
    using ProductCallback = std::function<void(const Product&)>;

    virtual void SetData(const Product* product, ProductCallback onTryPurchase);
    virtual void Refresh();
    virtual void SetRenderElements(const Engine::Ref<Engine::Camera>& /*renderCamera*/,
                                   const Engine::Ref<Engine::Transform>& /*modelRoot*/) {}
    virtual void Cleanup() {}

    void OnPurchaseButtonPressed();
    const Product* ProductData() const { return _productData; }
    bool IsOwned() const { return _isOwned; }

protected:
    void OnRemoved() override { _click.End(); }

    virtual void InitializeButtons();
    virtual void SetProductItemVisuals(const Product& product);
    virtual void SetNameAndDescription(const Product& product);
    virtual void SetPrice(const Product& product);

private:
    friend void Describe(Engine::TypeBuilder<ProductWidget>& type);

    // Set in content. Cards leave out what they don't show.
    Engine::Ref<BaseLocalized> _productName;
    Engine::Ref<BaseLocalized> _productDescription;
    Engine::Ref<PriceDisplay> _priceDisplay;
    Engine::Ref<ImageLoader> _productIconLoader;
    Engine::Ref<Engine::SceneObject> _ownedGroup;
    Engine::Ref<QARVOButton> _purchaseButton;

    const Product* _productData = nullptr;
    bool _isOwned = false;
    ProductCallback _onTryPurchaseCallback;
    Engine::Subscription _click;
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

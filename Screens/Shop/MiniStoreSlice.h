#pragma once

#include "Screens/Shop/ShopWidget.h"
#include "UI/Navigation/Slice.h"

namespace QARVO::Dunrail {

/// Packs of coins and of keys alone, the cheapest first.
class MiniStoreSlice final : public Slice {
public:
    static constexpr const char* SingleCurrencyItemId = "singleCurrencyItems";

    void PrepareShow() override;

private:
    friend void Describe(Engine::TypeBuilder<MiniStoreSlice>& type);
    using Records = std::vector<const Meta::Data::ShopWidgetData*>;
    void ShowPacks();
    void SelectValidWidgets(const std::vector<Meta::Data::ShopWidgetData>& records);
    void HandleOnTryPurchaseProduct(const ShopWidget& widget);

    // Set in content.
    Engine::Ref<Engine::Transform> _scrollViewContent;
    Engine::Ref<ShopWidgetCollection> _shopWidgetCollection;
    Engine::Ref<Engine::SceneObject> _zentrikWidget;  // a character that is sold, too; may be none
    Engine::Ref<PurchaseFlowController> _purchaseFlowController;

    Records _coinWidgets, _keyWidgets;
    Engine::Subscription _newPrices;  // a sale begins or ends
};

}  // namespace QARVO::Dunrail

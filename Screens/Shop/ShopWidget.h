#pragma once

#include "Foundation/Collections/EngineCollection.h"
#include "GameData/Records/Shop.h"
#include "UI/Lists/UIRecycleScrollingElement.h"
#include "UI/Looks/ItemVisuals.h"

#include <functional>

namespace Engine {
class Camera;
class RectTransform;
}  // namespace Engine

namespace QARVO::Dunrail {

class PurchaseFlowController;
namespace Meta::Data {
struct ScheduledPromotionData;
}

/// What a shop page lends to its widgets, so that they can show models.
struct ShopRenderElements {
    Engine::Ref<Engine::Camera> RenderCamera;
    Engine::Ref<Engine::Transform> ModelRoot;
    Engine::Ref<Engine::Camera> OrthoCamera;
    std::function<void(bool isInside)> OnViewportChange;  // told by widgets that the page follows; may be none
};

/// Shows one entry of a shop page: a product, an offer, a header.
///
/// It comes out of a pool and shows one entry after the other, so it draws all of itself anew for each.
class ShopWidget : public UIRecycleScrollingElement {
public:
    using Record = Meta::Data::ShopWidgetData;
    using Product = Meta::Data::ProductData;
    using Promotion = Meta::Data::ScheduledPromotionData;
    using TryPurchase = std::function<void(ShopWidget&)>;

    /// Asked of templates, too: it may look at the record and at managers, at nothing else.
    virtual bool ShouldShowWidget(const Record& /*record*/) const { return true; }
    virtual void SetRenderElements(const ShopRenderElements& /*elements*/) {}
    virtual std::string GetBreadcrumbNotificationPath(const Record& record) const;  // of its badge; may be empty
    virtual void BuildElement(const Record* record, int index, TryPurchase onTryPurchaseProduct);
    virtual void RefreshWidget() = 0;
    virtual Promotion* FindValidPromotionData(const Record& record) const;  // that is on now; may be none

    void Refresh() { RefreshWidget(); }
    void HandleOnClickPurchaseButton();

    const LayoutCellSize& WidgetLayoutCellSize() const { return _widgetLayoutCellSize; }
    int Index() const { return _index; }  // of its entry on the page
    const Record* ShopWidgetData() const { return _record; }
    const Product* ProductData() const { return _productData; }  // that its button buys; may be none

    Engine::Ref<Dunrail::PurchaseFlowController> PurchaseFlowController;  // of the page

protected:
    void SetProductData(const Product* product) { _productData = product; }
    const TryPurchase& OnTryPurchaseProduct() const { return _onTryPurchaseProduct; }

private:
    friend void Describe(Engine::TypeBuilder<ShopWidget>& type);

    LayoutCellSize _widgetLayoutCellSize;  // set in content

    int _index = -1;
    const Record* _record = nullptr;
    const Product* _productData = nullptr;
    TryPurchase _onTryPurchaseProduct;
};
void Describe(Engine::TypeBuilder<ShopWidget>& type);

/// The templates that game data names: "widget" for each entry, "layout" for what arranges them.
class ShopWidgetCollection final : public Components::EngineCollections::EngineCollectionOf<ShopWidget> {};
class ShopLayoutGroupCollection final
    : public Components::EngineCollections::EngineCollectionOf<Engine::RectTransform> {};

}  // namespace QARVO::Dunrail

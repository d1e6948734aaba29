#pragma once

#include "Engine/Routine.h"
#include "Screens/Shop/ShopWidget.h"
#include "Screens/Shop/StorePanel.h"
#include "UI/Lists/IRecycleScrollingProvider.h"

namespace QARVO::Dunrail {

class ScrollListSnapping;

/// An entry of a shop page. It keeps its place in the page's list when its widget is gone.
struct ShopWidgetInfo {
    Engine::Ref<Engine::Transform> Parent;  // of its slot: a group, or the page
    Engine::Ref<ShopWidget> Template;
    const Meta::Data::ShopWidgetData* Data = nullptr;
};

/// A long page of the shop, as game data lays it out: groups of widgets, each for a product, an offer or a
/// header.
///
/// New game data builds it anew. In between, widgets only disappear: what is sold out isn't shown any more.
class ShopScrollablePanel : public StorePanel, public IRecycleScrollingProvider {
public:
    int GetNumberOfChildren(UIRecycleScrolling& list) override;
    Engine::Transform* GetElementParent(UIRecycleScrolling& list, int index) override;
    Engine::Ref<UIRecycleScrollingElement> GetElementTemplate(UIRecycleScrolling& list, int index) override;
    void BuildElement(UIRecycleScrollingElement& element, int index) override;

protected:
    void OnCreated() override;
    void OnDisabled() override;

    virtual const std::vector<Meta::Data::ShopLayoutData>* GetLayoutData() const = 0;  // none: no game data
    virtual void HandleOnPurchaseSucceeded();

    const Engine::Ref<UIRecycleScrolling>& RecycleScrolling() const { return _recycleScrolling; }
    void RemoveWidget(int index);
    void SetViewportHandler(std::function<void(bool)> handler) { _onHandleViewportChange = std::move(handler); }

private:
    friend void Describe(Engine::TypeBuilder<ShopScrollablePanel>& type);
    void BuildShopPage();
    Engine::Transform& AddShopLayoutGroup(const std::string& layoutName);
    void AddShopWidget(Engine::Transform& parent, const Meta::Data::ShopWidgetData& record);
    void HideEmptyLayoutGroups();
    void SetCorrectSiblingOrder();
    int FindSnapToPosition() const;  // of the first entry that is new to the player; -1 when none is
    static Engine::Routine ScrollToNews(Engine::Ref<ShopScrollablePanel> self, int index);

    void HandleOnRefreshShop();
    void HandleOnTryPurchaseProduct(ShopWidget& widget);
    static Engine::Routine DelayForMultiTouch(Engine::Ref<ShopScrollablePanel> self);
    void Purchase();
    void EndPurchase();

    // Set in content.
    Engine::Ref<ScrollListSnapping> _scrollListSnapping;
    Engine::Ref<Engine::Transform> _panelRoot;
    Engine::Ref<UIRecycleScrolling> _recycleScrolling;
    Engine::Ref<Engine::Camera> _renderCamera;  // these and the root serve cards with models; each may be none
    Engine::Ref<Engine::Camera> _orthoCamera;
    Engine::Ref<ShopLayoutGroupCollection> _shopLayoutGroupCollection;
    Engine::Ref<ShopWidgetCollection> _shopWidgetCollection;
    Engine::Ref<Engine::Transform> _modelRoot;
    Engine::Ref<PurchaseFlowController> _purchaseFlowController;

    std::vector<Engine::Ref<Engine::Transform>> _shopLayoutGroups;
    std::vector<ShopWidgetInfo> _widgetInfo;  // in the order of the page, by the list's index
    Engine::Ref<ShopWidget> _purchasingWidget;
    const ShopWidget::Product* _purchasingProduct = nullptr;
    bool _isPurchaseInProgress = false;
    Engine::RoutineHandle _delay;  // between the tap and the purchase
    std::function<void(bool)> _onHandleViewportChange;
    std::vector<Engine::Subscription> _subscriptions;
};
void Describe(Engine::TypeBuilder<ShopScrollablePanel>& type);

/// The first page: boxes, coins and keys.
class ShopPanel final : public ShopScrollablePanel {
    const std::vector<Meta::Data::ShopLayoutData>* GetLayoutData() const override;
};

}  // namespace QARVO::Dunrail

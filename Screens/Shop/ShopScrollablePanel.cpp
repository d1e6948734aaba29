/*
 * Turns the shop layout from game data into a scrolling page and sells from it. BuildShopPage
 * writes the visible entries into _widgetInfo, and the recycling list then asks for parents,
 * templates and contents by index into it. Shop, free stuff and profile events only refresh or
 * remove widgets, while new game data rebuilds everything. A tap passes through a short delay to
 * the PurchaseFlowController, and _isPurchaseInProgress keeps further taps out until EndPurchase.
 */
#include "Screens/Shop/ShopScrollablePanel.h"

#include "App/AppManagers.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "GameData/GameDataManager.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Shop/PurchaseFlowController.h"
#include "UI/Lists/ScrollListSnapping.h"
#include "UI/Lists/UIRecycleScrolling.h"
#include "UI/Log.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::Data::ShopLayoutData;

void ShopScrollablePanel::OnCreated() {
    // The list needs its provider before BuildShopPage announces the data to it.
    _recycleScrolling->SetProvider(*this);
    BuildShopPage();
    // Takes any arguments and ignores them, so one handler fits five events with different
    // payloads.
    const auto refresh = [this](const auto&...) { HandleOnRefreshShop(); };
    _subscriptions.push_back(AppManagers::Shop().PurchaseComplete.Subscribe({this, refresh}));
    // Only now does the player own what he has bought.
    _subscriptions.push_back(AppManagers::Shop().ProductAcquiredWithCurrency.Subscribe({this, refresh}));
    _subscriptions.push_back(AppManagers::FreeStuff().FreeStuffUpdated.Subscribe({this, refresh}));
    _subscriptions.push_back(AppManagers::FreeStuff().OnRewardClaimed.Subscribe({this, refresh}));
    _subscriptions.push_back(AppManagers::Profiles().OnProfileMerged.Subscribe({this, refresh}));
    _subscriptions.push_back(
        Meta::GameDataManager::Instance().OnGameDataProcessed.Subscribe({this, &ShopScrollablePanel::BuildShopPage}));
}
void ShopScrollablePanel::OnDisabled() {
    StorePanel::OnDisabled();
    // Once the delay is over and DoPurchase has been called, its callbacks release the page
    // instead.
    if (_delay.IsRunning())  // it ends here, and nobody would sell anything again
        EndPurchase();
}

// The page

void ShopScrollablePanel::BuildShopPage() {
    _widgetInfo.clear();
    _recycleScrolling->CleanupElements(true);
    // The exchange empties the member before the loop, so the new groups start from a clean list.
    for (const auto& group : std::exchange(_shopLayoutGroups, {}))
        Engine::Destroy(group->Object());

    const std::vector<ShopLayoutData>* const layouts = GetLayoutData();
    // The old page is gone by now, so without game data it stays empty until OnGameDataProcessed
    // calls this again.
    if (!layouts)
        return UiLog().Warning(" Attempting to create a layout that's empty. Check game data shop.json > layout");
    for (const ShopLayoutData& layout : *layouts) {
        Engine::Transform& parent = layout.Layout.empty() ? *_panelRoot : AddShopLayoutGroup(layout.Layout);
        // Taken by reference on purpose: AddShopWidget keeps the record's address, which would
        // dangle if the loop made copies.
        for (const auto& record : layout.Widgets)
            AddShopWidget(parent, record);
    }
    // The steps after this work on the list's slots: the first counts the children of each group,
    // the second walks the slots themselves.
    _recycleScrolling->NotifyNewData(true);
    HideEmptyLayoutGroups();
    SetCorrectSiblingOrder();
    if (const int news = FindSnapToPosition(); news >= 0 && IsOn())
        Engine::Start(*this, ScrollToNews(this, news));
}
Engine::Transform& ShopScrollablePanel::AddShopLayoutGroup(const std::string& layoutName) {
    Engine::Ref<Engine::RectTransform> group;
    if (!_shopLayoutGroupCollection->TryGetAsset(layoutName, group)) {
        Engine::LogWarning("No layout group found for \"" + layoutName + '"');
        // Entries of an unknown layout still appear, directly on the page.
        return *_panelRoot;
    }
    Engine::Transform& made = Engine::Copy(group->Object(), _panelRoot.Get()).GetTransform();
    _shopLayoutGroups.push_back(&made);
    return made;
}
void ShopScrollablePanel::AddShopWidget(Engine::Transform& parent, const Meta::Data::ShopWidgetData& record) {
    Engine::Ref<ShopWidget> original;
    if (!_shopWidgetCollection->TryGetAsset(record.Widget, original))
        return UiLog().Warning("No ShopWidget found for Widget Type '" + record.Widget + "'");
    // Entries left out here get no index, so they come back only when the page is rebuilt.
    if (original->ShouldShowWidget(record))
        _widgetInfo.push_back({&parent, original, &record});
}
void ShopScrollablePanel::HideEmptyLayoutGroups() {
    // Sets both states, so it can run again after each removal.
    for (const auto& group : _shopLayoutGroups)
        group->Object().SetActive(group->ChildCount() > 0);
}
/// Groups are made before the slots beside them, so each slot takes itself or its group to its place.
void ShopScrollablePanel::SetCorrectSiblingOrder() {
    const auto& slots = _recycleScrolling->RecycleScrollingSlots();
    for (int i = 0; i < std::ssize(slots); ++i)
        if (slots[i]) {
            Engine::Transform& slot = slots[i]->GetTransform();
            // A slot whose parent isn't the page lies in a group, and then the group is moved.
            Engine::Transform& inPage = slot.Parent() == _panelRoot.Get() ? slot : *slot.Parent();
            // A group is moved once for each of its slots, and the last one decides. With slots 0
            // to 2 in a group and slot 3 on the page, the group is given 1, 2 and 3, and the slot
            // 4.
            inPage.SetSiblingIndex(i + 1);
        }
}

int ShopScrollablePanel::FindSnapToPosition() const {
    const auto isNew = [](const ShopWidgetInfo& entry) {
        const std::string path = entry.Template->GetBreadcrumbNotificationPath(*entry.Data);
        return !path.empty() && AppManagers::InGameNotifications().IsNotificationActive(path, false);
    };
    const auto found = std::ranges::find_if(_widgetInfo, isNew);
    // The position in _widgetInfo is also the slot's index in the list, which ScrollToNews relies
    // on.
    return found == _widgetInfo.end() ? -1 : static_cast<int>(found - _widgetInfo.begin());
}
Engine::Routine ShopScrollablePanel::ScrollToNews(Engine::Ref<ShopScrollablePanel> self, int index) {
    co_await Engine::EndOfFrame();  // then all stand in their places
    // The slot may be empty, and then the page stays where it is.
    if (const auto& slot = self->_recycleScrolling->RecycleScrollingSlots()[index])
        self->_scrollListSnapping->ScrollToElement(*slot->GetTransform().Rectangle());
}

// What the list asks

int ShopScrollablePanel::GetNumberOfChildren(UIRecycleScrolling&) { return static_cast<int>(_widgetInfo.size()); }
Engine::Transform* ShopScrollablePanel::GetElementParent(UIRecycleScrolling&, int index) {
    return _widgetInfo[index].Parent.Get();
}
Engine::Ref<UIRecycleScrollingElement> ShopScrollablePanel::GetElementTemplate(UIRecycleScrolling&, int index) {
    return _widgetInfo[index].Template;
}
void ShopScrollablePanel::BuildElement(UIRecycleScrollingElement& element, int index) {
    auto& widget = dynamic_cast<ShopWidget&>(element);
    const Meta::Data::ShopWidgetData* const record = _widgetInfo[index].Data;
    // The same address means the same entry, so index, callback and product can stay. A widget
    // from the pool that showed another entry is set up in full below.
    if (widget.ShopWidgetData() == record)
        return widget.RefreshWidget();
    widget.SetRenderElements({_renderCamera, _modelRoot, _orthoCamera, _onHandleViewportChange});
    widget.PurchaseFlowController = _purchaseFlowController;
    // The callback holds a reference to the page and checks it, as the widget may call after the
    // page is gone.
    widget.BuildElement(record, index, [self = Engine::Ref(this)](ShopWidget& which) {
        if (self)
            self->HandleOnTryPurchaseProduct(which);
    });
}

void ShopScrollablePanel::RemoveWidget(int index) {
    // The entry stays in _widgetInfo, so indexes don't shift: after entry 2 is removed, 3 and 4
    // are still 3 and 4. The loop in HandleOnRefreshShop depends on it.
    _recycleScrolling->RemoveSpecificSlot(index);
    HideEmptyLayoutGroups();
}
void ShopScrollablePanel::HandleOnRefreshShop() {
    for (int i = 0; i < std::ssize(_widgetInfo); ++i)
        if (!_widgetInfo[i].Template->ShouldShowWidget(*_widgetInfo[i].Data))
            RemoveWidget(i);
    _recycleScrolling->RefreshElements();
}

// Buying

void ShopScrollablePanel::HandleOnTryPurchaseProduct(ShopWidget& widget) {
    if (!widget.ProductData() || _isPurchaseInProgress)
        return;
    _purchasingWidget = widget;
    _purchasingProduct = widget.ProductData();
    // Set at the tap and not at the purchase, so a second button hit during the delay is turned
    // away above.
    _isPurchaseInProgress = true;
    _delay = Engine::Start(*this, DelayForMultiTouch(this));
}
/// Several fingers may have hit several buttons at once: the first one counts.
Engine::Routine ShopScrollablePanel::DelayForMultiTouch(Engine::Ref<ShopScrollablePanel> self) {
    for (int frame = 0; frame < 3; ++frame)
        co_await Engine::NextFrame();
    self->Purchase();
}
void ShopScrollablePanel::Purchase() {
    // Meanwhile it may have been scrolled away, and show something else.
    if (!_purchasingWidget || _purchasingWidget->ProductData() != _purchasingProduct)
        return EndPurchase();
    // If the controller is busy with another purchase, it calls the second callback at once, and
    // the page is free again.
    _purchaseFlowController->DoPurchase(
        _purchasingProduct, [this] { HandleOnPurchaseSucceeded(); }, [this] { EndPurchase(); });
}
/// Looks at the page's own entries: the widget that was tapped may lie in a group, which has made others since.
void ShopScrollablePanel::HandleOnPurchaseSucceeded() {
    HandleOnRefreshShop();
    // EndPurchase is private, so an override must call this version; otherwise the page would
    // ignore all later taps.
    EndPurchase();
}
void ShopScrollablePanel::EndPurchase() {
    _purchasingWidget = {};
    // _purchasingProduct may keep its old value, since each accepted tap sets it before Purchase
    // reads it.
    _isPurchaseInProgress = false;
}

const std::vector<ShopLayoutData>* ShopPanel::GetLayoutData() const {
    const auto* const shop = Meta::GameDataManager::Instance().Shop();
    // Null tells BuildShopPage that there is no shop data.
    return shop ? &shop->GetShopLayout() : nullptr;
}

// BuildElement hands the cameras and the model root on unchecked, so widgets must expect them to
// be none.
void Describe(Engine::TypeBuilder<ShopScrollablePanel>& type) {
    using Self = ShopScrollablePanel;
    type.Base<StorePanel>()
        .Field<&Self::_scrollListSnapping>()
        .Field<&Self::_panelRoot>()
        .Field<&Self::_recycleScrolling>()
        .Field<&Self::_renderCamera>(Engine::MayBeNone())
        .Field<&Self::_orthoCamera>(Engine::MayBeNone())
        .Field<&Self::_shopLayoutGroupCollection>()
        .Field<&Self::_shopWidgetCollection>()
        .Field<&Self::_modelRoot>(Engine::MayBeNone())
        .Field<&Self::_purchaseFlowController>();
}
static void Describe(Engine::TypeBuilder<ShopPanel>& type) { type.Base<ShopScrollablePanel>(); }
static const Engine::Described<ShopScrollablePanel> shopScrollablePanel;
static const Engine::Described<ShopPanel> shopPanel;

}  // namespace QARVO::Dunrail

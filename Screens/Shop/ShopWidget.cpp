/*
 * Holds what all shop widgets share: the record shown, its index, the product and the callback to
 * the page. BuildElement stores these and leaves the drawing to the derived RefreshWidget; a tap
 * on the button goes back to the page, which reads ProductData.
 */
#include "Screens/Shop/ShopWidget.h"

#include "App/AppManagers.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Notices/InGameNotificationsHelper.h"

namespace QARVO::Dunrail {

std::string ShopWidget::GetBreadcrumbNotificationPath(const Record& record) const {
    // An empty path means no badge, and the page doesn't scroll to such an entry.
    return record.Promotion.empty() ? std::string()
                                    : Meta::InGameNotificationsHelper::ShopNotification(record.Promotion);
}
void ShopWidget::BuildElement(const Record* record, int index, TryPurchase onTryPurchaseProduct) {
    _index = index;
    _record = record;
    _onTryPurchaseProduct = std::move(onTryPurchaseProduct);
    // Cleared before RefreshWidget, so a reused widget can't sell the previous entry's product. If
    // none is set afterwards, the page ignores the tap.
    _productData = nullptr;
    RefreshWidget();
}
ShopWidget::Promotion* ShopWidget::FindValidPromotionData(const Record& record) const {
    return Meta::AppManagers::Shop().FindValidPromotionForWidget(record);
}
void ShopWidget::HandleOnClickPurchaseButton() {
    if (const TryPurchase callback = _onTryPurchaseProduct)  // the call may fill this widget anew
        callback(*this);
}

void Describe(Engine::TypeBuilder<ShopWidget>& type) {
    type.Base<UIRecycleScrollingElement>()
        .Field("WidgetLayoutCellSize", &ShopWidget::_widgetLayoutCellSize)
        .Operation("HandleOnClickPurchaseButton", &ShopWidget::HandleOnClickPurchaseButton)
        .Operation("Refresh", &ShopWidget::Refresh);
}
static void Describe(Engine::TypeBuilder<ShopWidgetCollection>& type) {
    type.Base<Components::EngineCollections::EngineCollectionOf<ShopWidget>>();
}
static void Describe(Engine::TypeBuilder<ShopLayoutGroupCollection>& type) {
    type.Base<Components::EngineCollections::EngineCollectionOf<Engine::RectTransform>>();
}
static const Engine::Described<ShopWidget> shopWidgetDescription;
// The collections name these template instances as their bases, so the instances are described
// too.
static const Engine::Described<Components::EngineCollections::EngineCollectionOf<ShopWidget>> shopWidgets;
static const Engine::Described<Components::EngineCollections::EngineCollectionOf<Engine::RectTransform>>
    shopLayoutGroups;
static const Engine::Described<ShopWidgetCollection> shopWidgetCollection;
static const Engine::Described<ShopLayoutGroupCollection> shopLayoutGroupCollection;

}  // namespace QARVO::Dunrail

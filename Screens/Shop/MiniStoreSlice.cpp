/*
 * Fills a small store slice with coin packs and then key packs, taken from the shop layout for
 * single currencies. Showing the slice, or newly processed game data, rebuilds it: matching
 * records are gathered, sorted by the value of their main item, and turned into widgets in the
 * scroll content. The lists point into the game data rather than copying it, and a purchase tried
 * on a widget goes on to the purchase flow.
 */
#include "Screens/Shop/MiniStoreSlice.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Products.h"
#include "Screens/Shop/CharacterShopWidgets.h"
#include "Screens/Shop/PurchaseFlowController.h"

namespace QARVO::Dunrail {

void MiniStoreSlice::PrepareShow() {
    Slice::PrepareShow();
    ShowPacks();
    _newPrices = Meta::GameDataManager::Instance().OnGameDataProcessed.Subscribe({this, &MiniStoreSlice::ShowPacks});
}
void MiniStoreSlice::ShowPacks() {
    // Emptied before any early return, so that no pointer is left from game data that has been
    // replaced.
    _coinWidgets.clear();
    _keyWidgets.clear();
    if (_zentrikWidget)
        _zentrikWidget->SetActive(ZentrikShopWidget::IsOffered());
    const auto* const shop = Meta::GameDataManager::Instance().Shop();
    if (!shop || shop->GetShopLayout().empty())
        return Engine::LogInfo("no shop data");
    for (const auto& layout : shop->GetShopLayout()) {
        if (layout.Identifier != SingleCurrencyItemId)
            continue;
        if (layout.Widgets.empty())
            return Engine::LogWarning("Mini store View was unable to fetch proper Shop Layout Data");
        SelectValidWidgets(layout.Widgets);
    }
}

void MiniStoreSlice::SelectValidWidgets(const std::vector<Meta::Data::ShopWidgetData>& records) {
    // The choice between Items and an empty list yields a temporary copy that lives as long as the
    // inner loop. That is why the address of the record is kept and not that of the item.
    for (const auto& record : records)
        for (const auto& item : record.Product ? record.Product->Items : std::vector<Meta::Data::RewardItemData>()) {
            const auto currency = item.Type == Meta::Data::RewardType::Currency ? Meta::Currency::ToCurrency(item.ID)
                                                                                : Meta::CurrencyType::None;
            if (currency == Meta::CurrencyType::Coins)
                _coinWidgets.push_back(&record);
            else if (currency == Meta::CurrencyType::Keys)
                _keyWidgets.push_back(&record);
        }
    // Values 500, 100, 300 become 100, 300, 500; equal values keep their layout order. A record
    // gets onto a list only if its product has items, and the sort key relies on that product.
    for (Records* const list : {&_coinWidgets, &_keyWidgets})
        std::ranges::stable_sort(*list, {}, [](const auto* record) { return record->Product->GetMainItem()->Value; });

    // Counted from the end, so that removing a child can't shift those still to come.
    for (int i = _scrollViewContent->ChildCount(); i-- > 0;)
        Engine::Destroy(_scrollViewContent->Child(i).Object());
    // One index runs through both lists: with three coin packs and two key packs, the keys get 3
    // and 4.
    int index = 0;
    for (const Records* const list : {&_coinWidgets, &_keyWidgets})
        for (const Meta::Data::ShopWidgetData* const record : *list) {
            Engine::Ref<ShopWidget> original;
            if (!_shopWidgetCollection->TryGetAsset(record->Widget, original))
                return Engine::LogWarning("No ShopWidget found for Widget Type '" + record->Widget + "'");
            Engine::Copy(*original, _scrollViewContent.Get())
                .BuildElement(record, index++,
                              [this](const ShopWidget& widget) { HandleOnTryPurchaseProduct(widget); });
        }
}
void MiniStoreSlice::HandleOnTryPurchaseProduct(const ShopWidget& widget) {
    if (const Meta::Data::ProductData* const product = widget.ShopWidgetData()->Product)
        _purchaseFlowController->DoPurchase(product, {}, {});
}

void Describe(Engine::TypeBuilder<MiniStoreSlice>& type) {
    type.Base<Slice>()
        .Field<&MiniStoreSlice::_scrollViewContent>()
        .Field<&MiniStoreSlice::_shopWidgetCollection>()
        .Field<&MiniStoreSlice::_zentrikWidget>(Engine::MayBeNone())
        .Field<&MiniStoreSlice::_purchaseFlowController>();
}
static const Engine::Described<MiniStoreSlice> miniStore;

}  // namespace QARVO::Dunrail

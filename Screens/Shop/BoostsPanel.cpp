/*
 * Fills a shop page with section headers, single-use boosts and power upgrades. Widgets are placed
 * in the content, and records are dealt out to them by position, up to the shorter of the two
 * lists. New game data or a merged profile fills both product lists again, while a purchase goes
 * through the purchase flow and refreshes the upgrades alone.
 */
#include "Screens/Shop/BoostsPanel.h"

#include "App/AppManagers.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Shop.h"
#include "Meta/Economy/RewardsManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Shop/PowerupUpgradeProductWidget.h"
#include "Screens/Shop/PurchaseFlowController.h"
#include "Screens/Shop/SectionHeaderWidget.h"

namespace QARVO::Dunrail {

static constexpr int MostUpgrades = 6;

void BoostsPanel::OnEnabled() {
    StorePanel::OnEnabled();
    PopulateHeaders();
    PopulateBoostWidgets();
    PopulateUpgradeWidgets();
    // Takes any arguments, so one function serves both events. The headers are left out because
    // their records are fixed.
    const auto refresh = [this](const auto&...) {
        PopulateBoostWidgets();
        PopulateUpgradeWidgets();
    };
    _newPrices = Meta::GameDataManager::Instance().OnGameDataProcessed.Subscribe({this, refresh});
    _merged = Meta::AppManagers::Profiles().OnProfileMerged.Subscribe({this, refresh});
}
static Meta::Data::ShopWidgetData HeaderRecord(const char* text, const char* tooltip) {
    Meta::Data::ShopWidgetData record;
    record.Text = text;
    record.Tooltip = tooltip;
    return record;
}
void BoostsPanel::PopulateHeaders() {
    // Static because the headers are handed pointers to these records, which must stay valid after
    // the method returns. The order must match that of _sectionHeaders.
    static const std::array records{HeaderRecord("ui.store.singleUse", "ui.store.singleUseBoostTooltip"),
                                    HeaderRecord("ui.store.upgrades", "ui.store.upgradeBoostTooltip")};
    for (std::size_t i = 0; i < std::min(_sectionHeaders.size(), records.size()); ++i)
        _sectionHeaders[i]->BuildElement(&records[i], -1, {});
}
void BoostsPanel::PopulateBoostWidgets() {
    const auto* const shop = Meta::GameDataManager::Instance().Shop();
    // Without shop data the widgets stay as they are; OnGameDataProcessed fills them later.
    if (!shop || !shop->Boosts.SingleUseGroup)
        return;
    const auto& products = shop->Boosts.SingleUseGroup->Products;
    // With 4 widgets and 6 products the last 2 products are not shown; with 6 widgets and 4
    // products the last 2 widgets are not touched.
    for (std::size_t i = 0; i < std::min(_boostWidgets.size(), products.size()); ++i)
        _boostWidgets[i]->SetData(
            products[i], [this](const Product& product) { HandleTryPurchaseProduct(product); },
            [this](const Product& product) { HandleTryToWatchAd(product); });
}
void BoostsPanel::HandleTryToWatchAd(const Product& product) {
    // All items go straight to the wallet, past the purchase flow.
    Meta::AppManagers::Rewards().AddRewardsToWallet(product.Items, Meta::RewardOrigin::Shop);
    _plingAudioEvent->Raise();
}
void BoostsPanel::PopulateUpgradeWidgets() {
    // Asked for anew each time, since a purchase can change both the list and the levels.
    const auto products = Meta::AppManagers::Rewards().GetPurchasablePowerupUpgrades();
    for (std::size_t i = 0; i < std::min(_upgradeWidgets.size(), products.size()); ++i) {
        _upgradeWidgets[i]->SetData(products[i], [this](const Product& product) { HandleTryPurchaseProduct(product); });
        const auto* const power = products[i]->GetMainItem();
        // An upgrade without a main item has no power to look up and counts as level 0.
        _upgradeWidgets[i]->SetUpgradeData(
            power ? Meta::ProfileManager::Current()->Upgrades.GetPowerupLevel(power->ID) : 0, MostUpgrades);
    }
}
void BoostsPanel::HandleTryPurchaseProduct(const Product& product) {
    _purchaseFlowController->DoPurchase(&product, [this] { PopulateUpgradeWidgets(); }, {});
}

void Describe(Engine::TypeBuilder<BoostsPanel>& type) {
    type.Base<StorePanel>()
        .Field<&BoostsPanel::_purchaseFlowController>()
        .Field<&BoostsPanel::_boostWidgets>()
        .Field<&BoostsPanel::_upgradeWidgets>()
        .Field<&BoostsPanel::_sectionHeaders>()
        .Field<&BoostsPanel::_plingAudioEvent>();
}
static const Engine::Described<BoostsPanel> boostsPanel;

}  // namespace QARVO::Dunrail

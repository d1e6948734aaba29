#pragma once

#include "Screens/Shop/StorePanel.h"

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class PowerupUpgradeProductWidget;
class ProductWidget;
class PurchaseFlowController;
class SectionHeaderWidget;
namespace Meta::Data {
struct ProductData;
}

/// The shop's page of what makes a run easier: things that are used up, and powers that last longer.
class BoostsPanel final : public StorePanel {
protected:
    void OnEnabled() override;

private:
    friend void Describe(Engine::TypeBuilder<BoostsPanel>& type);
    using Product = Meta::Data::ProductData;
    void PopulateHeaders();
    void PopulateBoostWidgets();
    void PopulateUpgradeWidgets();
    void HandleTryPurchaseProduct(const Product& product);
    void HandleTryToWatchAd(const Product& product);  // an ad pays for all of it

    // Set in content.
    Engine::Ref<PurchaseFlowController> _purchaseFlowController;
    std::vector<Engine::Ref<ProductWidget>> _boostWidgets;
    std::vector<Engine::Ref<PowerupUpgradeProductWidget>> _upgradeWidgets;
    std::vector<Engine::Ref<SectionHeaderWidget>> _sectionHeaders;  // of the boosts, then of the upgrades
    Engine::Ref<Common::EventChannel> _plingAudioEvent;

    Engine::Subscription _newPrices;  // a sale begins or ends
    Engine::Subscription _merged;     // another device has brought some of it
};

}  // namespace QARVO::Dunrail

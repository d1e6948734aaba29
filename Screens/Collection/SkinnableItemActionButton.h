#pragma once

#include "Meta/Collection/SkinnableItem.h"
#include "UI/Controls/Buttons.h"

#include <memory>

namespace QARVO::Dunrail {

class BreadcrumbNotificationNode;
class PriceDisplay;
class PurchaseFlowController;
class ViewConfig;
namespace Meta::Data {
struct ProductData;
struct RewardItemData;
}  // namespace Meta::Data

/// What the player can do with an item and the skin that he looks at.
struct ActionButtonType {
    static constexpr const char *Select = "Select", *Selected = "Selected", *Purchase = "Purchase", *Locked = "Locked",
                                *ViewSeasonHunt = "ViewSeasonHunt", *Tokens = "Tokens",
                                *FacebookLogin = "FacebookLogin", *UpgradeToggle = "UpgradeToggle";
};

/// The large button below an item: it selects, buys, or leads to where the item can be won.
class SkinnableItemActionButton : public TextStateButton {
public:
    using ItemPointer = std::shared_ptr<Meta::ISkinnableItem>;

    static constexpr const char* FreePurchaseKey = "ui.store.free";

    void Initialize(ItemPointer item) { _item = std::move(item); }
    /// Sells this skin as that product, not as its own. None: nothing is on offer.
    void SetOffer(std::string skinId, std::string productId);
    void SetSelectedSkin(std::string skinId);
    void SetSelectedBoardPrice(PriceDisplay& priceDisplay);  // of the skin's product
    void OnPurchaseButtonPressed();
    virtual void ToggleSelected() {}  // as a tap on its switch does

    const Engine::Ref<BreadcrumbNotificationNode>& ButtonNotificationNode() const { return _buttonNotification; }
    const ItemPointer& Item() const { return _item; }
    const std::string& SelectedSkin() const { return _selectedSkin; }
    const Meta::Data::ProductData* Product() const;  // what the skin is sold as; may be none
    std::vector<State>& GetButtonStates() override { return _buttonStates; }

protected:
    friend void Describe(Engine::TypeBuilder<SkinnableItemActionButton>& type);
    void OnCreated() override;
    void ShowPurchaseButton();
    void RefreshIfShown();                                          // when an item and a skin are set
    void ViewSeasonHunt(const Meta::Data::RewardItemData* reward);  // where it can be won
    bool IsOnOffer() const;                                         // so it has a price, also as the season's prize

private:
    // Set in content.
    std::vector<State> _buttonStates;
    Engine::Ref<BreadcrumbNotificationNode> _buttonNotification;  // may be none
    Engine::Ref<PriceDisplay> _purchaseButtonPrice;
    Engine::Ref<PurchaseFlowController> _purchaseFlowController;
    Engine::Ref<ViewConfig> _seasonHuntView;  // may be none

    ItemPointer _item;
    std::string _selectedSkin;
    std::string _offeredSkin, _offer;
};
void Describe(Engine::TypeBuilder<SkinnableItemActionButton>& type);

}  // namespace QARVO::Dunrail

#pragma once

#include "GameData/Currency.h"
#include "UI/Navigation/Slice.h"

#include <memory>

namespace QARVO::Dunrail {

class EventCoinsMiniBar;
class RewardViewSystem;
class SkinnableItemDetailsWidget;

namespace Meta {
struct IItemSkinIdentifier;
struct ISkinnableItem;
}  // namespace Meta

/// Shows one character or board, so that the player can look at it and buy it. Once he has what he looked at,
/// it closes itself.
class SkinnableItemPurchasePopup final : public Slice {
public:
    void PrepareShow() override;
    void PrepareHide() override;

private:
    friend void Describe(Engine::TypeBuilder<SkinnableItemPurchasePopup>& type);
    void HideAll();
    bool ShowItem(const std::shared_ptr<Meta::ISkinnableItem>& item, const std::string& skinId,
                  const std::string& offer);
    void ShowEventCoinsIfNeeded(const SkinnableItemDetailsWidget& widget);
    void OnItemAdded(const Meta::IItemSkinIdentifier& added);
    void HandleLastRewardShown();

    // Set in content.
    Engine::Ref<SkinnableItemDetailsWidget> _characterWidget;
    Engine::Ref<SkinnableItemDetailsWidget> _boardWidget;
    Engine::Ref<RewardViewSystem> _rewardViewSystem;
    Engine::Ref<EventCoinsMiniBar> _eventCoinsMiniBar;  // seen where the price is in event coins
    bool _autoCloseOnPurchase = true;

    std::shared_ptr<Meta::ISkinnableItem> _currentItem;
    std::string _selectedSkin;  // when it was opened
    bool _autoClose = false;
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail

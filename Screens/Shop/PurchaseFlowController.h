#pragma once

#include "Engine/Component.h"
#include "Meta/Economy/Purchase.h"
#include "Screens/Rewards/RewardViewSystem.h"

namespace QARVO::Common {
class EventChannel;
class EventChannelBool;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class EventChannelUserWarning;
class NotEnoughCurrencySystem;

/// Sells to the player: takes one purchase at a time, and shows him what came of it. Each screen that sells
/// has one.
class PurchaseFlowController final : public Engine::Component {
public:
    using Callback = std::function<void()>;
    using Product = Meta::Data::ProductData;

    /// Whether closing the view that helps him to missing coins lets a stopped run go on.
    bool ShouldUnpauseAfterFlow = true;

    /// Calls exactly one of the two, if given. "Failed" is told before the player has closed what explains
    /// it.
    void DoPurchase(const Product* product, Callback onPurchaseSucceeded, Callback onPurchaseFailed);
    void UpdateOverlay(bool isThinking);

protected:
    void OnUpdate() override;
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<PurchaseFlowController>& type);
    void ShowOverlay();
    void HideOverlay();
    void EndPurchaseFlow(const Meta::PurchaseEventData& result, const Callback& onSucceeded, const Callback& onFailed);
    void ConcludePurchaseSuccessfully(const Product& product);
    void ExplainFailure(const Meta::PurchaseEventData& result);

    // Set in content.
    Engine::Ref<Common::EventChannelBool> _updateThinkingOverlay;
    Engine::Ref<Common::EventChannel> _purchaseSucceeded;
    Engine::Ref<EventChannelUserWarning> _userWarningEvent;
    Engine::Ref<RewardViewSystem> _rewardViewSystem;
    Engine::Ref<NotEnoughCurrencySystem> _notEnoughCurrencySystem;
    RewardPlacement _rewardPlacement = RewardPlacement::Store;
    bool _showRewardViewAfterPurchase = true;
    float _thinkingOverlayTimeout = 60.0f;  // seconds until the player may touch the screen again

    bool _purchaseInProgress = false;
    bool _isThinking = false;            // the overlay is up for this purchase
    float _thinkingOverlayTimer = 0.0f;  // seconds
};

}  // namespace QARVO::Dunrail

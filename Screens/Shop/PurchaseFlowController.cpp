/*
 * Carries a purchase from the tap to the message about its outcome. DoPurchase locks the
 * controller, raises an overlay that blocks touches and hands the product to the shop; the answer
 * comes back to EndPurchaseFlow, which lowers the overlay, shows a reward or a reason, and tells
 * the caller. The lock and the overlay are separate states: the overlay may time out while the
 * lock still waits for the answer.
 */
#include "Screens/Shop/PurchaseFlowController.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/EnumNames.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Logging/AppLegacyLoggers.h"
#include "GameData/Records/Products.h"
#include "Meta/Economy/ShopManager.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "UI/Banners/UserWarningDropdown.h"
#include "UI/Navigation/InteractionBlocker.h"

namespace QARVO::Dunrail {

using Meta::PurchaseEventData;
using Status = PurchaseEventData::PurchaseStatus;

// Returns a reference, so the null case needs a string that outlives the call; a temporary would
// dangle.
static const std::string& IdOf(const Meta::Data::ProductData* product) {
    static const std::string none;
    return product ? product->Id : none;
}

void PurchaseFlowController::DoPurchase(const Product* product, Callback onPurchaseSucceeded,
                                        Callback onPurchaseFailed) {
    // A refused caller hears of it before DoPurchase returns, and the player is shown nothing.
    if (_purchaseInProgress) {
        AppLegacyLoggers::Instance().Meta.Warning(" Attempt to purchase product " + IdOf(product) +
                                                  " when there is another purchase in progress");
        if (onPurchaseFailed)
            onPurchaseFailed();
        return;
    }
    // Set before the shop is asked: an answer given within the call would clear the flag, and
    // setting it afterwards would lock the controller for good.
    _purchaseInProgress = true;
    ShowOverlay();
    Meta::AppManagers::Shop().TryPurchaseProduct(
        product, [self = Engine::Ref(this), onSucceeded = std::move(onPurchaseSucceeded),
                  onFailed = std::move(onPurchaseFailed)](const PurchaseEventData& result) {
            if (self)  // else the player has left the screen
                self->EndPurchaseFlow(result, onSucceeded, onFailed);
        });
}

void PurchaseFlowController::EndPurchaseFlow(const PurchaseEventData& result, const Callback& onSucceeded,
                                             const Callback& onFailed) {
    // The overlay goes first because it blocks touches, which the views shown next need. If it has
    // already timed out, this does nothing.
    HideOverlay();
    // A successful result must carry its product, as it is dereferenced here.
    if (result.IsSuccess())
        ConcludePurchaseSuccessfully(*result.Product);
    else
        ExplainFailure(result);
    if (const Callback& concluded = result.IsSuccess() ? onSucceeded : onFailed)
        concluded();
    // Cleared last, so a callback that calls DoPurchase on this controller is still refused.
    _purchaseInProgress = false;
}
void PurchaseFlowController::ConcludePurchaseSuccessfully(const Product& product) {
    // Raised whether or not a reward view follows.
    Common::Raise(_purchaseSucceeded);
    if (_showRewardViewAfterPurchase)
        _rewardViewSystem->ShowRewardViewForProduct(product, _rewardPlacement, {},
                                                    Meta::RewardOrigin::IngameCurrencyPurchase);
}
void PurchaseFlowController::ExplainFailure(const PurchaseEventData& result) {
    FirebaseCrashlyticsWrapper::Log(
        "[PurchaseFlowController] Error purchasing a product: " + IdOf(result.Product) +
        ". Status: " + Engine::NameOf(Engine::EnumInfoOf<Status>(), static_cast<int>(result.Status)));
    // InsufficientFunds must come with MissingCurrency, and Error with its Error record. Any other
    // status is logged above but not shown to the player.
    if (result.Status == Status::InsufficientFunds)
        _notEnoughCurrencySystem->ShowWithProduct(
            result.MissingCurrency->CurrencyType, result.MissingCurrency->Value, result.Product,
            [system = _notEnoughCurrencySystem, unpause = ShouldUnpauseAfterFlow](bool) { system->Dismiss(unpause); });
    else if (result.Status == Status::Error)
        _userWarningEvent->Raise({LocalizationHelper::GetString(result.Error->HeaderLocalizationKey),
                                  LocalizationHelper::GetString(result.Error->DescriptionLocalizationKey) + " " +
                                      result.Error->GetInternalCodeFormatted(),
                                  {}});
}

// The overlay

void PurchaseFlowController::UpdateOverlay(bool isThinking) {
    if (isThinking)
        ShowOverlay();
    else
        HideOverlay();
}
void PurchaseFlowController::ShowOverlay() {
    // Restarts even when the overlay is already up: with a timeout of 60 seconds, a second call
    // after 50 keeps it up until about 110.
    _thinkingOverlayTimer = 0.0f;
    if (std::exchange(_isThinking, true))
        return;
    _updateThinkingOverlay->Raise(true);
    InteractionBlocker::SetIsBlocking(true);
}
/// The overlay counts who needs it: releasing it twice would take it from somebody else.
void PurchaseFlowController::HideOverlay() {
    if (!std::exchange(_isThinking, false))
        return;
    _updateThinkingOverlay->Raise(false);
    InteractionBlocker::SetIsBlocking(false);
}
void PurchaseFlowController::OnUpdate() {
    if (!_isThinking)
        return;
    _thinkingOverlayTimer += Engine::Time::Delta();
    // Gives back only the screen. _purchaseInProgress stays set, so DoPurchase goes on refusing
    // until the shop answers.
    if (_thinkingOverlayTimer > _thinkingOverlayTimeout)
        HideOverlay();
}
// Without this the block on touches would outlast the component, whose OnUpdate can no longer time
// it out.
void PurchaseFlowController::OnRemoved() { HideOverlay(); }

void Describe(Engine::TypeBuilder<PurchaseFlowController>& type) {
    using Self = PurchaseFlowController;
    type.Base<Engine::Component>()
        .Field<&Self::_updateThinkingOverlay>()
        .Field<&Self::_purchaseSucceeded>()
        .Field<&Self::_userWarningEvent>()
        .Field<&Self::_rewardViewSystem>()
        .Field<&Self::_notEnoughCurrencySystem>()
        .Field<&Self::_rewardPlacement>()
        .Field<&Self::_showRewardViewAfterPurchase>()
        .Field<&Self::_thinkingOverlayTimeout>()
        .Operation("UpdateOverlay", &Self::UpdateOverlay);
}
static const Engine::Described<PurchaseFlowController> purchaseFlowController;

}  // namespace QARVO::Dunrail

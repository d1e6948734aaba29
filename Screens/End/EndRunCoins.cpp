/*
 * Fills the place beside a run's coins with one of two offers: an ad that brings bonus coins for
 * this run, or the permanent coin doubler. EndRunSequence drives it, calling SequenceStarted when
 * the count begins and SequenceEnded when it is over or skipped. A watched ad pays its reward into
 * the wallet and the run's data, has the sequence count the bonus, and then gives way to the
 * doubler. The doubler switches between its purchase, loading and owned visuals.
 */
#include "Screens/End/EndRunCoins.h"

#include "Ads/AdPlacementsManager.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "GameData/Records/Products.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Ads/AdWatchingControls.h"
#include "Screens/End/EndRunSequence.h"
#include "Screens/Shop/PriceDisplay.h"
#include "Screens/Shop/PurchaseFlowController.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

// Asked afresh each time, since the doubler can be bought while the result is on screen.
static bool OwnsCoinDoubler() { return Meta::ProfileManager::Current()->Upgrades.DoubleCoinsActive; }

// The coin doubler, bought for good

void EndRunCoinDoubler::Initialize(bool ownsCoinDoubler) {
    Object().SetActive(true);
    if (const auto* const product = AppManagers::Shop().GetCoinDoublerProduct())
        _buyDoubleCoinsPriceDisplay->SetPrice(product->Cost, false);
    // Clears a loading state that an earlier showing may have left behind.
    ShowLoading(false);
    ShowOwned(ownsCoinDoubler);
    _doubled =
        Meta::ProfileManager::Current()->Upgrades.OnDoubleCoinsChanged.Subscribe({this, [this] { ShowOwned(true); }});
}
void EndRunCoinDoubler::ShowOwned(bool isOwned) {
    _purchaseCoinDoublerGroup->SetActive(!isOwned);
    _coinDoublerOwnedGroup->SetActive(isOwned);
}
void EndRunCoinDoubler::ShowLoading(bool isLoading) {
    _activeVisuals->SetActive(!isLoading);
    _loadingVisuals->SetActive(isLoading);
}
// Loading is switched on before DoPurchase, because a callback that ran at once would otherwise be
// overruled and the loading visuals would stay. The callback only ends the loading; the change to
// the owned group comes through the _doubled subscription.
void EndRunCoinDoubler::DoubleCoinsButton_Clicked() {
    ShowLoading(true);
    _purchaseFlowController->DoPurchase(AppManagers::Shop().GetCoinDoublerProduct(), {}, [self = Engine::Ref(this)] {
        if (self)
            self->ShowLoading(false);
    });
}

// The coins of a run

void EndRunCoinWidget::SequenceStarted() {
    if (OwnsCoinDoubler())
        ShowCoinDoubler();
}
// The order of the checks counts. An owner sees the doubler even offline; anyone else offline sees
// nothing, as both offers are withheld. A bonus above 0 means that this run's ad has paid out, so
// the doubler follows instead of a second ad.
void EndRunCoinWidget::SequenceEnded() {
    const bool hasBonus = AppManagers::CoreRunner().RunSessionData().BonusCoins() > 0;
    if (OwnsCoinDoubler())
        ShowCoinDoubler();
    else if (!AppCore::IsNetworkAvailable())
        Object().SetActive(false);
    else if (hasBonus)
        ShowCoinDoubler();
    else
        ShowBonusCoins();
}
void EndRunCoinWidget::ShowCoinDoubler() {
    _doubleCoinsAdControl->Object().SetActive(false);
    _coinDoubler->Initialize(OwnsCoinDoubler());
}
void EndRunCoinWidget::ShowBonusCoins() {
    _doubleCoinsAdControl->Object().SetActive(true);
    _doubleCoinsAdControl->Initialize(
        AppManagers::AdPlacements().GetAdPlacement(Meta::AdPlacementOptionsId::CoinKingID));
    _watched = _doubleCoinsAdControl->OnAdWatchedSuccess.Subscribe(
        {this, [this](const Meta::Data::RewardItemData& reward) { HandleAdWatched(reward); }});
}
// Wallet and run data both have to hold the bonus before the sequence counts it, because the top
// bar is worked out as wallet minus run total plus coins counted so far. With a bonus of 120
// missing from the wallet, it would show 120 too few.
void EndRunCoinWidget::HandleAdWatched(const Meta::Data::RewardItemData& reward) {
    AppManagers::Rewards().AddRewardToWallet(&reward, Meta::RewardOrigin::RewardedVideo);
    AppManagers::CoreRunner().RunSessionData().AddBonusCoins(reward.Value);
    _endRunSequence->ShowBonusCoins();
    // The bonus count has no step that calls SequenceEnded, so the ad is replaced here.
    ShowCoinDoubler();
}

void Describe(Engine::TypeBuilder<EndRunCoinDoubler>& type) {
    using Self = EndRunCoinDoubler;
    type.Base<Engine::Component>()
        .Field<&Self::_purchaseCoinDoublerGroup>()
        .Field<&Self::_buyDoubleCoinsPriceDisplay>()
        .Field<&Self::_purchaseFlowController>()
        .Field<&Self::_activeVisuals>()
        .Field<&Self::_loadingVisuals>()
        .Field<&Self::_coinDoublerOwnedGroup>()
        .Operation("DoubleCoinsButton_Clicked", &Self::DoubleCoinsButton_Clicked);
}
// SequenceStarted is offered by name as well, besides the direct call from EndRunSequence.
void Describe(Engine::TypeBuilder<EndRunCoinWidget>& type) {
    using Self = EndRunCoinWidget;
    type.Base<Engine::Component>()
        .Field<&Self::_endRunSequence>()
        .Field<&Self::_doubleCoinsAdControl>()
        .Field<&Self::_coinDoubler>()
        .Operation("SequenceStarted", &Self::SequenceStarted);
}
static const Engine::Described<EndRunCoinDoubler> endRunCoinDoubler;
static const Engine::Described<EndRunCoinWidget> endRunCoinWidget;

}  // namespace QARVO::Dunrail

/*
 * Offers a player who lacks a currency either a single product with an optional ad, or a box of
 * tokens. PrepareShow picks the branch from the currency type in _stateInfo. The chosen branch
 * sets _buyableProduct and puts its handlers into _subscriptions, which Close empties. Purchases
 * go through the shared purchase flow and set _boughtCurrency in their callback, while an ad
 * reward and the free box are credited without that flow. What an ad has paid stays in
 * _freeCurrencyWithAds until Hide reads it.
 */
#include "Screens/Shop/NotEnoughOtherCurrencySlice.h"

#include "Ads/AdPlacementsManager.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/EventChannel.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/AdPlacements.h"
#include "GameData/Records/Products.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Ads/AdsButtonWidget.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "Screens/Shop/PriceDisplay.h"
#include "Screens/Shop/PurchaseFlowController.h"
#include "UI/Log.h"

namespace QARVO::Dunrail {

using Meta::AdPlacementOptionsId;
using Meta::AppManagers;
using Meta::CurrencyType;

// One row of the table in PrepareShow. The model is a pointer to a member, so a static table can
// name a scene object without belonging to one instance; ShowOffer resolves it against this.
struct NotEnoughOtherCurrencySlice::Offer {
    CurrencyType currency;
    const char *title, *description, *product, *adPlacement;
    Engine::Ref<Engine::SceneObject> NotEnoughOtherCurrencySlice::* model;
};

void NotEnoughOtherCurrencySlice::PrepareShow() {
    static const Offer offers[] = {
        {CurrencyType::Hoverboards, "needHoverboardsTitle", "needHoverboardsDescription", "hoverboard_single",
         AdPlacementOptionsId::NeedHoverBoardsID, &NotEnoughOtherCurrencySlice::_hoverboardModel},
        {CurrencyType::HeadStarts, "needHeadstartsTitle", "needHeadstartsDescription", "headstart_single",
         AdPlacementOptionsId::NeedHeadStartID, &NotEnoughOtherCurrencySlice::_headStartModel},
        {CurrencyType::ScoreBoosters, "needScoreBoostersTitle", "needScoreBoostersDescription", "scoreBooster_single",
         AdPlacementOptionsId::NeedScoreBoosterID, &NotEnoughOtherCurrencySlice::_scoreBoosterModel}};

    NotEnoughCurrencySlice::PrepareShow();
    // Tokens are split off before the table is searched, because it has no row for them.
    const bool isToken = Meta::Currency::IsTokenType(_stateInfo->CurrencyType);
    _regularWidget->SetActive(!isToken);
    _tokenBoxWidget->SetActive(isToken);
    if (isToken)
        return ShowTokenBox();
    // The search compares the currency column alone. HeadStarts, for instance, stops at the second
    // row, whose texts, product, placement and model then go to ShowOffer together.
    const auto offer = std::ranges::find(offers, _stateInfo->CurrencyType, &Offer::currency);
    if (offer != std::end(offers))
        ShowOffer(*offer);
}
void NotEnoughOtherCurrencySlice::Hide() {
    Slice::Hide();
    // Reading and resetting in one step means that a second Hide, with no ad watched in between,
    // raises nothing. An ad that paid hoverboards is reset here too, but doesn't raise the event.
    const CurrencyType paid = std::exchange(_freeCurrencyWithAds, CurrencyType::None);
    if (paid == CurrencyType::HeadStarts || paid == CurrencyType::ScoreBoosters)
        _boostersOpenWindowEvent->Raise();
}

void NotEnoughOtherCurrencySlice::Buy(std::function<void()> onBought) {
    // The flag is a setting on the controller and not an argument of the purchase, so it is
    // written before each one. The product bought is the one that ShowOffer or ShowTokenBox looked
    // up last.
    _purchaseFlowController->ShouldUnpauseAfterFlow = false;
    _purchaseFlowController->DoPurchase(_buyableProduct, std::move(onBought), {});
}
void NotEnoughOtherCurrencySlice::Close() {
    // The handlers capture this slice, so they are dropped before the base class closes it.
    _subscriptions.clear();
    NotEnoughCurrencySlice::Close();
}

// Boards and boosters

void NotEnoughOtherCurrencySlice::ShowOffer(const Offer& offer) {
    // The lookup may give null, so the price at the end is set under a check. Texts, balance and
    // ad don't depend on the product.
    _buyableProduct = Meta::GameDataManager::Instance().Products()->GetProduct(offer.product);
    _titleText->SetText(LocalizationHelper::GetNotEnoughOtherCurrencyText(offer.title));
    _footerText->SetText(LocalizationHelper::GetNotEnoughOtherCurrencyText(offer.description));
    (this->*offer.model)->SetActive(true);
    // The first call fills the text at once; the subscription below repeats it whenever the wallet
    // reports a change.
    ShowBalance();
    _subscriptions.push_back(Meta::ProfileManager::Current()->Wallet.OnCurrencyUpdated.Subscribe(
        {this, [this](const Meta::Currency&, int, Meta::RewardOrigin) { ShowBalance(); }}));
    // The outer function runs on the click, the inner one is the callback of the purchase. It sets
    // the flag and leaves the slice open, unlike the purchase of a token box.
    _subscriptions.push_back(
        _purchaseButton->OnClick.Subscribe({this, [this] { Buy([this] { _boughtCurrency = true; }); }}));
    _subscriptions.push_back(
        _adWatchWidget->OnWatchedAdSuccess.Subscribe({this, &NotEnoughOtherCurrencySlice::HandleAdWatched}));
    SetUpAd(offer.adPlacement);
    if (_buyableProduct)
        _currencyPriceDisplay->SetPrice(_buyableProduct->Cost, false);
}
// Asks the wallet for the balance and ignores what the event carries, so an update of another
// currency just writes the same number again.
void NotEnoughOtherCurrencySlice::ShowBalance() {
    _youHaveText->SetText(
        Engine::Format(LocalizationHelper::GetUIFlowText("youHave"),
                       Meta::ProfileManager::Current()->Wallet.GetCurrency(_stateInfo->CurrencyType)));
}
// The ad widget is switched on only after both checks: an unknown placement is logged, and one
// without a reward is passed over silently.
void NotEnoughOtherCurrencySlice::SetUpAd(const char* placementId) {
    Meta::Data::AdPlacementData* const placement = AppManagers::AdPlacements().GetAdPlacement(placementId);
    if (!placement)
        return UiLog().WarningFormat(
            "[NotEnoughOtherCurrencySlice] Error trying to fetch AdPlacementData. Id {0} not valid", placementId);
    if (!placement->Reward)
        return;
    // A copy of the reward is kept, as HandleAdWatched needs it long after this method has
    // returned.
    _reward = *placement->Reward;
    _adWatchWidget->Object().SetActive(true);
    // The amount is captured by value, so the text can be built again later without reading
    // _reward.
    _adWatchButtonText->SetText([amount = _reward->Value] {
        return Engine::Format(LocalizationHelper::GetStoreText("freeExclamationMark"), amount);
    });
    _adWatchWidget->Initialize(placement, Ads::Services::RequestType::Multiple);
}
void NotEnoughOtherCurrencySlice::HandleAdWatched() {
    if (!_reward)
        return;
    // Noted for Hide. _reward stays set, so each success that the widget reports pays again: with
    // a Value of 3, two ads add 6.
    _freeCurrencyWithAds = _reward->GetCurrencyType();
    Meta::ProfileManager::Current()->Wallet.AddCurrency(_freeCurrencyWithAds, _reward->Value,
                                                        Meta::RewardOrigin::RewardedVideo);
    _plingAudioEvent->Raise();
    _boughtCurrency = true;
}

// Tokens

void NotEnoughOtherCurrencySlice::ShowTokenBox() {
    // Decided once and captured by the click handler, so the price shown and what the button does
    // agree for as long as the slice is open.
    const bool isPresent = !AppManagers::FreeStuff().HasCollectedFreeTokenBox();
    _buyableProduct = Meta::GameDataManager::Instance().Products()->GetProduct("token_box");
    if (isPresent)
        _tokenBoxPriceDisplay->ForcePriceText([] { return LocalizationHelper::GetStoreText("free"); }, false);
    else if (_buyableProduct)
        _tokenBoxPriceDisplay->SetPrice(_buyableProduct->Cost, false);
    _subscriptions.push_back(
        _purchaseTokenBoxButton->OnClick.Subscribe({this, [this, isPresent] {
                                                        if (isPresent)
                                                            CollectFreeTokenBox();
                                                        else
                                                            Buy([this] { HandleTokenBoxBought(); });
                                                    }}));
}
// Runs as the callback of the purchase, so a purchase that doesn't call back leaves the slice
// open.
void NotEnoughOtherCurrencySlice::HandleTokenBoxBought() {
    _boughtCurrency = true;
    Close();
}
void NotEnoughOtherCurrencySlice::CollectFreeTokenBox() {
    const auto box = AppManagers::FreeStuff().CollectFreeTokenBox(Meta::RewardOrigin::FreeUnlock);
    _boughtCurrency = true;
    // Taken into a local first, so that nothing of this slice is read after Close. The reward view
    // is queued last, once the slice has been told to close.
    const auto rewards = _rewardViewSystem;
    Close();
    rewards->QueueRewardView(box, RewardPlacement::Store, {}, nullptr);
}

void Describe(Engine::TypeBuilder<NotEnoughOtherCurrencySlice>& type) {
    using Self = NotEnoughOtherCurrencySlice;
    // Lists the references that content fills. Run-time state such as _reward and _subscriptions
    // is left out.
    type.Base<NotEnoughCurrencySlice>()
        .Field<&Self::_titleText>()
        .Field<&Self::_youHaveText>()
        .Field<&Self::_footerText>()
        .Field<&Self::_tokenBoxPriceDisplay>()
        .Field<&Self::_currencyPriceDisplay>()
        .Field<&Self::_adWatchButtonText>()
        .Field<&Self::_purchaseTokenBoxButton>()
        .Field<&Self::_purchaseButton>()
        .Field<&Self::_adWatchWidget>()
        .Field<&Self::_regularWidget>()
        .Field<&Self::_tokenBoxWidget>()
        .Field<&Self::_hoverboardModel>()
        .Field<&Self::_scoreBoosterModel>()
        .Field<&Self::_headStartModel>()
        .Field<&Self::_rewardViewSystem>()
        .Field<&Self::_boostersOpenWindowEvent>()
        .Field<&Self::_plingAudioEvent>();
}
static const Engine::Described<NotEnoughOtherCurrencySlice> notEnoughOtherCurrency;

}  // namespace QARVO::Dunrail

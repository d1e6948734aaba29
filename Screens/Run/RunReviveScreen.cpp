/*
 * Runs the offer to go on after a crash. PrepareShow resets the state and subscribes to the ways
 * to answer, then UpdateSlice drives one clock that starts below zero, reveals the answers at zero
 * and dismisses at its limit. Keys, a watched film and a dismissal each tell analytics what was
 * chosen before they raise the event that moves the run on. _countdownPaused and _dismissed are
 * shared by these paths: either one holds the clock and turns away a payment with keys.
 */
#include "Screens/Run/RunReviveScreen.h"

#include "Ads/AdPlacementsManager.h"
#include "Analytics/AnalyticsEventController.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Platform/Format.h"
#include "Engine/Routine.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/EventChannel.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/RunConfiguration.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Run/ReviveSystem.h"
#include "Screens/Ads/AdsButtonWidget.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "Screens/StateInfos.h"
#include "UI/Controls/Buttons.h"
#include "UI/Line.h"
#include "UI/Log.h"
#include "UI/Looks/ImageLoader.h"

#include <algorithm>

namespace QARVO::Dunrail {

// The clock starts at minus this value, so a limit of 5 seconds means 5.5 from the first frame to
// the dismissal.
constexpr float SecondsWithoutAnswers = 0.5f;
/// For whoever comes back: he may have more ways to go on now, or fewer.
constexpr float LeastSecondsToAnswer = 2.0f;

void RunReviveScreen::PrepareShow() {
    Slice::PrepareShow();
    _subscriptions.push_back(_backHandlingEvent->Subscribe({this, &RunReviveScreen::OnUserManualDismiss}));
    _subscriptions.push_back(_outsideHitBox->OnClick.Subscribe({this, &RunReviveScreen::OnUserManualDismiss}));
    _subscriptions.push_back(Meta::ProfileManager::Current()->Wallet.OnCurrencyUpdated.Subscribe(
        {this, [this](const Meta::Currency&, int, Meta::RewardOrigin) { ShowKeys(); }}));

    // These are the defaults for the limit and the delay. They must be set before OfferFilm, since
    // a bonus may replace them.
    const auto& costs = Meta::GameDataManager::Instance().RunConfiguration()->ReviveCosts;
    _time = -SecondsWithoutAnswers;
    _answers->SetActive(false);
    _timeToAutoDismiss = costs.ReviveTime;
    _delayForUserDismiss = costs.MinTimeToDismiss;
    _countdownPaused = _dismissed = false;
    _timerImage->SetFillAmount(1.0f);

    // Without a context, or with one that holds no such info, both ways are offered and the revive
    // system names the price.
    const auto offer = NavigationContext() ? NavigationContext()->TryGet<RunReviveStateInfo>() : nullptr;
    _keyCost = offer ? offer->KeyCost : _reviveSystem->ReviveCost();
    _keysButton->SetActive(!offer || offer->ReviveForKeys);
    _useKeysButtonText->SetText(Line(_keyCost));
    // Needs _keyCost, which is compared with the keys at hand.
    ShowKeys();
    // Goes before OfferFilm, because the routine started there turns it on.
    _bonusRoot->SetActive(false);
    OfferFilm(!offer || offer->ReviveForAds);
    // Follows the button's own object, so it is read only after OfferFilm has hidden or
    // initialized the button.
    _film->SetActive(_adStatusButton->Object().IsActive());
    UpdateReviveHint();
}
void RunReviveScreen::PrepareHide() {
    Slice::PrepareHide();
    _subscriptions.clear();
}
/// With too few the button leads to more of them, and says so.
void RunReviveScreen::ShowKeys() {
    // Runs again with each change of the wallet, so the label turns as soon as keys arrive. At a
    // cost of 3, two keys read "getKeys" and three read "keys".
    const int keys = Meta::AppManagers::CoreRunner().GetAvailableKeysForUse();
    _keyCountText->SetText(LocalizationHelper::ToFormattedNumber(keys));
    _useKeysText->SetKey(keys < _keyCost ? "ui.revive.getKeys" : "ui.revive.keys");
}

void RunReviveScreen::UpdateSlice() {
    Slice::UpdateSlice();
    const bool stands = _countdownPaused || _adStatusButton->IsWanted() || _dismissed || _isLookingAway || !IsOnTop();
    // Takes the clock back while it stands, never forward. With a limit of 5, a time of 4.5
    // becomes 3 and leaves 2 seconds, while 1 stays 1. With a limit of 1.5 it goes back to 0. A
    // negative time is kept, so the wait before the answers isn't skipped.
    if (stands)
        _time = std::min(_time, std::max(_timeToAutoDismiss - LeastSecondsToAnswer, 0.0f));
    // Written even while the clock stands, so that the time given back is seen. At 2 of 5 seconds
    // it is 0.6 full; a limit of zero would otherwise divide by zero.
    _timerImage->SetFillAmount(_timeToAutoDismiss > 0.0f ? 1.0f - _time / _timeToAutoDismiss : 0.0f);
    if (stands)
        return;
    _answers->SetActive(_time >= 0.0f);
    if (_time >= _timeToAutoDismiss)
        return Dismiss();
    _time += Engine::Time::Delta();
}

/// Whoever still tapped when he crashed hasn't answered.
void RunReviveScreen::OnUserManualDismiss() {
    // The delay counts from the moment the answers appear, not from the first frame. Only a film
    // being watched blocks this, whereas ReviveWithKeys is already blocked by one that is wanted.
    if (IsOnTop() && !_countdownPaused && !_adStatusButton->IsWatching() && _time >= _delayForUserDismiss)
        Dismiss();
}
void RunReviveScreen::Dismiss() {
    // The clock, the back event and a tap outside can all lead here, but the run may be ended only
    // once.
    if (std::exchange(_dismissed, true))
        return;
    TellChoice(ReviveChoiceType::None, false);
    _endRunEvent->Raise();  // the next view may end this slice
}
void RunReviveScreen::TellChoice(ReviveChoiceType choice, bool hasRevived) const {
    // Reads the buttons and the bonus as they are at this moment, so it has to come before any
    // event that may change the screen.
    _analyticsEventController->NotifyOfReviveChoice(
        {choice, hasRevived, _keysButton->IsActive(), _isFilmOffered, _reviveSystem->HasBonus()});
}

void RunReviveScreen::ReviveWithKeys() {
    // The exchange stands last, so a call refused for the other two reasons doesn't stop the
    // clock. Once it is set, a second tap can't pay again.
    if (_dismissed || _adStatusButton->IsWanted() || std::exchange(_countdownPaused, true))
        return;
    auto& run = Meta::AppManagers::CoreRunner();
    // With a cost of 5 and 3 keys at hand, 2 are asked for. The clock stays paused until
    // HandlePurchaseFlowComplete.
    if (const int missing = _keyCost - run.GetAvailableKeysForUse(); missing > 0) {
        // The screen may be gone before the purchase ends, so the callback tests its reference
        // first.
        _notEnoughCurrencySystem->Show(Meta::CurrencyType::Keys, missing, [self = Engine::Ref(this)](bool hasBought) {
            if (self)
                self->HandlePurchaseFlowComplete(hasBought);
        });
        return;
    }
    run.ConsumeKeys(_keyCost);
    _analyticsEventController->NotifyRevivePurchasedWithKeys(_keyCost);
    TellChoice(ReviveChoiceType::Key, true);
    _reviveSystem->OnRevivedWithCurrency();
    _reviveEvent->Raise();
}
void RunReviveScreen::HandlePurchaseFlowComplete(bool hasBought) {
    // Must be cleared before ReviveWithKeys is called again, or that would return at its first
    // test. The call counts the keys anew, so a purchase that was too small asks for the rest.
    _countdownPaused = false;
    _notEnoughCurrencySystem->Dismiss(false);
    if (hasBought)
        ReviveWithKeys();
}

void RunReviveScreen::OfferFilm(bool isOffered) {
    _isFilmOffered = isOffered;
    if (!isOffered)
        return _adStatusButton->Hide();
    const auto listen = [this](auto& event, auto reaction) {
        _subscriptions.push_back(event.Subscribe({this, reaction}));
    };
    // Subscribed before Initialize, so that nothing raised during it is missed. A failed request
    // and a failed viewing are handled alike.
    listen(_adStatusButton->OnAdStarted, [this] { _playerStartedReviveAdEvent->Raise(); });
    listen(_adStatusButton->OnWatchedAdSuccess, &RunReviveScreen::OnAdWatchedSuccess);
    listen(_adStatusButton->OnWatchedAdFailure, &RunReviveScreen::OnAdWatchedFailure);
    listen(_adStatusButton->OnAdRequestFailure, &RunReviveScreen::OnAdWatchedFailure);
    _adStatusButton->Initialize(
        Meta::AppManagers::AdPlacements().GetAdPlacement(Meta::AdPlacementOptionsId::ReviveWithAdsID),
        Ads::Services::RequestType::Single);
    // A bonus comes only with a film; where none is offered, its times and texts aren't used.
    if (_reviveSystem->HasBonus())
        OfferBonus();
}
void RunReviveScreen::OfferBonus() {
    // Only a positive time replaces the limit, but the delay below is taken over whatever its
    // value.
    if (const float time = _reviveSystem->ReviveTimeoutOverride(); time > 0.0f)
        _timeToAutoDismiss = time;
    _delayForUserDismiss = _reviveSystem->ReviveDelayBeforeInputOverride();
    _bonusIconLoader->Request(_reviveSystem->ReviveBonus());
    // The key is captured by value, so the function doesn't depend on this screen when it is
    // called.
    _bonusName->SetText([key = _reviveSystem->ReviveBonusLocalizationKey()] {
        constexpr int amount = 1;
        return Engine::Format(LocalizationHelper::GetString(key), amount);
    });
    Engine::Start(*this, [](Engine::Ref<RunReviveScreen> self, float delay) -> Engine::Routine {
        co_await Engine::Seconds(delay);
        self->_bonusRoot->SetActive(true);
    }(Engine::Ref(this), GetBonusAnimationDelay()));
}
float RunReviveScreen::GetBonusAnimationDelay() const {
    // With no hint to read, the bonus needn't wait. Otherwise a delay of 3 seconds under a limit
    // of 2.5 becomes 2.5. The limit must therefore be final before this is asked.
    return _reviveSystem->HasHint() ? std::min(_bonusAnimationDelay, _timeToAutoDismiss) : 0.0f;
}

void RunReviveScreen::UpdateReviveHint() {
    // All are hidden first, since only the one that matches is turned on below.
    for (const ReviveHintWidgetMapping& each : _hintWidgets)
        each.HintDisplay->Object().SetActive(false);
    _hintRoot->SetActive(_reviveSystem->HasHint());
    _defaultHeadlineRoot->SetActive(!_reviveSystem->HasHint());
    if (!_reviveSystem->HasHint())
        return;
    const ReviveHintInfo& hint = _reviveSystem->ReviveHintInfo();
    const auto found = std::ranges::find(_hintWidgets, hint.HintType(), &ReviveHintWidgetMapping::HintType);
    if (found == _hintWidgets.end())
        return UiLog().WarningFormat("Cannot find a hint display for hint type {0}", hint.HintType());
    found->HintDisplay->Object().SetActive(true);
    found->HintDisplay->SetData(hint);
}

void RunReviveScreen::OnAdWatchedFailure() {
    // The clock isn't touched, so the screen stays and may still be answered.
    TellChoice(_reviveSystem->HasBonus() ? ReviveChoiceType::Ad_With_Bonus : ReviveChoiceType::Ad, false);
    _gameReviveAdWatchFailureEvent->Raise();
}
void RunReviveScreen::OnAdWatchedSuccess() {
    // Never taken back on this path: the clock must not end a run that is about to go on, nor may
    // keys be paid as well.
    _countdownPaused = true;
    TellChoice(_reviveSystem->HasBonus() ? ReviveChoiceType::Ad_With_Bonus : ReviveChoiceType::Ad, true);
    _reviveSystem->OnRevivedWithAd();
    _gameReviveAdWatchSuccessEvent->Raise();  // the next view may end this slice
}

static void Describe(Engine::TypeBuilder<ReviveHintWidgetMapping>& type) {
    type.Field<&ReviveHintWidgetMapping::HintType>().Field<&ReviveHintWidgetMapping::HintDisplay>();
}
void Describe(Engine::TypeBuilder<RunReviveScreen>& type) {
    using Self = RunReviveScreen;
    // Content refers to these members, and the operation below goes by its string, which doesn't
    // follow a renamed method.
    type.Base<Slice>()
        .Field<&Self::_answers>()
        .Field<&Self::_timerImage>()
        .Field<&Self::_useKeysButtonText>()
        .Field<&Self::_keyCountText>()
        .Field<&Self::_useKeysText>()
        .Field<&Self::_keysButton>()
        .Field<&Self::_film>()
        .Field<&Self::_adStatusButton>()
        .Field<&Self::_defaultHeadlineRoot>()
        .Field<&Self::_outsideHitBox>()
        .Field<&Self::_bonusRoot>()
        .Field<&Self::_bonusIconLoader>()
        .Field<&Self::_bonusName>()
        .Field<&Self::_bonusAnimationDelay>()
        .Field<&Self::_hintWidgets>()
        .Field<&Self::_hintRoot>()
        .Field<&Self::_reviveEvent>()
        .Field<&Self::_playerStartedReviveAdEvent>()
        .Field<&Self::_gameReviveAdWatchSuccessEvent>()
        .Field<&Self::_gameReviveAdWatchFailureEvent>()
        .Field<&Self::_endRunEvent>()
        .Field<&Self::_backHandlingEvent>()
        .Field<&Self::_reviveSystem>()
        .Field<&Self::_notEnoughCurrencySystem>()
        .Field<&Self::_analyticsEventController>()
        .Operation("ReviveWithKeys", &Self::ReviveWithKeys);
}
static const Engine::Described<ReviveHintWidgetMapping> reviveHintWidgetMapping;
static const Engine::Described<RunReviveScreen> runReviveScreenDescription;

}  // namespace QARVO::Dunrail

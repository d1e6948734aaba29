/*
 * Loads a rewarded ad ahead, plays it on a tap and reports how it ended. Initialize sends the
 * request and OnAdResponse keeps the answer in _lastAdResponse; Clicked either plays at once or
 * leaves _hasRequestedToWatch set, and the answer then starts the ad. A finished ad hands over to
 * the continuation ad, and OnWatchedAdSuccess goes out when that one ends. Listeners may hide or
 * destroy the button during a raise, so several methods hold a Ref to themselves and test it
 * before they go on.
 */
#include "Screens/Ads/AdsButtonWidget.h"

#include "Ads/AdPlacementsManager.h"
#include "Ads/InterstitialAd.h"
#include "Ads/Library/AdManager.h"
#include "Ads/RewardedAdSummary.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/AppNetwork.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Logging/AppLegacyLoggers.h"
#include "GameData/Records/AdPlacements.h"
#include "UI/Banners/UserWarningDropdown.h"
#include "UI/Navigation/InteractionBlocker.h"
#include "UI/Readouts/UIHelper.h"

namespace QARVO::Dunrail {

using Ads::AdManager;
using Ads::RewardedAd::RewardedAdStatus;
using Ads::Services::RequestType;
using Ads::Services::ResponseStatus;
using Meta::AppManagers;

/// An owner may close the screen when he hears of an ad. The button begins anew when it shows again.
static bool IsStillShown(const Engine::Ref<AdsButtonWidget>& button) {
    return button && button->Object().IsActiveInTree();
}

void AdsButtonWidget::OnEnabled() {
    QARVOButton::OnEnabled();
    _network = AppCore::Network().AvailabilityChanged.Subscribe({this, [this](bool) { NetworkStatusChanged(); }});
    // Starts a button anew that already has a placement, since OnDisabled dropped its request and
    // its answer. Before the first Initialize this does nothing.
    NetworkStatusChanged();
}
// Dismiss leaves _isWatching as it is, so a button that is hidden during an ad still answers
// IsWatching with yes.
void AdsButtonWidget::OnDisabled() {
    QARVOButton::OnDisabled();
    Dismiss();
    _network.End();
}
void AdsButtonWidget::NetworkStatusChanged() {
    if (_adPlacement)
        Initialize(_adPlacement, _requestType);
}

// Cancels the old request first, so that its answer isn't taken for one to the new placement. The
// cap is tested before the network: a capped placement hides the button even offline, where
// another one shows Failure.
void AdsButtonWidget::Initialize(Meta::Data::AdPlacementData* placement, RequestType requestType) {
    Dismiss();
    _screenNumber = UIHelper::TryGetScreenNumber();
    _adPlacement = placement;
    _requestType = requestType;
    if (AppManagers::AdPlacements().IsAdPlacementCapped(placement))
        return Hide();
    if (!AppCore::IsNetworkAvailable())
        return SetState(AdVisualState::Failure);
    PrepareContinuation();
    SetState(AdVisualState::Active);
    // Until OnAwake has run, the button takes on its state but requests nothing.
    if (_isReady)
        Request();
}
void AdsButtonWidget::PrepareContinuation() {
    const auto ended = [self = Engine::Ref(this)] {
        if (self)
            self->OnContinuationEnded();
    };
    // With this enabled, each Initialize makes a new continuation ad, while the null one only
    // fills an empty slot. Either way Request and OnRewardedAdClosed have one to call without a
    // check.
    if (AppManagers::AdPlacements().IsRviEnabled(_adPlacement))
        _continuationAd = std::make_shared<Meta::InterstitialContinuationAd>(ended);
    else if (!_continuationAd)
        _continuationAd = std::make_shared<Meta::NullContinuationAd>(ended);
}

void AdsButtonWidget::OnContinuationEnded() {
    // Cleared before the raise, so that a listener who asks IsWatching already hears no.
    _isWatching = false;
    OnWatchedAdSuccess.Raise();
}

void AdsButtonWidget::SetState(AdVisualState state) {
    // Can run OnEnabled, and with it a whole nested Initialize. The state of this outer call is
    // applied after that, so it is the one that stays.
    Object().SetActive(state != AdVisualState::Hidden);
    if (_visualsRoot)
        for (int i = 0; i < _visualsRoot->GetTransform().ChildCount(); ++i)
            _visualsRoot->GetTransform().Child(i).Object().SetActive(false);
    _enabledState->SetActive(state == AdVisualState::Active);
    _disabledState->SetActive(state == AdVisualState::Inactive);
    _failureState->SetActive(state == AdVisualState::Failure);
    OnStateChanged.Raise(state);
}

void AdsButtonWidget::Dismiss() {
    _tokenSource.Cancel();
    // The next request needs a source that isn't cancelled. Clearing _isWaitingForResponse below
    // is what lets Request through again.
    _tokenSource = Engine::CancellationSource();
    _isWaitingForResponse = false;
    _lastAdResponse.reset();
    ResetInteraction();
}
// Keeps _lastAdResponse: after a failed request, RequestOrPlay still has to see the failure.
void AdsButtonWidget::ResetInteraction() {
    StopBlocking();
    _hasRequestedToWatch = false;
}

/// Showing a hidden button initializes it again, in the middle of its `Initialize`. One ad is enough: a second
/// answer would play another one over the first.
void AdsButtonWidget::Request() {
    if (std::exchange(_isWaitingForResponse, true))
        return;
    AdManager::Instance().RequestRewardedAd(_adPlacement->AdPlacementID, _requestType, _tokenSource,
                                            [self = Engine::Ref(this)](const Ads::Services::AdResponse& response) {
                                                if (self)
                                                    self->OnAdResponse(response.Status);
                                            });
    // Asked for together with the first ad, so that it can load while that one plays. Both share
    // the token, so Dismiss cancels both.
    _continuationAd->RequestAd(_adPlacement->RviPlacementId, RequestType::Multiple, _tokenSource);
}
void AdsButtonWidget::OnAdResponse(ResponseStatus status) {
    const Engine::Ref self(this);
    _isWaitingForResponse = false;
    _lastAdResponse = status;
    if (status != ResponseStatus::Success) {
        // Forgets a tap made while the ad was loading, and gives the screen back if that tap still
        // blocks it.
        ResetInteraction();
        SetState(AdVisualState::Failure);
        if (self)
            OnAdRequestFailure.Raise();
        return;
    }
    SetState(AdVisualState::Active);
    if (self)
        OnAdAvailable.Raise();
    // A tap made during loading is answered here, unless a listener has hidden the button in the
    // meantime.
    if (IsStillShown(self) && _hasRequestedToWatch)
        PlayAd();
}

void AdsButtonWidget::Clicked() {
    const Engine::Ref self(this);
    QARVOButton::Clicked();
    if (!IsStillShown(self))
        return;
    if (!AppCore::IsNetworkAvailable()) {
        // Drops an ad that was already loaded as well. NetworkStatusChanged requests a new one
        // when the network is back.
        Dismiss();
        SetState(AdVisualState::Failure);
        return _userWarningEvent->Raise(UserWarning::Offline());
    }
    // Further taps are swallowed until ResetInteraction clears the flag. Without a placement the
    // test ends early and the flag stays unset.
    if (!_adPlacement || std::exchange(_hasRequestedToWatch, true))
        return;
    OnAdRequestedManually.Raise();
    if (!IsStillShown(self))
        return;
    if (_rewardedAdClickedEvent)
        _rewardedAdClickedEvent->Raise(
            {.Placement = _adPlacement->AdPlacementID, .Screen = _screenNumber, .IsAdReady = IsReadyToPlay()});
    RequestOrPlay();
}
void AdsButtonWidget::RequestOrPlay() {
    BlockForAMoment();
    if (IsReadyToPlay())
        return PlayAd();
    // Two cases are left. Without an answer the wish stays set, and OnAdResponse plays the ad when
    // it comes. With one, it was a failure: Dismiss clears it and the wish too, so the new answer
    // only makes the button Active. This is read first because Dismiss resets it.
    const bool hasFailed = _lastAdResponse.has_value();
    if (hasFailed)
        Dismiss();
    SetState(AdVisualState::Inactive);
    if (hasFailed)  // the player taps again when there is one
        Request();
}

/// So that nobody taps on what lies below an ad that is about to open.
void AdsButtonWidget::BlockForAMoment() {
    _isBlocking = true;
    InteractionBlocker::SetIsBlocking(true);
    // Ends the earlier countdown, which would release the new block too soon: a tap at 0 s and an
    // ad that starts at 0.4 s should block until 1.4 s, not 1.0 s.
    _blockerRelease.Stop();
    _blockerRelease = Engine::Start(*this, [](Engine::Ref<AdsButtonWidget> self) -> Engine::Routine {
        co_await Engine::Seconds(DelayDismissInteractionBlockerTime);
        self->StopBlocking();
    }(Engine::Ref(this)));
}
/// Others block as well: a window that is still opening around this button, so that nobody taps on it unseen.
void AdsButtonWidget::StopBlocking() {
    if (std::exchange(_isBlocking, false))
        InteractionBlocker::SetIsBlocking(false);
}
void AdsButtonWidget::PlayAd() {
    const Engine::Ref self(this);
    BlockForAMoment();
    // Set before the state changes, so that listeners to OnStateChanged can tell an ad that starts
    // from one that is loading.
    _isWatching = true;
    SetState(AdVisualState::Inactive);  // a reward may come after its film, and until then a press does nothing
    OnAdStarted.Raise();
    if (!self)
        return;
    const auto ad = AdManager::Instance().CreateRewardedAd(_adPlacement->AdPlacementID, self);
    // From here on the manager reports the outcome to this button as its listener.
    if (ad && AdManager::Instance().Play(ad))
        return;
    // No ad opened, so the block needn't wait for its countdown: the failure below releases it at
    // once.
    StopDelayedBlockerDeactivation();
    OnRewardedAdWatchFailure();
}

void AdsButtonWidget::OnRewardedAdClosed(RewardedAdStatus status,
                                         const std::shared_ptr<const Ads::Data::Placement>& /*placement*/) {
    const Engine::Ref self(this);
    ResetInteraction();
    // That ad is used up. A button that isn't initialized again below would otherwise still count
    // as ready.
    _lastAdResponse.reset();
    if (status == RewardedAdStatus::Success) {
        const auto continuation = _continuationAd;  // the button may be gone before it has ended
        const std::string next = _adPlacement->RviPlacementId;
        AppManagers::AdPlacements().NotifyAdShown(*_adPlacement);
        if (self)
            ReportServed(true);
        continuation->Play(next);
    } else if (status == RewardedAdStatus::Failure) {
        ReportServed(false);
        if (self)
            WatchFailed();
    }
    // Loads the next ad, perhaps while the continuation still runs. Dismiss doesn't touch
    // _isWatching, so IsWanted holds until that one has ended.
    if (IsStillShown(self))
        Initialize(_adPlacement, _requestType);
}
// Uses the screen number that Initialize stored, so it has to run before the button begins anew.
void AdsButtonWidget::ReportServed(bool isCompleted) const {
    _rewardedAdServedEvent->Raise({.Placement = _adPlacement->AdPlacementID,
                                   .Screen = _screenNumber,
                                   .Completed = isCompleted,
                                   .AdType = AnalyticsAdType::RewardedVideo});
}
// Unlike OnRewardedAdClosed, this doesn't initialize the button again, so it stays on Failure.
void AdsButtonWidget::OnRewardedAdWatchFailure() {
    const Engine::Ref self(this);
    AppLegacyLoggers::Instance().Ads.ErrorFormat(
        "Error encountered when trying to watch rewarded ad for placement {0}.", _adPlacement->AdPlacementID);
    ResetInteraction();
    SetState(AdVisualState::Failure);
    if (self)
        WatchFailed();
}
void AdsButtonWidget::WatchFailed() {
    _isWatching = false;
    OnWatchedAdFailure.Raise();
}

// The two fields marked MayBeNone are tested before use. The others are used without a test, so
// content has to set them.
void Describe(Engine::TypeBuilder<AdsButtonWidget>& type) {
    using Self = AdsButtonWidget;
    type.Base<QARVOButton>()
        .Field<&Self::_visualsRoot>(Engine::MayBeNone())
        .Field<&Self::_enabledState>()
        .Field<&Self::_disabledState>()
        .Field<&Self::_failureState>()
        .Field<&Self::_userWarningEvent>()
        .Field<&Self::_rewardedAdServedEvent>()
        .Field<&Self::_rewardedAdClickedEvent>(Engine::MayBeNone());
}
static const Engine::Described<AdsButtonWidget> adsButtonWidget;

}  // namespace QARVO::Dunrail

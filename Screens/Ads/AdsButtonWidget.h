#pragma once

#include "Ads/Library/AbstractRewardedAd.h"
#include "Ads/Library/Statuses.h"
#include "Engine/Cancellation.h"
#include "Engine/Routine.h"
#include "UI/Controls/Buttons.h"

#include <optional>

namespace QARVO::Dunrail {

class EventChannelRewardedAdSummary;
class EventChannelUserWarning;

namespace Meta {
struct IContinuationAd;
namespace Data {
struct AdPlacementData;
}
}  // namespace Meta

enum class AdVisualState { Active, Inactive, Failure, Hidden };

/// Offers an ad that pays: it loads one ahead, plays it on a tap, and tells its owner how that ended.
///
/// It gives nothing. Its owner calls `Initialize`, and pays on `OnWatchedAdSuccess`. It hides itself where no
/// ad may be offered.
class AdsButtonWidget final : public QARVOButton, public Ads::RewardedAd::IRewardedAdListener {
public:
    static constexpr float DelayDismissInteractionBlockerTime = 1.0f;  // seconds

    Engine::Event<> OnWatchedAdSuccess;  // after the ad that may follow it, too
    Engine::Event<> OnWatchedAdFailure;
    Engine::Event<> OnAdStarted;
    Engine::Event<> OnAdAvailable;
    Engine::Event<> OnAdRequestFailure;
    Engine::Event<> OnAdRequestedManually;  // the player wants to see it
    Engine::Event<AdVisualState> OnStateChanged;

    /// No placement counts as one that is capped.
    void Initialize(Meta::Data::AdPlacementData* placement, Ads::Services::RequestType requestType);
    void Hide() { SetState(AdVisualState::Hidden); }
    void SetState(AdVisualState state);
    void Dismiss();  // what was asked for, and what the player wanted
    /// From the player's tap to what came of it, also while another ad follows the first.
    bool IsWanted() const { return _hasRequestedToWatch || _isWatching; }
    bool IsWatching() const { return _isWatching; }
    bool IsReadyToPlay() const { return _lastAdResponse == Ads::Services::ResponseStatus::Success; }
    void ResetInteraction();
    void StopDelayedBlockerDeactivation() { _blockerRelease.Stop(); }

    void Clicked() override;
    void OnRewardedAdClosed(Ads::RewardedAd::RewardedAdStatus status,
                            const std::shared_ptr<const Ads::Data::Placement>& placement) override;
    void OnRewardedAdWatchFailure() override;

protected:
    void OnAwake() override { _isReady = true; }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<AdsButtonWidget>& type);
    void NetworkStatusChanged();
    void PrepareContinuation();
    void OnContinuationEnded();
    void Request();
    void OnAdResponse(Ads::Services::ResponseStatus status);
    void RequestOrPlay();
    void PlayAd();
    void WatchFailed();
    void BlockForAMoment();
    void StopBlocking();
    void ReportServed(bool isCompleted) const;

    // Set in content.
    Engine::Ref<Engine::SceneObject> _visualsRoot;  // all of its children hide between two states; may be none
    Engine::Ref<Engine::SceneObject> _enabledState;
    Engine::Ref<Engine::SceneObject> _disabledState;
    Engine::Ref<Engine::SceneObject> _failureState;
    Engine::Ref<EventChannelUserWarning> _userWarningEvent;
    Engine::Ref<EventChannelRewardedAdSummary> _rewardedAdServedEvent;
    Engine::Ref<EventChannelRewardedAdSummary> _rewardedAdClickedEvent;

    std::shared_ptr<Meta::IContinuationAd> _continuationAd;
    int _screenNumber = 0;
    Meta::Data::AdPlacementData* _adPlacement = nullptr;
    Ads::Services::RequestType _requestType = Ads::Services::RequestType::Single;
    Engine::CancellationSource _tokenSource;
    Engine::RoutineHandle _blockerRelease;
    bool _hasRequestedToWatch = false;
    bool _isWatching = false;
    bool _isWaitingForResponse = false;
    std::optional<Ads::Services::ResponseStatus> _lastAdResponse;
    bool _isReady = false;
    bool _isBlocking = false;
    Engine::Subscription _network;
};

}  // namespace QARVO::Dunrail

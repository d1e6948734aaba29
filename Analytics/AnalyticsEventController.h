#pragma once

#include "Ads/RewardedAdSummary.h"
#include "Analytics/AnalyticsLocalStorage.h"
#include "Analytics/Events/RunEvents.h"
#include "Backend/Providers/EventChannelSocialProvider.h"
#include "Engine/Component.h"
#include "Engine/DataObject.h"
#include "GameData/Currency.h"

#include <vector>

namespace QARVO::Common {
class BoolVariable;
}

namespace QARVO::Dunrail::Meta {

class AnalyticsHelper;
class ProfileModel;

/// A box was opened; its reward is about to be shown.
struct BoxOpenedEventData {
    std::string Id;
    RewardOrigin Origin = RewardOrigin::Default;
};
class BoxOpenedEventChannel final : public Common::EventChannelOf<BoxOpenedEventData> {};

/// Tells analytics of whatever happens in runs, in the shop and with goals. Those who make it happen need not
/// know.
class AnalyticsEventController final : public Engine::DataObject {
public:
    void Initialize();  // once, before the profile is announced

    // For the screen that offers to go on after a crash.
    void NotifyOfReviveChoice(const ReviveChoiceInfo& choice);
    void NotifyRevivePurchasedWithKeys(int cost);

private:
    friend void Describe(Engine::TypeBuilder<AnalyticsEventController>& type);

    void ListenToManagers();
    void ListenToRun();
    void ListenToCounters();
    void HandleProfileLoaded(ProfileModel& profile);
    void HandleGameStarted();
    void HandleGameEnded();
    void HandleRunFinished(RunEndedReason reason);

    template <class S, class F>
    void Listen(S& source, F handler) {
        _subscriptions.push_back(source.Subscribe({this, std::move(handler)}));
    }
    template <class C, class F>
    void ListenTo(const Engine::Ref<C>& channel, F handler) {
        if (channel)
            Listen(*channel, std::move(handler));
    }

    // Set in content. Each channel may be missing.
    using Channel = Engine::Ref<Common::EventChannel>;
    Engine::Ref<AnalyticsHelper> _analyticsHelper;
    Engine::Ref<Common::BoolVariable> _isInPlaystate;
    Engine::Ref<Common::BoolVariable> _showingHoverboardTutorial;
    Channel _playerStartedRunEvent, _gameEndedRunEvent, _characterStumbleEvent, _characterStumbleTwiceEvent,
        _characterHitEvent, _characterHitByMovingTrainEvent, _playerQuitRunEvent, _applicationQuitEvent;
    Channel _hoverboardEnabled, _playerAutoReviveEvent, _headstartEngagedEvent, _scoreBoosterAddedEvent,
        _seasonTokenPickedUp, _keyPickedUp, _mysteryBoxPickedUp, _superMysteryBoxPickedUp, _wordHuntLetterPickedUp;
    Engine::Ref<BoxOpenedEventChannel> _boxOpenedEvent;
    Engine::Ref<EventChannelRewardedAdSummary> _rewardedAdServedEvent, _rewardedAdClickedEvent;
    Engine::Ref<EventChannelSocialProvider> _connectedToSocialProviderEvent, _disconnectedFromSocialProviderEvent,
        _socialProviderLinkErrorEvent;

    AnalyticsLocalStorage _localStorage;
    std::vector<Engine::Subscription> _subscriptions;
    std::vector<Engine::Subscription> _profileSubscriptions;
};

/// Tells that a new player came as far as this screen.
class SendFTUEStepEvent final : public Engine::Component {
public:
    void SendAnalyticsEvent();

private:
    friend void Describe(Engine::TypeBuilder<SendFTUEStepEvent>& type);
    FTUEStep _step = FTUEStep::None;  // set in content
};

}  // namespace QARVO::Dunrail::Meta

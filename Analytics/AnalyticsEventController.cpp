/*
 * Listens to managers, content channels and the loaded profile, and turns what they tell into
 * analytics events. Most handlers configure a temporary event and pass it to Send at once; others
 * only raise a counter in the RunStats of AnalyticsHelper, which later events read. A game start
 * resets those counters, the first end signal during play sends them, and a revival opens the next
 * stretch with a higher run number. Wallet and upgrade subscriptions belong to one profile and are
 * replaced when another is loaded.
 */
#include "Analytics/AnalyticsEventController.h"

#include "Analytics/AnalyticsHelper.h"
#include "Analytics/AnalyticsManager.h"
#include "Analytics/Events/AdEvents.h"
#include "Analytics/Events/EconomyEvents.h"
#include "Analytics/Events/GoalEvents.h"
#include "Analytics/Events/SocialProviderLinkEvent.h"
#include "App/AppManagers.h"
#include "Engine/Platform/Format.h"
#include "Foundation/Events/DescribeChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Economy/PromoCodesManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Goals/MissionsManager.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Run/ReviveSystem.h"
#include "Screens/StateInfos.h"

namespace QARVO::Dunrail::Meta {

// Configure hands back a reference to the temporary event, which lives until the whole statement
// ends. The parameter can't be const, because GetParameters adds the id to the event.
static void Send(AnalyticsDataEvent& event) { AppManagers::Analytics().LogEvent(event); }
// The balance at the moment of the call, so it matters whether the caller has already booked the
// change.
static int BalanceOf(CurrencyType currency) { return ProfileManager::Current()->Wallet.GetCurrency(currency); }

// The storage must be initialized before the daily login is updated: that step opens the file
// storage which saving uses, and loads the logins still to be sent.
void AnalyticsEventController::Initialize() {
    ListenToManagers();
    ListenToRun();
    ListenToCounters();
    _localStorage.Initialize();
    _localStorage.UpdateDailyLogin(AppManagers::Analytics());
}

void AnalyticsEventController::ListenToManagers() {
    Listen(AppManagers::Profiles().OnProfileLoaded, [this](ProfileModel& profile) { HandleProfileLoaded(profile); });

    MissionsManager& missions = AppManagers::Missions();
    Listen(missions.OnMissionCompleted, [](const MissionsManager::Mission& mission) {
        // Missions completed by debug tools would distort the figures, so they are left out.
        if (mission->CompletionType != MissionCompletion::Debug)
            Send(MissionCompletedEvent().Configure(*mission));
    });
    // The manager is captured by reference and must outlive the subscription. The skip cost is
    // asked for when the signal comes, not when listening starts.
    Listen(missions.OnMissionPurchased, [&missions](const MissionsManager::Mission& mission) {
        const Currency cost = missions.GetMissionSkipCost();
        Send(CurrencySpentEvent().Configure(
            cost, BalanceOf(cost.CurrencyType), "MissionSkip",
            Engine::Format("{0}, {1},{2}", mission->Target, mission->Condition, mission->Goal)));
    });

    SeasonHuntManager& seasons = AppManagers::SeasonHunt();
    Listen(seasons.OnSeasonHuntRewardUnlocked, [this](const SeasonHuntManager::Tier& tier) {
        Send(SeasonHuntRewardUnlockedEvent().Configure(*tier, _analyticsHelper->RunStats.RunNumber));
    });
    Listen(seasons.OnSeasonHuntRewardClaimed,
           [](const SeasonHuntManager::Tier& tier) { Send(SeasonHuntRewardClaimedEvent().Configure(*tier)); });
    // The hunt's id is read at the signal, so a current hunt must be set then. An id of "A" and
    // tier index 3 give "A + Tier 3".
    Listen(seasons.OnCurrentTierSkipped, [&seasons](const SeasonHuntManager::Tier& tier, const Currency& cost) {
        Send(CurrencySpentEvent().Configure(
            cost, BalanceOf(cost.CurrencyType), "SeasonHuntSkip",
            Engine::Format("{0} + Tier {1}", seasons.CurrentSeasonHunt->ID(), tier->TierIndex)));
    });

    // Makes the handler for boards and characters alike; the identifier is generic because the two
    // use different types. A default identifier stands for the item itself and is sent by its item
    // id. Others are sent as the variation, by their full text.
    const auto unlocked = [](AnalyticsProductType item, AnalyticsProductType variation) {
        return [item, variation](const auto& identifier, RewardOrigin origin) {
            const bool isItem = identifier.IsDefault();
            Send(PermanentlyUnlockedEvent().Configure(isItem ? item : variation,
                                                      isItem ? identifier.ItemId() : identifier.ToString(), origin));
        };
    };
    // Both signals of a manager get the same handler, since the identifier and not the signal
    // decides between item and variation.
    Listen(AppManagers::Boards().OnBoardAdded,
           unlocked(AnalyticsProductType::Board, AnalyticsProductType::BoardAbility));
    Listen(AppManagers::Boards().OnBoardUpgradeAdded,
           unlocked(AnalyticsProductType::Board, AnalyticsProductType::BoardAbility));
    Listen(AppManagers::Characters().OnCharacterAdded,
           unlocked(AnalyticsProductType::Character, AnalyticsProductType::Outfit));
    Listen(AppManagers::Characters().OnOutfitAdded,
           unlocked(AnalyticsProductType::Character, AnalyticsProductType::Outfit));

    Listen(AppManagers::PromoCodes().CodeRedeemed,
           [](const std::string& code) { Send(PromoCodeRedeemedEvent().Configure(code)); });
    Listen(AppManagers::Shop().ProductAcquiredWithCurrency, [](const ProductAcquiredEventData& bought) {
        Send(CurrencySpentEvent().Configure(*bought.ProductData, bought.CurrencyBalanceAfter));
    });

    // The argument serves only to name the event type. Each signal makes a fresh event of that
    // type, as the captured one is const inside the handler.
    const auto reward = [](auto event) {
        return [event](const Data::RewardTier& tier, const Data::Challenge& challenge, const std::string& slot) {
            Send(decltype(event)().Configure(tier, challenge, slot));
        };
    };
    Listen(AppManagers::Challenges().OnChallengeRewardUnlocked, reward(ChallengeRewardUnlockedEvent()));
    Listen(AppManagers::Challenges().OnChallengeRewardCollected, reward(ChallengeRewardClaimedEvent()));
}

void AnalyticsEventController::HandleProfileLoaded(ProfileModel& profile) {
    // Drops the subscriptions to the former profile first; otherwise loading a profile again would
    // report each change twice.
    _profileSubscriptions.clear();
    _profileSubscriptions.push_back(profile.Wallet.OnCurrencyUpdated.Subscribe(
        {this, [](const Currency& currency, int change, RewardOrigin origin) {
             // Only gains with a stated origin are sent, and the amount is the change, not the new
             // total: 50 coins added to 200 are sent as 50. Spending is told by the handlers that
             // know what was bought.
             if (change > 0 && origin != RewardOrigin::Default)
                 Send(CurrencyReceivedEvent().Configure({currency.CurrencyType, change},
                                                        BalanceOf(currency.CurrencyType), origin));
         }}));
    _profileSubscriptions.push_back(profile.Upgrades.OnUpgradeLevelChanged.Subscribe(
        {this, [](const std::string& upgrade, int, RewardOrigin origin) {
             // The new level is not passed on: each change of level is sent as an unlock under the
             // upgrade's name.
             Send(PermanentlyUnlockedEvent().Configure(AnalyticsProductType::Upgrade, upgrade, origin));
         }}));
}

void AnalyticsEventController::ListenToRun() {
    // ListenTo passes over a channel that content leaves empty; the events or counts that hang on
    // it then simply don't come.
    ListenTo(_playerStartedRunEvent, [this] { HandleGameStarted(); });
    ListenTo(_gameEndedRunEvent, [this] { HandleGameEnded(); });
    ListenTo(_characterStumbleEvent, [this] { ++_analyticsHelper->RunStats.StumbleCount; });
    // The table refers to the members without copying them and is needed only during the loop.
    // Both kinds of crash share one reason.
    const std::pair<const Channel&, RunEndedReason> ends[] = {{_characterStumbleTwiceEvent, RunEndedReason::Stumble},
                                                              {_characterHitByMovingTrainEvent, RunEndedReason::Hit},
                                                              {_characterHitEvent, RunEndedReason::Hit},
                                                              {_playerQuitRunEvent, RunEndedReason::Leave},
                                                              {_applicationQuitEvent, RunEndedReason::Quit}};
    for (const auto& [channel, reason] : ends)
        ListenTo(channel, [this, reason = reason] { HandleRunFinished(reason); });

    ListenTo(_rewardedAdServedEvent, [](const RewardedAdSummary& ad) { Send(RewardedAdServedEvent().Configure(ad)); });
    ListenTo(_rewardedAdClickedEvent,
             [](const RewardedAdSummary& ad) { Send(RewardedAdClickedEvent().Configure(ad)); });
    ListenTo(_boxOpenedEvent,
             [](const BoxOpenedEventData& box) { Send(BoxOpenedEvent().Configure(box.Id, box.Origin)); });
    using Link = SocialProviderLinkEvent;
    // Only the pointer to the status text is kept, so the text must live as long as the
    // subscription.
    const auto tell = [](const char* status) {
        return [status](const Auth::Meta::AuthProvider& provider) { Send(Link().Configure(provider, status)); };
    };
    ListenTo(_connectedToSocialProviderEvent, tell(Link::Linked));
    ListenTo(_disconnectedFromSocialProviderEvent, tell(Link::Unlinked));
    ListenTo(_socialProviderLinkErrorEvent, tell(Link::Failed));
}
void AnalyticsEventController::ListenToCounters() {
    using Stats = PlayerRunStats;
    // Each row ties a channel to the counter it raises by one per signal. Both kinds of mystery
    // box go into the same counter. A new int counter needs only a new row, besides its channel.
    const std::pair<const Channel&, int Stats::*> counters[] = {
        {_hoverboardEnabled, &Stats::HoverboardsUsed},      {_playerAutoReviveEvent, &Stats::HoverboardHits},
        {_headstartEngagedEvent, &Stats::HeadstartsUsed},   {_scoreBoosterAddedEvent, &Stats::ScoreBoostersUsed},
        {_seasonTokenPickedUp, &Stats::TokensCollected},    {_keyPickedUp, &Stats::KeysCollected},
        {_mysteryBoxPickedUp, &Stats::BoxesCollected},      {_superMysteryBoxPickedUp, &Stats::BoxesCollected},
        {_wordHuntLetterPickedUp, &Stats::LettersCollected}};
    for (const auto& [channel, counter] : counters)
        ListenTo(channel, [this, counter = counter] { ++(_analyticsHelper->RunStats.*counter); });

    // A second handler on this channel, beside the counter above. The step is sent only while the
    // tutorial shows, and a variable that isn't set counts as not showing.
    ListenTo(_hoverboardEnabled, [this] {
        if (_showingHoverboardTutorial && _showingHoverboardTutorial->Value())
            Send(FTUEStepEvent().Configure(FTUEStep::UseHoverboard));
    });
}

void AnalyticsEventController::HandleGameStarted() {
    // The reset comes first, so that nothing from the last game is counted in the new one.
    _analyticsHelper->StartNewGame();
    Send(GameStartedEvent().Configure());
}
void AnalyticsEventController::HandleGameEnded() {
    const PlayerRunStats& stats = _analyticsHelper->RunStats;
    // Coins and keys go out as separate events, and an amount of zero sends none: 120 coins
    // without keys make one event.
    for (const Currency& found : {Currency{CurrencyType::Coins, stats.CoinsCollectedLastRun},
                                  Currency{CurrencyType::Keys, stats.KeysCollected}})
        if (found.Value > 0)
            Send(CurrencyReceivedEvent().Configure(found, BalanceOf(found.CurrencyType), RewardOrigin::Run));
}
/// Several signals tell of the same end. The first one counts.
void AnalyticsEventController::HandleRunFinished(RunEndedReason reason) {
    // The figures are refreshed at each signal, even when no event follows.
    _analyticsHelper->RefreshAtRunEnd();
    // The order matters: a signal outside play returns before the flag is touched and so can't use
    // up the event. In play, exchange sets the flag and tells whether it was set already: a crash
    // followed by quitting sends only the crash. The variable is read without a check, so content
    // must set it.
    if (!_isInPlaystate->Value() || std::exchange(_analyticsHelper->HasSentRunFinishedEvent, true))
        return;
    Send(RunFinishedEvent().Configure(reason, AppManagers::CoreRunner().RunSessionData(), _analyticsHelper->RunStats));
}

void AnalyticsEventController::NotifyOfReviveChoice(const ReviveChoiceInfo& choice) {
    const ReviveSystem& revives = _analyticsHelper->ReviveSystem();
    // Sent before the revival is handled, because that raises the run number and clears the
    // counters. An offer made in run 1 is thus told with number 1, and the stretch after it gets
    // 2. Without a hint a null pointer is passed.
    Send(ReviveOfferedEvent().Configure(choice, revives.HasHint() ? &revives.ReviveHintInfo() : nullptr,
                                        revives.ReviveBonus(), _analyticsHelper->RunStats.RunNumber));
    if (choice.Revived)
        _analyticsHelper->HandlePlayerRevived();
}
void AnalyticsEventController::NotifyRevivePurchasedWithKeys(int cost) {
    // The cost comes from the caller; the balance is whatever the wallet holds at this moment.
    Send(CurrencySpentEvent().Configure({CurrencyType::Keys, cost}, BalanceOf(CurrencyType::Keys), "Run", "Revive"));
}

void SendFTUEStepEvent::SendAnalyticsEvent() {
    // A component whose step was never set in content stays silent.
    if (_step != FTUEStep::None)
        Send(FTUEStepEvent().Configure(_step));
}

void Describe(Engine::TypeBuilder<AnalyticsEventController>& type) {
    using C = AnalyticsEventController;
    // Lists what content sets. The local storage and the subscriptions are left out, since they
    // come about at run time.
    type.Base<Engine::DataObject>()
        .Field<&C::_analyticsHelper>()
        .Field<&C::_isInPlaystate>()
        .Field<&C::_showingHoverboardTutorial>()
        .Field<&C::_playerStartedRunEvent>()
        .Field<&C::_gameEndedRunEvent>()
        .Field<&C::_characterStumbleEvent>()
        .Field<&C::_characterStumbleTwiceEvent>()
        .Field<&C::_characterHitEvent>()
        .Field<&C::_characterHitByMovingTrainEvent>()
        .Field<&C::_playerQuitRunEvent>()
        .Field<&C::_applicationQuitEvent>()
        .Field<&C::_hoverboardEnabled>()
        .Field<&C::_playerAutoReviveEvent>()
        .Field<&C::_headstartEngagedEvent>()
        .Field<&C::_scoreBoosterAddedEvent>()
        .Field<&C::_seasonTokenPickedUp>()
        .Field<&C::_keyPickedUp>()
        .Field<&C::_mysteryBoxPickedUp>()
        .Field<&C::_superMysteryBoxPickedUp>()
        .Field<&C::_wordHuntLetterPickedUp>()
        .Field<&C::_boxOpenedEvent>()
        .Field<&C::_rewardedAdServedEvent>()
        .Field<&C::_rewardedAdClickedEvent>()
        .Field<&C::_connectedToSocialProviderEvent>()
        .Field<&C::_disconnectedFromSocialProviderEvent>()
        .Field<&C::_socialProviderLinkErrorEvent>();
}
void Describe(Engine::TypeBuilder<SendFTUEStepEvent>& type) {
    // The method is registered by name beside its step, so that it can be reached without code
    // that calls it directly.
    type.Base<Engine::Component>().Field<&SendFTUEStepEvent::_step>().Operation("SendAnalyticsEvent",
                                                                                &SendFTUEStepEvent::SendAnalyticsEvent);
}
// Nothing refers to these objects by name; they are there for what their construction at program
// start does. The two channel types are described here as well.
static const Engine::Described<AnalyticsEventController> analyticsEventController;
static const Engine::Described<SendFTUEStepEvent> sendFtueStepEvent;
static const Common::DescribedChannel<BoxOpenedEventChannel> boxOpenedEventChannel;
static const Common::DescribedChannel<EventChannelRewardedAdSummary> rewardedAdSummaryChannel;

}  // namespace QARVO::Dunrail::Meta

/*
 * Listens to the run's channels and to events of the managers, and passes each on to the manager
 * that books it or to a channel for others to hear. OnReady makes the subscriptions that last; the
 * one to the wallet is kept apart, because each loaded profile replaces it. A death pauses the run
 * and starts a delayed routine in _afterDeath, which opens the revive view or raises the cancelled
 * event, unless the end of the run stops it first. Balances set here go through ShowBalance, which
 * holds back what the result has yet to count.
 */
#include "RunnerCore/Run/GameStateEventController.h"

#include "Ads/AdPlacementsManager.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Random/QarvoRandomContainer.h"
#include "Foundation/Variables/Variables.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/MissionSets.h"
#include "GameData/Records/RunConfiguration.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Goals/CharacterHuntManager.h"
#include "Meta/Goals/MissionsManager.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/Goals/WordHuntManager.h"
#include "Meta/LiveOps/RewardedPopupsManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "Presentation/Character/CharacterSelectionSystem.h"
#include "Presentation/Character/OutfitConfigs.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Powers/HoverboardSystem.h"
#include "RunnerCore/Run/ReviveSystem.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Screens/StateInfos.h"
#include "UI/Navigation/NavigationManager.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail::Meta {

void GameStateEventController::OnEnabled() {
    // A profile loaded before this moment will not be announced again, so it is taken up here.
    // Later ones arrive through OnProfileLoaded.
    if (ProfileModel* profile = ProfileManager::Current())
        HandleProfileLoaded(*profile);
    // The three managers get their random source from the same container. Without one they keep
    // what they have.
    if (_randomContainer) {
        AppManagers::Rewards().SetRandom(_randomContainer->SharedRandom());
        AppManagers::Boards().SetRandom(_randomContainer->SharedRandom());
        AppManagers::RewardedPopups().SetRandom(_randomContainer->SharedRandom());
    }
}

void GameStateEventController::OnReady() {
    using Self = GameStateEventController;
    // Generic in both arguments, because the sources send different values and a reaction may be a
    // member function or a lambda. The stored subscription keeps the reaction alive until
    // OnDisabled clears the list.
    const auto listen = [this](auto& source, auto reaction) {
        _subscriptions.push_back(source.Subscribe({this, reaction}));
    };
    // The return type is written out because a lambda would otherwise return a copy, and the
    // pick-ups would be booked on that copy and lost. The data is looked up at each pick-up, so no
    // reaction holds a reference from an earlier run.
    const auto run = []() -> RunSessionData& { return AppManagers::CoreRunner().RunSessionData(); };

    listen(*_playerStartedRun, &Self::HandleRunStarted);
    listen(*_runEnded, &Self::HandleRunEnded);
    listen(*_playerDiedEvent, &Self::HandlePlayerDied);
    listen(*_keyPickedUp, [run] { run().AddKeys(1); });
    listen(*_mysterBoxPickedUp, [run] { run().AddLootbox("mystery_box", 1); });
    listen(*_superMysterBoxPickedUp, [run] { run().AddLootbox("super_mystery_box", 0); });
    listen(*_seasonTokenPickedUp, [] { AppManagers::SeasonHunt().SeasonTokenPickedUp(); });
    listen(*_wordHuntLetterPickedUp, [] { AppManagers::WordHunt().WordHuntLetterPickedUp(); });
    listen(*_characterLetterPickedUp, [] { AppManagers::CharacterHunt().CharacterHuntLetterPickedUp(); });

    listen(AppManagers::Profiles().OnProfileLoaded, &Self::HandleProfileLoaded);
    listen(AppManagers::Missions().OnMissionSetCompleted, &Self::HandleMissionSetCompleted);
    listen(AppManagers::WordHunt().OnWordHuntCompleted, [this] { _wordHuntCompleted->Raise(); });
    listen(AppManagers::CharacterHunt().OnCharacterHuntCompleted, [this] { _characterHuntCompleted->Raise(); });
    listen(AppManagers::Boards().OnSelectedBoardChanged, &Self::RefreshBoard);
    listen(AppManagers::Boards().OnBoardUpgradeStateChanged, &Self::RefreshBoard);
    listen(_charactersSystem->CharacterLoadedSuccess, &Self::HandleCharacterLoaded);
}

void GameStateEventController::OnDisabled() {
    // OnEnabled brings back the subscription to the wallet, but not these, which only OnReady
    // makes.
    _subscriptions.clear();
    _walletSubscription.End();
}

void GameStateEventController::ShowThinking(bool isThinking) { _updateThinkingOverlay->Raise(isThinking); }

void GameStateEventController::HandleRunStarted() {
    AppManagers::CoreRunner().StartRun();
    // From here until something sets it to true, ShowBalance leaves out the run's coins and keys
    // once the run is no longer active.
    _endSliceDisplayed->SetValue(false);
    AppManagers::AdPlacements().ResetSessionVisualization("dailyVideo_endRun");
}

void GameStateEventController::HandleRunEnded() {
    _afterDeath.Stop();  // or it would end the next run, when that begins at once
    // The lambda captures nothing on purpose. Captures live in the lambda object, which is gone
    // after this statement, while the routine may still be waiting.
    Engine::Start(*this, []() -> Engine::Routine { co_await AppManagers::CoreRunner().FinishRun(); }());
}

void GameStateEventController::HandlePlayerDied() {
    AppManagers::CoreRunner().Pause();
    // The offer is worked out at the moment of death, and the view that opens later shows these
    // figures.
    if (auto offer = FindReviveOffer()) {
        _reviveSystem->SelectReviveBonus();
        _reviveSystem->SelectReviveHint();
        // This view takes the place of the present one at once, while the offer itself waits for
        // its delay.
        UIManager::Instance()->NavigationManager().NavigateWhenReady(_emptyViewConfig);
        // The handle is kept so that HandleRunEnded can stop the routine before it opens the
        // offer.
        _afterDeath = Engine::Start(*this, ShowReviveLater(std::move(offer)));
    } else {
        _afterDeath = Engine::Start(*this, EndRunLater());
    }
}

// Judges keys and ads apart, and returns null if neither is open to the player. The cost and the
// number of keys are filled in even when only ads are offered.
std::shared_ptr<RunReviveStateInfo> GameStateEventController::FindReviveOffer() const {
    const Data::ReviveCostsData& costs = GameDataManager::Instance().RunConfiguration()->ReviveCosts;
    auto offer = std::make_shared<RunReviveStateInfo>();
    offer->KeyCost = _reviveSystem->ReviveCost();
    offer->CurrentKeys = AppManagers::CoreRunner().GetAvailableKeysForUse();
    offer->ReviveForKeys = _reviveSystem->IsOfferedForKeys();
    // All three conditions must hold. If the first allowed run is 3, a crash in run 2 brings no ad
    // offer, and one in run 3 does.
    offer->ReviveForAds = AppCore::IsNetworkAvailable() &&
                          !AppManagers::AdPlacements().IsRewardedAdCapped("reviveWithAds") &&
                          ProfileManager::Current()->Stats.CurrentRun() >= costs.FirstAllowedRunForAdsRevive;
    return offer->ReviveForKeys || offer->ReviveForAds ? offer : nullptr;
}

Engine::Routine GameStateEventController::EndRunLater() {
    co_await Engine::Seconds(_noReviveEndScreenDelay);
    // Only announces that there will be no revive. Ending the run is left to those who listen.
    _reviveCancelledEvent->Raise();
}

// The offer is taken by value, so the routine owns a share of it through both waits.
Engine::Routine GameStateEventController::ShowReviveLater(std::shared_ptr<RunReviveStateInfo> offer) {
    co_await Engine::Seconds(_reviveEndScreenDelay);
    co_await Engine::Until([this] { return !_isLookingAway; });  // its clock would run out unseen
    _runReviveView->NavigateToHereAnyway(std::move(offer));
}

void GameStateEventController::HandleProfileLoaded(ProfileModel& profile) {
    // The assignment replaces the subscription to the former profile's wallet, whose changes are
    // then no longer heard. The event tells only of changes, so the balances already there have to
    // be shown once by hand.
    _walletSubscription = profile.Wallet.OnCurrencyUpdated.Subscribe(
        {this, [this](const Currency& currency, int, RewardOrigin) { HandleCurrencyUpdated(currency); }});
    RefreshCurrencies();
}

void GameStateEventController::RefreshCurrencies() {
    for (const CurrencyVariableMapping& mapping : _currencyVariables)
        ShowBalance(mapping);
}
void GameStateEventController::HandleCurrencyUpdated(const Currency& currency) {
    // Doesn't stop at the first match: several variables may be mapped to the same currency, and
    // each has to be set.
    for (const CurrencyVariableMapping& mapping : _currencyVariables)
        if (mapping.Type == currency.CurrencyType)
            ShowBalance(mapping);
}
/// A run's coins and keys are in the wallet at its end, but its result counts them into the purse. Boxes come before
/// that: if they showed the whole balance, the result would have to begin with less.
void GameStateEventController::ShowBalance(const CurrencyVariableMapping& mapping) const {
    auto& coreRunner = AppManagers::CoreRunner();
    const RunSessionData& run = coreRunner.RunSessionData();
    int uncounted = 0;
    // Say the wallet holds 1200 coins, 200 of them from this run. After the run 1000 are shown,
    // and once _endSliceDisplayed is true the next refresh shows 1200. During a run nothing is
    // held back, and currencies other than coins and keys show their full balance at any time.
    if (!coreRunner.IsInActiveRun && !_endSliceDisplayed->Value())
        uncounted = mapping.Type == CurrencyType::Coins  ? run.TotalCoins()
                    : mapping.Type == CurrencyType::Keys ? run.AvailableKeysForUse()
                                                         : 0;
    // Needs a current profile. Both callers meet this, since they are reached through a profile
    // that was loaded.
    mapping.CurrencyVariable->SetValue(ProfileManager::Current()->Wallet.GetCurrency(mapping.Type) - uncounted);
}

void GameStateEventController::HandleMissionSetCompleted(const Data::MissionSetData& set) {
    // A set completed in the middle of a run brings up no view here, so the run isn't covered.
    if (!set.Reward || AppManagers::CoreRunner().IsInActiveRun)
        return;
    // The views and the reward are parameters, not captures, because parameters are copied into
    // the routine and outlast the lambda. The set itself is only borrowed for this call.
    Engine::Start(*this, [](Engine::Ref<RewardViewSystem> views, Data::RewardItemData reward) -> Engine::Routine {
        // Waits until the present event has been dealt with by everyone before a view is queued.
        co_await Engine::NextFrame();
        views->QueueRewardView(reward, RewardPlacement::Default, {}, nullptr);
    }(_rewardViewSystem, *set.Reward));
}

void GameStateEventController::RefreshBoard() { _hoverboardSystem->RefreshSelectedBoard(nullptr); }

void GameStateEventController::HandleCharacterLoaded(const Engine::Ref<OutfitBaseConfig>& outfit) {
    _mainCharacterSystem->MainCharacter()->Graphics()->AssignCharacterOutfit(outfit);
}

void Describe(Engine::TypeBuilder<GameStateEventController>& type) {
    using Self = GameStateEventController;
    // References that aren't marked as optional are used without a test, except for
    // _randomContainer, so content has to fill them.
    type.Base<Engine::Component>()
        .Field<&Self::_randomContainer>()
        .Field<&Self::_mainCharacterSystem>()
        .Field<&Self::_charactersSystem>()
        .Field<&Self::_hoverboardSystem>()
        .Field<&Self::_reviveSystem>()
        .Field<&Self::_rewardViewSystem>()
        .Field<&Self::_playerStartedRun>()
        .Field<&Self::_runEnded>()
        .Field<&Self::_wordHuntLetterPickedUp>()
        .Field<&Self::_wordHuntCompleted>()
        .Field<&Self::_characterLetterPickedUp>()
        .Field<&Self::_characterHuntCompleted>()
        .Field<&Self::_playerDiedEvent>()
        .Field<&Self::_reviveCancelledEvent>()
        .Field<&Self::_updateThinkingOverlay>()
        .Field<&Self::_keyPickedUp>()
        .Field<&Self::_seasonTokenPickedUp>()
        .Field<&Self::_mysterBoxPickedUp>()
        .Field<&Self::_superMysterBoxPickedUp>()
        .Field<&Self::_endSliceDisplayed>()
        .Field<&Self::_currencyVariables>()
        .Field<&Self::_noReviveEndScreenDelay>()
        .Field<&Self::_reviveEndScreenDelay>()
        .Field<&Self::_emptyViewConfig>(Engine::MayBeNone())
        .Field<&Self::_runReviveView>(Engine::MayBeNone())
        .Operation("SetSelectingCharacter", &Self::SetSelectingCharacter)
        .Operation("SetSelectingBoard", &Self::SetSelectingBoard);
}
static const Engine::Described<GameStateEventController> gameStateEventController;

}  // namespace QARVO::Dunrail::Meta

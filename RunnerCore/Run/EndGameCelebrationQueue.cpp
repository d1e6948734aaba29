/*
 * Walks a list of celebration steps set in content and finishes with the end view. Each step
 * receives a continuation, which it calls at once when it has nothing to show, or leaves with the
 * view or ad that will call it later. That call raises the step index and runs the next step, so
 * nothing here blocks while a screen is open. The index is the state that all of this shares:
 * posted retries and continuations compare it with the step they were made for before they act.
 */
#include "RunnerCore/Run/EndGameCelebrationQueue.h"

#include "Ads/AdPlacementsManager.h"
#include "Ads/InterstitialAd.h"
#include "App/AppManagers.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Task.h"
#include "Engine/Types.h"
#include "GameData/Records/AdPlacements.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Goals/CharacterHuntManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Screens/StateInfos.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

// Fetched anew at each use, so nothing here holds on to the manager across the waits between
// steps.
static NavigationManager& Navigation() { return UIManager::Instance()->NavigationManager(); }

EndGameCelebrationQueue::EndGameCelebrationQueue() = default;
EndGameCelebrationQueue::~EndGameCelebrationQueue() = default;

// Begins at the first step even if an earlier walk stopped halfway.
void EndGameCelebrationQueue::GoThroughCelebrationQueue() {
    _currentStep = 0;
    ExecuteCurrentStep();
}
void EndGameCelebrationQueue::ExecuteNextStep() {
    ++_currentStep;
    ExecuteCurrentStep();
}

/// A request made while another view is still leaving would be lost, and the player with it: so each step
/// waits until the navigation is free.
void EndGameCelebrationQueue::ExecuteCurrentStep() {
    if (!Navigation().IsReadyForNavigation()) {
        // Posts a retry instead of looping, so that the navigation can finish in between. The step
        // is captured by value: a retry posted for step 1 does nothing if the index has become 2
        // in the meantime.
        Engine::Post([self = Engine::Ref(this), step = _currentStep] {
            if (self && self->_currentStep == step)
                self->ExecuteCurrentStep();
        });
        return;
    }
    // With three steps in the list, the indices 0 to 2 each run one and 3 opens the end view. An
    // empty list goes straight to the end view.
    if (const auto step = static_cast<std::size_t>(_currentStep); step < _celebrationOrder.size())
        ExecuteStep(_celebrationOrder[step], Advance());
    else
        Navigation().NavigateTo(_endView);
}

/// Leads on once, from the step that it was made for. Whoever calls it late or twice is not heard.
EndGameCelebrationQueue::Continuation EndGameCelebrationQueue::Advance() {
    // The flag is shared because std::function copies its target: every copy of one continuation
    // has to see that another copy was already called. The reference to the queue is tested in the
    // call, since a view or an ad may hold the continuation for longer than the queue exists.
    return [self = Engine::Ref(this), step = _currentStep, isUsed = std::make_shared<bool>(false)] {
        // Made at step 1, the first call raises the index to 2, and a second one stops at the
        // flag. The flag is set before the steps are compared, so a call that comes too late uses
        // the continuation up as well.
        if (self && !std::exchange(*isUsed, true) && self->_currentStep == step)
            self->ExecuteNextStep();
    };
}

void EndGameCelebrationQueue::ExecuteStep(EndGameCelebrationStep step, Continuation continuation) {
    switch (step) {
        case EndGameCelebrationStep::NewHighscore:
            return ShowNewHighscore(std::move(continuation));
        case EndGameCelebrationStep::PendingLootboxes:
            ShowLootboxQueue(Meta::RewardOrigin::Default, RewardPlacement::EndRun, std::move(continuation));
            return;
        case EndGameCelebrationStep::SeasonHuntRewards:
            // The context is null when no box was shown. ShowLootboxQueue has then led on already,
            // and there is nothing to attach the season's state to.
            if (const auto context = ShowLootboxQueue(Meta::RewardOrigin::SeasonHunt,
                                                      RewardPlacement::SeasonHuntRewards, std::move(continuation)))
                context->Set(std::make_shared<SeasonHuntRewardStateInfo>());
            return;
        case EndGameCelebrationStep::CharacterEventRewards:
            return ShowCharacterEventRewards(std::move(continuation));
        case EndGameCelebrationStep::Interstitial:
            return ShowInterstitial(std::move(continuation));
    }
    // Each known step returns from the switch, so this is reached only by a value outside the
    // enumeration. Such a step is skipped, and the queue doesn't stop at it.
    continuation();
}

void EndGameCelebrationQueue::ShowNewHighscore(Continuation continuation) {
    const bool isNew = Meta::AppManagers::CoreRunner().RunSessionData().IsNewHighScore();
    // The debug flag replaces the new highscore but not the view: without a view the step is
    // passed over in either case.
    if (!(isNew || _debugShowNewHighScoreScreen) || !_newHighscoreView)
        return continuation();
    auto state = std::make_shared<NewHighScoreStateInfo>();
    // The continuation is in the state before the navigation begins, so the view can't close
    // without it.
    state->CloseCallback = std::move(continuation);
    auto context = std::make_shared<NavigationContext>(_newHighscoreView, true);
    context->Set(std::move(state));
    Navigation().NavigateTo(std::move(context));
}

// Shows the next box of one origin and returns its context, to which the caller may add more
// state. The continuation is used on every path: either the view's state keeps it for closing, or
// it is called here.
std::shared_ptr<NavigationContext> EndGameCelebrationQueue::ShowLootboxQueue(Meta::RewardOrigin origin,
                                                                             RewardPlacement placement,
                                                                             Continuation continuation) {
    const auto box = Meta::AppManagers::Rewards().PeekNextLootBoxInQueue(origin);
    const auto context = box ? _rewardViewSystem->ShowQueuedLootboxRewardView(*box, origin, placement, {}) : nullptr;
    // The close callback needs this state to live in. Without it nothing would ever lead on, and
    // the end screen would not come.
    const auto state = context ? context->TryGet<RewardSliceStateInfo>() : nullptr;
    if (state)
        state->CloseCallback = std::move(continuation);
    else
        continuation();
    return context;
}

// Shows one box and calls itself again when that view closes, until the peek finds no more. With
// two boxes waiting there are three calls: two show a view, and the third calls the continuation.
void EndGameCelebrationQueue::ShowCharacterEventRewards(Continuation continuation) {
    const auto box = Meta::AppManagers::Rewards().PeekNextLootBoxInQueue(Meta::RewardOrigin::WordyWeekend);
    if (!box)
        return continuation();

    auto info = std::make_shared<CharacterHuntRewardStateInfo>();
    const Meta::ProfileModel* profile = Meta::ProfileManager::Current();
    // Without a profile the index is -1, just as if no character were pending. The view then gets
    // the state info with its name fields untouched.
    const int index = profile ? profile->CharacterHunt.PeekNextPendingCharacterReward() : -1;
    const auto& characters = Meta::AppManagers::CharacterHunt().GetCharacterSet();
    if (index >= 0) {
        info->NameIndex = index;
        // std::ssize is signed, so it compares cleanly with the int. An index beyond the set is
        // still passed on as NameIndex, only without a name.
        if (index < std::ssize(characters))
            info->CharacterName = characters[index];
    }
    const Meta::Data::RewardItemData reward{Meta::Data::RewardType::LootBox, *box, 1, 0,
                                            Meta::RewardOrigin::WordyWeekend};
    const auto context =
        _rewardViewSystem->ShowRewardView(reward, RewardPlacement::CharacterEventRewards, {}, std::move(info));
    const auto state = context ? context->TryGet<RewardSliceStateInfo>() : nullptr;
    if (!state)
        return continuation();
    // The continuation goes from round to round unused. It is called only in the round that finds
    // no box or gets no state for its view.
    state->CloseCallback = [self = Engine::Ref(this), continuation] {
        if (self)
            self->ShowCharacterEventRewards(continuation);
    };
    // The claim hangs on the display of the reward, apart from the close callback, which starts
    // the next round.
    state->RewardDisplayedCallback = [] { Meta::AppManagers::CharacterHunt().HandleCharacterHuntRewardClaimed(); };
}

void EndGameCelebrationQueue::ShowInterstitial(Continuation continuation) {
    Meta::AdPlacementsManager& placements = Meta::AppManagers::AdPlacements();
    auto* const placement = placements.GetInterstitialPlacement(_interstitialPlacement);
    if (!placement || !placements.ShouldShowInterstitial(placement))
        return continuation();
    // Made when first needed and then kept for later walks of the queue.
    if (!_interstitialAd)
        _interstitialAd = std::make_shared<Meta::InterstitialAd>();
    // If the ad can't be prepared, nothing will play that could call back, so the step has to lead
    // on by itself.
    if (!_interstitialAd->PrepareInterstitial(placement->AdPlacementID))
        return continuation();
    // Set before playing starts, so that an ad which ends at once still finds its callback.
    _interstitialAd->SetCallback(std::move(continuation));
    _interstitialAd->TryPlayInterstitial(placement->AdPlacementID);
}

void Describe(Engine::TypeBuilder<EndGameCelebrationQueue>& type) {
    type.Base<Engine::DataObject>()
        .Field<&EndGameCelebrationQueue::_celebrationOrder>()
        .Field<&EndGameCelebrationQueue::_interstitialPlacement>()
        .Field<&EndGameCelebrationQueue::_endView>(Engine::MayBeNone())
        .Field<&EndGameCelebrationQueue::_newHighscoreView>(Engine::MayBeNone())
        .Field<&EndGameCelebrationQueue::_rewardViewSystem>()
        .Field<&EndGameCelebrationQueue::_debugShowNewHighScoreScreen>();
}
static const Engine::Described<EndGameCelebrationQueue> celebrationQueue;

}  // namespace QARVO::Dunrail

/*
 * Takes the player through opening a box, with _currentState as a small state machine and
 * _stateTime as the time since the last Enter. Touches and keys lead from ClosedBox to OpeningBox,
 * UpdateSlice moves on by time to Done, and a further tap calls UnlockCharacter. Tokens may bring
 * up a character's view over this one; UpdateContext picks up the flow once it has closed. EndFlow
 * then loads the next box of the queue through SetLootBoxData or closes the screen. Change the
 * state through Enter, or the delays count from the wrong moment.
 */
#include "Screens/Rewards/OpenLootboxSlice.h"

#include "Analytics/AnalyticsEventController.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Routine.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/LootTables.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Profile/Models/PendingLootboxes.h"
#include "Screens/Events/CharacterEventRewardInfoWidget.h"
#include "Screens/Models/SmallMenuModels.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Screens/Rewards/UIItemVisualsSystem.h"
#include "UI/Log.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

void OpenLootboxSlice::SetData(const std::shared_ptr<RewardSliceStateInfo>& state) {
    // Only the ID is used here. EndFlow calls the same method for later boxes, so what must be
    // reset for each box belongs there.
    SetLootBoxData(state->RewardData.ID);
}
void OpenLootboxSlice::PrepareShow() {
    const auto queue = NavigationContext()->TryGet<OpenLootboxStateInfo>();
    // Without this state in the context the flag is false, NextLootbox finds nothing, and the
    // screen closes after one box.
    _goThroughQueue = queue && queue->GoThroughQueue;
    RewardSlice::PrepareShow();
    _back = _androidBackButton->Subscribe({this, &OpenLootboxSlice::OnTapPointerUp});
    _goOn = _goOnEvent->Subscribe({this, &OpenLootboxSlice::OnKey});
    // SetLootBoxData hides these stars for each box, so they stay hidden until this channel is
    // raised.
    _multiplied = _onRewardMultiplied->Subscribe({this, [this] { ShowMultipliedStars(true); }});
    if (_characterEventWidget) {
        const auto name = NavigationContext()->TryGet<CharacterHuntRewardStateInfo>();
        _characterEventWidget->Object().SetActive(name != nullptr);
        _characterEventWidget->Populate(name.get());
    }
}
void OpenLootboxSlice::PrepareHide() {
    RewardSlice::PrepareHide();
    // Ends what PrepareShow subscribed, so that the channels don't call a hidden slice.
    _back.End();
    _goOn.End();
    _multiplied.End();
}
void OpenLootboxSlice::ShowMultipliedStars(bool areShown) const {
    if (_multipliedRewardStars)
        _multipliedRewardStars->SetActive(areShown);
}

// Resets the speed along with the time, so a boost from SpeedUp lasts only until the next state.
void OpenLootboxSlice::Enter(ScreenState state) {
    _currentState = state;
    _stateTime = 0.0f;
    _speed = 1.0f;
}
void OpenLootboxSlice::SetLootBoxData(const std::string& lootboxId) {
    _lootboxData = Meta::GameDataManager::Instance().LootBoxes()->GetLootBoxData(lootboxId);
    _lootboxReward.reset();
    _currentAnimator = {};
    // Forgets a press begun before this box was set, so that letting go doesn't open it.
    _hasTouch = false;
    ShowMultipliedStars(false);
    PrepareForShowingReward();
    // The old model goes before the new one is copied under the same root.
    if (_lootboxInstance)
        Engine::Destroy(_lootboxInstance->Object());
    if (!_lootboxData) {
        UiLog().Error("No lootbox data found for id " + lootboxId);
        // Passes over the closed states, so no box is opened from the queue. UpdateSlice still
        // gets from here to Done, where a tap goes on.
        return Enter(ScreenState::OpenBox);
    }
    Enter(ScreenState::ClosedBox);
    if (const auto model = Visuals().GetLootBoxMenuModel(_lootboxData->VisualId))
        _lootboxInstance = Engine::Copy(*model, _lootboxRoot.Get()).Find<MenuLootboxController>();
    // Set either way, because the stars may still be on from the box before.
    if (_lootBoxStars)
        _lootBoxStars->SetActive(_lootboxInstance && _lootboxInstance->HasStars());
    _tapToContinueText->SetKey("ui.openLootbox.tapToOpen");
}

// The player

void OpenLootboxSlice::OnTapPointerDown() {
    // Noted in every state, as OnTapPointerUp ignores a release that had no press.
    _hasTouch = true;
    if (_currentState != ScreenState::ClosedBox)
        return;
    Enter(ScreenState::SqueezingBox);
    if (_lootboxInstance)
        _lootboxInstance->SqueezeBox();
    _onLootboxSqueeze.Raise();
}
void OpenLootboxSlice::OnTapPointerUp() {
    // Uses up the press, so one press gives one action at most.
    if (!std::exchange(_hasTouch, false))
        return;
    // The states that aren't named here ignore the release, among them ShowingAdditionalReward and
    // Exiting, so impatient taps can't end the flow twice.
    if (_currentState == ScreenState::ClosedBox || _currentState == ScreenState::SqueezingBox)
        OpenBox();
    else if (_currentState == ScreenState::OpeningBox && _stateTime >= _speedUpDelay)
        SpeedUp();
    else if (_currentState == ScreenState::Done && _stateTime >= _tapToContinueDelay)
        UnlockCharacter();
}
// A key does both halves in one call: on a closed box it squeezes and opens at once, and later it
// speeds up or goes on like a tap.
void OpenLootboxSlice::OnKey() {
    OnTapPointerDown();
    OnTapPointerUp();
}
void OpenLootboxSlice::OnPrizesButtonClicked() {
    if (!_lootboxData)
        return;
    auto state = std::make_shared<LootTableContentPopupStateInfo>();
    state->LootBoxData = _lootboxData;
    _lootBoxContentPopupView->NavigateToHere(std::move(state));
}

// One box

void OpenLootboxSlice::OpenBox() {
    // Comes before the request, because the callback may enter OpenBox itself, and a later Enter
    // would set that back to OpeningBox.
    Enter(ScreenState::OpeningBox);
    AppManagers::Rewards().OpenQueuedLootbox(
        Origin(), [this](const Meta::PendingLootboxItem& box, const std::vector<Reward>& rewards) {
            // Reports the box that the manager opened and not _lootboxData, which is the one that
            // was shown.
            _boxOpenedEvent->Raise({box.LootboxID, box.AnalyticsOrigin});
            HandleBoxOpened(rewards);
        });
}
void OpenLootboxSlice::HandleBoxOpened(const std::vector<Reward>& rewards) {
    if (_lootboxInstance)
        _lootboxInstance->OpenBox();
    Common::Raise(_playLootboxOpenAudioEvent);
    _onLootboxOpen.Raise();
    _tapToContinueText->SetKey("");
    if (_characterEventWidget)  // what was in the box is told in its place
        _characterEventWidget->Object().SetActive(false);
    if (rewards.empty())  // nothing else is shown, and the player goes on
        return Enter(ScreenState::OpenBox);
    // The first reward alone is kept; the model, the details and the token check in
    // UnlockCharacter all go by it.
    _lootboxReward = rewards.front();
    if (const Model model = CreateRewardModel(*_lootboxReward))
        _currentAnimator = model->Find<Engine::Animator>();
    OnRewardDisplayed();
}
void OpenLootboxSlice::SpeedUp() {
    // Without an animator the waiting time isn't shortened either.
    if (!_currentAnimator)
        return;
    // The same factor drives the animator and _stateTime, so the details keep step with the
    // animation. With the default values, a tap at 0.6 leaves 0.4 of the 1.0 second, which then
    // passes in 0.2.
    _speed = _animatorBoostSpeed;
    _currentAnimator->SetSpeed(_speed);
}

void OpenLootboxSlice::UpdateSlice() {
    RewardSlice::UpdateSlice();
    // A closed box waits for the player, however long that takes.
    if (_currentState == ScreenState::ClosedBox)
        return;
    if (_currentState == ScreenState::OpeningBox && _stateTime >= _rewardDetailsDisplayTime) {
        DisplayRewardDetails(*_lootboxReward);
        Enter(ScreenState::OpenBox);
    }
    // Not an else: Enter has just set the time to zero, so after the details this waits for its
    // own delay, unless that is zero.
    if (_currentState == ScreenState::OpenBox && _stateTime >= _tapToContinueTextDelay) {
        _tapToContinueText->SetKey("ui.openLootbox.tapToContinue");
        _onAllowTapToContinue.Raise();
        Enter(ScreenState::Done);
    }
    // Added after the checks, so a state entered in this frame begins with this frame's time.
    _stateTime += Engine::Time::Delta() * _speed;
}

// What follows

/// Enough tokens are a character.
void OpenLootboxSlice::UnlockCharacter() {
    // An empty box has no reward and counts as no currency.
    const auto currency = _lootboxReward ? _lootboxReward->GetCurrencyType() : Meta::CurrencyType::None;
    if (!Meta::Currency::IsTokenType(currency))
        return EndFlow();
    // Stops further taps while the answer is awaited, and tells UpdateContext that a return to
    // this slice has to end the flow.
    Enter(ScreenState::ShowingAdditionalReward);
    // The callback holds a Ref and tests it, since the slice may be gone by the time the answer
    // comes.
    AppManagers::Characters().TryUnlockTokenCharacter(
        currency, [self = Engine::Ref(this)](const Meta::CharacterOutfitIdentifier& outfit) {
            if (self)
                self->HandleCharacterUnlocked(outfit);
        });
}
void OpenLootboxSlice::HandleCharacterUnlocked(const Meta::CharacterOutfitIdentifier& outfit) {
    const Reward character{.Type = Meta::Data::RewardType::Character, .ID = outfit.ToString()};
    // The view to follow is passed on only after the last box; while another box waits, the player
    // has to come back here.
    const auto nextView = _stateInfo && !NextLootbox() ? _stateInfo->NextView : Engine::Ref<ViewConfig>();
    // A default outfit means that nothing was unlocked, and then no view is asked for. With no
    // view shown, none will close over this slice, so the flow ends here and not through
    // UpdateContext.
    if (outfit == Meta::CharacterOutfitIdentifier() ||
        !_rewardViewSystem->ShowRewardView(character, RewardPlacement::OpenLootbox, nextView, nullptr))
        EndFlow();
}
/// The character's view has closed over this one.
void OpenLootboxSlice::UpdateContext() {
    RewardSlice::UpdateContext();
    if (_currentState != ScreenState::ShowingAdditionalReward)
        return;
    // The Ref is a parameter and not a capture: parameters are copied into the coroutine's frame,
    // while captures would die with this temporary lambda at the first wait.
    Engine::Start(*this, [](Engine::Ref<OpenLootboxSlice> self) -> Engine::Routine {
        // EndFlow may close the screen, so it waits until navigation can take that.
        co_await Engine::Until([] { return UIManager::Instance()->NavigationManager().IsReadyForNavigation(); });
        self->EndFlow();
    }(Engine::Ref(this)));
}

Meta::RewardOrigin OpenLootboxSlice::Origin() const {
    // SetLootBoxData leaves _stateInfo alone, so later boxes come from the same queue as the
    // first.
    return _stateInfo ? _stateInfo->RewardData.RewardOrigin : Meta::RewardOrigin::Default;
}
std::optional<std::string> OpenLootboxSlice::NextLootbox() const {
    return _goThroughQueue ? AppManagers::Rewards().PeekNextLootBoxInQueue(Origin()) : std::nullopt;
}
void OpenLootboxSlice::EndFlow() {
    if (const auto next = NextLootbox()) {
        // The details of the last reward lie over this slice and must go before the next closed
        // box appears.
        CloseRewardDetails();
        SetLootBoxData(*next);
        _onShowNextLootbox.Raise();
    } else {
        // Entered before Close, so that taps during the closing do nothing.
        Enter(ScreenState::Exiting);
        Close();
    }
}

void Describe(Engine::TypeBuilder<OpenLootboxSlice>& type) {
    using Self = OpenLootboxSlice;
    // The three fields marked MayBeNone are those that the code above tests before use. Add such a
    // test before marking another.
    type.Base<RewardSlice>()
        .Field<&Self::_lootboxRoot>()
        .Field<&Self::_tapToContinueText>()
        .Field<&Self::_lootBoxStars>(Engine::MayBeNone())
        .Field<&Self::_multipliedRewardStars>(Engine::MayBeNone())
        .Field<&Self::_rewardDetailsDisplayTime>()
        .Field<&Self::_speedUpDelay>()
        .Field<&Self::_animatorBoostSpeed>()
        .Field<&Self::_tapToContinueTextDelay>()
        .Field<&Self::_tapToContinueDelay>()
        .Field<&Self::_rewardViewSystem>()
        .Field<&Self::_lootBoxContentPopupView>()
        .Field<&Self::_characterEventWidget>(Engine::MayBeNone())
        .Field<&Self::_onLootboxSqueeze>()
        .Field<&Self::_onLootboxOpen>()
        .Field<&Self::_onAllowTapToContinue>()
        .Field<&Self::_onShowNextLootbox>()
        .Field<&Self::_playLootboxOpenAudioEvent>()
        .Field<&Self::_androidBackButton>()
        .Field<&Self::_goOnEvent>()
        .Field<&Self::_boxOpenedEvent>()
        .Field<&Self::_onRewardMultiplied>()
        .Operation("OnTapPointerDown", &Self::OnTapPointerDown)
        .Operation("OnTapPointerUp", &Self::OnTapPointerUp)
        .Operation("OnKey", &Self::OnKey)
        .Operation("OnPrizesButtonClicked", &Self::OnPrizesButtonClicked);
}
static const Engine::Described<OpenLootboxSlice> openLootboxSlice;

}  // namespace QARVO::Dunrail

/*
 * Takes one reward through three states: Showing while its model plays, SpeedUp once the details
 * are out, and Shown when a tap may close the view. Delayed calls made by After and the player's
 * taps both drive it, and _rewardState keeps the details from coming twice. _isListening is a
 * second gate, shut at first and again on closing. PrepareShow has to run before SetData, or it
 * would undo the state that a city sets.
 */
#include "Screens/Rewards/GetSingleRewardSlice.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Routine.h"
#include "Engine/Types.h"
#include "Screens/Rewards/UIItemVisualsSystem.h"
#include "Screens/WorldMap/CityRevealWidget.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

// Waits, then calls the given method. The lambda captures nothing and takes everything as
// parameters, because a coroutine keeps copies of its parameters while captures would be gone with
// the lambda.
void GetSingleRewardSlice::After(float seconds, void (GetSingleRewardSlice::*what)()) {
    Engine::Start(*this,
                  [](Engine::Ref<GetSingleRewardSlice> self, float delay,
                     void (GetSingleRewardSlice::*then)()) -> Engine::Routine {
                      co_await Engine::Seconds(delay);
                      ((*self).*then)();
                  }(Engine::Ref(this), seconds, what));
}

void GetSingleRewardSlice::PrepareShow() {
    _rewardState = RewardState::Showing;
    _isListening = false;
    RewardSlice::PrepareShow();
    After(_clickDelay, &GetSingleRewardSlice::Listen);
    // The back button does the same as a tap, until PrepareHide ends the subscription.
    _back = _backHandlingEvent->Subscribe({this, &GetSingleRewardSlice::OnTapToContinue});
}
void GetSingleRewardSlice::PrepareHide() {
    RewardSlice::PrepareHide();
    _back.End();
}
/// Another view has closed over this one.
void GetSingleRewardSlice::UpdateContext() {
    RewardSlice::UpdateContext();
    // Once back in front, the slice hears taps at once unless it is closing.
    _isListening = !IsClosing();
}
void GetSingleRewardSlice::SetData(const std::shared_ptr<RewardSliceStateInfo>& state) {
    _reward = state->RewardData;
    PrepareForShowingReward();
    ShowEventCoins(_reward.GetCurrencyType() == Meta::CurrencyType::EventCoins);
    const bool isCity = _reward.Type == Meta::Data::RewardType::City;
    _cityRevealWidget->Object().SetActive(isCity);
    if (isCity)
        ShowCity();
    else
        ShowModel();
    OnRewardDisplayed();
}
void GetSingleRewardSlice::ShowModel() {
    const Model model = CreateRewardModel(_reward);
    // A reward without a model or animator has nothing to speed up, but its details still come in
    // time.
    _currentAnimator = model ? model->Find<Engine::Animator>() : Engine::Ref<Engine::Animator>();
    After(_rewardDetailsDisplayTime, &GetSingleRewardSlice::DisplayReward);
}
/// Its celebration tells the name, too, so no details come over it. Nobody has to see its end.
void GetSingleRewardSlice::ShowCity() {
    _playSingleRewardAudioEvent->Raise();
    // Skipping Showing makes taps do nothing until LetGo, so the celebration can't be cut short at
    // its start.
    _rewardState = RewardState::SpeedUp;
    _cityRevealWidget->Initialize(_reward.ID);
    _cityRevealWidget->DoCityUnlockRoutine({});
    After(_rewardDetailsDisplayTime, &GetSingleRewardSlice::LetGo);
}
void GetSingleRewardSlice::Listen() { _isListening = true; }

// With the default times, a tap after 0.6 s brings the details, and from about 0.9 s the next one
// closes the view. The call due at 1 s then finds the state changed and does nothing. Taps during
// SpeedUp are dropped, so a quick double tap doesn't skip the details.
void GetSingleRewardSlice::OnTapToContinue() {
    if (!_isListening || _rewardState == RewardState::SpeedUp)
        return;
    if (_rewardState == RewardState::Showing) {
        if (_currentAnimator)
            _currentAnimator->SetSpeed(_animatorBoostSpeed);
        return DisplayReward();
    }
    // Shut before closing, so that another tap can't close it a second time.
    _isListening = false;
    Close();
}
void GetSingleRewardSlice::DisplayReward() {
    if (_rewardState != RewardState::Showing)  // a tap has brought them already
        return;
    _rewardState = RewardState::SpeedUp;
    _playSingleRewardAudioEvent->Raise();
    DisplayRewardDetails(_reward);
    After(_dismissDelay, &GetSingleRewardSlice::LetGo);
}
void GetSingleRewardSlice::LetGo() { _rewardState = RewardState::Shown; }

void Describe(Engine::TypeBuilder<GetSingleRewardSlice>& type) {
    using Self = GetSingleRewardSlice;
    type.Base<RewardSlice>()
        .Field<&Self::_rewardDetailsDisplayTime>()
        .Field<&Self::_clickDelay>()
        .Field<&Self::_dismissDelay>()
        .Field<&Self::_animatorBoostSpeed>()
        .Field<&Self::_cityRevealWidget>()
        .Field<&Self::_backHandlingEvent>()
        .Field<&Self::_playSingleRewardAudioEvent>()
        .Operation("OnTapToContinue", &Self::OnTapToContinue);
}
static const Engine::Described<GetSingleRewardSlice> getSingleRewardSlice;

}  // namespace QARVO::Dunrail

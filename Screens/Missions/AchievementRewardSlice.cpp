/*
 * Runs the opening of a reward bag as a small state machine. A press squeezes the closed bag and
 * its release opens it; from then on the clock in UpdateSlice leads through OpeningBag and OpenBag
 * to Done, where one more tap collects the achievement and closes the screen. The bag's animation
 * calls OpenAnimationEnded, which fills in the texts and may reach OpenBag before the clock does.
 * SetData must have stored the reward by then.
 */
#include "Screens/Missions/AchievementRewardSlice.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Routine.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/LootTables.h"
#include "Meta/Goals/Achievement.h"
#include "Meta/Goals/AchievementsManager.h"

#include <cmath>

namespace QARVO::Dunrail {

void AchievementRewardSlice::PrepareShow() {
    BaseRewardSlice::PrepareShow();
    _back = _backHandlingEvent->Subscribe({this, &AchievementRewardSlice::OnTapPointerUp});
    // Stays hidden until OpenAnimationEnded has filled the labels, so that no old texts are seen.
    _rewardTextGrouping->SetActive(false);
    if (const auto state = NavigationContext()->TryGet<AchievementRewardStateInfo>())
        _achievement = state->Achievement;
    _tapToContinueText->SetKey(TapToOpenKey);
    Enter(ScreenState::ClosedBag);
}
void AchievementRewardSlice::PrepareHide() {
    BaseRewardSlice::PrepareHide();
    // Otherwise the back key would still act on this screen while it is hidden.
    _back.End();
}
// Restarts the clock, since the delays are measured from the start of a state. Code that sets
// _currentState directly lets the time run on.
void AchievementRewardSlice::Enter(ScreenState state) {
    _currentState = state;
    _stateTime = 0.0f;
    _speed = 1.0f;
}

// The player

void AchievementRewardSlice::OnTapPointerDown() {
    // Noted in every state, not just for the closed bag, because the releases that speed up the
    // opening or close the screen need a press, too.
    _hasTouch = true;
    if (_currentState != ScreenState::ClosedBag)
        return;
    Enter(ScreenState::SqueezingBag);
    _bagAnimator->SetTrigger(SqueezeTrigger);
    _onLootboxSqueeze.Raise();
}
void AchievementRewardSlice::OnTapPointerUp() {
    // Uses up the press, so a second release without a new press does nothing.
    if (!std::exchange(_hasTouch, false))
        return;
    if (_currentState == ScreenState::ClosedBag || _currentState == ScreenState::SqueezingBag) {
        OpenBag();
    } else if (_currentState == ScreenState::OpeningBag) {
        // Taps in the first moments are ignored, so that a hurried double tap doesn't speed up the
        // opening it has just begun.
        if (_stateTime >= _speedUpDelay)
            SpeedUp();
    } else if (_currentState == ScreenState::Done && _stateTime >= _tapToContinueDelay) {
        // The achievement is collected here, before the screen closes. Without one the tap merely
        // closes.
        if (_achievement)
            Meta::AppManagers::Achievements().CollectAchievement(*_achievement);
        ExitView();
    }
}
// A whole tap in one call: on a closed bag it squeezes and opens at once.
void AchievementRewardSlice::OnKey() {
    OnTapPointerDown();
    OnTapPointerUp();
}
void AchievementRewardSlice::ExitView() {
    // No branch of OnTapPointerUp takes this state, so further taps while the screen closes don't
    // collect again.
    _currentState = ScreenState::Exiting;
    CloseView();
}

// The bag

void AchievementRewardSlice::OpenBag() {
    constexpr float untilItIsTorn = 0.85f;  // seconds
    Enter(ScreenState::OpeningBag);
    _bagAnimator->SetTrigger(OpenTrigger);
    Common::Raise(_playBagOpenAudioEvent);
    _onLootboxOpen.Raise();
    // The reference is a parameter and not a capture: a coroutine copies its parameters into its
    // own frame, while captures would end with the temporary lambda before the wait is over.
    Engine::Start(*this, [](Engine::Ref<AchievementRewardSlice> self) -> Engine::Routine {
        co_await Engine::Seconds(untilItIsTorn);
        self->ShowReward();
    }(Engine::Ref(this)));
}
void AchievementRewardSlice::ShowReward() {
    // Set without Enter, so the time since the tap goes on counting. With the default of 1 second
    // for _rewardDetailsDisplayTime, about 0.15 seconds are left from here.
    _currentState = ScreenState::OpeningBag;
    _shineFxAnimator->SetTrigger(ShineFxShowTrigger);
    if (const auto can = CanOfTier())
        can->SetActive(true);
}
Engine::Ref<Engine::SceneObject> AchievementRewardSlice::CanOfTier() const {
    // Without an achievement the first can is used. A tier past the end of the list gives none:
    // with 4 cans, tier 4 shows nothing. The tier mustn't be negative.
    const int tier = _achievement ? _achievement->CurrentTier : 0;
    return tier < std::ssize(_canObjects) ? _canObjects[tier] : Engine::Ref<Engine::SceneObject>();
}
void AchievementRewardSlice::SpeedUp() {
    // The animators get their boost once, however often the player taps.
    if (std::exchange(_speedUp, true))
        return;
    _rootAnimator->SetSpeed(_animatorBoostSpeed);
    _bagAnimator->SetSpeed(_animatorBoostSpeed);
    const auto can = CanOfTier();
    // There may be no can for this tier, or one without an animator.
    if (const auto animator = can ? can->Find<Engine::Animator>() : Engine::Ref<Engine::Animator>())
        animator->SetSpeed(_animatorBoostSpeed);
}
void AchievementRewardSlice::UpdateSlice() {
    BaseRewardSlice::UpdateSlice();
    // The clock stands still here, as the closed bag waits for the player for as long as he likes.
    if (_currentState == ScreenState::ClosedBag)
        return;
    // With the default times the bag counts as open after 1 second, the text changes 0.3 seconds
    // later, and a tap closes after another 0.3, about 1.6 seconds in all. If the animation ends
    // at 0.9 seconds, OpenBag begins with that time on the clock and passes to Done at the next
    // update.
    if (_currentState == ScreenState::OpeningBag && _stateTime >= _rewardDetailsDisplayTime)
        Enter(ScreenState::OpenBag);
    if (_currentState == ScreenState::OpenBag && _stateTime >= _tapToContinueTextDelay) {
        _tapToContinueText->SetKey(TapToContinueKey);
        _onAllowTapToContinue.Raise();
        _currentState = ScreenState::Done;
        // Starts _tapToContinueDelay, so that a tap meant for the animation doesn't close the
        // screen.
        _stateTime = 0.0f;
    }
    _stateTime += Engine::Time::Delta() * _speed;
}
void AchievementRewardSlice::OpenAnimationEnded() {
    static constexpr const char* tiers[] = {"bronze", "silver", "gold", "diamond"};
    _currentState = ScreenState::OpenBag;
    _tapToContinueText->SetKey(TapToContinueKey);
    if (_achievement) {
        const int tier = _achievement->CurrentTier;
        _achievementNameText->SetText(LocalizationHelper::GetAchievementTitle(_achievement->Type()));
        // Tiers count from 0, so 2 is gold. One past the table falls back to bronze, which keeps
        // the index in range.
        _rewardTierText->SetText(LocalizationHelper::GetAchievementTierName(tiers[tier < 4 ? tier : 0]));
    }
    // A box is no currency: it has a name of its own.
    const Meta::Data::LootBoxData* const box =
        _receivedReward.Type == Meta::Data::RewardType::LootBox
            ? Meta::GameDataManager::Instance().LootBoxes()->GetLootBoxData(_receivedReward.ID)
            : nullptr;
    // For any reward but a box the pointer is null, and the currency's name is taken. An amount of
    // 50 with the name Coins reads "+50 Coins".
    const std::string what =
        box ? LocalizationHelper::GetString(box->Name)
            : LocalizationHelper::GetCurrencyName(_receivedReward.GetCurrencyType(), _receivedReward.Value);
    _rewardAmountText->SetText(Engine::Format("+{0} {1}", _receivedReward.Value, what));
    _rewardTextGrouping->SetActive(true);
}

// The animation can only reach a component on its own model, so this one hands the call up to the
// screen among its parents. Without such a screen nothing happens.
void AchievementBag::OpenAnimationEnded() {
    if (const auto screen = Object().Find<AchievementRewardSlice>(Engine::Scope::Parents))
        screen->OpenAnimationEnded();
}

// The resting place is read once. OnUpdate adds the wave to it and not to the current position,
// which would let the key drift away.
void AchievementRewardKeyAnimation::OnCreated() { _initialTransform = GetTransform().LocalPosition(); }
void AchievementRewardKeyAnimation::OnUpdate() {
    // The sine keeps the height between -_yBounceAmp and +_yBounceAmp. Different offsets let
    // several keys bob out of step.
    const double wave = std::sin((Engine::Time::Now() + _timeOffset) * _yBounceSpeed);
    const float height = static_cast<float>(wave) * _yBounceAmp;
    GetTransform().SetLocalPosition(_initialTransform + Engine::Up * height);
    // The turn, unlike the height, adds up from frame to frame. Scaled by the frame time it keeps
    // its pace at any frame rate: 90 degrees a second are 1.5 in a frame of 1/60 second.
    GetTransform().SetLocalRotation(GetTransform().LocalRotation() *
                                    Engine::Quat::FromEuler({0.0f, Engine::Time::Delta() * _yRotateSpeed, 0.0f}));
}

void Describe(Engine::TypeBuilder<AchievementRewardSlice>& type) {
    using Engine::MayBeNone;
    using Self = AchievementRewardSlice;
    // Operations are bound by these strings, so a renamed method should keep its old one. Just the
    // audio event may be left empty; others, such as _backHandlingEvent, are used directly and
    // must be set.
    type.Base<BaseRewardSlice>()
        .Field<&Self::_rootAnimator>()
        .Field<&Self::_bagAnimator>()
        .Field<&Self::_shineFxAnimator>()
        .Field<&Self::_rewardTextGrouping>()
        .Field<&Self::_tapToContinueText>()
        .Field<&Self::_achievementNameText>()
        .Field<&Self::_rewardTierText>()
        .Field<&Self::_rewardAmountText>()
        .Field<&Self::_rewardDetailsDisplayTime>()
        .Field<&Self::_speedUpDelay>()
        .Field<&Self::_animatorBoostSpeed>()
        .Field<&Self::_tapToContinueTextDelay>()
        .Field<&Self::_tapToContinueDelay>()
        .Field<&Self::_onLootboxSqueeze>()
        .Field<&Self::_onLootboxOpen>()
        .Field<&Self::_onAllowTapToContinue>()
        .Field<&Self::_canObjects>()
        .Field<&Self::_backHandlingEvent>()
        .Field<&Self::_playBagOpenAudioEvent>(MayBeNone())
        .Operation("OnTapPointerDown", &Self::OnTapPointerDown)
        .Operation("OnTapPointerUp", &Self::OnTapPointerUp)
        .Operation("OnKey", &Self::OnKey)
        .Operation("OpenAnimationEnded", &Self::OpenAnimationEnded)
        .Operation("ExitView", &Self::ExitView);
}
// Needs no private members, so it can be static. The other two are declared as friends in their
// classes, which gives them external linkage.
static void Describe(Engine::TypeBuilder<AchievementBag>& type) {
    type.Base<Engine::Component>().Operation("OpenAnimationEnded", &AchievementBag::OpenAnimationEnded);
}
void Describe(Engine::TypeBuilder<AchievementRewardKeyAnimation>& type) {
    using Self = AchievementRewardKeyAnimation;
    type.Base<Engine::Component>()
        .Field<&Self::_yRotateSpeed>()
        .Field<&Self::_yBounceAmp>()
        .Field<&Self::_yBounceSpeed>()
        .Field<&Self::_timeOffset>();
}
static const Engine::Described<AchievementRewardSlice> achievementRewardSlice;
static const Engine::Described<AchievementBag> achievementBag;
static const Engine::Described<AchievementRewardKeyAnimation> achievementRewardKeyAnimation;

}  // namespace QARVO::Dunrail

/*
 * Runs the offers that give a reward for a watched video. The shared base listens to the ad
 * button, takes a placement, works out the reward and, on success, shows it and raises
 * OnAdWatchedSuccess; the controls built on it replace the steps that choose, draw or hand out the
 * reward. Initialize has to come first, since success pays out the reward stored while the visuals
 * were updated. The free coins and daily controls book the reward with the ad placements before
 * the base step, while the multiplier and coin doubling controls skip that step and only tell
 * their listeners.
 */
#include "Screens/Ads/AdWatchingControls.h"

#include "Ads/AdPlacementsManager.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/AppNetwork.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Logging/AppLegacyLoggers.h"
#include "GameData/Records/AdPlacements.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Ads/AdsButtonWidget.h"
#include "Screens/Rewards/RewardItemWidget.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "UI/Navigation/Slice.h"

namespace QARVO::Dunrail {

using Meta::AdPlacementOptionsId;
using Meta::AppManagers;
using Meta::Data::RewardItemData;
using Placement = Meta::Data::AdPlacementData;

static const Core::Logging::Log& AdsLog() { return AppLegacyLoggers::Instance().Ads; }

// What all offers have in common

void RewardedAdWatchingControl::OnEnabled() {
    // Keeps each subscription in one list, so that OnDisabled can drop them together.
    const auto listen = [this](auto& event, auto reaction) {
        _subscriptions.push_back(event.Subscribe({this, reaction}));
    };
    // A change of network runs the whole setup again with the same placement, because the cap is
    // looked at only while online. Before the first placement there is nothing to redo.
    listen(AppCore::Network().AvailabilityChanged, [this](bool) {
        if (_adPlacementData)
            Initialize(_adPlacementData);
    });
    listen(_watchAdButton->OnStateChanged, [this](AdVisualState state) { OnAdButtonStateChanged(state); });
    listen(_watchAdButton->OnWatchedAdSuccess, [this] { WatchAdButton_OnWatchedAdSuccess(); });
    listen(_watchAdButton->OnWatchedAdFailure, [this] { OnAdWatchedFailed.Raise(); });
    listen(_watchAdButton->OnAdRequestFailure, [this] { OnAdRequestFailed.Raise(); });
    listen(_watchAdButton->OnAdAvailable, [this] { SetButtonActive(true); });
    OnInnerEnabled();
}
void RewardedAdWatchingControl::OnDisabled() {
    _subscriptions.clear();
    OnInnerDisable();
}

// A null placement is stored too, which keeps later network changes from trying again with an
// older one.
void RewardedAdWatchingControl::Initialize(Placement* placement) {
    _adPlacementData = placement;
    if (!placement) {
        SetVisualsActive(false);
        AdsLog().Error("AdPlacementData null. This shouldn't happen, please, check game data!");
        return;
    }
    _watchAdButton->Initialize(placement, _adRequestType);
    UpdateVisuals();
    // Setup only ever hides the visuals. Once a cap has hidden them, a caller has to show them
    // again before the next setup, as PrepareDailyVideo does. Offline the cap is not asked for,
    // and the visuals stay as they are.
    if (AppCore::IsNetworkAvailable() && AppManagers::AdPlacements().IsAdPlacementCapped(placement))
        SetVisualsActive(false);
}

// Needs a placement, as it is dereferenced without a check; Initialize returns before this point
// when there is none.
std::optional<RewardItemData> RewardedAdWatchingControl::GetNextVideoReward() {
    return AppManagers::AdPlacements().GetNextVideoReward(*_adPlacementData);
}
// An empty result replaces the stored reward, so a later success cannot pay out an old one. The
// reward widget then keeps what it last showed.
void RewardedAdWatchingControl::UpdateVisuals() {
    _reward = GetNextVideoReward();
    if (_reward && _rewardVisuals)
        _rewardVisuals->SetData(*_reward);
}
// Without a stored reward neither the view nor the success event follows, so listeners can count
// on a real reward.
void RewardedAdWatchingControl::WatchAdButton_OnWatchedAdSuccess() {
    if (!_reward) {
        AdsLog().Error("Something wrong happened while retrieving Ad reward");
        return;
    }
    // Set before the view gets the reward, so that view and listeners both see where it came from.
    _reward->RewardOrigin = Meta::RewardOrigin::RewardedVideo;
    // Queued: its owner hears of it while his screen still stands.
    _rewardViewSystem->ShowView(*_reward, _rewardViewSystem->GetRewardView(*_reward, RewardPlacement::Default), {},
                                nullptr, true);
    OnAdWatchedSuccess.Raise(*_reward);
}

bool RewardedAdWatchingControl::IsWatching() const { return _watchAdButton->IsWatching(); }
bool RewardedAdWatchingControl::VisualsActive() const { return _visualsRoot->IsActive(); }
void RewardedAdWatchingControl::SetVisualsActive(bool areActive) { _visualsRoot->SetActive(areActive); }
// The reward widget is optional in content, so this does nothing where it was left out.
void RewardedAdWatchingControl::SetRewardVisualsActive(bool areActive) {
    if (_rewardVisuals)
        _rewardVisuals->Object().SetActive(areActive);
}
void RewardedAdWatchingControl::SetButtonActive(bool isActive) { _watchAdButton->Object().SetActive(isActive); }

// Free coins

AdPlacementOptionsId FreeCoinsAdWatchingControl::GetAdPlacementOptionsId() const {
    return AdPlacementOptionsId::FreeCoinsID;
}
// Booked before the base step, so the reward is already added when the view opens and listeners
// are told. The shop update goes out even when there was no reward.
void FreeCoinsAdWatchingControl::WatchAdButton_OnWatchedAdSuccess() {
    if (Reward())
        AppManagers::AdPlacements().AddRewardFromAd(*Reward());
    RewardedAdWatchingControl::WatchAdButton_OnWatchedAdSuccess();
    AppManagers::FreeStuff().FreeStuffUpdated.Raise();  // the day's last one takes its card off the shop
}

// The day's video

/// The sequence goes on also where nothing was on offer.
static void GrantDailyVideo(const std::optional<RewardItemData>& reward) {
    AppManagers::AdPlacements().HandleDailyVideoWatchedSuccessfully(reward);
}

AdPlacementOptionsId DailyVideoAdWatchingControl::GetAdPlacementOptionsId() const {
    return AdPlacementOptionsId::DailyVideoID;
}
// Leaves out the base version, so the common reward widget is not filled here. Index 0, 1 or 2
// shows exactly one of the three groups; any other index hides them all.
void DailyVideoAdWatchingControl::UpdateVisuals() {
    SetReward(GetNextVideoReward());
    const int index = AppManagers::AdPlacements().GetNextDailyVideoIndex();
    _highValueRewardVisuals->SetActive(index == 0);
    _secondRewardVisuals->SetActive(index == 1);
    _thirdPlusVisualsRoot->SetActive(index == 2);
    if (index == 2)
        ShowLaterReward();
}
// Switches all pictures off first, since an earlier call may have left another one on.
void DailyVideoAdWatchingControl::ShowLaterReward() {
    for (const auto& visuals : _thirdPlusRewardVisuals)
        visuals->SetActive(false);
    if (!Reward()) {
        Engine::LogWarning(" The reward obtained out the lootboox is null");
        return;
    }
    // The order has to match that of the pictures set in content: "Coins" stands at position 2 and
    // so lights the third picture.
    constexpr std::string_view known[] = {"super_mystery_box", "Keys", "Coins", "mystery_box", "mini_mystery_box"};
    auto found = std::ranges::find(known, Reward()->ID);
    if (found == std::end(known)) {
        Engine::LogWarning(" The reward Id (" + Reward()->ID + ") obtained out the lootboox is not valid!");
        // An unknown ID borrows the first picture. Only the display changes; the reward itself
        // keeps its ID.
        found = std::begin(known);
    }
    // Content may hold fewer pictures than there are names: with three of them, "mystery_box" at
    // position 3 shows none.
    if (const auto which = static_cast<std::size_t>(found - std::begin(known)); which < _thirdPlusRewardVisuals.size())
        _thirdPlusRewardVisuals[which]->SetActive(true);
}
// The grant comes first because the base step returns early without a reward, and the daily
// sequence has to move on even then.
void DailyVideoAdWatchingControl::WatchAdButton_OnWatchedAdSuccess() {
    GrantDailyVideo(Reward());
    RewardedAdWatchingControl::WatchAdButton_OnWatchedAdSuccess();
}

// The animation follows the setup because it depends on whether the button, with its new
// placement, is ready to play.
void MainMenuAdWatchingControl::Initialize(Placement* placement) {
    DailyVideoAdWatchingControl::Initialize(placement);
    PlayReadyAnimation();
}
/// The film comes later than its button, and may go again.
void MainMenuAdWatchingControl::OnAdButtonStateChanged(AdVisualState /*state*/) { PlayReadyAnimation(); }
// Stays silent until the welcome has been seen; PlayShowUpAnimation is what marks it.
void MainMenuAdWatchingControl::PlayReadyAnimation() {
    if (Meta::ProfileManager::Current()->UISeen.HasSeenFirstTimeWelcome)
        Play(ReadyAnimation);
}
// The caller's animation is only a wish: while no video is ready, the rest animation plays
// instead, also for the show-up.
void MainMenuAdWatchingControl::Play(const char* animation) {
    if (_buttonAnimation)
        _buttonAnimation->Play(WatchAdButton()->IsReadyToPlay() ? animation : RestAnimation);
}
void MainMenuAdWatchingControl::PrepareDailyVideo() {
    SetVisualsActive(true);  // the day before may have had its last one
    // Keeps a placement from an earlier setup and looks one up by its ID only the first time.
    Initialize(AdPlacementData() ? AdPlacementData()
                                 : AppManagers::AdPlacements().GetAdPlacement(GetAdPlacementOptionsId()));
    // A finished watch only sets the flag, while a cancelled one also prepares the offer again.
    _watched = OnAdWatchedSuccess.Subscribe({this, [](const RewardItem&) { SetBackFromAdWatch(true); }});
    _cancelled = OnAdWatchedFailed.Subscribe({this, &MainMenuAdWatchingControl::HandleAdWatchCancelled});
}
void MainMenuAdWatchingControl::DismissDailyVideo() {
    _watched.End();
    _cancelled.End();
}
// Ends the old subscriptions before making new ones, so that one watch is not handled twice.
void MainMenuAdWatchingControl::RefreshDailyVideo() {
    DismissDailyVideo();
    PrepareDailyVideo();
}
void MainMenuAdWatchingControl::HandleAdWatchCancelled() {
    SetBackFromAdWatch(true);
    RefreshDailyVideo();
}
// Kept in the preferences as 1 or 0 and saved at once, so the flag does not depend on a later
// save.
void MainMenuAdWatchingControl::SetBackFromAdWatch(bool isBack) {
    Engine::Preferences::SetInt(BackFromAdWatchKey, isBack ? 1 : 0);
    Engine::Preferences::Save();
}
/// The first time is a welcome of its own; from the next one on the button shows up.
void MainMenuAdWatchingControl::PlayShowUpAnimation() {
    Meta::UISeenModel& seen = Meta::ProfileManager::Current()->UISeen;
    if (seen.HasSeenFirstTimeWelcome)
        Play(ShowUpAnimation);
    else
        seen.MarkFirstTimeWelcome();
}

// Shares its placement with the daily video control, and its success goes through the same grant,
// so both move one sequence on.
AdPlacementOptionsId DailyKeysAdWatchingControl::GetAdPlacementOptionsId() const {
    return AdPlacementOptionsId::DailyVideoID;
}
// The base version runs first because it stores the reward whose value is written here. Without a
// reward the old text stays.
void DailyKeysAdWatchingControl::UpdateVisuals() {
    RewardedAdWatchingControl::UpdateVisuals();
    if (Reward())
        SubHeadlineText->SetText(LocalizationHelper::GetKeysValue(Reward()->Value));
}
void DailyKeysAdWatchingControl::WatchAdButton_OnWatchedAdSuccess() {
    GrantDailyVideo(Reward());
    RewardedAdWatchingControl::WatchAdButton_OnWatchedAdSuccess();
}

// More of a reward

AdPlacementOptionsId RewardMultiplierAdWatchingControl::GetAdPlacementOptionsId() const {
    return AdPlacementOptionsId::RewardDoublerID;
}
// The reward comes from the screen's navigation context and not from the ad placements. No
// context, or one without reward details, means there is nothing to multiply.
std::optional<RewardItemData> RewardMultiplierAdWatchingControl::GetNextVideoReward() {
    const auto& context = _parentSlice->NavigationContext();
    const auto state = context ? context->TryGet<RewardDetailsStateInfo>() : nullptr;
    return state ? std::optional(state->Reward) : std::nullopt;
}
// With multiplier 2 the double group shows a fixed text. With multiplier 3 and a value of 50 the
// other group shows the total, 150, and the bonus text gets the 3. Any multiplier but 2 takes that
// second way, and without a reward both groups are off.
void RewardMultiplierAdWatchingControl::UpdateVisuals() {
    RewardedAdWatchingControl::UpdateVisuals();
    const int multiplier = Reward() ? Reward()->Multiplier : 0;
    const bool isDouble = multiplier == 2;
    _doubleMultiplierRoot->SetActive(isDouble);
    _highMultiplierRoot->SetActive(Reward() && !isDouble);
    if (!Reward())
        return;
    const auto& texts = AppManagers::Localization();
    if (isDouble)
        _doubleMultiplierText->SetText(texts.GetString(DoubleUpTextKey));
    else
        _highMultiplierText->SetText(texts.FormatString(
            HighMultiplierTextKey, LocalizationHelper::ToFormattedNumber(multiplier * Reward()->Value)));
    _bonusAmountText->SetText(texts.FormatString(MultiplierTextKey, multiplier));
}
// Hides the offer once it was used. Listeners get the reward with its value unmultiplied and the
// multiplier beside it, and no reward view opens from here.
void RewardMultiplierAdWatchingControl::WatchAdButton_OnWatchedAdSuccess() {
    SetVisualsActive(false);
    if (Reward())
        OnAdWatchedSuccess.Raise(*Reward());
}

// Coins after a run

AdPlacementOptionsId DoubleCoinsAdWatchingControl::GetAdPlacementOptionsId() const {
    return AdPlacementOptionsId::CoinKingID;
}
void DoubleCoinsAdWatchingControl::Initialize(Placement* placement) {
    SetReward(GetNextVideoReward());
    // Put back before the base setup, so that the first visible state reported from then on is
    // drawn even if it equals the one before.
    _lastVisualState = AdVisualState::Hidden;
    _freeCoinsGroup->SetActive(true);
    _doubleCoinsGroup->SetActive(false);
    RewardedAdWatchingControl::Initialize(placement);
}
std::optional<RewardItemData> DoubleCoinsAdWatchingControl::GetNextVideoReward() {
    const int pickedUp = AppManagers::CoreRunner().RunSessionData().CoinsPickedUp();
    // Holds the offer between the two limits from content: with 100 and 500, picking up 30 coins
    // offers 100, 300 offers 300 and 900 offers 500. Should the limits cross, the lower one wins,
    // as it is applied last.
    return RewardItemData{
        .Type = Meta::Data::RewardType::Currency,
        .ID = "Coins",
        .Value = std::max(_minDoubleCoinsValueOffered, std::min(pickedUp, _maxDoubleCoinsValueOffered)),
        .Multiplier = 1};
}
// Reads the value without a check, which holds because this control's GetNextVideoReward always
// returns a reward.
void DoubleCoinsAdWatchingControl::UpdateVisuals() {
    SetReward(GetNextVideoReward());
    _numberOfCoinsButtonText->SetText("+" + std::to_string(Reward()->Value));
}
void DoubleCoinsAdWatchingControl::OnAdButtonStateChanged(AdVisualState state) {
    // The new state is stored even when nothing is drawn. A repeated Active is ignored, but
    // Active, Hidden, Active draws again and replays the animation. Hidden itself leaves the three
    // groups as they were.
    if (std::exchange(_lastVisualState, state) == state || state == AdVisualState::Hidden)
        return;
    _activeVisuals->SetActive(state == AdVisualState::Active);
    _loadingVisuals->SetActive(state == AdVisualState::Inactive);
    _failureVisuals->SetActive(state == AdVisualState::Failure);
    if (state == AdVisualState::Active && _animation)
        _animation->Play();
}
// Neither books the coins nor opens a reward view; both are left to whoever listens.
void DoubleCoinsAdWatchingControl::WatchAdButton_OnWatchedAdSuccess() {
    if (Reward())
        OnAdWatchedSuccess.Raise(*Reward());
}

// Parts that content may leave out are marked here, and the code above checks them before use. A
// part that becomes optional needs such a check as well.
void Describe(Engine::TypeBuilder<RewardedAdWatchingControl>& type) {
    using Self = RewardedAdWatchingControl;
    type.Base<Engine::Component>()
        .Field<&Self::_adRequestType>()
        .Field<&Self::_rewardViewSystem>()
        .Field<&Self::_watchAdButton>()
        .Field<&Self::_rewardVisuals>(Engine::MayBeNone())
        .Field<&Self::_visualsRoot>();
}
static void Describe(Engine::TypeBuilder<FreeCoinsAdWatchingControl>& type) { type.Base<RewardedAdWatchingControl>(); }
void Describe(Engine::TypeBuilder<DailyVideoAdWatchingControl>& type) {
    using Self = DailyVideoAdWatchingControl;
    type.Base<RewardedAdWatchingControl>()
        .Field<&Self::_highValueRewardVisuals>()
        .Field<&Self::_secondRewardVisuals>()
        .Field<&Self::_thirdPlusVisualsRoot>()
        .Field<&Self::_thirdPlusRewardVisuals>();
}
// Also registers PlayReadyAnimation under its name, so renaming the method alone does not change
// the name it is found by.
void Describe(Engine::TypeBuilder<MainMenuAdWatchingControl>& type) {
    type.Base<DailyVideoAdWatchingControl>()
        .Field<&MainMenuAdWatchingControl::_buttonAnimation>(Engine::MayBeNone())
        .Operation("PlayReadyAnimation", &MainMenuAdWatchingControl::PlayReadyAnimation);
}
void Describe(Engine::TypeBuilder<DailyKeysAdWatchingControl>& type) {
    type.Base<RewardedAdWatchingControl>().Field<&DailyKeysAdWatchingControl::SubHeadlineText>();
}
void Describe(Engine::TypeBuilder<RewardMultiplierAdWatchingControl>& type) {
    using Self = RewardMultiplierAdWatchingControl;
    type.Base<RewardedAdWatchingControl>()
        .Field<&Self::_parentSlice>()
        .Field<&Self::_doubleMultiplierRoot>()
        .Field<&Self::_highMultiplierRoot>()
        .Field<&Self::_doubleMultiplierText>()
        .Field<&Self::_highMultiplierText>()
        .Field<&Self::_bonusAmountText>();
}
void Describe(Engine::TypeBuilder<DoubleCoinsAdWatchingControl>& type) {
    using Self = DoubleCoinsAdWatchingControl;
    type.Base<RewardedAdWatchingControl>()
        .Field<&Self::_minDoubleCoinsValueOffered>()
        .Field<&Self::_maxDoubleCoinsValueOffered>()
        .Field<&Self::_activeVisuals>()
        .Field<&Self::_loadingVisuals>()
        .Field<&Self::_failureVisuals>()
        .Field<&Self::_freeCoinsGroup>()
        .Field<&Self::_numberOfCoinsButtonText>()
        .Field<&Self::_doubleCoinsGroup>()
        .Field<&Self::_animation>(Engine::MayBeNone());
}
// Objects in one source file are constructed from top to bottom, so a base is described before the
// controls that name it.
static const Engine::Described<RewardedAdWatchingControl> rewardedAdWatchingControl;
static const Engine::Described<FreeCoinsAdWatchingControl> freeCoinsAdWatchingControl;
static const Engine::Described<DailyVideoAdWatchingControl> dailyVideoAdWatchingControl;
static const Engine::Described<MainMenuAdWatchingControl> mainMenuAdWatchingControl;
static const Engine::Described<DailyKeysAdWatchingControl> dailyKeysAdWatchingControl;
static const Engine::Described<RewardMultiplierAdWatchingControl> rewardMultiplierAdWatchingControl;
static const Engine::Described<DoubleCoinsAdWatchingControl> doubleCoinsAdWatchingControl;

}  // namespace QARVO::Dunrail

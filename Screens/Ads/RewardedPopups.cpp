/*
 * Runs the pop-ups that offer a reward for an ad, from opening to payment. PrepareShow takes the
 * state info from the navigation context and calls the virtual InitializeRewardedPopup, where each
 * kind works out its reward and fills its widgets. The ad button's events, the player's own
 * buttons or a countdown then lead to a handler, which logs the outcome before it closes. Closing
 * goes through the virtual ClosePopup, which marks the pop-up as shown, drops the ad subscriptions
 * and navigates back; the wallet is credited after that.
 */
#include "Screens/Ads/RewardedPopups.h"

#include "Ads/AdPlacementsManager.h"
#include "Analytics/AnalyticsManager.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/LootTables.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/LiveOps/RewardedPopupsManager.h"
#include "Screens/Ads/AdsButtonWidget.h"
#include "Screens/Ads/RewardedPopupsHelper.h"
#include "Screens/Rewards/RewardItemWidget.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Screens/Rewards/UIItemVisualsSystem.h"
#include "UI/Log.h"
#include "UI/Navigation/UIManager.h"

#include <cstdlib>

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::GameDataManager;
using Meta::RewardOrigin;

// The cast isn't checked at run time: the record behind the state info has to be a T, which
// depends on the view opened for its ID. StateInfo() must be set as well.
template <class T>
const T& RewardedPopupSlice<T>::RewardedPopupData() const {
    return static_cast<const T&>(*StateInfo()->RewardedPopupData);
}

// What all have in common

void BaseRewardedPopupSlice::PrepareShow() {
    Slice::PrepareShow();
    // A null is stored too, so a slice shown again without info doesn't go on with the state of
    // its last showing.
    _stateInfo = NavigationContext() ? NavigationContext()->TryGet<RewardedPopupStateInfo>() : nullptr;
    if (!_stateInfo)
        return UiLog().Warning(
            "[RewardedPopupSlice] Opened popup slice without providing state info. Please use the "
            "RewardedPopupsHelper.");
    InitializeRewardedPopup();
}
void BaseRewardedPopupSlice::UpdateSlice() {
    Slice::UpdateSlice();
    // PrepareShow only warns when the info is missing. The slice leaves from here instead, asking
    // at each update until going back is possible.
    if (!_stateInfo && CanGoBack())
        UIManager::Instance()->NavigationManager().GoBack();
}
// Overrides call this first and may read the pop-up's data unchecked, as PrepareShow gets here
// only with state info. Without an ad button they still do the rest of their set-up.
void BaseRewardedPopupSlice::InitializeRewardedPopup() {
    if (!_adsButtonWidget)
        return;
    // Subscribing comes before the button's Initialize, so an event raised during that call would
    // already find its handler.
    const auto listen = [this](auto& event, auto reaction) { _adEvents.push_back(event.Subscribe({this, reaction})); };
    listen(_adsButtonWidget->OnWatchedAdSuccess, [this] { HandleOnWatchedAdSuccess(); });
    listen(_adsButtonWidget->OnWatchedAdFailure, [this] { HandleOnWatchedAdFailure(); });
    listen(_adsButtonWidget->OnAdRequestFailure, [this] { HandleOnWatchedAdFailure(); });
    _adsButtonWidget->Initialize(
        AppManagers::AdPlacements().GetAdPlacementByPlacementId(_stateInfo->RewardedPopupData->AdPlacementID),
        Ads::Services::RequestType::Single);
}

void BaseRewardedPopupSlice::NotifyPopupClosed(Action action) {
    const auto& parent = _stateInfo->ParentViewConfig;  // its name begins with its number
    // atoi reads the leading digits and stops at the first other character: "12_Shop" gives 12. A
    // name without leading digits gives 0, the same as no parent view.
    AppManagers::Analytics().LogEvent(_popupClosedEvent.Configure(
        _stateInfo->RewardedPopupData->ID, parent ? std::atoi(parent->Name().c_str()) : 0, action));
}
void BaseRewardedPopupSlice::HandleOnClosePopup() {
    // Logging and ClosePopup both read through _stateInfo, so without it the slice just goes back,
    // and nothing is logged or marked as shown.
    if (!_stateInfo)
        return UIManager::Instance()->NavigationManager().GoBack();
    NotifyPopupClosed(Action::Dismiss);
    ClosePopup();
}
void BaseRewardedPopupSlice::ClosePopup() {
    AppManagers::RewardedPopups().NotifyPopupShown(*_stateInfo->RewardedPopupData);
    _adEvents.clear();
    UIManager::Instance()->NavigationManager().GoBack();
}
void BaseRewardedPopupSlice::GiveRewardAndClosePopup(const Reward& reward, RewardOrigin origin) {
    const Reward given = reward;  // it may be this slice's own
    // Taken out before closing, like the reward, so that nothing after ClosePopup reads a member
    // of this slice.
    const auto views = _rewardViewSystem;
    ClosePopup();
    AppManagers::Rewards().AddRewardToWallet(&given, origin);
    views->ShowRewardView(given, RewardPlacement::Default, {}, nullptr);
}
void BaseRewardedPopupSlice::GiveRewardsAndClosePopup(const std::vector<Reward>& rewards, RewardOrigin origin) {
    // An empty list takes the same path: the pop-up closes, and the wallet and the views are
    // handed no rewards.
    const std::vector<Reward> given = rewards;
    const auto views = _rewardViewSystem;
    ClosePopup();
    AppManagers::Rewards().AddRewardsToWallet(given, origin);
    views->ShowMultipleRewardViews(given, RewardPlacement::Default, {}, nullptr);
}

// Surprise gift

void SurpriseGiftRewardedPopupSlice::InitializeRewardedPopup() {
    BaseRewardedPopupSlice::InitializeRewardedPopup();
    const auto* const box = GameDataManager::Instance().LootBoxes()->GetLootBoxData(RewardedPopupData().LootBoxType);
    if (!box) {
        UiLog().Error("No lootbox data found for id " + RewardedPopupData().LootBoxType);
        return;
    }
    // The reward names the box by its ID; what is inside isn't drawn here.
    _reward = Reward{.Type = Meta::Data::RewardType::LootBox, .ID = box->ID};
    _lootboxImage->SetSprite(_itemVisualsSystem->GetLootBoxIcon(box->VisualId));
    _headerText->SetText(
        AppManagers::Localization().FormatString(HeaderTextKey, LocalizationHelper::GetString(box->Name)));
}
void SurpriseGiftRewardedPopupSlice::HandleOnWatchedAdSuccess() {
    NotifyPopupClosed(Action::Claim);
    // The reward may be empty when the loot box wasn't found. The pop-up must still close and
    // count as shown.
    if (_reward)
        GiveRewardAndClosePopup(*_reward, RewardOrigin::SurpriseGift);
    else
        ClosePopup();
}

// Timed riches

void TimedRichesRewardedPopupSlice::InitializeRewardedPopup() {
    BaseRewardedPopupSlice::InitializeRewardedPopup();
    // Timer and rewards start anew at each showing; without the clear, a second showing would add
    // its prizes to those of the first.
    _timer = RewardedPopupData().Countdown;
    _rewards.clear();
    // Prizes are drawn on opening and kept, so the ad pays just what the widgets showed. A missing
    // table or a draw without result adds nothing and leaves its widget as it is, so _rewards
    // holds from none to two.
    const auto draw = [this](const std::string& tableId, const Engine::Ref<RewardItemWidget>& widget) {
        Meta::Data::LootTableData* const table = GameDataManager::Instance().LootTables()->GetLootTableData(tableId);
        const auto reward = table ? AppManagers::Rewards().GetRewardItemFromLootTable(*table, -1) : std::nullopt;
        if (!reward)
            return;
        _rewards.push_back(*reward);
        widget->SetData(*reward);
    };
    draw(RewardedPopupData().LootTableFirstReward, _firstRewardWidget);
    draw(RewardedPopupData().LootTableSecondReward, _secondRewardWidget);
}
void TimedRichesRewardedPopupSlice::UpdateSlice() {
    RewardedPopupSlice::UpdateSlice();
    // It waits for who has asked for the film, and ends only when it can really close.
    if (!StateInfo() || AdsButton()->IsWanted() || !IsOnTop())
        return;
    _timer = std::max(0.0f, _timer - Engine::Time::Delta());
    // The fill goes from 1 down to 0: 3 seconds left of 12 give 0.25. The lower bound of 0.001
    // prevents a division by zero when the countdown is 0.
    _timerImage->SetFillAmount(_timer / std::max(RewardedPopupData().Countdown, 0.001f));
    // The timer stays at zero, so a close that can't happen yet is tried again at the next update,
    // and TimedOut isn't logged before then.
    if (_timer > 0.0f || !UIManager::Instance()->NavigationManager().IsReadyForNavigation())
        return;
    NotifyPopupClosed(Action::TimedOut);
    ClosePopup();
}
void TimedRichesRewardedPopupSlice::HandleOnWatchedAdSuccess() {
    NotifyPopupClosed(Action::Claim);
    GiveRewardsAndClosePopup(_rewards, RewardOrigin::RewardedVideo);
}

// Offline earnings

void OfflineEarningsRewardedPopupSlice::InitializeRewardedPopup() {
    BaseRewardedPopupSlice::InitializeRewardedPopup();
    // The amount is asked for once, on opening, so that a claim pays the number on the screen even
    // if the manager would give more by then.
    _reward = {.Type = Meta::Data::RewardType::Currency,
               .ID = "Coins",
               .Value = AppManagers::RewardedPopups().GetOfflineEarnings(RewardedPopupData())};
    _coinText->SetText(std::to_string(_reward.Value));
}
void OfflineEarningsRewardedPopupSlice::HandleOnClaimRewards() {
    // The button can be pressed while a slice without state info is still waiting to go back.
    if (!StateInfo())
        return;
    NotifyPopupClosed(Action::Claim);
    GiveRewardAndClosePopup(_reward, RewardOrigin::OfflineEarnings);
}
void OfflineEarningsRewardedPopupSlice::HandleOnWatchedAdSuccess() {
    // Doubled before the reward is handed on, so 150 coins pay 300. The next showing sets the
    // value anew.
    _reward.Value *= 2;
    NotifyPopupClosed(Action::DoubleUp);
    GiveRewardAndClosePopup(_reward, RewardOrigin::RewardedVideo);
}
// A claim, a watched ad and a dismissal all pass through here, so the manager is told in each
// case. It is told before the wallet is credited, which is why the amount has to be read
// beforehand.
void OfflineEarningsRewardedPopupSlice::ClosePopup() {
    AppManagers::RewardedPopups().NotifyOfflineEarningsGiven();
    BaseRewardedPopupSlice::ClosePopup();
}

// Operations are bound by their string, so a button in content depends on that exact name. The
// pointers are to virtual methods and reach the override of the actual slice.
void Describe(Engine::TypeBuilder<BaseRewardedPopupSlice>& type) {
    using Self = BaseRewardedPopupSlice;
    type.Base<Slice>()
        .Field<&Self::_adsButtonWidget>(Engine::MayBeNone())
        .Field<&Self::_rewardViewSystem>()
        .Operation("HandleOnClosePopup", &Self::HandleOnClosePopup)
        .Operation("HandleOnAdButtonClicked", &Self::HandleOnAdButtonClicked);
}
void Describe(Engine::TypeBuilder<SurpriseGiftRewardedPopupSlice>& type) {
    using Self = SurpriseGiftRewardedPopupSlice;
    type.Base<BaseRewardedPopupSlice>()
        .Field<&Self::_headerText>()
        .Field<&Self::_lootboxImage>()
        .Field<&Self::_itemVisualsSystem>();
}
void Describe(Engine::TypeBuilder<TimedRichesRewardedPopupSlice>& type) {
    using Self = TimedRichesRewardedPopupSlice;
    type.Base<BaseRewardedPopupSlice>()
        .Field<&Self::_timerImage>()
        .Field<&Self::_firstRewardWidget>()
        .Field<&Self::_secondRewardWidget>();
}
void Describe(Engine::TypeBuilder<OfflineEarningsRewardedPopupSlice>& type) {
    using Self = OfflineEarningsRewardedPopupSlice;
    type.Base<BaseRewardedPopupSlice>().Field<&Self::_coinText>().Operation("HandleOnClaimRewards",
                                                                            &Self::HandleOnClaimRewards);
}
// Nothing in the file uses these by name; they matter for being constructed at start-up. They are
// constructed from top to bottom, so the base slice comes before those that name it as their base.
static const Engine::Described<BaseRewardedPopupSlice> baseRewardedPopupSlice;
static const Engine::Described<SurpriseGiftRewardedPopupSlice> surpriseGift;
static const Engine::Described<TimedRichesRewardedPopupSlice> timedRiches;
static const Engine::Described<OfflineEarningsRewardedPopupSlice> offlineEarnings;

}  // namespace QARVO::Dunrail

/*
 * Runs the season screen: a banner with timer and progress above a recycled list of tiers, for
 * which the panel itself is the provider. Repopulate fills everything from _currentSeasonHunt when
 * the panel is enabled or the season is refreshed; a claim or a skip only sets _isDirty, and
 * OnUpdate redraws later. Opening goes through DoOpenSequence, which chooses between a popup for a
 * new season, the unlock animation and a scroll to a tier. A click on a tier ends in a claim or in
 * a tooltip that tells why not.
 */
#include "Screens/Season/SeasonHuntPanel.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Types.h"
#include "Engine/Ui/Layout.h"
#include "Engine/Ui/RectTransform.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Screens/Season/PresentSeason.h"
#include "Screens/Season/SeasonHuntUnlockTierSequence.h"
#include "Screens/Season/SeasonProgress.h"
#include "Screens/Season/SeasonStar.h"
#include "UI/Controls/Buttons.h"
#include "UI/Controls/Tooltips.h"
#include "UI/Lists/ScrollListSnapping.h"
#include "UI/Lists/UIRecycleScrolling.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;
using TierState = SeasonHuntTierVisualState;

void SeasonHuntColorReceiver::ApplyColors(const Meta::Data::SeasonHuntData& seasonHuntData) const {
    for (const ColorReceiver& receiver : _colorReceivers)
        receiver.ApplyColor(seasonHuntData.UIColors);
}

// The banner

Meta::CitiesManager& SeasonHuntTopBanner::CityController() { return AppManagers::Cities(); }

// The season must not be null, as it is read unchecked. Its Data may be, and then the city and the
// colours are left out.
void SeasonHuntTopBanner::SetData(const Season& season) {
    _currentSeasonHunt = season;
    _timeIndicator->Object().SetActive(true);  // the season before may have ended on this screen
    _timerExpiredParent->SetActive(false);
    ShowCity();
    _progressWidget->ShowSeasonHuntProgress();
    if (season->Data)
        for (const auto& receiver : _colorReceivers)
            receiver->ApplyColors(*season->Data);
}
void SeasonHuntTopBanner::ShowCity() {
    const auto& city = CityController().FeaturedCity();
    const Meta::Data::SeasonHuntData* const data = _currentSeasonHunt->Data;
    _cityTextParent->SetActive(city && data);
    if (!city || !data)
        return;
    _currentCityText->SetText([id = city->ID()] { return LocalizationHelper::GetCityName(id); });
    // An empty list leaves the timer's colour alone; front() on it would be undefined.
    if (!data->UIColors.empty())
        _timeIndicator->SetColor(data->UIColors.front(), "#FFFFFF");
}
void SeasonHuntTopBanner::SetRenderCamera(const Engine::Ref<Engine::Camera>& camera) {
    _progressWidget->SetRenderCamera(camera);
}
void SeasonHuntTopBanner::UpdateTimer() {
    if (_currentSeasonHunt)
        _timeIndicator->SetTimeSpan(_currentSeasonHunt->TimeSlot.EndTime - AppCore::ClientTime());
}
// SetData turns both switches back when a season is shown again.
void SeasonHuntTopBanner::ShowExpired() {
    _timeIndicator->Object().SetActive(false);
    _timerExpiredParent->SetActive(true);
    Refresh();
}
void SeasonHuntTopBanner::Refresh() { _progressWidget->ShowSeasonHuntProgress(); }

// Coming and going

void SeasonHuntPanel::OnEnabled() {
    TabbedPanel::OnEnabled();
    if (!_parentSlice)
        _parentSlice = Object().Find<Slice>(Engine::Scope::Parents);
    Meta::SeasonHuntManager& manager = AppManagers::SeasonHunt();
    if (_parentSlice) {
        _subscriptions.push_back(_parentSlice->OnPrepareShow.Subscribe({this, &SeasonHuntPanel::OnPrepareShow}));
        _subscriptions.push_back(_parentSlice->OnViewFullyShown.Subscribe({this, &SeasonHuntPanel::OnViewFullyShown}));
        if (_parentSlice->NavigationContext())  // a tab that is chosen later has missed it
            OnPrepareShow();
    }
    // Comes before CurrentSeasonHunt is read below, so that the panel starts from the refreshed
    // season.
    manager.Refresh();
    _subscriptions.push_back(manager.OnSeasonHuntRefreshed.Subscribe(
        {this, &SeasonHuntPanel::HandleSeasonHuntRefreshed}));  // not of this very refresh
    _subscriptions.push_back(manager.OnCurrentTierSkipped.Subscribe(
        {this, [this](const auto&, const Meta::Currency&) { HandleSeasonHuntTierSkipped(); }}));
    _subscriptions.push_back(_infoButton->OnClick.Subscribe({this, &SeasonHuntPanel::HandleShowInfoPopup}));
    // After the animations the list goes to the reward the player came for, unless an automatic
    // scroll has already settled on a tier.
    _subscriptions.push_back(_unlockSequence->SequenceEnded.Subscribe({this, [this] {
                                                                           if (_stateInfo && _autoScrollIndex < 0)
                                                                               AutoScrollToTarget();
                                                                       }}));
    _currentSeasonHunt = manager.CurrentSeasonHunt;
    // Needs the season set above, and must come before DoOpenSequence, which asks whether an
    // animation is ready.
    TryPrepareAnimation();
    // The list has to know its provider before Repopulate tells it of new data.
    _recycleScrolling->SetProvider(Engine::Ref<IRecycleScrollingProvider>(this));
    _topBanner->SetRenderCamera(_renderImageCamera);
    if (_star)
        _subscriptions.push_back(_star->OnClick.Subscribe({this, [this](int tier) { ScrollToTier(tier, false); }}));
    Repopulate();
    // The first showing is left to OnViewFullyShown, which sets the flag. A panel that is switched
    // on again starts its sequence here.
    if (_hasBeenShown)
        DoOpenSequence();
}
void SeasonHuntPanel::OnDisabled() {
    TabbedPanel::OnDisabled();
    // OnEnabled subscribes anew each time, so handlers kept here would run twice after the next
    // one.
    _subscriptions.clear();
}
void SeasonHuntPanel::OnPrepareShow() {
    // A context without such a state leaves the earlier one in place.
    if (auto state = _parentSlice->NavigationContext()->TryGet<SeasonHuntPanelStateInfo>())
        _stateInfo = std::move(state);
}
void SeasonHuntPanel::OnViewFullyShown() {
    _waitingForNewSeasonPopup = false;
    DoOpenSequence();
    // Set last, because AutoScrollToTarget goes by it: while it is false, the layout is settled
    // before scrolling.
    _hasBeenShown = true;
}

void SeasonHuntPanel::OnUpdate() {
    // A tab that is chosen later finds its view fully shown already.
    if (!_hasBeenShown && UIManager::Instance()->NavigationManager().IsReadyForNavigation())
        OnViewFullyShown();
    // Returns before _isDirty is touched, so a change noted for an ended season stays noted.
    if (!HasData() || _currentSeasonHunt->IsExpired())
        return;
    // One pass serves all the claims and skips since the last one. The season is refreshed first,
    // as the banner, the star and the rows are drawn from it.
    if (std::exchange(_isDirty, false)) {
        _currentSeasonHunt->Refresh();
        _topBanner->Refresh();
        ShowStar();
        _recycleScrolling->RefreshElements();
    }
    _topBanner->UpdateTimer();
}

// What it shows

bool SeasonHuntPanel::HasData() const { return _currentSeasonHunt && _currentSeasonHunt->Data; }

void SeasonHuntPanel::HandleSeasonHuntRefreshed() {
    if (!_currentSeasonHunt)
        return;
    _currentSeasonHunt = AppManagers::SeasonHunt().CurrentSeasonHunt;
    Repopulate();
}
// Without data the list is emptied and the notice for that case appears. With data the list is
// filled even if the season has ended, and the other notice is added.
void SeasonHuntPanel::Repopulate() {
    _infoButton->Object().SetActive(HasData());
    if (!HasData()) {
        _recycleScrolling->CleanupElements(false);
        return ShowExpired(false);
    }
    _seasonHuntExpiredNoData->SetActive(false);
    _seasonHuntExpired->SetActive(false);
    _currentSeasonHunt->Refresh();
    _recycleScrolling->NotifyNewData();
    _topBanner->SetData(_currentSeasonHunt);
    ShowStar();
    // Has to follow SetData, which switches the timer on and the expiry notice off and would undo
    // this.
    if (_currentSeasonHunt->IsExpired())
        ShowExpired(true);
}
void SeasonHuntPanel::ShowStar() const {
    if (_star)
        _star->Show(*_currentSeasonHunt, _renderImageCamera, _renderModelRoot);
}
void SeasonHuntPanel::ShowExpired(bool hasData) {
    _topBanner->ShowExpired();
    _seasonHuntExpiredNoData->SetActive(!hasData);
    _seasonHuntExpired->SetActive(hasData);
}

int SeasonHuntPanel::GetNumberOfChildren(UIRecycleScrolling& /*list*/) {
    return HasData() ? static_cast<int>(_currentSeasonHunt->Tiers.size()) : 0;
}
Engine::Transform* SeasonHuntPanel::GetElementParent(UIRecycleScrolling& /*list*/, int /*index*/) {
    return _elementsRoot.Get();
}
Engine::Ref<UIRecycleScrollingElement> SeasonHuntPanel::GetElementTemplate(UIRecycleScrolling& list, int index) {
    // The first template goes before the last: a single tier at index 0 takes _firstTier if there
    // is one, else _lastTier, else _tier. Of five tiers, those at 1 to 3 take _tier.
    if (index == 0 && _firstTier)
        return _firstTier;
    return index == GetNumberOfChildren(list) - 1 && _lastTier ? _lastTier : _tier;
}
void SeasonHuntPanel::BuildElement(UIRecycleScrollingElement& element, int index) {
    // The cast is not checked, so the templates for first, last and ordinary tiers must all be
    // SeasonHuntTierWidgets.
    auto& widget = static_cast<SeasonHuntTierWidget&>(element);
    widget.Populate(_currentSeasonHunt->Tiers.at(index), Engine::Ref<ISeasonHuntPanel>(this), _renderImageCamera,
                    _renderModelRoot);
    if (_tierVisualOverride)
        _tierVisualOverride->HandleTierWidgetBuilt(widget);
}

TierState SeasonHuntPanel::GetTierVisualState(int tierIndex) {
    // Default from the override means that it has no say on this tier, and the real state below
    // counts.
    if (_tierVisualOverride)
        if (const TierState imposed = _tierVisualOverride->GetTierVisualStateOverride(tierIndex);
            imposed != TierState::Default)
            return imposed;
    const Meta::SeasonHuntTier& tier = *_currentSeasonHunt->Tiers.at(tierIndex);
    // The first match wins, from the furthest step back to the least. A claimed tier that is also
    // unlocked shows as Claimed; an unlocked one that is time gated but not claimable shows as
    // Unlocked.
    return tier.IsMainRewardClaimed() ? TierState::Claimed
           : tier.IsClaimable         ? TierState::Claimable
           : tier.IsUnlocked()        ? TierState::Unlocked
           : tier.IsTimeGated         ? TierState::TimeGated
                                      : TierState::Locked;
}
bool SeasonHuntPanel::IsTierDisplayedAsCurrent(int tierIndex) {
    // Unlike with the visual state, an override's answer is final here, be it yes or no.
    if (_tierVisualOverride)
        return _tierVisualOverride->IsTierDisplayedAsCurrent(tierIndex);
    return tierIndex == _currentSeasonHunt->CurrentTierIndex() && !_currentSeasonHunt->IsComplete();
}

// What the player has not seen yet

void SeasonHuntPanel::HandleSeasonHuntTierSkipped() {
    _isDirty = true;
    // This only gets the animation ready; DoOpenSequence is what plays it.
    TryPrepareAnimation();
}
void SeasonHuntPanel::TryPrepareAnimation() {
    if (!HasData())
        return;
    const int previous = AppManagers::SeasonHunt().GetLastUnlockedSeasonTierSeen();
    const int target = _currentSeasonHunt->CurrentTierIndex();
    // With tier 2 seen last and tier 5 current, the steps from 2 to 5 are prepared. With equal
    // numbers there is nothing new to show.
    if (previous < target)
        _unlockSequence->PrepareSequence(previous, target, _currentSeasonHunt->ReachedTimeGate());
}
bool SeasonHuntPanel::TryShowNewSeasonPopup() {
    Meta::SeasonHuntManager& manager = AppManagers::SeasonHunt();
    _waitingForNewSeasonPopup = _newSeasonHuntViewConfig && manager.ShouldShowNewSeasonHuntPopup();
    if (_waitingForNewSeasonPopup) {
        // The manager is told when the popup is queued, not when the player has seen it.
        manager.NewSeasonHuntPopupShown();
        UIManager::Instance()->NavigationManager().QueueNavigation(_newSeasonHuntViewConfig, true);
    }
    return _waitingForNewSeasonPopup;
}
void SeasonHuntPanel::DoOpenSequence() {
    if (!HasData())
        return;
    // A popup goes before the animation, and this returns before the tier is marked as seen, so
    // the tier still counts as new the next time.
    if (TryShowNewSeasonPopup())
        return _unlockSequence->PrepareFirstTimeScroll();
    if (!_unlockSequence->HasAnimationToPlay())
        return AutoScrollToTarget();
    // Marked before playing, so that an animation that is cut short does not count as unseen
    // later.
    AppManagers::SeasonHunt().MarkUnlockedSeasonTierAsSeen(_currentSeasonHunt->CurrentTierIndex());
    EnsureLayoutsReady();
    _unlockSequence->PlayAnimations();
}

// Scrolling

void SeasonHuntPanel::EnsureLayoutsReady() { Engine::LayoutAllNow(); }

// Gives the tier's index and whether to jump there at once. A wanted reward is scrolled to
// visibly; the usual target is jumped to.
std::pair<int, bool> SeasonHuntPanel::FindAutoScrollTarget() const {
    // Compares addresses, not contents: the state must point at the very first entry of a tier's
    // TierRewards, so equal rewards in two tiers are not mixed up. The test for empty comes first,
    // as front() needs an entry. If no tier matches, the usual target below is taken.
    if (_stateInfo)
        for (const auto& tier : _currentSeasonHunt->Tiers)
            if (!tier->MainRewardData->TierRewards.empty() &&
                &tier->MainRewardData->TierRewards.front() == _stateInfo->AutoScrollReward)
                return {tier->TierIndex, false};
    const auto& claimable = _currentSeasonHunt->NextClaimableTier;
    return {claimable ? claimable->TierIndex : _currentSeasonHunt->LastUnlockedTierIndex(), true};
}
void SeasonHuntPanel::AutoScrollToTarget() {
    // On the first showing the rows may not have their places yet, and a scroll would aim at the
    // wrong spot.
    if (!_hasBeenShown)
        EnsureLayoutsReady();
    const auto [index, isImmediate] = FindAutoScrollTarget();
    _autoScrollIndex = index;
    // A negative index means that there is no tier to go to.
    if (_autoScrollIndex >= 0)
        ScrollToTier(_autoScrollIndex, isImmediate);
}
void SeasonHuntPanel::ScrollToTier(int tierIndex, bool immediate) {
    // Both conditions lead to 0.0f, so an ended season is treated as immediate even if a visible
    // scroll was asked for. A tier without a slot is passed over.
    if (const auto slot = GetTierWidgetSlotTransform(tierIndex))
        _scrollListSnapping->ScrollToElement(*slot, immediate || _currentSeasonHunt->IsExpired() ? 0.0f : -1.0f);
}
// An index outside the list gives an empty reference: of ten slots, 0 to 9 are found, while -1 and
// 10 are not.
static Engine::Ref<UIRecycleScrollingSlot> SlotAt(const UIRecycleScrolling& list, int index) {
    const auto& slots = list.RecycleScrollingSlots();
    return index >= 0 && index < std::ssize(slots) ? slots[index] : Engine::Ref<UIRecycleScrollingSlot>();
}
Engine::Ref<SeasonHuntTierWidget> SeasonHuntPanel::GetTierWidget(int tierIndex) const {
    const auto slot = SlotAt(*_recycleScrolling, tierIndex);
    // A slot can be without an element, and then there is no widget. Scrolling needs only the
    // slot, so it can reach such a tier too.
    return slot && slot->Element ? Engine::Ref(static_cast<SeasonHuntTierWidget*>(slot->Element.Get()))
                                 : Engine::Ref<SeasonHuntTierWidget>();
}
Engine::Ref<Engine::RectTransform> SeasonHuntPanel::GetTierWidgetSlotTransform(int tierIndex) const {
    const auto slot = SlotAt(*_recycleScrolling, tierIndex);
    return slot ? Engine::Ref(slot->GetTransform().Rectangle()) : Engine::Ref<Engine::RectTransform>();
}

// What the player asks for

void SeasonHuntPanel::HandleTryClaimReward(SeasonHuntTierWidget& tierWidget) {
    const SeasonHuntTierWidget::SeasonTier tier = tierWidget.Tier();  // claiming may put another one there
    Engine::Transform& anchor = tierWidget.TipAnchor();
    if (!tier->IsUnlocked()) {
        // Before the time gate a locked tier just wants more progress. Once the gate is reached,
        // the current tier gets the hint with a countdown, and other locked ones get a text
        // without it.
        if (!_currentSeasonHunt->ReachedTimeGate())
            return ShowToolTip(anchor, TierLockedHint, false);
        const bool isCurrent = tier->TierIndex == _currentSeasonHunt->CurrentTierIndex();
        return ShowToolTip(anchor, isCurrent ? TimeGatedHint : TimedTierToolTip, isCurrent);
    }
    // Rewards are taken in order: an unlocked tier that is not the next to claim gets a hint
    // instead.
    if (tier != _currentSeasonHunt->NextClaimableTier)
        return ShowToolTip(anchor, ClaimOtherRewardsHint, false);
    const auto rewards = AppManagers::SeasonHunt().ClaimTierRewards(tier, false);
    // Without a result nothing is redrawn. An empty list of rewards still redraws the panel, but
    // opens no reward view.
    if (!rewards)
        return;
    _isDirty = true;
    _stateInfo = {};  // from here he goes on to the next one, not back to what he came for
    if (!rewards->empty())
        _rewardViewSystem->ShowMultipleRewardViews(*rewards, RewardPlacement::SeasonHuntRewards, {}, nullptr);
}
void SeasonHuntPanel::HandleTrySkipTier() {
    Meta::SeasonHuntManager& manager = AppManagers::SeasonHunt();
    auto state = std::make_shared<SkipSeasonTierPopupStateInfo>();
    // The price is read when the popup is opened and travels with it. A skip comes back through
    // OnCurrentTierSkipped.
    state->SkipPrice = manager.GetSkipTierPrice();
    state->SeasonHuntManager = &manager;
    _skipTierViewConfig->NavigateToHere(std::move(state));
}
void SeasonHuntPanel::HandleShowInfoPopup() {
    UIManager::Instance()->NavigationManager().NavigateTo(_seasonHuntInfoViewConfig);
}
void SeasonHuntPanel::HandleProgressWidgetClicked() {
    if (!HasData() || _currentSeasonHunt->IsExpired())
        return;
    const auto tier = _currentSeasonHunt->CurrentTier();
    Engine::Transform& anchor = _topBanner->ProgressWidget()->TierLabelAnchor();
    // The time gate is asked first, so a tier that is both gated and locked gets the hint with the
    // countdown. One that is neither gets no hint.
    if (tier && tier->IsTimeGated)
        ShowToolTip(anchor, TimeGatedHint, true);
    else if (tier && !tier->IsUnlocked())
        ShowToolTip(anchor, TierLockedHint, false);
}
void SeasonHuntPanel::ShowToolTip(Engine::Transform& anchor, const char* key, bool showTimer) {
    if (!_tip)
        return;
    _tip->Hide();  // the time of an earlier hint
    _tip->ShowTooltipFor(Engine::Ref(&anchor), key, true);
    if (showTimer)
        _tip->ShowTimeIndicator(_currentSeasonHunt->CurrentPartEndTime() - AppCore::ClientTime());
    // It stands on a row of the list, which soon serves another step.
    constexpr float secondsToRead = 3.0f;
    // Without this the countdown of an earlier hint would go on: a second hint, shown 2 seconds
    // after the first, would vanish after 1 second instead of 3.
    _hint.Kill();
    _hint = Engine::TweenSequence(*_tip, {{.wait = secondsToRead, .then = [this] { _tip->Hide(); }}});
}

void Describe(Engine::TypeBuilder<SeasonHuntColorReceiver>& type) {
    type.Base<Engine::Component>().Field<&SeasonHuntColorReceiver::_colorReceivers>();
}
void Describe(Engine::TypeBuilder<SeasonHuntTopBanner>& type) {
    using Self = SeasonHuntTopBanner;
    type.Base<Engine::Component>()
        .Field<&Self::_cityTextParent>()
        .Field<&Self::_currentCityText>()
        .Field<&Self::_timeIndicator>()
        .Field<&Self::_timerExpiredParent>()
        .Field<&Self::_progressWidget>()
        .Field<&Self::_colorReceivers>();
}
// The fields marked MayBeNone are those the panel tests before use; the others are used unchecked
// and must be set in content. HandleProgressWidgetClicked is offered by name, so its string must
// stay in step with whoever calls it.
void Describe(Engine::TypeBuilder<SeasonHuntPanel>& type) {
    using Engine::MayBeNone;
    using Self = SeasonHuntPanel;
    type.Base<TabbedPanel>()
        .Field<&Self::_topBanner>()
        .Field<&Self::_star>(MayBeNone())
        .Field<&Self::_seasonHuntExpiredNoData>()
        .Field<&Self::_seasonHuntExpired>()
        .Field<&Self::_tip>(MayBeNone())
        .Field<&Self::_unlockSequence>()
        .Field<&Self::_infoButton>()
        .Field<&Self::_recycleScrolling>()
        .Field<&Self::_scrollListSnapping>()
        .Field<&Self::_elementsRoot>()
        .Field<&Self::_tier>()
        .Field<&Self::_firstTier>(MayBeNone())
        .Field<&Self::_lastTier>(MayBeNone())
        .Field<&Self::_renderImageCamera>()
        .Field<&Self::_renderModelRoot>()
        .Field<&Self::_rewardViewSystem>()
        .Field<&Self::_newSeasonHuntViewConfig>(MayBeNone())
        .Field<&Self::_skipTierViewConfig>()
        .Field<&Self::_seasonHuntInfoViewConfig>()
        .Operation("HandleProgressWidgetClicked", &Self::HandleProgressWidgetClicked);
}
static const Engine::Described<SeasonHuntColorReceiver> seasonHuntColorReceiver;
static const Engine::Described<SeasonHuntTopBanner> seasonHuntTopBanner;
static const Engine::Described<SeasonHuntPanel> seasonHuntPanel;

}  // namespace QARVO::Dunrail

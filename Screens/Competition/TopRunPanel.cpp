/*
 * Fetching and drawing meet only in the manager's status: TryRefreshTopRun starts a fetch, and the
 * status event that ends it leads through UpdateTopRun to ShowTopRun. That spawns one block for
 * each configured bracket and hands this panel to the recycling list, which calls back for the
 * number, parent, template and content of its rows. These callbacks read _lastDisplayedTopRun and
 * _brackets, so both have to be filled before the list hears of new data. Scrolling to the
 * player's own row and attaching its frozen copy waits for a later OnUpdate, asked for through
 * _hasPendingOpenSequence.
 */
#include "Screens/Competition/TopRunPanel.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Requests/Groups.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Layout.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/Sprite.h"
#include "Engine/Ui/TextLabel.h"
#include "Meta/Competition/TopRunManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Competition/TopRunBrackets.h"
#include "Screens/Settings/ConnectSocialProviderWidget.h"
#include "UI/Banners/UserWarningDropdown.h"
#include "UI/Lists/ScrollListFrozenElement.h"
#include "UI/Lists/ScrollListSnapping.h"
#include "UI/Lists/UIElementSpawner.h"
#include "UI/Lists/UIRecycleScrolling.h"
#include "UI/Log.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::TopRunStatus;

TopRunPanel::Group TopRunPanel::ActiveTopRun() { return AppManagers::TopRun().ActiveTopRun(); }

// Coming and going

void TopRunPanel::OnCreated() {
    TabbedPanel::OnCreated();
    // Only notes the change. The rows are redone by the next UpdateTopRun, which clears the flag
    // again.
    const auto noteChange = [this](const auto&) { _socialProviderStatusChanged = true; };
    _subscriptions.push_back(AppManagers::Auth().OnProviderConnected.Subscribe({this, noteChange}));
    _subscriptions.push_back(AppManagers::Auth().OnProviderDisconnected.Subscribe({this, noteChange}));
    _subscriptions.push_back(
        AppManagers::TopRun().OnTopRunStatusChanged.Subscribe({this, &TopRunPanel::OnTopRunStatusChanged}));
}
void TopRunPanel::OnEnabled() {
    TabbedPanel::OnEnabled();
    if (!_parentSlice)
        _parentSlice = Object().Find<Slice>(Engine::Scope::Parents);
    // Asks for the opening scroll again if the list hasn't scrolled by itself since it last came
    // into sight. The |= keeps a request that is already waiting.
    if (_parentSlice)
        _viewShown =
            _parentSlice->OnViewFullyShown.Subscribe({this, [this] { _hasPendingOpenSequence |= !_didAutoScroll; }});
    RefreshFacebookWidget();
    // A fetch may have begun before this panel was enabled. The flag has to be set here too, since
    // OnTopRunStatusChanged ignores Ready without it and the connecting overlay would stay.
    if (AppManagers::TopRun().Status() == TopRunStatus::Refreshing) {
        _isRefreshingTopRun = true;
        return ShowConnecting();
    }
    if (AppManagers::TopRun().ShouldUpdateTopRun())
        return TryRefreshTopRun(false);
    // The flag starts out true, so the first enabling draws everything. Later ones just refresh
    // the rows in place, unless UpdateWhenEnabled was called in the meantime.
    if (std::exchange(_updateDataOnEnable, false))
        UpdateTopRun();
    else if (_topRunWidgets->IsActive())
        RefreshTopRunList();
}
void TopRunPanel::OnDisabled() {
    TabbedPanel::OnDisabled();
    _viewShown.End();
}
void TopRunPanel::UpdateWhenEnabled() {
    if (IsOn())
        UpdateTopRun();
    else
        _updateDataOnEnable = true;
}

void TopRunPanel::OnUpdate() {
    const Group group = ActiveTopRun();
    // This runs on each update, and _nextLook keeps an expired week from asking every time: a try
    // at 12:00:00 holds back the next one until 12:01:00.
    if (group && group->HasExpired() && AppCore::ClientTime() >= _nextLook)
        TryRefreshTopRun(false);
    // The exchange stands last so that the request is used up only when it can be served. During a
    // fetch, or without a group, it stays pending.
    if (!_isRefreshingTopRun && group && std::exchange(_hasPendingOpenSequence, false))
        PlayOpenSequence();
}

// Fetching

void TopRunPanel::TryRefreshTopRun(bool force) {
    constexpr double secondsBetweenLooks = 60.0;
    if (_isRefreshingTopRun)
        return;
    // Set before the network check, so that a try without a connection also counts and waits its
    // 60 seconds.
    _nextLook = AppCore::ClientTime().AddSeconds(secondsBetweenLooks);
    if (!AppCore::IsNetworkAvailable())
        return ShowOffline();
    // Nothing is awaited here; the outcome arrives through OnTopRunStatusChanged.
    Engine::Detach(AppManagers::TopRun().FetchAndSetTournamentAsync(force));
}
void TopRunPanel::OnTopRunStatusChanged() {
    const TopRunStatus status = AppManagers::TopRun().Status();
    // _isRefreshingTopRun pairs the two events: a repeated Refreshing doesn't start the overlay
    // again, and Ready redraws only after a Refreshing that was seen here or in OnEnabled.
    if (status == TopRunStatus::Refreshing && !_isRefreshingTopRun) {
        _isRefreshingTopRun = true;
        ShowConnecting();
    } else if (status == TopRunStatus::Ready && _isRefreshingTopRun) {
        _isRefreshingTopRun = false;
        UpdateTopRun();
    }
}
void TopRunPanel::HandleTopRunInternetReconnect() {
    // Still offline: the overlay stays, with a warning on top, so the player can try again.
    if (!AppCore::IsNetworkAvailable())
        return _userWarningEvent->Raise(UserWarning::Offline());
    _topRunInternetDisconnectedOverlay->SetActive(false);
    TryRefreshTopRun(true);
}

void TopRunPanel::ShowConnecting() const {
    _topRunWidgets->SetActive(false);
    // Both tips are opened from rows, and those go out of sight with _topRunWidgets.
    _medalInfoWidget->Hide();
    _multiplierTipWidget->Hide();
    _topRunInternetConnectionInfoGroup->SetActive(true);
    _topRunInternetConnectingOverlay->SetActive(true);
    _topRunInternetDisconnectedOverlay->SetActive(false);
    if (!ActiveTopRun())
        ShowCountryAlone();
}
void TopRunPanel::ShowOffline() const {
    _topRunWidgets->SetActive(false);
    _topRunInternetConnectionInfoGroup->SetActive(true);
    _topRunInternetConnectingOverlay->SetActive(false);
    _topRunInternetDisconnectedOverlay->SetActive(true);
    ShowCountryAlone();
}
/// It needs nobody's answer.
void TopRunPanel::ShowCountryAlone() const {
    _topRunHeader->SetHeaderInfo(nullptr);
    _topRunHeader->HideTimeInfo();
}

// The tournament

void TopRunPanel::UpdateTopRun() {
    // A group without players is treated like none at all, so ShowTopRun can count on at least one
    // player.
    if (const Group group = ActiveTopRun(); group && !group->players.empty())
        ShowTopRun(group);
    else
        ShowOffline();
    // Cleared after drawing, because ShowTopRun reads it to decide whether to drop the old rows,
    // and BuildElement to redo a row that otherwise counts as up to date.
    _socialProviderStatusChanged = false;
}
void TopRunPanel::ShowTopRun(const Group& group) {
    // Compares pointers, not contents: another group object gets new blocks even if it holds the
    // same players.
    const bool hasNewBlocks = group != _lastDisplayedTopRun;
    // Called on its own line because it also stores the places. Inside the condition below it
    // would be skipped whenever hasNewBlocks is true, and the next call would compare with an
    // outdated list.
    const bool hasNewPlaces = DidPlacesChange(*group);
    const bool wasShown = _topRunWidgets->IsActive();
    if (hasNewBlocks || hasNewPlaces || _socialProviderStatusChanged) {
        _medalInfoWidget->Hide();                  // it stands on a row
        _recycleScrolling->CleanupElements(true);  // first: rows stand inside the blocks
        if (_lastUsedMeWidget)
            _lastUsedMeWidget->CleanupPlayerData();
    }
    if (hasNewBlocks)
        BuildBrackets(*group);
    // Has to come after the comparison above and before the list is notified, as BlockOf and the
    // list's callbacks read it.
    _lastDisplayedTopRun = group;

    _topRunInternetConnectionInfoGroup->SetActive(false);
    _topRunWidgets->SetActive(true);
    _topRunHeader->SetHeaderInfo(group);
    ShowLastWeek(*group);

    _recycleScrolling->SetProvider(Engine::Ref<IRecycleScrollingProvider>(this));
    _recycleScrolling->NotifyNewData();
    // A list that returns from the connecting or offline view scrolls to the player once more. One
    // that was in sight keeps its position.
    if (!wasShown)
        _didAutoScroll = false;
    const auto me = std::ranges::find_if(group->players, [](const Rival& each) { return each->IsMe; });
    // The index in the group's order, which is also the index of the list's slot; -1 if the player
    // isn't among them.
    _mePlayerIndex = me == group->players.end() ? -1 : static_cast<int>(me - group->players.begin());
    InitializeFrozenMeScore();
    _hasPendingOpenSequence = true;
}
/// Runs lead the same players to other brackets, and a row stays below the one in which it was made.
bool TopRunPanel::DidPlacesChange(const Meta::TopRunGroup& group) {
    std::vector<std::string> places;
    for (const Rival& player : group.players)
        places.push_back(player->CurrentBracket);
    // Compares the old list with the new one while replacing it. Going from {"a", "b"} to {"b",
    // "b"} gives true, and asking again with the same places gives false.
    return std::exchange(_lastPlaces, places) != places;
}
void TopRunPanel::ShowLastWeek(const Meta::TopRunGroup& group) const {
    const auto profile = Meta::ProfileManager::Current();
    // Without a profile there is nothing to claim, so the group is hidden as well.
    const bool hasReward = profile && profile->TopRun.HasUnclaimedReward;
    _weekFinishedGroup->SetActive(hasReward);
    if (!hasReward)
        return;
    _lastWeekLabel->SetText(AppManagers::Localization().FormatString(WeekKey, group.pastWeek));
    _lastWeekMedal->SetMedalSprite(group.Me ? _bracketVisuals->MedalOf(group.Me->PastBracket)
                                            : Engine::Ref<Engine::Sprite>());
}

void TopRunPanel::BuildBrackets(const Meta::TopRunGroup& group) {
    // The map is emptied before the loop runs, so the sibling indices below count from 0 again.
    for (const auto& [id, block] : std::exchange(_brackets, {}))
        if (block)
            _uiElementSpawner->Despawn(*block);
    const auto& ids = group.SortedBracketIds();
    // The ids run from the lowest bracket up, so going backwards puts the highest on top. With
    // {"a", "b", "c"}, "c" gets index 0, "b" 1 and "a" 2. If "b" has no config, "a" gets 1: the
    // index counts the blocks made, not the ids passed.
    for (auto id = ids.rbegin(); id != ids.rend(); ++id) {
        const TopRunBracketConfig* const config = _bracketVisuals->FindBracketConfig(*id);
        if (!config || !config->BracketWidget()) {
            UiLog().ErrorFormat("No bracket config defined for bracket {0}", *id);
            continue;
        }
        const auto block = _uiElementSpawner->Spawn(*config->BracketWidget());
        block->GetTransform().SetSiblingIndex(static_cast<int>(_brackets.size()));
        block->SetData(*id, group, _rewardInfoWidget);
        block->ShowMedal(config->MedalSprite());
        _brackets.emplace(*id, block);
    }
    // Spawning has changed the order of siblings, so the tips are moved to the end again; among
    // five children that is index 4.
    _tooltipsParent->SetSiblingIndex(_tooltipsParent->Parent()->ChildCount() - 1);
}
Engine::Ref<TopRunBracketWidget> TopRunPanel::BlockOf(const Meta::TournamentMetaPlayer& player) const {
    // A player's bracket may have no block, because it is empty or was skipped in BuildBrackets.
    // With ids {"a", "b"} and no block for "a", a player without a bracket lands in "b".
    if (const auto own = _brackets.find(player.CurrentBracket); own != _brackets.end())
        return own->second;
    for (const std::string& id : _lastDisplayedTopRun->SortedBracketIds())  // the lowest takes in the others
        if (const auto lowest = _brackets.find(id); lowest != _brackets.end())
            return lowest->second;
    return {};
}

// The list

int TopRunPanel::GetNumberOfChildren(UIRecycleScrolling& /*list*/) {
    // The callbacks below use _lastDisplayedTopRun unchecked and rely on this 0 while there is no
    // group. Without blocks, rows would have neither a parent nor, in general, a template.
    return _lastDisplayedTopRun && !_brackets.empty() ? static_cast<int>(_lastDisplayedTopRun->players.size()) : 0;
}
Engine::Transform* TopRunPanel::GetElementParent(UIRecycleScrolling& /*list*/, int index) {
    const auto block = BlockOf(*_lastDisplayedTopRun->players.at(index));
    return block ? &block->PlayerScoreRoot()->Object().GetTransform() : nullptr;
}
Engine::Ref<TopRunScoreWidget> TopRunPanel::RowTemplateFor(const Meta::TournamentMetaPlayer& player) const {
    const auto block = BlockOf(player);
    // The player's own template goes first, then the row of the block; none if both are missing.
    return player.IsMe && _meScoreWidget ? _meScoreWidget : block ? block->Row() : Engine::Ref<TopRunScoreWidget>();
}
Engine::Ref<UIRecycleScrollingElement> TopRunPanel::GetElementTemplate(UIRecycleScrolling& /*list*/, int index) {
    return RowTemplateFor(*_lastDisplayedTopRun->players.at(index));
}
void TopRunPanel::BuildElement(UIRecycleScrollingElement& element, int index) {
    // The cast holds because RowTemplateFor hands out nothing but TopRunScoreWidget templates.
    auto& row = static_cast<TopRunScoreWidget&>(element);
    const Rival& player = _lastDisplayedTopRun->players.at(index);
    // A row that already shows this player at this place keeps its setup. After a change of social
    // provider it is set up anew even so.
    if (row.IsUpToDate(player, index) && !_socialProviderStatusChanged)
        return row.RefreshWidget();
    SetupRow(row, player, index);
    if (player->IsMe)
        _lastUsedMeWidget = Engine::Ref(&row);
}
void TopRunPanel::SetupRow(TopRunScoreWidget& row, const Rival& player, int position) {
    row.BuildWidget(player, position);
    const bool hasRun = player->scores.past > 0;  // the lowest bracket takes in also who didn't run last week
    row.SetupMedal(hasRun ? _bracketVisuals->MedalOf(player->PastBracket) : Engine::Ref<Engine::Sprite>(),
                   [this](const Rival& who, Engine::RectTransform& anchor) {
                       _medalInfoWidget->ShowTooltipFor(Engine::Ref(&anchor.Object().GetTransform()), who, true);
                   });
    row.SetupMultiplier([this](const Rival& who, Engine::RectTransform& anchor) {
        _multiplierTipWidget->ShowTooltipFor(Engine::Ref(&anchor.Object().GetTransform()), who, false);
    });
}
void TopRunPanel::RefreshTopRunList() {
    _recycleScrolling->RefreshElements();
    // The frozen row is a copy outside the list, so RefreshElements doesn't reach it.
    if (_frozenMeScoreWidget)
        _frozenMeScoreWidget->RefreshWidget();
}

// The player's own row

void TopRunPanel::InitializeFrozenMeScore() {
    if (_mePlayerIndex < 0)
        return;
    const Rival& me = _lastDisplayedTopRun->players.at(_mePlayerIndex);
    // Copied once and then kept: later updates only fill the same row with new data. Without a
    // template it stays none, and the next update tries again.
    if (!_frozenMeScoreWidget) {
        const auto row = RowTemplateFor(*me);
        if (!row)
            return;
        _frozenMeScoreWidget = Engine::Ref(&Engine::Copy(*row, _frozenMeWidgetRoot.Get()));
    }
    SetupRow(*_frozenMeScoreWidget, me, _mePlayerIndex);
    _frozenMeScoreWidget->SetRefreshOnEnable(true);
}
void TopRunPanel::PlayOpenSequence() {
    const auto& slots = _recycleScrolling->RecycleScrollingSlots();
    if (_mePlayerIndex < 0 || _mePlayerIndex >= std::ssize(slots))
        return;
    const auto& slot = slots[_mePlayerIndex];
    if (!slot)
        return;
    Engine::RectTransform& place = *slot->GetTransform().Rectangle();
    // The layout has to be settled first, or the scroll would aim at a position that the new rows
    // haven't taken yet.
    Engine::LayoutAllNow();
    // Scrolls once for each time the list comes into sight, but the frozen row is tied to the slot
    // on every call, since an update may have moved the player to another one.
    if (!std::exchange(_didAutoScroll, true))
        _scrollListSnapping->ScrollToElement(place);
    _scrollListFrozenElement->Initialize(Engine::Ref(&place));
}

// Both tabs

void TopRunAndLeaderboardsSlice::UpdateContext() {
    TabbedSlice::UpdateContext();
    // The prompt is renewed at once even on a hidden tab, while the tournament waits until its
    // panel is enabled.
    _topRunPanel->RefreshFacebookWidget();
    _topRunPanel->UpdateWhenEnabled();
    _leaderboardsPanel->RefreshFacebookWidget();
    _leaderboardsPanel->UpdateWhenEnabled();
}

void Describe(Engine::TypeBuilder<TopRunPanel>& type) {
    using Engine::MayBeNone;
    using Self = TopRunPanel;
    // The fields marked MayBeNone are optional. The panel uses the others without checking them,
    // so they have to be set in content.
    type.Base<TabbedPanel>()
        .Field<&Self::_topRunHeader>()
        .Field<&Self::_topRunWidgets>()
        .Field<&Self::_weekFinishedGroup>()
        .Field<&Self::_lastWeekLabel>()
        .Field<&Self::_lastWeekMedal>()
        .Field<&Self::_topRunInternetConnectionInfoGroup>()
        .Field<&Self::_topRunInternetConnectingOverlay>()
        .Field<&Self::_topRunInternetDisconnectedOverlay>()
        .Field<&Self::_recycleScrolling>()
        .Field<&Self::_tooltipsParent>()
        .Field<&Self::_bracketVisuals>()
        .Field<&Self::_rewardInfoWidget>()
        .Field<&Self::_medalInfoWidget>()
        .Field<&Self::_multiplierTipWidget>()
        .Field<&Self::_meScoreWidget>(MayBeNone())
        .Field<&Self::_uiElementSpawner>()
        .Field<&Self::_frozenMeWidgetRoot>()
        .Field<&Self::_scrollListFrozenElement>()
        .Field<&Self::_scrollListSnapping>()
        .Field<&Self::_facebookWidget>(MayBeNone())
        .Field<&Self::_facebookWidgetNoReward>(MayBeNone())
        .Field<&Self::_userWarningEvent>()
        .Operation("HandleTopRunInternetReconnect", &Self::HandleTopRunInternetReconnect);
}
void Describe(Engine::TypeBuilder<TopRunAndLeaderboardsSlice>& type) {
    using Self = TopRunAndLeaderboardsSlice;
    type.Base<TabbedSlice>().Field<&Self::_topRunPanel>().Field<&Self::_leaderboardsPanel>();
}
static const Engine::Described<TopRunPanel> topRunPanel;
static const Engine::Described<TopRunAndLeaderboardsSlice> topRunAndLeaderboardsSlice;

}  // namespace QARVO::Dunrail

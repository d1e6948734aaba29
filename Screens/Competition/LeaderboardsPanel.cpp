/*
 * Fills a recycled list with the leaderboard's players and shows or hides an invitation to sign
 * in. The panel is its own list provider: UpdateLeaderboards stores the players and announces
 * them, and the list asks back for count, parent, template and contents. An update wanted while
 * the panel is off is put off by a flag, which OnEnabled takes up.
 */
#include "Screens/Competition/LeaderboardsPanel.h"

#include "App/AppManagers.h"
#include "Backend/Friends/LeaderboardsManager.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Meta/Collection/CharactersManager.h"
#include "Screens/Settings/ConnectSocialProviderWidget.h"
#include "UI/Lists/UIRecycleScrolling.h"

namespace QARVO::Dunrail {

void RefreshSocialPrompt(const Engine::Ref<ConnectSocialProviderWidget>& withReward,
                         const Engine::Ref<ConnectSocialProviderWidget>& withoutReward) {
    // A reward is promised only when the sign-in gift names a character; otherwise the widget
    // without one is chosen.
    const bool hasReward = !Meta::AppManagers::Characters().GiftForSigningIn().Character.empty();
    const auto& shown = hasReward ? withReward : withoutReward;
    const auto& hidden = hasReward ? withoutReward : withReward;
    // This comes before the check on the chosen widget, so the wrong one disappears even when
    // there is none to take its place.
    if (hidden)
        hidden->Object().SetActive(false);
    if (!shown)
        return;
    shown->RefreshState();
    shown->Object().SetActive(shown->ConnectionStatus() == SocialConnectionStatus::NotConnected);
}

Meta::LeaderboardsManager& LeaderboardsPanel::LeaderboardsController() { return Meta::AppManagers::Leaderboards(); }

void LeaderboardsPanel::OnEnabled() {
    TabbedPanel::OnEnabled();
    RefreshFacebookWidget();
    // Reading the flag also clears it, so a postponed update is done once; later showings merely
    // refresh the rows already there.
    if (std::exchange(_updateDataOnEnable, false))
        UpdateLeaderboards();
    else
        _recycleScrolling->RefreshElements();
}
void LeaderboardsPanel::UpdateWhenEnabled() {
    if (IsOn())
        UpdateLeaderboards();
    else
        _updateDataOnEnable = true;
}
void LeaderboardsPanel::UpdateLeaderboards() {
    // The new list must be in place before NotifyNewData, since GetNumberOfChildren and
    // BuildElement both read it.
    _leaderboards = LeaderboardsController().GetLeaderboardsPlayers(true);
    _recycleScrolling->SetProvider(Engine::Ref<IRecycleScrollingProvider>(this));
    _recycleScrolling->NotifyNewData();
}

int LeaderboardsPanel::GetNumberOfChildren(UIRecycleScrolling& /*list*/) {
    return static_cast<int>(_leaderboards.size());
}
Engine::Transform* LeaderboardsPanel::GetElementParent(UIRecycleScrolling& /*list*/, int /*index*/) {
    return _leaderboardsRoot.Get();
}
Engine::Ref<UIRecycleScrollingElement> LeaderboardsPanel::GetElementTemplate(UIRecycleScrolling& /*list*/,
                                                                             int /*index*/) {
    return _row;
}
void LeaderboardsPanel::BuildElement(UIRecycleScrollingElement& element, int index) {
    auto& row = static_cast<LeaderboardsScoreWidget&>(element);
    const auto& player = _leaderboards.at(index);
    // A row that already shows this player with the same standing keeps its texts and only asks
    // for the picture again.
    if (row.IsUpToDate(player, index))
        row.RefreshImage();
    else
        row.BuildWidget(player, index);
}

void Describe(Engine::TypeBuilder<LeaderboardsPanel>& type) {
    using Self = LeaderboardsPanel;
    type.Base<TabbedPanel>()
        .Field<&Self::_updateDataOnEnable>()
        .Field<&Self::_recycleScrolling>()
        .Field<&Self::_row>()
        .Field<&Self::_leaderboardsRoot>()
        .Field<&Self::_facebookWidget>(Engine::MayBeNone())
        .Field<&Self::_facebookWidgetNoReward>(Engine::MayBeNone());
}
static const Engine::Described<LeaderboardsPanel> leaderboardsPanel;

}  // namespace QARVO::Dunrail

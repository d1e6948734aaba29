#pragma once

#include "Engine/Platform/DateTime.h"
#include "Screens/Competition/LeaderboardsPanel.h"
#include "Screens/Competition/ScoreRows.h"

#include <map>
#include <string>

namespace QARVO::Dunrail {

namespace Meta {
struct TopRunGroup;
}
class EventChannelUserWarning;
class ScrollListFrozenElement;
class ScrollListSnapping;
class TopRunBracketRewardInfoWidget;
class TopRunBracketVisuals;
class TopRunBracketWidget;
class TopRunHeader;
class TopRunMedalTipWidget;
class TopRunMultiplierTipWidget;
class UIElementSpawner;

/// The tournament of the week: everybody below the bracket that his best run has reached.
///
/// It shows the tournament, that it is being fetched, or that there is no connection. The manager fetches it,
/// and tells when that begins and ends. The player's own row stays in sight while the list scrolls.
class TopRunPanel final : public TabbedPanel, public IRecycleScrollingProvider {
public:
    static constexpr const char* WeekKey = "ui.toprun.week";
    using Group = std::shared_ptr<const Meta::TopRunGroup>;

    static Group ActiveTopRun();
    void RefreshFacebookWidget() const { RefreshSocialPrompt(_facebookWidget, _facebookWidgetNoReward); }
    void UpdateWhenEnabled();              // now, or as soon as it is shown
    void HandleTopRunInternetReconnect();  // for its button

    int GetNumberOfChildren(UIRecycleScrolling& list) override;
    Engine::Transform* GetElementParent(UIRecycleScrolling& list, int index) override;
    Engine::Ref<UIRecycleScrollingElement> GetElementTemplate(UIRecycleScrolling& list, int index) override;
    void BuildElement(UIRecycleScrollingElement& element, int index) override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<TopRunPanel>& type);
    using Rival = std::shared_ptr<Meta::TournamentMetaPlayer>;

    void TryRefreshTopRun(bool force);
    void OnTopRunStatusChanged();
    void ShowConnecting() const;
    void ShowOffline() const;
    void ShowCountryAlone() const;
    void UpdateTopRun();
    void ShowTopRun(const Group& group);
    void BuildBrackets(const Meta::TopRunGroup& group);
    bool DidPlacesChange(const Meta::TopRunGroup& group);
    void ShowLastWeek(const Meta::TopRunGroup& group) const;
    void SetupRow(TopRunScoreWidget& row, const Rival& player, int position);
    void InitializeFrozenMeScore();
    void PlayOpenSequence();
    void RefreshTopRunList();
    Engine::Ref<TopRunBracketWidget> BlockOf(const Meta::TournamentMetaPlayer& player) const;
    Engine::Ref<TopRunScoreWidget> RowTemplateFor(const Meta::TournamentMetaPlayer& player) const;

    // Set in content.
    Engine::Ref<TopRunHeader> _topRunHeader;
    Engine::Ref<Engine::SceneObject> _topRunWidgets;  // all that is seen of a tournament
    Engine::Ref<Engine::SceneObject> _weekFinishedGroup;
    Engine::Ref<Engine::TextLabel> _lastWeekLabel;
    Engine::Ref<TopRunMedalWidget> _lastWeekMedal;
    Engine::Ref<Engine::SceneObject> _topRunInternetConnectionInfoGroup;
    Engine::Ref<Engine::SceneObject> _topRunInternetConnectingOverlay;
    Engine::Ref<Engine::SceneObject> _topRunInternetDisconnectedOverlay;
    Engine::Ref<UIRecycleScrolling> _recycleScrolling;
    Engine::Ref<Engine::Transform> _tooltipsParent;
    Engine::Ref<TopRunBracketVisuals> _bracketVisuals;
    Engine::Ref<TopRunBracketRewardInfoWidget> _rewardInfoWidget;
    Engine::Ref<TopRunMedalTipWidget> _medalInfoWidget;
    Engine::Ref<TopRunMultiplierTipWidget> _multiplierTipWidget;
    Engine::Ref<TopRunScoreWidget> _meScoreWidget;  // a template for the player's own row; may be none
    Engine::Ref<UIElementSpawner> _uiElementSpawner;
    Engine::Ref<Engine::Transform> _frozenMeWidgetRoot;
    Engine::Ref<ScrollListFrozenElement> _scrollListFrozenElement;
    Engine::Ref<ScrollListSnapping> _scrollListSnapping;
    Engine::Ref<ConnectSocialProviderWidget> _facebookWidget;  // these two may be none
    Engine::Ref<ConnectSocialProviderWidget> _facebookWidgetNoReward;
    Engine::Ref<EventChannelUserWarning> _userWarningEvent;

    bool _updateDataOnEnable = true;
    bool _didAutoScroll = false;
    bool _hasPendingOpenSequence = false;
    bool _socialProviderStatusChanged = false;  // names and pictures may be others now
    bool _isRefreshingTopRun = false;
    int _mePlayerIndex = -1;
    Engine::Ref<TopRunScoreWidget> _frozenMeScoreWidget;
    Engine::Ref<Slice> _parentSlice;
    std::map<std::string, Engine::Ref<TopRunBracketWidget>> _brackets;
    Group _lastDisplayedTopRun;            // the list is served from it: the manager may have a newer one
    std::vector<std::string> _lastPlaces;  // the bracket of each player
    Engine::Ref<TopRunScoreWidget> _lastUsedMeWidget;
    Engine::DateTime _nextLook;  // after a failed fetch the week is still over, so it waits before it tries again
    Engine::Subscription _viewShown;
    std::vector<Engine::Subscription> _subscriptions;
};

/// The tournament, and the friends beside it.
class TopRunAndLeaderboardsSlice final : public TabbedSlice {
public:
    void UpdateContext() override;

private:
    friend void Describe(Engine::TypeBuilder<TopRunAndLeaderboardsSlice>& type);
    Engine::Ref<TopRunPanel> _topRunPanel;
    Engine::Ref<LeaderboardsPanel> _leaderboardsPanel;
};

}  // namespace QARVO::Dunrail

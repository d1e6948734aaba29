#pragma once

#include "Screens/Competition/ScoreRows.h"
#include "UI/Lists/IRecycleScrollingProvider.h"
#include "UI/Navigation/TabbedSlice.h"

namespace QARVO::Dunrail {

namespace Meta {
class LeaderboardsManager;
}
class ConnectSocialProviderWidget;

/// Invites the player to sign in, until he has: with the promise of a reward where that is allowed. Either may
/// be none.
void RefreshSocialPrompt(const Engine::Ref<ConnectSocialProviderWidget>& withReward,
                         const Engine::Ref<ConnectSocialProviderWidget>& withoutReward);

/// The player among his friends, by their best runs ever.
class LeaderboardsPanel final : public TabbedPanel, public IRecycleScrollingProvider {
public:
    static Meta::LeaderboardsManager& LeaderboardsController();

    void RefreshFacebookWidget() const { RefreshSocialPrompt(_facebookWidget, _facebookWidgetNoReward); }
    void UpdateWhenEnabled();  // now, or as soon as it is shown
    void UpdateLeaderboards();

    int GetNumberOfChildren(UIRecycleScrolling& list) override;
    Engine::Transform* GetElementParent(UIRecycleScrolling& list, int index) override;
    Engine::Ref<UIRecycleScrollingElement> GetElementTemplate(UIRecycleScrolling& list, int index) override;
    void BuildElement(UIRecycleScrollingElement& element, int index) override;

protected:
    void OnEnabled() override;

private:
    friend void Describe(Engine::TypeBuilder<LeaderboardsPanel>& type);

    // Set in content.
    bool _updateDataOnEnable = true;
    Engine::Ref<UIRecycleScrolling> _recycleScrolling;
    Engine::Ref<LeaderboardsScoreWidget> _row;  // a template
    Engine::Ref<Engine::Transform> _leaderboardsRoot;
    Engine::Ref<ConnectSocialProviderWidget> _facebookWidget;  // these two may be none
    Engine::Ref<ConnectSocialProviderWidget> _facebookWidgetNoReward;

    std::vector<std::shared_ptr<Meta::LeaderboardMetaPlayer>> _leaderboards;  // the best first
};

}  // namespace QARVO::Dunrail

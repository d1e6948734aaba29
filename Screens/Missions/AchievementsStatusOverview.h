/*
 * Declares the awards tab, which is a panel and at the same time the data source of its scroll
 * list. It holds its own sorted list of shared awards, and the indices passed to the provider
 * methods are positions in that list.
 */
#pragma once

#include "UI/Lists/IRecycleScrollingProvider.h"
#include "UI/Navigation/TabbedSlice.h"

#include <memory>

namespace Engine {
class Camera;
}

namespace QARVO::Dunrail {

class AchievementTrophyWidget;
class AchievementWidget;
class ConnectSocialProviderWidget;
class RewardViewSystem;
namespace Meta {
class Achievement;
}

/// All awards, first those that can be collected.
class AchievementsStatusOverview final : public TabbedPanel, public IRecycleScrollingProvider {
public:
    using Award = std::shared_ptr<Meta::Achievement>;

    // Fetches the list anew, so awards that the manager has replaced are picked up.
    void UpdateAchievements();
    // Fetches nothing: it renews the connect widget, if there is one, and the order of the awards
    // already held.
    void RefreshElements();

    int GetNumberOfChildren(UIRecycleScrolling& list) override;
    Engine::Transform* GetElementParent(UIRecycleScrolling& list, int index) override;
    Engine::Ref<UIRecycleScrollingElement> GetElementTemplate(UIRecycleScrolling& list, int index) override;
    void BuildElement(UIRecycleScrollingElement& element, int index) override;

protected:
    void OnEnabled() override;

private:
    friend void Describe(Engine::TypeBuilder<AchievementsStatusOverview>& type);
    // Pass false if the scroll list is told of the change by the caller.
    void RefreshAchievements(bool refreshExisting);
    void CollectReward(const Award& achievement);

    // Set in content.
    Engine::Ref<ConnectSocialProviderWidget> _connectToFacebookWidget;  // may be none
    Engine::Ref<Engine::Camera> _renderCamera;                          // may be none
    Engine::Ref<RewardViewSystem> _rewardViewSystem;
    Engine::Ref<UIRecycleScrolling> _recycleScrolling;
    Engine::Ref<Engine::Transform> _content;
    Engine::Ref<AchievementWidget> _award;
    Engine::Ref<AchievementTrophyWidget> _awardSet;

    // Indexed without a range check, so the scroll list must be notified after a change in its
    // size.
    std::vector<Award> _achievements;
};

}  // namespace QARVO::Dunrail

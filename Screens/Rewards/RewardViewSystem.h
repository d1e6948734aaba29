#pragma once

#include "Engine/Event.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "GameData/Records/RewardItemData.h"
#include "Screens/StateInfos.h"
#include "UI/Navigation/ViewConfig.h"

#include <memory>
#include <queue>
#include <vector>

namespace QARVO::Dunrail {

namespace Meta::Data {
struct ProductData;
}

/// From where a reward is shown, which decides what its screen looks like.
enum class RewardPlacement {
    Default,
    OpenLootbox,
    EndRun,
    CharactersScreen,
    BoardsScreen,
    AchievementsScreen,
    DailyEventPopup,
    Store,
    NotEnoughCoinsOrKeys,
    NotEnoughEventCoins,
    SeasonHuntRewards,
    CharacterEventRewards,
    TopRunResult,
    NotEnoughOtherCurrency,
};

/// Knows a view for some rewards.
struct IRewardViewProvider {
    virtual const Engine::Ref<ViewConfig>& View() const = 0;
    virtual bool ShouldUseView(Meta::Data::RewardType rewardType, RewardPlacement placement) const = 0;

protected:
    ~IRewardViewProvider() = default;
};
/// The view for one kind of reward from one place.
struct RewardViewRule final : IRewardViewProvider {
    Meta::Data::RewardType _rewardType = Meta::Data::RewardType::Default;
    RewardPlacement _placement = RewardPlacement::Default;
    Engine::Ref<ViewConfig> _viewConfig;

    const Engine::Ref<ViewConfig>& View() const override { return _viewConfig; }
    bool ShouldUseView(Meta::Data::RewardType rewardType, RewardPlacement placement) const override {
        return rewardType == _rewardType && placement == _placement;
    }
};
/// The view for one kind of reward, wherever it comes from.
struct RewardViewPair final : IRewardViewProvider {
    Meta::Data::RewardType _rewardType = Meta::Data::RewardType::Default;
    Engine::Ref<ViewConfig> _viewConfig;

    const Engine::Ref<ViewConfig>& View() const override { return _viewConfig; }
    bool ShouldUseView(Meta::Data::RewardType rewardType, RewardPlacement /*placement*/) const override {
        return rewardType == _rewardType;
    }
};

/// Shows reward views one after the other: each that closes opens the next.
class RewardViewQueue {
public:
    using Context = std::shared_ptr<NavigationContext>;

    explicit RewardViewQueue(Engine::Ref<ViewConfig> viewAfterQueue) : _viewAfterQueue(std::move(viewAfterQueue)) {}

    void QueueView(Context context);
    void GoThroughQueue();
    void SetQueueEndedCallback(std::function<void()> callback) { _queueEndedCallback = std::move(callback); }
    Context DisplayedContext() const;  // none when nothing is shown

private:
    void Open(Context context);

    Engine::Ref<ViewConfig> _viewAfterQueue;
    std::queue<Context> _queue;
    std::function<void()> _queueEndedCallback;  // without a view after it
    bool _firstView = true;
    Context _displayedContext;
};

/// Shows players what they were given. Giving it is the business of whoever calls.
///
/// Callers may attach callbacks to the `RewardSliceStateInfo` in the context that they get. They get none
/// when no view shows such a reward.
class RewardViewSystem final : public Common::DataAssetSystem {
public:
    using Context = std::shared_ptr<NavigationContext>;
    using View = Engine::Ref<ViewConfig>;
    using Reward = Meta::Data::RewardItemData;
    using State = std::shared_ptr<StateInfo>;  // what the view needs besides the reward; may be none

    View GetRewardView(const Reward& reward, RewardPlacement placement) const;

    Context ShowRewardView(const Reward& reward, RewardPlacement placement, const View& nextView,
                           const State& additionalStateInfo);
    /// Opens all boxes that wait in the queue of that origin.
    Context ShowQueuedLootboxRewardView(const std::string& lootboxId, Meta::RewardOrigin origin,
                                        RewardPlacement placement, const View& nextView);
    Context QueueRewardView(const Reward& reward, RewardPlacement placement, const View& nextView,
                            const State& additionalStateInfo);
    void ShowMultipleRewardViews(const std::vector<Reward>& rewards, RewardPlacement placement, const View& nextView,
                                 const State& additionalStateInfo);
    /// Of a product that is no bundle only the first item.
    void ShowRewardViewForProduct(const Meta::Data::ProductData& product, RewardPlacement placement,
                                  const View& nextView, Meta::RewardOrigin origin);
    Context ShowView(const Reward& reward, const View& view, const View& nextView, const State& additionalStateInfo,
                     bool queueNavigation = false);

    /// Heard when a directly shown view has been asked for, and when a chain of views has ended. A chain
    /// tells those who listened at its beginning.
    [[nodiscard]] Engine::Subscription OnLastRewardShown(Engine::Delegate<> listener) {
        return Engine::SubscribeTo(_onLastRewardShown, std::move(listener));
    }

protected:
    void OnEnabled() override;

private:
    friend void Describe(Engine::TypeBuilder<RewardViewSystem>& type);
    static Context GetViewContext(const Reward& reward, const View& view, const View& nextView,
                                  const State& additionalStateInfo);
    RewardViewQueue& Queue(const View& nextView);
    Context AddToQueue(const Reward& reward, const View& view, const View& nextView, const State& additionalStateInfo);
    void StartQueue();

    // Set in content.
    std::vector<RewardViewPair> _defaultViews;
    std::vector<RewardViewRule> _customViewRules;

    std::vector<const IRewardViewProvider*> _viewProviders;  // the rules first
    std::unique_ptr<RewardViewQueue> _currentQueue;
    std::shared_ptr<Engine::Listeners<>> _onLastRewardShown = std::make_shared<Engine::Listeners<>>();
};

}  // namespace QARVO::Dunrail

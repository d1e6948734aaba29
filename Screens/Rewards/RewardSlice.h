#pragma once

#include "Engine/SceneObject.h"
#include "Screens/Rewards/BaseRewardSlice.h"

namespace QARVO::Dunrail {

class EventCoinsMiniBar;
class IntValueWidget;
class MenuHoverboardContainer;
class UIItemVisualsSystem;

/// Shows a reward as a model. What it is stands in a view of its own, which opens over this one.
class RewardSlice : public BaseRewardSlice {
public:
    using Reward = Meta::Data::RewardItemData;
    using Model = Engine::Ref<Engine::SceneObject>;

    void SetData(const std::shared_ptr<RewardSliceStateInfo>& /*state*/) override {}

protected:
    /// The player has the reward already; the counters show it only together with the details.
    void PrepareForShowingReward();
    void ShowEventCoins(bool areGiven);             // only whoever gets some sees how many there are
    Model CreateRewardModel(const Reward& reward);  // none when nothing stands for it
    void OnRewardDisplayed();
    void DisplayRewardDetails(const Reward& reward);
    void CloseRewardDetails();
    void Close();  // the details, and as soon as these are gone this view
    bool IsClosing() const { return _isClosing; }
    const UIItemVisualsSystem& Visuals() const { return *_itemVisualsSystem; }

private:
    friend void Describe(Engine::TypeBuilder<RewardSlice>& type);
    Model GetRewardModel(const Reward& reward) const;  // a template
    void LockCounters(bool isLocked);

    // Set in content.
    Engine::Ref<Engine::Transform> _rewardRoot;
    Engine::Ref<IntValueWidget> _currentCoinsText;
    Engine::Ref<IntValueWidget> _currentKeysText;
    Engine::Ref<EventCoinsMiniBar> _eventCoinsMiniBar;  // may be none
    Engine::Ref<UIItemVisualsSystem> _itemVisualsSystem;
    Engine::Ref<MenuHoverboardContainer> _hoverboardContainerTemplate;  // may be none: boxes hold no boards
    Engine::Ref<ViewConfig> _rewardDetailsView;
    Engine::Event<> _onRewardDisplayed;

    Model _rewardInstance;
    bool _isClosing = false;
};
void Describe(Engine::TypeBuilder<RewardSlice>& type);

}  // namespace QARVO::Dunrail

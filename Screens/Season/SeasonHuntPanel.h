#pragma once

#include "Screens/Season/SeasonTier.h"
#include "Screens/StateInfos.h"
#include "UI/Lists/IRecycleScrollingProvider.h"
#include "UI/Looks/ColorReceivers.h"
#include "UI/Navigation/TabbedSlice.h"

namespace QARVO::Dunrail {

namespace Meta {
class CitiesManager;
class SeasonHunt;
namespace Data {
struct SeasonHuntData;
}
}  // namespace Meta
class BaseLocalized;
class RewardViewSystem;
class ScrollListSnapping;
class SeasonHuntProgressWidget;
class SeasonHuntUnlockTierSequence;
class SeasonStar;
class TooltipText;
class UIRecycleScrollingSlot;
class UITimeIndicator;

/// What an animation may impose on the season's list while it lasts.
struct ITierVisualOverride {
    virtual SeasonHuntTierVisualState GetTierVisualStateOverride(int tierIndex) = 0;  // Default: none
    virtual bool IsTierDisplayedAsCurrent(int tierIndex) = 0;
    virtual void HandleTierWidgetBuilt(SeasonHuntTierWidget& tierWidget) = 0;

protected:
    ~ITierVisualOverride() = default;
};

/// Paints a part of a screen in the season's own colours.
class SeasonHuntColorReceiver final : public Engine::Component {
public:
    void ApplyColors(const Meta::Data::SeasonHuntData& seasonHuntData) const;

private:
    friend void Describe(Engine::TypeBuilder<SeasonHuntColorReceiver>& type);
    std::vector<ColorReceiver> _colorReceivers;
};

/// Over the season's list: where it takes place, how long it lasts, and how far the next reward is.
class SeasonHuntTopBanner final : public Engine::Component {
public:
    using Season = std::shared_ptr<Meta::SeasonHunt>;

    static Meta::CitiesManager& CityController();
    const Engine::Ref<SeasonHuntProgressWidget>& ProgressWidget() const { return _progressWidget; }

    void SetData(const Season& season);
    void SetRenderCamera(const Engine::Ref<Engine::Camera>& camera);
    void UpdateTimer();
    void ShowExpired();
    void Refresh();

private:
    friend void Describe(Engine::TypeBuilder<SeasonHuntTopBanner>& type);
    void ShowCity();

    // Set in content.
    Engine::Ref<Engine::SceneObject> _cityTextParent;
    Engine::Ref<BaseLocalized> _currentCityText;
    Engine::Ref<UITimeIndicator> _timeIndicator;
    Engine::Ref<Engine::SceneObject> _timerExpiredParent;
    Engine::Ref<SeasonHuntProgressWidget> _progressWidget;
    std::vector<Engine::Ref<SeasonHuntColorReceiver>> _colorReceivers;

    Season _currentSeasonHunt;
};

/// The season: all that it brings, in the order in which the player gets it.
///
/// Rewards are taken one after the other. What was reached since the last visit is unlocked before his eyes.
class SeasonHuntPanel final : public TabbedPanel, public IRecycleScrollingProvider, public ISeasonHuntPanel {
public:
    static constexpr const char* TierLockedHint = "ui.seasonHunt.rewardHint";
    static constexpr const char* ClaimOtherRewardsHint = "ui.seasonHunt.getPreviousRewards";
    static constexpr const char* TimeGatedHint = "ui.hunts.moreRewardsIn";
    static constexpr const char* TimedTierToolTip = "ui.seasonHunt.timedTierTooltip";

    // For the list.
    int GetNumberOfChildren(UIRecycleScrolling& list) override;
    Engine::Transform* GetElementParent(UIRecycleScrolling& list, int index) override;
    Engine::Ref<UIRecycleScrollingElement> GetElementTemplate(UIRecycleScrolling& list, int index) override;
    void BuildElement(UIRecycleScrollingElement& element, int index) override;

    // For what stands in it.
    SeasonHuntTierVisualState GetTierVisualState(int tierIndex) override;
    bool IsTierDisplayedAsCurrent(int tierIndex) override;
    void HandleTryClaimReward(SeasonHuntTierWidget& tierWidget) override;
    void HandleTrySkipTier() override;

    // For its buttons.
    void HandleShowInfoPopup();
    void HandleProgressWidgetClicked();

    // For the animation.
    Engine::Ref<SeasonHuntTierWidget> GetTierWidget(int tierIndex) const;  // none while it is out of sight
    Engine::Ref<Engine::RectTransform> GetTierWidgetSlotTransform(int tierIndex) const;
    void ScrollToTier(int tierIndex, bool immediate);
    void EnsureLayoutsReady();
    void OverrideTierVisualStates(Engine::Ref<ITierVisualOverride> visualOverride) {
        _tierVisualOverride = std::move(visualOverride);
    }
    void SetDirty() { _isDirty = true; }

protected:
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<SeasonHuntPanel>& type);
    using Season = std::shared_ptr<Meta::SeasonHunt>;

    void OnPrepareShow();
    void OnViewFullyShown();
    void HandleSeasonHuntRefreshed();
    void HandleSeasonHuntTierSkipped();
    bool HasData() const;
    void Repopulate();
    void ShowExpired(bool hasData);
    void ShowStar() const;
    void DoOpenSequence();
    bool TryShowNewSeasonPopup();
    void TryPrepareAnimation();
    void AutoScrollToTarget();
    std::pair<int, bool> FindAutoScrollTarget() const;  // a tier, and whether to jump there
    void ShowToolTip(Engine::Transform& anchor, const char* key, bool showTimer);

    // Set in content.
    Engine::Ref<SeasonHuntTopBanner> _topBanner;
    Engine::Ref<SeasonStar> _star;  // may be none
    Engine::Ref<Engine::SceneObject> _seasonHuntExpiredNoData;
    Engine::Ref<Engine::SceneObject> _seasonHuntExpired;
    Engine::Ref<TooltipText> _tip;  // may be none
    Engine::Ref<SeasonHuntUnlockTierSequence> _unlockSequence;
    Engine::Ref<QARVOButton> _infoButton;
    Engine::Ref<UIRecycleScrolling> _recycleScrolling;
    Engine::Ref<ScrollListSnapping> _scrollListSnapping;
    Engine::Ref<Engine::Transform> _elementsRoot;
    Engine::Ref<SeasonHuntTierWidget> _tier;  // templates; the first and the last tier may have their own
    Engine::Ref<SeasonHuntTierWidget> _firstTier;
    Engine::Ref<SeasonHuntTierWidget> _lastTier;
    Engine::Ref<Engine::Camera> _renderImageCamera;
    Engine::Ref<Engine::Transform> _renderModelRoot;
    Engine::Ref<RewardViewSystem> _rewardViewSystem;
    Engine::Ref<ViewConfig> _newSeasonHuntViewConfig;  // may be none
    Engine::Ref<ViewConfig> _skipTierViewConfig;
    Engine::Ref<ViewConfig> _seasonHuntInfoViewConfig;

    Season _currentSeasonHunt;
    std::shared_ptr<SeasonHuntPanelStateInfo> _stateInfo;
    Engine::Ref<Slice> _parentSlice;
    int _autoScrollIndex = -1;
    Engine::Ref<ITierVisualOverride> _tierVisualOverride;
    Engine::Tween _hint;  // until it goes away
    bool _hasBeenShown = false;
    bool _waitingForNewSeasonPopup = false;
    bool _isDirty = false;
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail

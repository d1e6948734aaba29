#pragma once

#include "Analytics/Events/AdEvents.h"
#include "GameData/Records/RewardItemData.h"
#include "GameData/Records/RewardedPopups.h"
#include "UI/Navigation/Slice.h"

#include <optional>

namespace Engine {
class Image;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class AdsButtonWidget;
class RewardItemWidget;
class RewardViewSystem;
class UIItemVisualsSystem;
struct RewardedPopupStateInfo;

/// A small offer that has opened by itself. It pays for an ad, and counts as shown once it closes.
class BaseRewardedPopupSlice : public Slice {
public:
    using Reward = Meta::Data::RewardItemData;

    void PrepareShow() override;
    void UpdateSlice() override;

    // For buttons.
    virtual void HandleOnClosePopup();
    virtual void HandleOnAdButtonClicked() {}

protected:
    using Action = Meta::PopupClosedEvent::Action;

    virtual void InitializeRewardedPopup();
    virtual void HandleOnWatchedAdSuccess() {}
    virtual void HandleOnWatchedAdFailure() {}
    virtual void ClosePopup();

    void NotifyPopupClosed(Action action);
    // They close first: the screens that show rewards find the wallet filled, and nothing over them.
    void GiveRewardAndClosePopup(const Reward& reward, Meta::RewardOrigin origin);
    void GiveRewardsAndClosePopup(const std::vector<Reward>& rewards, Meta::RewardOrigin origin);

    const std::shared_ptr<RewardedPopupStateInfo>& StateInfo() const { return _stateInfo; }
    const Engine::Ref<AdsButtonWidget>& AdsButton() const { return _adsButtonWidget; }

private:
    friend void Describe(Engine::TypeBuilder<BaseRewardedPopupSlice>& type);

    // Set in content.
    Engine::Ref<AdsButtonWidget> _adsButtonWidget;  // may be none
    Engine::Ref<RewardViewSystem> _rewardViewSystem;

    Meta::PopupClosedEvent _popupClosedEvent;
    std::shared_ptr<RewardedPopupStateInfo> _stateInfo;
    std::vector<Engine::Subscription> _adEvents;
};
template <class T>
class RewardedPopupSlice : public BaseRewardedPopupSlice {
protected:
    const T& RewardedPopupData() const;
};

/// A box.
class SurpriseGiftRewardedPopupSlice final : public RewardedPopupSlice<Meta::Data::SurpriseGiftRewardedPopupData> {
public:
    static constexpr const char* HeaderTextKey = "ui.popups.surpriseGiftHeader";

protected:
    void InitializeRewardedPopup() override;
    void HandleOnWatchedAdSuccess() override;

private:
    friend void Describe(Engine::TypeBuilder<SurpriseGiftRewardedPopupSlice>& type);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _headerText;
    Engine::Ref<Engine::Image> _lootboxImage;
    Engine::Ref<UIItemVisualsSystem> _itemVisualsSystem;

    std::optional<Reward> _reward;
};

/// Two prizes, for who is quick.
class TimedRichesRewardedPopupSlice final : public RewardedPopupSlice<Meta::Data::TimedRichesRewardedPopupData> {
public:
    void UpdateSlice() override;

protected:
    void InitializeRewardedPopup() override;
    void HandleOnWatchedAdSuccess() override;

private:
    friend void Describe(Engine::TypeBuilder<TimedRichesRewardedPopupSlice>& type);

    // Set in content.
    Engine::Ref<Engine::Image> _timerImage;
    Engine::Ref<RewardItemWidget> _firstRewardWidget;
    Engine::Ref<RewardItemWidget> _secondRewardWidget;

    std::vector<Reward> _rewards;
    float _timer = 0.0f;  // seconds left
};

/// Coins for the hours in which he didn't play; twice as many for an ad.
class OfflineEarningsRewardedPopupSlice final
    : public RewardedPopupSlice<Meta::Data::OfflineEarningsRewardedPopupData> {
public:
    void HandleOnClaimRewards();  // for the button

protected:
    void InitializeRewardedPopup() override;
    void HandleOnWatchedAdSuccess() override;
    void ClosePopup() override;

private:
    friend void Describe(Engine::TypeBuilder<OfflineEarningsRewardedPopupSlice>& type);

    Engine::Ref<Engine::TextLabel> _coinText;  // set in content
    Reward _reward;
};

}  // namespace QARVO::Dunrail

#pragma once

#include "Ads/Library/Statuses.h"
#include "Engine/Component.h"
#include "Engine/Event.h"
#include "GameData/Records/RewardItemData.h"

#include <optional>
#include <vector>

namespace Engine {
class ClipPlayer;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class AdsButtonWidget;
class RewardItemWidget;
class RewardViewSystem;
class Slice;
enum class AdVisualState;

namespace Meta {
struct AdPlacementOptionsId;
namespace Data {
struct AdPlacementData;
}
}  // namespace Meta

/// An offer to watch an ad for a reward: it shows what the ad pays, and then what the player was given.
///
/// It hides when it may not be offered. Only its owner shows it again.
class RewardedAdWatchingControl : public Engine::Component {
public:
    using RewardItem = Meta::Data::RewardItemData;

    Engine::Event<RewardItem> OnAdWatchedSuccess;
    Engine::Event<> OnAdWatchedFailed;
    Engine::Event<> OnAdRequestFailed;

    virtual Meta::AdPlacementOptionsId GetAdPlacementOptionsId() const = 0;

    virtual void Initialize(Meta::Data::AdPlacementData* placement);
    virtual void Dismiss() {}

    const std::optional<RewardItem>& Reward() const { return _reward; }
    bool IsWatching() const;  // whoever hides it meanwhile takes away what the ad pays
    bool VisualsActive() const;
    void SetVisualsActive(bool areActive);
    void SetRewardVisualsActive(bool areActive);
    void SetButtonActive(bool isActive);

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    virtual void OnInnerEnabled() {}
    virtual void OnInnerDisable() {}
    virtual void OnAdButtonStateChanged(AdVisualState /*state*/) {}

    virtual std::optional<RewardItem> GetNextVideoReward();
    virtual void UpdateVisuals();
    virtual void WatchAdButton_OnWatchedAdSuccess();

    Meta::Data::AdPlacementData* AdPlacementData() const { return _adPlacementData; }
    void SetReward(std::optional<RewardItem> reward) { _reward = std::move(reward); }
    const Engine::Ref<AdsButtonWidget>& WatchAdButton() const { return _watchAdButton; }

private:
    friend void Describe(Engine::TypeBuilder<RewardedAdWatchingControl>& type);

    // Set in content.
    Ads::Services::RequestType _adRequestType = Ads::Services::RequestType::Single;
    Engine::Ref<RewardViewSystem> _rewardViewSystem;
    Engine::Ref<AdsButtonWidget> _watchAdButton;
    Engine::Ref<RewardItemWidget> _rewardVisuals;  // may be none
    Engine::Ref<Engine::SceneObject> _visualsRoot;

    std::optional<RewardItem> _reward;  // on offer
    Meta::Data::AdPlacementData* _adPlacementData = nullptr;
    std::vector<Engine::Subscription> _subscriptions;
};

/// Gives a few coins for an ad, in the shop.
class FreeCoinsAdWatchingControl final : public RewardedAdWatchingControl {
public:
    Meta::AdPlacementOptionsId GetAdPlacementOptionsId() const override;

protected:
    void WatchAdButton_OnWatchedAdSuccess() override;
};

/// The day's video. The first ones of a day pay best, so each looks different.
class DailyVideoAdWatchingControl : public RewardedAdWatchingControl {
public:
    Meta::AdPlacementOptionsId GetAdPlacementOptionsId() const override;

protected:
    void UpdateVisuals() override;
    void WatchAdButton_OnWatchedAdSuccess() override;

private:
    friend void Describe(Engine::TypeBuilder<DailyVideoAdWatchingControl>& type);
    void ShowLaterReward();

    // Set in content.
    Engine::Ref<Engine::SceneObject> _highValueRewardVisuals;
    Engine::Ref<Engine::SceneObject> _secondRewardVisuals;
    Engine::Ref<Engine::SceneObject> _thirdPlusVisualsRoot;
    std::vector<Engine::Ref<Engine::SceneObject>> _thirdPlusRewardVisuals;  // super box, keys, coins, box, small box
};

/// The day's video on the home screen, where it draws attention to itself as soon as there is one.
class MainMenuAdWatchingControl final : public DailyVideoAdWatchingControl {
public:
    static constexpr const char* ReadyAnimation = "DailyVideoButton_Ready";
    static constexpr const char* ShowUpAnimation = "DailyVideoButton_ShowUp";
    static constexpr const char* RestAnimation = "DailyVideoButton_Rest";  // in place of both while there is no film
    static constexpr const char* BackFromAdWatchKey = "BackFromAdWatchKey";

    void Initialize(Meta::Data::AdPlacementData* placement) override;
    void Dismiss() override { DismissDailyVideo(); }

    void PrepareDailyVideo();
    void DismissDailyVideo();
    void RefreshDailyVideo();

    /// Who has just watched an ad gets no other one on the home screen.
    static void SetBackFromAdWatch(bool isBack);
    void PlayShowUpAnimation();
    void PlayReadyAnimation();

protected:
    void OnAdButtonStateChanged(AdVisualState state) override;

private:
    friend void Describe(Engine::TypeBuilder<MainMenuAdWatchingControl>& type);
    void Play(const char* animation);
    void HandleAdWatchCancelled();

    Engine::Ref<Engine::ClipPlayer> _buttonAnimation;  // set in content; may be none

    Engine::Subscription _watched, _cancelled;
};

/// Offers the day's video to who lacks keys, when it pays keys.
class DailyKeysAdWatchingControl final : public RewardedAdWatchingControl {
public:
    Meta::AdPlacementOptionsId GetAdPlacementOptionsId() const override;

protected:
    void UpdateVisuals() override;
    void WatchAdButton_OnWatchedAdSuccess() override;

private:
    friend void Describe(Engine::TypeBuilder<DailyKeysAdWatchingControl>& type);
    Engine::Ref<Engine::TextLabel> SubHeadlineText;  // set in content
};

/// More of a reward that is shown just now. Its owner chooses the placement, and gives the rest.
class RewardMultiplierAdWatchingControl final : public RewardedAdWatchingControl {
public:
    static constexpr const char* DoubleUpTextKey = "ui.rewardDetails.getDoubleMultiplier";
    static constexpr const char* HighMultiplierTextKey = "ui.rewardDetails.getHighMultiplier";
    static constexpr const char* MultiplierTextKey = "ui.rewardDetails.multiplier";

    Meta::AdPlacementOptionsId GetAdPlacementOptionsId() const override;

protected:
    std::optional<RewardItem> GetNextVideoReward() override;
    void UpdateVisuals() override;
    void WatchAdButton_OnWatchedAdSuccess() override;

private:
    friend void Describe(Engine::TypeBuilder<RewardMultiplierAdWatchingControl>& type);

    // Set in content.
    Engine::Ref<Slice> _parentSlice;  // which shows the reward
    Engine::Ref<Engine::SceneObject> _doubleMultiplierRoot;
    Engine::Ref<Engine::SceneObject> _highMultiplierRoot;
    Engine::Ref<Engine::TextLabel> _doubleMultiplierText;
    Engine::Ref<Engine::TextLabel> _highMultiplierText;
    Engine::Ref<Engine::TextLabel> _bonusAmountText;
};

/// Offers a run's coins once more for an ad after it. Its owner gives them.
class DoubleCoinsAdWatchingControl final : public RewardedAdWatchingControl {
public:
    Meta::AdPlacementOptionsId GetAdPlacementOptionsId() const override;
    void Initialize(Meta::Data::AdPlacementData* placement) override;

protected:
    std::optional<RewardItem> GetNextVideoReward() override;
    void UpdateVisuals() override;
    void OnAdButtonStateChanged(AdVisualState state) override;
    void WatchAdButton_OnWatchedAdSuccess() override;

private:
    friend void Describe(Engine::TypeBuilder<DoubleCoinsAdWatchingControl>& type);

    // Set in content.
    int _minDoubleCoinsValueOffered = 500;  // also after a short run
    int _maxDoubleCoinsValueOffered = 3000;
    Engine::Ref<Engine::SceneObject> _activeVisuals;
    Engine::Ref<Engine::SceneObject> _loadingVisuals;
    Engine::Ref<Engine::SceneObject> _failureVisuals;
    Engine::Ref<Engine::SceneObject> _freeCoinsGroup;
    Engine::Ref<Engine::TextLabel> _numberOfCoinsButtonText;
    Engine::Ref<Engine::SceneObject> _doubleCoinsGroup;  // of an older offer; always hidden
    Engine::Ref<Engine::ClipPlayer> _animation;          // may be none

    std::optional<AdVisualState> _lastVisualState;
};

}  // namespace QARVO::Dunrail

#pragma once

#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Screens/Rewards/BaseRewardSlice.h"

#include <vector>

namespace Engine {
class Animator;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class BaseLocalized;

/// Lets the player open the bag with what an award brings. He gets it with the tap that closes the screen.
class AchievementRewardSlice final : public BaseRewardSlice {
public:
    enum class ScreenState { None, ClosedBag, SqueezingBag, OpeningBag, OpenBag, Done, Exiting };

    static constexpr const char *TapToContinueKey = "ui.openLootbox.tapToContinue",
                                *TapToOpenKey = "ui.openLootbox.tapToOpen";
    static constexpr const char *SqueezeTrigger = "Squeeze", *OpenTrigger = "Open", *ShineFxShowTrigger = "Show";

    void SetData(const std::shared_ptr<RewardSliceStateInfo>& state) override { _receivedReward = state->RewardData; }
    void PrepareShow() override;
    void UpdateSlice() override;
    void PrepareHide() override;

    void OnTapPointerDown();
    void OnTapPointerUp();
    void OnKey();               // for who has no finger on the screen
    void OpenAnimationEnded();  // of the bag
    void ExitView();

private:
    friend void Describe(Engine::TypeBuilder<AchievementRewardSlice>& type);
    void Enter(ScreenState state);
    void OpenBag();
    void ShowReward();
    void SpeedUp();
    Engine::Ref<Engine::SceneObject> CanOfTier() const;  // may be none

    // Set in content. Delays are in seconds.
    Engine::Ref<Engine::Animator> _rootAnimator;
    Engine::Ref<Engine::Animator> _bagAnimator;
    Engine::Ref<Engine::Animator> _shineFxAnimator;
    Engine::Ref<Engine::SceneObject> _rewardTextGrouping;
    Engine::Ref<BaseLocalized> _tapToContinueText;
    Engine::Ref<Engine::TextLabel> _achievementNameText;
    Engine::Ref<Engine::TextLabel> _rewardTierText;
    Engine::Ref<Engine::TextLabel> _rewardAmountText;
    float _rewardDetailsDisplayTime = 1.0f;
    float _speedUpDelay = 0.6f;
    float _animatorBoostSpeed = 2.0f;
    float _tapToContinueTextDelay = 0.3f;
    float _tapToContinueDelay = 0.3f;
    Engine::Event<> _onLootboxSqueeze;
    Engine::Event<> _onLootboxOpen;
    Engine::Event<> _onAllowTapToContinue;
    std::vector<Engine::Ref<Engine::SceneObject>> _canObjects;  // by tier
    Engine::Ref<Common::EventChannel> _backHandlingEvent;
    Engine::Ref<Common::EventChannel> _playBagOpenAudioEvent;  // may be none

    ScreenState _currentState = ScreenState::None;
    float _stateTime = 0.0f;
    float _speed = 1.0f;
    bool _hasTouch = false;
    bool _speedUp = false;
    Meta::Data::RewardItemData _receivedReward;
    std::shared_ptr<Meta::Achievement> _achievement;
    Engine::Subscription _back;
};

/// Lies on the bag's model, and tells its screen when the bag is open.
class AchievementBag final : public Engine::Component {
public:
    void OpenAnimationEnded();
};

/// A key that bobs and turns.
class AchievementRewardKeyAnimation final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<AchievementRewardKeyAnimation>& type);

    // Set in content.
    float _yRotateSpeed = 0.1f;  // degrees a second
    float _yBounceAmp = 0.1f;    // units
    float _yBounceSpeed = 0.1f;
    float _timeOffset = 0.0f;

    Engine::Vec3 _initialTransform;
};

}  // namespace QARVO::Dunrail

#pragma once

#include "Screens/Rewards/RewardSlice.h"

namespace Engine {
class Animator;
}

namespace QARVO::Dunrail {

class CityRevealWidget;

/// Shows a currency, a trophy, a board or a city that the player was given. A tap brings its details sooner, the next
/// one goes on.
class GetSingleRewardSlice final : public RewardSlice {
public:
    void SetData(const std::shared_ptr<RewardSliceStateInfo>& state) override;
    void PrepareShow() override;
    void PrepareHide() override;
    void UpdateContext() override;

    void OnTapToContinue();

private:
    enum class RewardState { Showing, SpeedUp, Shown };

    friend void Describe(Engine::TypeBuilder<GetSingleRewardSlice>& type);
    void After(float seconds, void (GetSingleRewardSlice::*what)());
    void Listen();
    void ShowCity();
    void ShowModel();
    void DisplayReward();
    void LetGo();

    // Set in content. Times are in seconds.
    float _rewardDetailsDisplayTime = 1.0f;
    float _clickDelay = 0.5f;    // from then on the player is heard
    float _dismissDelay = 0.3f;  // after the details
    float _animatorBoostSpeed = 2.0f;
    Engine::Ref<CityRevealWidget> _cityRevealWidget;
    Engine::Ref<Common::EventChannel> _backHandlingEvent;
    Engine::Ref<Common::EventChannel> _playSingleRewardAudioEvent;

    Engine::Ref<Engine::Animator> _currentAnimator;  // of the reward
    Reward _reward;
    RewardState _rewardState = RewardState::Showing;
    bool _isListening = false;
    Engine::Subscription _back;
};

}  // namespace QARVO::Dunrail

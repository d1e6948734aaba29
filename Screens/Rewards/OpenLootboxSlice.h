#pragma once

#include "Screens/Rewards/RewardSlice.h"

#include <optional>

namespace Engine {
class Animator;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class BaseLocalized;
class CharacterEventRewardInfoWidget;
class MenuLootboxController;
class RewardViewSystem;

namespace Meta {
class BoxOpenedEventChannel;
struct PendingLootboxItem;
namespace Data {
struct LootBoxData;
}
}  // namespace Meta

/// Lets the player open the boxes that he has won. A finger squeezes the box, and it bursts open when he lets
/// go.
///
/// It opens the next box of its queue, whichever it was asked for.
class OpenLootboxSlice final : public RewardSlice {
public:
    void SetData(const std::shared_ptr<RewardSliceStateInfo>& state) override;
    void PrepareShow() override;
    void UpdateContext() override;
    void UpdateSlice() override;
    void PrepareHide() override;

    void OnTapPointerDown();
    void OnTapPointerUp();
    void OnKey();  // presses and lets go
    void OnPrizesButtonClicked();

private:
    enum class ScreenState { ClosedBox, SqueezingBox, OpeningBox, OpenBox, Done, Exiting, ShowingAdditionalReward };

    friend void Describe(Engine::TypeBuilder<OpenLootboxSlice>& type);
    void SetLootBoxData(const std::string& lootboxId);
    void Enter(ScreenState state);
    void OpenBox();
    void HandleBoxOpened(const std::vector<Reward>& rewards);
    void ShowMultipliedStars(bool areShown) const;
    void SpeedUp();
    void UnlockCharacter();
    void HandleCharacterUnlocked(const Meta::CharacterOutfitIdentifier& outfit);
    Meta::RewardOrigin Origin() const;               // of the queue
    std::optional<std::string> NextLootbox() const;  // in the same queue; none: this was the last one
    void EndFlow();

    // Set in content. Delays are in seconds.
    Engine::Ref<Engine::Transform> _lootboxRoot;
    Engine::Ref<BaseLocalized> _tapToContinueText;
    Engine::Ref<Engine::SceneObject> _lootBoxStars;           // behind special boxes; may be none
    Engine::Ref<Engine::SceneObject> _multipliedRewardStars;  // once there is more of the reward; may be none
    float _rewardDetailsDisplayTime = 1.0f;                   // after the box has burst
    float _speedUpDelay = 0.6f;
    float _animatorBoostSpeed = 2.0f;
    float _tapToContinueTextDelay = 0.3f;
    float _tapToContinueDelay = 0.3f;
    Engine::Ref<RewardViewSystem> _rewardViewSystem;
    Engine::Ref<ViewConfig> _lootBoxContentPopupView;
    Engine::Ref<CharacterEventRewardInfoWidget> _characterEventWidget;  // may be none
    Engine::Event<> _onLootboxSqueeze;
    Engine::Event<> _onLootboxOpen;
    Engine::Event<> _onAllowTapToContinue;
    Engine::Event<> _onShowNextLootbox;
    Engine::Ref<Common::EventChannel> _playLootboxOpenAudioEvent;
    Engine::Ref<Common::EventChannel> _androidBackButton;
    Engine::Ref<Common::EventChannel> _goOnEvent;  // a key, while the details lie over this
    Engine::Ref<Meta::BoxOpenedEventChannel> _boxOpenedEvent;
    Engine::Ref<Common::EventChannel> _onRewardMultiplied;

    Engine::Ref<MenuLootboxController> _lootboxInstance;
    ScreenState _currentState = ScreenState::ClosedBox;
    const Meta::Data::LootBoxData* _lootboxData = nullptr;
    bool _goThroughQueue = false;                    // on to the next box of the same queue
    Engine::Ref<Engine::Animator> _currentAnimator;  // of the reward
    float _stateTime = 0.0f;
    float _speed = 1.0f;
    bool _hasTouch = false;
    std::optional<Reward> _lootboxReward;
    Engine::Subscription _back, _goOn, _multiplied;
};

}  // namespace QARVO::Dunrail

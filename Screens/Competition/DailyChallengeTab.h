#pragma once

#include "UI/Navigation/TabbedSlice.h"

#include <vector>

namespace Engine {
class Camera;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

namespace Meta::Data {
struct RewardItemData;
}

class ChallengeWidget;
class EventCoinsMiniBar;
class ImageLoader;
class ProfileImageLoaderWidget;
class QARVOButton;
class RewardViewSystem;
class UITimeIndicator;

/// The challenge of the day: its ladder, what is left of the last one, that there is none, or that the player's
/// multiplier is too low for it.
class DailyChallengeTab final : public TabbedPanel {
public:
    static bool HasAvailableChallenge();
    void UpdateVisuals();

protected:
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<DailyChallengeTab>& type);
    void ShowNextWhenOver();
    void ShowTopUI();
    void ShowPlayer();
    void PickAndShowBottomUI();
    void HandleClaimAllPressed();
    void FlyCurrencies(const std::vector<Meta::Data::RewardItemData>& rewards) const;

    // Set in content.
    Engine::Ref<ImageLoader> _cityIconLoader;
    Engine::Ref<Engine::SceneObject> _headlineParent;
    Engine::Ref<Engine::TextLabel> _cityHeadline;
    Engine::Ref<UITimeIndicator> _timeIndicator;
    Engine::Ref<Engine::TextLabel> _playerScore;
    Engine::Ref<Engine::SceneObject> _playerScoreRoot;
    Engine::Ref<EventCoinsMiniBar> _eventCoinsMiniBar;  // may be none
    Engine::Ref<Engine::SceneObject> _noCurrentChallengeUI;
    Engine::Ref<Engine::SceneObject> _notEnoughModifierUI;
    Engine::Ref<Engine::TextLabel> _notEnoughModifierText;
    Engine::Ref<Engine::TextLabel> _notEnoughModifierIconText;
    Engine::Ref<Engine::SceneObject> _challengeUI;
    Engine::Ref<ChallengeWidget> _challengeWidget;
    Engine::Ref<Engine::SceneObject> _claimAllRewardsUI;  // collects them, and starts the next challenge
    Engine::Ref<QARVOButton> _claimAllButton;
    Engine::Ref<RewardViewSystem> _rewardViewSystem;
    Engine::Ref<ProfileImageLoaderWidget> _mainUserProfileWidget;
    Engine::Ref<Engine::Camera> _renderCamera;  // for runners among the prizes; both may be none
    Engine::Ref<Engine::Transform> _renderModelsRoot;

    Engine::Subscription _claimAll;
    Engine::Subscription _group;
    Engine::Subscription _newDay;
};

}  // namespace QARVO::Dunrail

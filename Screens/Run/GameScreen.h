#pragma once

#include "UI/Navigation/Slice.h"

namespace QARVO::Common {
class EventChannel;
}
namespace Engine {
class RectTransform;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class BoosterPanel;
class PowerupIndicator;
class RunSessionData;
class ScoreMultiplierEffects;
class SeasonTokenDisplayWidget;
class TextAutoSizeHelper;

/// What is seen of a run's tallies while he runs, and in builds with debug labels the chunk that he is on.
class GameScreen final : public Slice {
public:
    void PrepareShow() override;
    void PauseButtonClicked();  // for its button

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<GameScreen>& type);
    void HandleOnCoinsPickedUp();
    void HandleOnPointsEarned();
    void HandlePowerupIndicatorShown(PowerupIndicator& indicator);
    void HandlePowerupIndicatorHidden(PowerupIndicator& indicator);
    void ShowDebugGroup();
    void SortActivePowerupIndicators();  // two in a row, the longest first

    // Set in content.
    Engine::Ref<Common::EventChannel> _playerPausedRun;
    Engine::Ref<Common::EventChannel> _characterDiedEvent;
    Engine::Ref<Common::EventChannel> _seasonTokenPickedUp;
    Engine::Ref<BoosterPanel> _boosterPanel;
    Engine::Ref<ScoreMultiplierEffects> _scoreMultiplierEffects;
    Engine::Ref<SeasonTokenDisplayWidget> _seasonTokenDisplay;
    Engine::Ref<Engine::TextLabel> _coinsText;
    Engine::Ref<TextAutoSizeHelper> _autoSizedScoreText;
    Engine::Ref<Engine::SceneObject> _pauseButton;
    Engine::Ref<Engine::SceneObject> _debugGroup;
    std::vector<Engine::Ref<PowerupIndicator>> _powerupIndicators;
    Engine::Ref<Engine::RectTransform> _powerupBasePos;  // where the first one stands
    float _powerupsOffsetX = 646.0f;
    float _powerupsOffsetY = 220.0f;

    RunSessionData* _runSessionData = nullptr;
    std::vector<PowerupIndicator*> _activeIndicators;
    int _lastCoinPickup = -1;  // as written; -1: nothing yet
    int _lastPointsEarned = -1;
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail

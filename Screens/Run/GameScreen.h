#pragma once

#include "UI/Navigation/Slice.h"

namespace QARVO::Common {
class EventChannel;
}
namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class RunSessionData;
class ScoreMultiplierEffects;
class TextAutoSizeHelper;

/// What is seen of a run's tallies while he runs.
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

    // Set in content.
    Engine::Ref<Common::EventChannel> _playerPausedRun;
    Engine::Ref<Common::EventChannel> _characterDiedEvent;
    Engine::Ref<ScoreMultiplierEffects> _scoreMultiplierEffects;
    Engine::Ref<Engine::TextLabel> _coinsText;
    Engine::Ref<TextAutoSizeHelper> _autoSizedScoreText;
    Engine::Ref<Engine::SceneObject> _pauseButton;

    RunSessionData* _runSessionData = nullptr;
    int _lastCoinPickup = -1;  // as written; -1: nothing yet
    int _lastPointsEarned = -1;
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail

#include "Screens/Run/GameScreen.h"

#include "App/AppManagers.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/EventChannel.h"
#include "RunnerCore/Run/CoreRunnerManager.h"
#include "Screens/Run/ScoreMultiplierEffects.h"
#include "UI/Line.h"
#include "UI/Looks/TextAutoSizeHelper.h"

#include <cstdio>

namespace QARVO::Dunrail {

void GameScreen::OnCreated() { _runSessionData = &Meta::AppManagers::CoreRunner().RunSessionData(); }
void GameScreen::OnEnabled() {
    _subscriptions.push_back(
        _runSessionData->OnCoinsChanged.Subscribe({this, [this](int) { HandleOnCoinsPickedUp(); }}));
    _subscriptions.push_back(_runSessionData->OnPointsChanged.Subscribe({this, &GameScreen::HandleOnPointsEarned}));
    _subscriptions.push_back(_characterDiedEvent->Subscribe({this, [this] { _pauseButton->SetActive(false); }}));
}
void GameScreen::OnDisabled() {
    _subscriptions.clear();
    _lastCoinPickup = _lastPointsEarned = -1;
}

void GameScreen::PrepareShow() {
    Slice::PrepareShow();
    _lastCoinPickup = _lastPointsEarned = -1;
    _scoreMultiplierEffects->Initialize();
    HandleOnCoinsPickedUp();
    HandleOnPointsEarned();
}
void GameScreen::PauseButtonClicked() { _playerPausedRun->Raise(); }

void GameScreen::HandleOnCoinsPickedUp() {
    const int coins = _runSessionData->CoinsPickedUp();
    if (std::exchange(_lastCoinPickup, coins) != coins)
        _coinsText->SetText(Line(coins));
}
void GameScreen::HandleOnPointsEarned() {
    const int points = _runSessionData->PointsEarned();
    if (std::exchange(_lastPointsEarned, points) == points)
        return;
    char text[16];  // always six digits, so that it doesn't jump
    std::snprintf(text, sizeof text, points < 0 ? "-%06d" : "%06d", std::abs(points));
    _autoSizedScoreText->SetRapidNumberText(text);
}

void Describe(Engine::TypeBuilder<GameScreen>& type) {
    type.Base<Slice>()
        .Field("_playerPausedRun", &GameScreen::_playerPausedRun)
        .Field("_characterDiedEvent", &GameScreen::_characterDiedEvent)
        .Field("_scoreMultiplierEffects", &GameScreen::_scoreMultiplierEffects)
        .Field("_coinsText", &GameScreen::_coinsText)
        .Field("_autoSizedScoreText", &GameScreen::_autoSizedScoreText)
        .Field("_pauseButton", &GameScreen::_pauseButton)
        .Operation("PauseButtonClicked", &GameScreen::PauseButtonClicked);
}
static const Engine::Described<GameScreen> gameScreenDescription;

}  // namespace QARVO::Dunrail

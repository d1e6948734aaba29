/*
 * Puts a run's coins, points and active power-up indicators on screen. OnEnabled subscribes to the
 * session data, the channels and the indicators; from then on each change calls a handler that
 * reads the current tally or rearranges the indicators. PrepareShow writes everything afresh,
 * because the handlers skip values that are already written. OnCreated has to come first, as both
 * use the session data it fetches.
 */
#include "Screens/Run/GameScreen.h"

#include "App/AppManagers.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Build/EnvironmentHandler.h"
#include "Foundation/Events/EventChannel.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Screens/Run/BoosterPanel.h"
#include "Screens/Run/PowerupIndicator.h"
#include "Screens/Run/ScoreMultiplierEffects.h"
#include "Screens/Season/SeasonTokens.h"
#include "UI/Line.h"
#include "UI/Looks/TextAutoSizeHelper.h"

#include <algorithm>
#include <cstdio>
#include <functional>

namespace QARVO::Dunrail {

void GameScreen::OnCreated() { _runSessionData = &Meta::AppManagers::CoreRunner().RunSessionData(); }
void GameScreen::OnEnabled() {
    // Initialize runs before the two subscriptions, so an indicator that hides itself there isn't
    // heard here. IsShown is asked afterwards instead, and one sort after the loop places them
    // all.
    for (const auto& indicator : _powerupIndicators) {
        indicator->Initialize();
        _subscriptions.push_back(indicator->Shown.Subscribe({this, &GameScreen::HandlePowerupIndicatorShown}));
        _subscriptions.push_back(indicator->Hidden.Subscribe({this, &GameScreen::HandlePowerupIndicatorHidden}));
        if (indicator->IsShown())
            _activeIndicators.push_back(indicator.Get());
    }
    SortActivePowerupIndicators();
    _subscriptions.push_back(
        _runSessionData->OnCoinsChanged.Subscribe({this, [this](int) { HandleOnCoinsPickedUp(); }}));
    _subscriptions.push_back(_runSessionData->OnPointsChanged.Subscribe({this, &GameScreen::HandleOnPointsEarned}));
    _subscriptions.push_back(_characterDiedEvent->Subscribe({this, [this] { _pauseButton->SetActive(false); }}));
    _subscriptions.push_back(
        _seasonTokenPickedUp->Subscribe({this, [this] { _seasonTokenDisplay->UpdateSeasonHuntDisplay(true); }}));
}
// The list of active indicators is built anew by OnEnabled, so it is emptied here; otherwise those
// still shown would be entered twice.
void GameScreen::OnDisabled() {
    _subscriptions.clear();
    _activeIndicators.clear();
    _lastCoinPickup = _lastPointsEarned = -1;
}

void GameScreen::PrepareShow() {
    Slice::PrepareShow();
    // No tally is -1 at the start of a run, so a count of 0 coins differs from it and is written
    // too. Without this the labels could keep the text of the run before.
    _lastCoinPickup = _lastPointsEarned = -1;
    _scoreMultiplierEffects->Initialize();
    HandleOnCoinsPickedUp();
    HandleOnPointsEarned();
    _boosterPanel->Prepare();
    _seasonTokenDisplay->UpdateSeasonHuntDisplay(false);
    ShowDebugGroup();
}
void GameScreen::PauseButtonClicked() { _playerPausedRun->Raise(); }

/// Where the environment asks for labels. A developer may do without them.
void GameScreen::ShowDebugGroup() {
    using namespace Build::Environment;
    EnvironmentHandler::RequestClientEnvironment({this, [this](const ClientEnvironment* client) {
                                                      // The answer may come without a client environment,
                                                      // and then the group is switched off. The preference
                                                      // counts as 1 when it was never set, so only a
                                                      // stored 0 hides labels that the environment allows.
                                                      _debugGroup->SetActive(
                                                          client && client->showDebugLabels &&
                                                          Engine::Preferences::GetInt("showChunkInfo", 1) != 0);
                                                  }});
}

void GameScreen::HandleOnCoinsPickedUp() {
    const int coins = _runSessionData->CoinsPickedUp();
    // The new count is remembered and compared in one step, so the label is touched only when the
    // number has changed.
    if (std::exchange(_lastCoinPickup, coins) != coins)
        _coinsText->SetText(Line(coins));
}
void GameScreen::HandleOnPointsEarned() {
    const int points = _runSessionData->PointsEarned();
    if (std::exchange(_lastPointsEarned, points) == points)
        return;
    char text[16];  // always six digits, so that it doesn't jump
    // The sign is written apart from the digits, since %06d counts it as one of the six places:
    // -42 becomes -000042 here and would be -00042 otherwise. 1234 becomes 001234. Sixteen
    // characters hold a sign, the ten digits of the largest int and the closing zero.
    std::snprintf(text, sizeof text, points < 0 ? "-%06d" : "%06d", std::abs(points));
    _autoSizedScoreText->SetRapidNumberText(text);
}

void GameScreen::HandlePowerupIndicatorShown(PowerupIndicator& indicator) {
    // An indicator reports itself each time it is shown, even when it already is. It must not
    // stand in the list twice, but its duration may have changed, so the sort below runs either
    // way.
    if (std::ranges::find(_activeIndicators, &indicator) == _activeIndicators.end())
        _activeIndicators.push_back(&indicator);
    SortActivePowerupIndicators();
}
void GameScreen::HandlePowerupIndicatorHidden(PowerupIndicator& indicator) {
    if (std::erase(_activeIndicators, &indicator) > 0)
        SortActivePowerupIndicators();
}
// Runs when an indicator comes or goes and not every frame, so the places stay put while durations
// run down. The sort is stable: two with equal durations keep their order and don't swap places.
void GameScreen::SortActivePowerupIndicators() {
    std::ranges::stable_sort(_activeIndicators, std::greater(), &PowerupIndicator::Duration);
    const Engine::Vec3 base = _powerupBasePos->AnchoredPosition();
    // The remainder of i / 2 picks the column and the quotient the row. With the default offsets
    // the first stands at the base, the second 646 to the right, the third 220 further along y
    // under the first column, and the fourth has both offsets.
    for (std::size_t i = 0; i < _activeIndicators.size(); ++i)
        _activeIndicators[i]->SetPosition(
            {base.x + (i % 2 == 1 ? _powerupsOffsetX : 0.0f), base.y + _powerupsOffsetY * static_cast<float>(i / 2)});
}

void Describe(Engine::TypeBuilder<GameScreen>& type) {
    type.Base<Slice>()
        .Field<&GameScreen::_playerPausedRun>()
        .Field<&GameScreen::_characterDiedEvent>()
        .Field<&GameScreen::_seasonTokenPickedUp>()
        .Field<&GameScreen::_boosterPanel>()
        .Field<&GameScreen::_scoreMultiplierEffects>()
        .Field<&GameScreen::_seasonTokenDisplay>()
        .Field<&GameScreen::_coinsText>()
        .Field<&GameScreen::_autoSizedScoreText>()
        .Field<&GameScreen::_pauseButton>()
        .Field<&GameScreen::_debugGroup>()
        .Field<&GameScreen::_powerupIndicators>()
        .Field<&GameScreen::_powerupBasePos>()
        .Field<&GameScreen::_powerupsOffsetX>()
        .Field<&GameScreen::_powerupsOffsetY>()
        .Operation("PauseButtonClicked", &GameScreen::PauseButtonClicked);
}
static const Engine::Described<GameScreen> gameScreenDescription;

}  // namespace QARVO::Dunrail

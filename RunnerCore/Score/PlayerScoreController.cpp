/*
 * Feeds the score of a run into the run session data. Events start a run, add coins and pick-up
 * points, set a head start award and close the score when the player quits, while each frame turns
 * newly covered distance into points. Distance, award and pick-ups go through AddScore, which
 * applies the run multiplier. Coins are only counted during the run and become points at the end.
 * OnCreated must have fetched the session data before any of the other methods touch it.
 */
#include "RunnerCore/Score/PlayerScoreController.h"

#include "App/AppManagers.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "RunnerCore/Powers/ActivePowerups.h"

namespace QARVO::Dunrail {

void PlayerScoreController::OnCreated() { _runSessionData = &Meta::AppManagers::CoreRunner().RunSessionData(); }

void PlayerScoreController::OnEnabled() {
    _runStarted->AddListener({this, &PlayerScoreController::ResetForRun});
    _playerQuitRun->AddListener({this, &PlayerScoreController::SetEndGameScore});
    _playerRevived->AddListener({this, &PlayerScoreController::DropHeadStartAward});
    _coinsCollected->AddListener({this, &PlayerScoreController::AddCoins});
    for (const auto& pickup : _pickupEvents)
        pickup->AddListener({this, &PlayerScoreController::AddPickupPoints});
    _activePowerups->HeadstartTier->OnChanged.Add({this, &PlayerScoreController::HandleHeadstartTier});
}
// Mirrors OnEnabled pair by pair, with the same object and method, so a new listener needs a line
// in both.
void PlayerScoreController::OnDisabled() {
    _runStarted->RemoveListener({this, &PlayerScoreController::ResetForRun});
    _playerQuitRun->RemoveListener({this, &PlayerScoreController::SetEndGameScore});
    _playerRevived->RemoveListener({this, &PlayerScoreController::DropHeadStartAward});
    _coinsCollected->RemoveListener({this, &PlayerScoreController::AddCoins});
    for (const auto& pickup : _pickupEvents)
        pickup->RemoveListener({this, &PlayerScoreController::AddPickupPoints});
    _activePowerups->HeadstartTier->OnChanged.Remove({this, &PlayerScoreController::HandleHeadstartTier});
}

void PlayerScoreController::OnUpdate() {
    // After a rewind, distance that is run again earns nothing until the old mark is passed.
    const float gained = _runSessionData->Distance() - _lastDistanceAdded;
    if (gained <= 0.0f)
        return;
    _lastDistanceAdded = _runSessionData->Distance();
    // The award advances only in frames that gain distance, because the return above skips it
    // otherwise.
    const int award = _headStartPoints.Update();
    // The award is multiplied too: 2 units at 1 point each plus an award of 10 make 12, and a
    // multiplier of 3 turns them into 36.
    AddScore(gained * _pointsPerDistance + static_cast<float>(award));
}

void PlayerScoreController::AddScore(float points) {
    const int multiplier = Meta::AppManagers::CoreRunner().RunMultiplier().TotalValue();
    _runSessionData->AddPoints(static_cast<float>(multiplier) * points);
}
void PlayerScoreController::AddPickupPoints() { AddScore(static_cast<float>(_pointsPerPickup)); }
void PlayerScoreController::AddCoins(int coins) { _runSessionData->AddCoins(coins); }

void PlayerScoreController::HandleHeadstartTier(int tier) {
    // Tiers count from 1, so tier 2 reads index 1, by default 650. Tier 0 or one past the table
    // leaves the target as it was.
    if (tier >= 1 && tier <= std::ssize(_headstartTierPoints))
        _headStartPoints.Target = _headstartTierPoints[tier - 1];
}
// Assigning a new SmoothInt discards whatever was still to be paid out, and the old Duration with
// it, so that has to be set again.
void PlayerScoreController::DropHeadStartAward() {
    _headStartPoints = SmoothInt(0);
    _headStartPoints.Duration = HeadStartAwardDuration;
}

void PlayerScoreController::ResetForRun() {
    DropHeadStartAward();
    // If the mark stayed at, say, 500, a run starting from 0 would earn nothing for its first 500
    // units.
    _lastDistanceAdded = 0.0f;
    _runSessionData->Reset();
}
// Must use the same two inputs as SetEndGameScore, or the preview and the final score drift apart.
std::int64_t PlayerScoreController::CoinPoints() const {
    return _runSessionData->CoinPoints(_pointsPerCoin, Meta::AppManagers::ScoreMultiplier().BaseMultiplierSum());
}
void PlayerScoreController::SetEndGameScore() {
    _runSessionData->SetEndGameScore(_pointsPerCoin, Meta::AppManagers::ScoreMultiplier().BaseMultiplierSum());
}

void Describe(Engine::TypeBuilder<PlayerScoreController>& type) {
    type.Base<Engine::Component>()
        .Field<&PlayerScoreController::_pointsPerPickup>()
        .Field<&PlayerScoreController::_pointsPerCoin>()
        .Field<&PlayerScoreController::_pointsPerDistance>()
        .Field<&PlayerScoreController::_headstartTierPoints>()
        .Field<&PlayerScoreController::_runStarted>()
        .Field<&PlayerScoreController::_playerQuitRun>()
        .Field<&PlayerScoreController::_playerRevived>()
        .Field<&PlayerScoreController::_coinsCollected>()
        .Field<&PlayerScoreController::_pickupEvents>()
        .Field<&PlayerScoreController::_activePowerups>();
}
static const Engine::Described<PlayerScoreController> playerScoreController;

}  // namespace QARVO::Dunrail

#pragma once

#include "Engine/Event.h"
#include "Profile/Models/PendingLootboxes.h"

#include <cstdint>

namespace QARVO::Dunrail {

/// The tallies of the run in progress. One object serves all runs; the results of a finished run stay
/// readable until the next one ends.
class RunSessionData {
public:
    Engine::Signal<int> OnCoinsChanged;  // coins added; 0 at a reset
    Engine::Signal<> OnPointsChanged;

    void Reset();  // leaves the balances before the run and the results of the last one

    float Distance() const { return _distance; }  // world units since the start
    void SetDistance(float distance) { _distance = distance; }

    void AddPoints(float points);
    int PointsEarned() const;
    int PrevPointsEarned() const;  // before the last addition

    void AddCoins(int coins);
    void AddBonusCoins(int coins) { _bonusCoins = coins; }  // granted after the run, in place of earlier ones
    int CoinsPickedUp() const { return _coinsPickedUp; }
    void SetCoinsPickedUp(int coins) { _coinsPickedUp = coins; }
    int BonusCoins() const { return _bonusCoins; }
    void SetBonusCoins(int coins) { _bonusCoins = coins; }
    int TotalCoins() const { return _coinsPickedUp + _bonusCoins; }

    void AddKeys(int keys) { _availableKeysForUse += keys; }
    /// What is still to be paid from elsewhere; zero or less when the run's keys cover the cost.
    int ConsumeKeysAndGetRemaining(int keys);
    int AvailableKeysForUse() const { return _availableKeysForUse; }
    void SetAvailableKeysForUse(int keys) { _availableKeysForUse = keys; }

    void AddLootbox(Meta::PendingLootboxItem item) { _lootboxQueue.AddPendingLootBox(std::move(item)); }
    void AddLootbox(std::string id, int priority);
    const Meta::PendingLootboxes& LootboxQueue() const { return _lootboxQueue; }

    std::int64_t CoinPoints(int pointsPerCoin, int coinScoreMultiplier) const;  // a part of the end's score
    void SetEndGameScore(int pointsPerCoin, int coinScoreMultiplier);
    void ForceSetEndGameScore(int points) { _endGamePoints = points; }
    int EndGamePoints() const { return _endGamePoints; }
    void SetEndGamePoints(int points) { _endGamePoints = points; }
    int MultiplierUsed() const { return _multiplierUsed; }
    void SetMultiplierUsed(int multiplier) { _multiplierUsed = multiplier; }
    bool IsNewHighScore() const { return _isNewHighScore; }
    void SetIsNewHighScore(bool isNew) { _isNewHighScore = isNew; }

    int CoinsBeforeRun = 0;  // the wallet's balances
    int KeysBeforeRun = 0;

private:
    float _distance = 0.0f;
    int _coinsPickedUp = 0;
    int _availableKeysForUse = 0;
    Meta::PendingLootboxes _lootboxQueue;
    int _bonusCoins = 0;
    int _multiplierUsed = 0;
    int _endGamePoints = 0;
    bool _isNewHighScore = false;
    float _pointsEarned = 0.0f;
    float _prevPoints = 0.0f;
};

}  // namespace QARVO::Dunrail

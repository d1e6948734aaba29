/*
 * Keeps the tallies of a run and turns them into its final score. During the run, points, coins,
 * keys and lootboxes pile up, and listeners hear of changes to points and coins. At the end
 * SetEndGameScore joins points and coins into one number and compares it with the profile's
 * record.
 */
#include "Meta/Run/RunSessionData.h"

#include "Engine/Math.h"
#include "Profile/ProfileManager.h"

#include <algorithm>
#include <limits>

namespace QARVO::Dunrail {

void RunSessionData::Reset() {
    _bonusCoins = _coinsPickedUp = _availableKeysForUse = 0;
    _lootboxQueue.ClearAll();
    _pointsEarned = _prevPoints = _distance = 0.0f;
    // Raised once the tallies are cleared, so listeners that read them back see zeros.
    OnCoinsChanged.Raise(0);
    OnPointsChanged.Raise();
}

void RunSessionData::AddPoints(float points) {
    // Written as a negation so that NaN is turned away along with zero and negative points.
    if (!(points > 0.0f))
        return;
    _prevPoints = _pointsEarned;
    _pointsEarned += points;
    OnPointsChanged.Raise();
}
int RunSessionData::PointsEarned() const { return Engine::FloorToInt(_pointsEarned); }
int RunSessionData::PrevPointsEarned() const { return Engine::FloorToInt(_prevPoints); }

void RunSessionData::AddCoins(int coins) {
    if (coins == 0)
        return;
    _coinsPickedUp += coins;
    OnCoinsChanged.Raise(coins);
}

int RunSessionData::ConsumeKeysAndGetRemaining(int keys) {
    // Holding 3 keys at a cost of 5 leaves 0 and returns 2 to pay; holding 5 at a cost of 3 leaves
    // 2 and returns -2.
    const int left = _availableKeysForUse - keys;
    _availableKeysForUse = std::max(left, 0);
    return -left;
}

void RunSessionData::AddLootbox(std::string id, int priority) {
    _lootboxQueue.AddPendingLootBox(std::move(id), Meta::RewardOrigin::Run, priority);
}

std::int64_t RunSessionData::CoinPoints(int pointsPerCoin, int coinScoreMultiplier) const {
    // The first factor is widened, so the whole product is computed in 64 bits.
    return std::int64_t{pointsPerCoin} * coinScoreMultiplier * _coinsPickedUp;
}
void RunSessionData::SetEndGameScore(int pointsPerCoin, int coinScoreMultiplier) {
    _multiplierUsed = coinScoreMultiplier;
    const std::int64_t score = PointsEarned() + CoinPoints(pointsPerCoin, coinScoreMultiplier);
    _endGamePoints = static_cast<int>(
        std::clamp<std::int64_t>(score, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
    const Meta::ProfileModel* profile = Meta::ProfileManager::Current();
    // A tie is no record, and without a profile there is none. The stored highscore must still be
    // the old one here.
    _isNewHighScore = profile && profile->Stats.Highscore < _endGamePoints;
}

}  // namespace QARVO::Dunrail

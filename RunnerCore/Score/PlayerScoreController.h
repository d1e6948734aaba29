#pragma once

#include "Engine/Component.h"
#include "Foundation/Math/SmoothValues.h"

#include <vector>

namespace QARVO::Common {
class EventChannel;
class EventChannelInt;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class ActivePowerups;
class RunSessionData;

/// Turns distance, head starts and pick-ups into points, and works out the final score when the player
/// leaves.
///
/// Never disable its object: it must hear of the run's end before the run's state machine does.
class PlayerScoreController final : public Engine::Component {
public:
    void AddScore(float points);      // times the multiplier of this moment
    std::int64_t CoinPoints() const;  // what the coins so far will add when the run ends

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<PlayerScoreController>& type);

    void ResetForRun();
    void SetEndGameScore();
    void DropHeadStartAward();
    void AddCoins(int coins);
    void AddPickupPoints();
    void HandleHeadstartTier(int tier);

    static constexpr float HeadStartAwardDuration = 5.0f;  // seconds over which an award flows in

    // Set in content.
    int _pointsPerPickup = 30;
    int _pointsPerCoin = 2;  // at the end of the run, times the base multiplier
    float _pointsPerDistance = 1.0f;
    std::vector<int> _headstartTierPoints{250, 650, 1650};
    Engine::Ref<Common::EventChannel> _runStarted;
    Engine::Ref<Common::EventChannel> _playerQuitRun;
    Engine::Ref<Common::EventChannel> _playerRevived;
    Engine::Ref<Common::EventChannelInt> _coinsCollected;
    std::vector<Engine::Ref<Common::EventChannel>> _pickupEvents;
    Engine::Ref<ActivePowerups> _activePowerups;

    RunSessionData* _runSessionData = nullptr;
    SmoothInt _headStartPoints;
    float _lastDistanceAdded = 0.0f;  // up to here points were given
};

}  // namespace QARVO::Dunrail

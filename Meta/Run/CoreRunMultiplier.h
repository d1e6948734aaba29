#pragma once

#include "Engine/Event.h"

#include <vector>

namespace QARVO::Dunrail {

/// What multiplies the points of the run at this moment: the player's base multiplier and the run's own
/// powers.
class CoreRunMultiplier {
public:
    Engine::Signal<int> OnScoreBoosterMultiplierApplied;
    Engine::Signal<int> OnMysteryPowerupMultiplierApplied;
    Engine::Signal<bool> OnDoubleScorePowerupMultiplierApplied;

    int TotalValue() const;

    int MysteryPowerupMultiplier() const { return _mysteryPowerupMultiplier; }
    void SetMysteryPowerupMultiplier(int multiplier);
    bool DoubleScorePowerupActive() const { return _doubleScorePowerupActive; }
    void SetDoubleScorePowerupActive(bool active);

    void AssignScoreBoosterMultipliers(std::vector<int> perTier) { _boosterTierMultiplier = std::move(perTier); }
    void UpdateScoreBoosterTier(int newTier);  // 0: none
    int ScoreBoosterMultiplier(int tier) const;

    void Reset();  // the booster's part follows its tier and stays

private:
    int _boosterMultiplier = 0;
    int _mysteryPowerupMultiplier = 0;
    bool _doubleScorePowerupActive = false;
    std::vector<int> _boosterTierMultiplier;  // for tier 1, 2, ...
};

}  // namespace QARVO::Dunrail

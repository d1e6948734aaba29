/*
 * Adds the booster's and the mystery power-up's parts to the player's base multiplier and doubles
 * the sum while the double score is active. Changing a part raises its own signal, and the total
 * is worked out on request.
 */
#include "Meta/Run/CoreRunMultiplier.h"

#include "App/AppManagers.h"
#include "Foundation/Logging/AppLegacyLoggers.h"
#include "Meta/ScoreMultiplierManager.h"

namespace QARVO::Dunrail {

// Doubling covers the whole sum: a base of 10 with 5 and 10 on top gives 25, or 50 when doubled.
int CoreRunMultiplier::TotalValue() const {
    return (_doubleScorePowerupActive ? 2 : 1) *
           (Meta::AppManagers::ScoreMultiplier().BaseMultiplierSum() + _boosterMultiplier + _mysteryPowerupMultiplier);
}

void CoreRunMultiplier::SetMysteryPowerupMultiplier(int multiplier) {
    _mysteryPowerupMultiplier = multiplier;
    OnMysteryPowerupMultiplierApplied.Raise(multiplier);
}
void CoreRunMultiplier::SetDoubleScorePowerupActive(bool active) {
    _doubleScorePowerupActive = active;
    OnDoubleScorePowerupMultiplierApplied.Raise(active);
}

// The values per tier must be assigned before this; otherwise it logs an error and the old
// multiplier stays.
void CoreRunMultiplier::UpdateScoreBoosterTier(int newTier) {
    if (_boosterTierMultiplier.empty()) {
        AppLegacyLoggers::Instance().Meta.Error(
            "ScoreMultiplier: Trying to update score booster tier before multiplier values were assigned");
        return;
    }
    _boosterMultiplier = ScoreBoosterMultiplier(newTier);
    OnScoreBoosterMultiplierApplied.Raise(_boosterMultiplier);
}
int CoreRunMultiplier::ScoreBoosterMultiplier(int tier) const {
    // Tiers count from 1. With {5, 10}, tier 2 gives 10, while 0 and 3 give 0.
    const bool isListed = tier >= 1 && tier <= std::ssize(_boosterTierMultiplier);
    return isListed ? _boosterTierMultiplier[tier - 1] : 0;
}

void CoreRunMultiplier::Reset() {
    // Goes through the setters so that listeners hear of the reset.
    SetMysteryPowerupMultiplier(0);
    SetDoubleScorePowerupActive(false);
    Meta::AppManagers::ScoreMultiplier().RefreshAddedMultipliers();
}

}  // namespace QARVO::Dunrail

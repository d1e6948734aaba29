/*
 * Clears the shared power-up variables for a new run and passes changes of the score booster tier
 * on to the run multiplier. The first Reset makes that subscription, so until then no tier is
 * passed on from here.
 */
#include "RunnerCore/Powers/ActivePowerups.h"

#include "App/AppManagers.h"
#include "Engine/Types.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Run/CoreRunnerManager.h"

namespace QARVO::Dunrail {

void ActivePowerups::Reset() {
    // However often it is reset, it listens once.
    ScoreBoosterTier->OnChanged.Remove({this, &ActivePowerups::HandleScoreBoosterTier});
    // Must come before the values are cleared, so that a change of the tier to 0 reaches the
    // multiplier too.
    ScoreBoosterTier->OnChanged.Add({this, &ActivePowerups::HandleScoreBoosterTier});
    HeadstartTier->SetValue(0);
    ScoreBoosterTier->SetValue(0);
    DoubleCoinsPowerupActive->SetValue(false);
    for (const auto& duration : _powerupDurations)
        duration->SetValue(0.0f);
}
void ActivePowerups::HandleScoreBoosterTier(int tier) {
    Meta::AppManagers::CoreRunner().RunMultiplier().UpdateScoreBoosterTier(tier);
}

void Describe(Engine::TypeBuilder<ActivePowerups>& type) {
    type.Base<Engine::DataObject>()
        .Field<&ActivePowerups::DoubleCoinsPowerupActive>()
        .Field<&ActivePowerups::HeadstartTier>()
        .Field<&ActivePowerups::ScoreBoosterTier>()
        .Field<&ActivePowerups::_powerupDurations>();
}
static const Engine::Described<ActivePowerups> activePowerups;

}  // namespace QARVO::Dunrail

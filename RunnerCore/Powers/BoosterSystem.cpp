#include "RunnerCore/Powers/BoosterSystem.h"

#include "Engine/Types.h"
#include "Foundation/Variables/Variables.h"
#include "RunnerCore/Powers/ActivePowerups.h"

namespace QARVO::Dunrail {

int BoosterSystem::ScoreBoosterTier() const { return _activePowerups->ScoreBoosterTier->Value(); }

void Describe(Engine::TypeBuilder<BoosterSystem>& type) {
    type.Base<Common::DataAssetSystem>().Field("_activePowerups", &BoosterSystem::_activePowerups);
}
static const Engine::Described<BoosterSystem> boosterSystem;

}  // namespace QARVO::Dunrail

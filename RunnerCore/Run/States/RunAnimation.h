#pragma once

#include "RunnerCore/Character/EnemySystem.h"
#include "RunnerCore/Character/MainCharacterSystem.h"

namespace QARVO::Dunrail {

/// The runner's and his chasers' animation stand still in a pause, and go on from there.
void PauseAnimation(const MainCharacterSystem& characters, const EnemySystem& enemies);
void UnpauseAnimation(const MainCharacterSystem& characters, const EnemySystem& enemies);

}  // namespace QARVO::Dunrail

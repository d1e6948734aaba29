#pragma once

#include "Engine/Ref.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

namespace QARVO::Dunrail {

class CharacterInfo;
class RunHoverboardEventPropagator;

/// The relay of the board below the runner, looked for until there is one.
bool FindBoardRelay(const CharacterInfo& character, Engine::Ref<RunHoverboardEventPropagator>& relay);

/// A jump in the air is a second one.
void TellBoardOfJump(RunHoverboardEventPropagator& relay, const CharacterMotor& motor);

}  // namespace QARVO::Dunrail

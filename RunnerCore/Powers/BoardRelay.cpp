/*
 * Finds the event propagator of the runner's current board, keeping it in the caller's reference
 * so the tree is searched only while that is empty, and tells it of single or double jumps.
 */
#include "RunnerCore/Powers/BoardRelay.h"

#include "Engine/SceneObject.h"
#include "Presentation/Board/RunHoverboardEventPropagator.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "Presentation/Character/CharacterPropsController.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"

namespace QARVO::Dunrail {

bool FindBoardRelay(const CharacterInfo& character, Engine::Ref<RunHoverboardEventPropagator>& relay) {
    if (!relay && character.Graphics()->PropsController())
        if (const auto& board = character.Graphics()->PropsController()->CurrentHoverboard())
            relay = board->Find<RunHoverboardEventPropagator>(Engine::Scope::WholeTree);
    return static_cast<bool>(relay);
}

void TellBoardOfJump(RunHoverboardEventPropagator& relay, const CharacterMotor& motor) {
    // Being grounded wins over the air jump flag: only a jump off the ground with the flag set
    // counts as double.
    if (motor.Grounded() || !motor.IsAirJumping())
        relay.Jump();
    else
        relay.DoubleJump();
}

}  // namespace QARVO::Dunrail

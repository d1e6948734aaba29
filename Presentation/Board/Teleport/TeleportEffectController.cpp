/*
 * Listens to a character's lane changes for as long as the effect is running: Initialize
 * subscribes to two events of its motor, and Cleanup ends both subscriptions.
 */
#include "Presentation/Board/Teleport/TeleportEffectController.h"

#include "Engine/Types.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/CharacterMotorEvents.h"

namespace QARVO::Dunrail {

void TeleportEffectController::Initialize(CharacterInfo& character) {
    // Jetpack and pogo stick may end one after the other, and both start the effects again.
    if (_isInitialized)
        Cleanup();
    _isInitialized = true;
    _character = character;
    // The character must already have a motor with events here.
    CharacterMotorEvents& events = *character.Motor()->Events();
    _started = events.OnLaneChangeStarted.Subscribe({this, &TeleportEffectController::OnLaneChangingStarted});
    _finished = events.OnLaneChangeFinished.Subscribe({this, &TeleportEffectController::OnLaneChangingFinished});
}

// May come twice in a row, as when a board is removed while its effects are paused.
void TeleportEffectController::Cleanup() {
    _isInitialized = false;
    _started.End();
    _finished.End();
}

void Describe(Engine::TypeBuilder<TeleportEffectController>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<TeleportEffectController> teleportEffectController;

}  // namespace QARVO::Dunrail

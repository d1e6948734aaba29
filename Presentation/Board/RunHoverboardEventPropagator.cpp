/*
 * Looks after the teleport effect of a board and describes the events that content wires to it.
 * Initialize copies the template and starts the copy, PauseEffects and StartEffects stop and
 * restart that same copy, and Cleanup destroys it.
 */
#include "Presentation/Board/RunHoverboardEventPropagator.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Presentation/Board/Teleport/TeleportEffectController.h"

namespace QARVO::Dunrail {

void RunHoverboardEventPropagator::Initialize(CharacterInfo& character) {
    // A second Initialize would otherwise lose hold of the first copy and leave it in the scene.
    Cleanup();
    if (!_teleportVFXTemplate)
        return;
    _teleportVFX = Engine::Copy(*_teleportVFXTemplate);
    _teleportVFX->Initialize(character);
}
/// The effect gives the runner's model back before it goes: the model may hang below it.
void RunHoverboardEventPropagator::Cleanup() {
    // The member is emptied first, so another call, such as the one from OnRemoved, finds nothing
    // to do.
    const auto effect = std::exchange(_teleportVFX, {});
    if (!effect)
        return;
    effect->Cleanup();
    Engine::Destroy(effect->Object());
}
void RunHoverboardEventPropagator::PauseEffects() {
    if (_teleportVFX)
        _teleportVFX->Cleanup();
}
void RunHoverboardEventPropagator::StartEffects(CharacterInfo& character) {
    // Does nothing without a template or before Initialize.
    if (_teleportVFX)
        _teleportVFX->Initialize(character);
}

void Describe(Engine::TypeBuilder<RunHoverboardEventPropagator>& type) {
    using P = RunHoverboardEventPropagator;
    type.Base<Engine::Component>()
        .Field<&P::_animator>(Engine::MayBeNone())
        .Field<&P::_laneChangedStarted>()
        .Field<&P::_laneChangedFinished>()
        .Field<&P::_startGlide>()
        .Field<&P::_endGlide>()
        .Field<&P::_doubleJump>()
        .Field<&P::_jump>()
        .Field<&P::_land>()
        .Field<&P::_teleportVFXTemplate>(Engine::MayBeNone());
}
static const Engine::Described<RunHoverboardEventPropagator> eventPropagator;

}  // namespace QARVO::Dunrail

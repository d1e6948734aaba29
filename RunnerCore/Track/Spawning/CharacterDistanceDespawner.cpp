/*
 * Gives spawned items back when a character's z passes a set place or the end-of-run event comes.
 * Init has to run first: it stores the character and the threshold and subscribes to both events.
 * Until then there is no character, and ShouldDespawn says no.
 */
#include "RunnerCore/Track/Spawning/CharacterDistanceDespawner.h"

#include "Engine/Transform.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"

namespace QARVO::Dunrail {

void CharacterDistanceDespawner::Init(CharacterMotor& character, float despawnDistance) {
    _character = character;
    _despawnDistance = despawnDistance;
    _moves = character.OnWorldRepositioned.Subscribe({this, &CharacterDistanceDespawner::HandleWorldRepositioned});
    _ends = Subscribe(_gameEndedRun, {this, &CharacterDistanceDespawner::DespawnAll});
}

bool CharacterDistanceDespawner::ShouldDespawn() const {
    return _character && _character->WorldPlacerPosition().z > _despawnDistance;
}

void CharacterDistanceDespawner::DespawnAll() {
    // Both end before the items go back, so later shifts and run ends no longer reach this object.
    _moves.End();
    _ends.End();
    AutoDespawner::DespawnAll();
}

void CharacterDistanceDespawner::HandleWorldRepositioned(float amount) {
    GetTransform().SetPosition(GetTransform().Position() - Engine::Vec3{0.0f, 0.0f, amount});
    // The threshold is a world z and has to follow the shift: 1200 becomes 200 when the world
    // moves back by 1000.
    _despawnDistance -= amount;
}

void Describe(Engine::TypeBuilder<CharacterDistanceDespawner>& type) {
    type.Base<AutoDespawner>().Field<&CharacterDistanceDespawner::_gameEndedRun>();
}
static const Engine::Described<CharacterDistanceDespawner> despawner;

}  // namespace QARVO::Dunrail

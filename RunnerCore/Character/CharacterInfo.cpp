/*
 * Connects the runner's motor, his stumble rules and the game's event channels. OnCreated hooks
 * everything up; from then on an impact becomes a DeathCause and goes to CharacterStumble as a
 * stumble or a kill. If that ends in death, OnKilled comes back to HandleKilled, which puts the
 * motor into its death state and announces the death, at once or on landing. The pogo stick runs
 * beside this as an owner of invincibility, which many different events can end.
 */
#include "RunnerCore/Character/CharacterInfo.h"

#include "Engine/Physics/Collider.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/Entities/EntityType.h"
#include "RunnerCore/Character/Motor/CharacterCollision.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/MotorStates.h"
#include "RunnerCore/Character/Motor/SpecialStates.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"
#include "RunnerCore/Track/Entities/DunrailEntity.h"
#include "RunnerCore/Track/Pickups/Magnetizer.h"

namespace QARVO::Dunrail {

void CharacterInfo::OnCreated() {
    using C = CharacterInfo;
    _characterStumble->OnKilled.Add({this, &C::HandleKilled});
    CharacterMotorEvents& events = *_characterMotorEvents;
    // A lower impact has two answers: StumbleOver deals with the runner, KnockOver with the
    // barrier. The second doesn't ask about the first, so the barrier also goes when he is
    // invincible and doesn't stumble.
    events.OnLowerImpact.Add({this, &C::StumbleOver});
    events.OnLowerImpact.Add({this, &C::KnockOver});
    events.OnLaneChangeFrontalImpact.Add({this, &C::StumbleOver});
    events.OnSideImpact.Add({this, &C::StumbleOver});
    events.OnUpperImpact.Add({this, &C::RunInto});
    events.OnFrontalImpact.Add({this, &C::RunInto});
    events.OnLand.Add({this, &C::HandleLanding});
    events.OnFallStarted.Add({this, &C::HandleFall});
    events.OnDiveStarted.Add({this, &C::EndPogostick});
    events.OnRollStarted.Add({this, &C::EndPogostick});
    // These three channels may be left empty in content; the motor events and the stumble
    // component may not.
    if (_pogostickPickedUpEvent)
        _pogostickPickedUpEvent->AddListener({this, &C::StartPogostick});
    if (_gameEndedEvent)
        _gameEndedEvent->AddListener({this, &C::EndPogostick});
    if (_playerMovedEvent)
        _playerMovedEvent->AddListener({this, &C::PutBack});
}

void CharacterInfo::Initialize(Engine::Vec3 origin) {
    _characterMotor->Teleport(origin);
    _characterMotor->ResetMotor(false);
    _graphicsController->AssignCharacterAndLoadBoard();
}
void CharacterInfo::PreRunSetup(Engine::Vec3 /*origin*/) {
    // Comes before OnReset, so that its listeners already find him alive and the last run's
    // stumble over.
    _characterStumble->InitializeStumble();
    OnReset.Raise();
    _graphicsController->OnStartRun();
}

// Hits

void CharacterInfo::StumbleOver(const CollisionEventData& hit) {
    _characterStumble->Stumble(DeathCause::FromCollisionEventData(hit));
}
/// He is above it already, and whoever comes behind him finds the way free. What he can run upon stays.
void CharacterInfo::KnockOver() {
    // The impact event isn't asked for its data here; the motor's current hits are, and one impact
    // can knock over several entities.
    for (const auto& hit : _characterMotor->Collision()->Hits()) {
        const auto entity = hit.collider ? hit.collider->Object().Find<DunrailEntity>() : Engine::Ref<DunrailEntity>();
        // What is at least one cell deep can be run upon. An entity is found only through a
        // collider, so the collider is there once the first test has passed.
        if (!entity || hit.collider->GetBounds().Size().z >= WorldConstants::CellDepth)
            continue;
        OnKnockingOver.Raise(entity);
        entity->Disable();
        _knockedOver = entity;
    }
}
void CharacterInfo::PutBack() {
    // Emptied in the same step, so a second event without a new stumble enables nothing.
    if (const auto entity = std::exchange(_knockedOver, {}))
        entity->Enable();
}
void CharacterInfo::RunInto(const CollisionEventData& hit) {
    const DeathCause cause = DeathCause::FromCollisionEventData(hit);
    // Only an entity of the soft kind lets him off with a stumble. Walls and the boundary carry no
    // EntityType and go to Kill, which invincibility doesn't stop.
    if (cause.EntityType && cause.EntityType->GetImpactType() == ImpactType::Soft)
        _characterStumble->Stumble(cause);
    else
        _characterStumble->Kill(cause);
}

// Death: everybody hears of it once he lies on the ground.

void CharacterInfo::HandleKilled(const DeathCause& cause) {
    EndPogostick();  // or he would still bounce in the guard's hands, and after a revive
    // WasStumbling is set only by a second light hit. Running head-on into something while he
    // stumbles therefore raises _characterHitEvent.
    Raise(cause.WasStumbling ? _characterStumbleTwiceEvent : _characterHitEvent);
    _characterMotor->SwitchState<RunnerCore::Character::DeathState>();
    // In the air nothing is raised yet: HandleLanding does it when he comes down.
    if (_characterMotor->Grounded())
        Raise(_characterDiedEvent);
}
void CharacterInfo::HandleLanding() {
    // Kill clears this value before it raises OnKilled, so a landing after a death in the air
    // finds it false. Ordinary landings end here.
    if (_isAlive && !_isAlive->Value())
        Raise(_characterDiedEvent);
}

// The pogo stick protects him until he falls, dives or rolls.

void CharacterInfo::StartPogostick() {
    _hasPogostick = true;
    // The same owner counts once, so a single EndPogostick is enough, however many sticks he
    // picked up.
    _characterStumble->AddInvincibilityOwner(*this);
}
void CharacterInfo::EndPogostick() {
    // Many events lead here, often without a stick in use. Only the first call after a pickup goes
    // on; otherwise the owner would be reported as unregistered and the finish announced again.
    if (!std::exchange(_hasPogostick, false))
        return;
    _characterStumble->RemoveInvincibilityOwner(*this);
    Raise(_pogostickFinishedEvent);
}
void CharacterInfo::HandleFall() {
    if (!_characterMotor->CurrentStateAs<RunnerCore::Character::CustomJumpingState>())  // its own bounce
        EndPogostick();
}

// _hasPogostick and _knockedOver are left out: they arise during play and aren't set in content.
void Describe(Engine::TypeBuilder<CharacterInfo>& type) {
    using C = CharacterInfo;
    type.Base<Engine::Component>()
        .Field<&C::OnReset>()
        .Field<&C::OnEntityPickedUp>()
        .Field<&C::OnPowerupPickedUp>()
        .Field<&C::_characterMotor>()
        .Field<&C::_characterStumble>()
        .Field<&C::_graphicsController>()
        .Field<&C::_characterMotorEvents>()
        .Field<&C::_characterDiedEvent>()
        .Field<&C::_pogostickPickedUpEvent>()
        .Field<&C::_pogostickFinishedEvent>()
        .Field<&C::_gameEndedEvent>()
        .Field<&C::_playerMovedEvent>()
        .Field<&C::_characterStumbleTwiceEvent>()
        .Field<&C::_characterHitEvent>()
        .Field<&C::_isAlive>()
        .Field<&C::_jumpMagnet>();
}
static const Engine::Described<CharacterInfo> characterInfo;

}  // namespace QARVO::Dunrail

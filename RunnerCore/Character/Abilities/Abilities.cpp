/*
 * Keeps the users of an ability and tells the engine's type system which fields each kind of
 * ability has. RegisterUser and UnregisterUser raise UserCountChanged only when the list has
 * really changed. Each Describe names the base and the fields, and the static Described object
 * below it is built at start-up, with no call from elsewhere.
 */
#include "RunnerCore/Character/Abilities/Abilities.h"

#include "Engine/Types.h"
#include "Foundation/Collections/ListExtensions.h"

namespace QARVO::RunnerCore::Character {

void ACharacterAbility::RegisterUser(const Engine::EngineObject& user) {
    if (Common::AddOnce(_users, user.Handle()))
        UserCountChanged.Raise(UserCount());
}
void ACharacterAbility::UnregisterUser(const Engine::EngineObject& user) {
    // std::erase returns how many it removed, so an unknown user raises nothing; the signal
    // carries the count after the change.
    if (std::erase(_users, user.Handle()) > 0)
        UserCountChanged.Raise(UserCount());
}

void Describe(Engine::TypeBuilder<ACharacterAbility>& type) { type.Base<Engine::DataObject>(); }
static const Engine::Described<ACharacterAbility> characterAbility;

// The two designed speeds are left out, since OnEnabled takes them from _minSpeed and _maxSpeed. A
// new toggle in the class needs a line here to be described.
void Describe(Engine::TypeBuilder<MovementAbility>& type) {
    type.Base<ACharacterAbility>()
        .Field<&MovementAbility::_minSpeed>()
        .Field<&MovementAbility::_maxSpeed>()
        .Field<&MovementAbility::_gravity>()
        .Field<&MovementAbility::_gravityMultiplier>();
}
static const Engine::Described<MovementAbility> movementAbility;

void Describe(Engine::TypeBuilder<JumpAbility>& type) {
    type.Base<ACharacterAbility>()
        .Field<&JumpAbility::_jumpLimit>()
        .Field<&JumpAbility::_jumpHeight>()
        .Field<&JumpAbility::_jumpHeightMultiplier>()
        .Field<&JumpAbility::_airJumpHeight>()
        .Field<&JumpAbility::_jumpCurveOverride>();
}
static const Engine::Described<JumpAbility> jumpAbility;

void Describe(Engine::TypeBuilder<LaneChangeAbility>& type) {
    type.Base<ACharacterAbility>().Field<&LaneChangeAbility::_laneChangingDuration>();
}
static const Engine::Described<LaneChangeAbility> laneChangeAbility;

void Describe(Engine::TypeBuilder<CollisionAbility>& type) {
    type.Base<ACharacterAbility>()
        .Field<&CollisionAbility::_colliderHeight>()
        .Field<&CollisionAbility::_colliderHeightMultiplier>()
        .Field<&CollisionAbility::_noLowerCollision>()
        .Field<&CollisionAbility::_noCornerCollision>();
}
static const Engine::Described<CollisionAbility> collisionAbility;

// Takes a pointer to a private member, which the friend declaration in RollAbility allows.
void Describe(Engine::TypeBuilder<RollAbility>& type) {
    type.Base<ACharacterAbility>().Field<&RollAbility::_diveSpeed>();
}
static const Engine::Described<RollAbility> rollAbility;

}  // namespace QARVO::RunnerCore::Character

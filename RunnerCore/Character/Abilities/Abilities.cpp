#include "RunnerCore/Character/Abilities/Abilities.h"

#include "Engine/Types.h"
#include "Foundation/Collections/ListExtensions.h"

namespace QARVO::RunnerCore::Character {

void ACharacterAbility::RegisterUser(const Engine::EngineObject& user) {
    if (Common::AddOnce(_users, user.Handle()))
        UserCountChanged.Raise(UserCount());
}
void ACharacterAbility::UnregisterUser(const Engine::EngineObject& user) {
    if (std::erase(_users, user.Handle()) > 0)
        UserCountChanged.Raise(UserCount());
}

void Describe(Engine::TypeBuilder<ACharacterAbility>& type) { type.Base<Engine::DataObject>(); }
static const Engine::Described<ACharacterAbility> characterAbility;

void Describe(Engine::TypeBuilder<MovementAbility>& type) {
    type.Base<ACharacterAbility>()
        .Field("_minSpeed", &MovementAbility::_minSpeed)
        .Field("_maxSpeed", &MovementAbility::_maxSpeed)
        .Field("_gravity", &MovementAbility::_gravity)
        .Field("_gravityMultiplier", &MovementAbility::_gravityMultiplier);
}
static const Engine::Described<MovementAbility> movementAbility;

void Describe(Engine::TypeBuilder<JumpAbility>& type) {
    type.Base<ACharacterAbility>()
        .Field("_jumpLimit", &JumpAbility::_jumpLimit)
        .Field("_jumpHeight", &JumpAbility::_jumpHeight)
        .Field("_jumpHeightMultiplier", &JumpAbility::_jumpHeightMultiplier)
        .Field("_airJumpHeight", &JumpAbility::_airJumpHeight)
        .Field("_jumpCurveOverride", &JumpAbility::_jumpCurveOverride);
}
static const Engine::Described<JumpAbility> jumpAbility;

void Describe(Engine::TypeBuilder<LaneChangeAbility>& type) {
    type.Base<ACharacterAbility>().Field("_laneChangingDuration", &LaneChangeAbility::_laneChangingDuration);
}
static const Engine::Described<LaneChangeAbility> laneChangeAbility;

void Describe(Engine::TypeBuilder<CollisionAbility>& type) {
    type.Base<ACharacterAbility>()
        .Field("_colliderHeight", &CollisionAbility::_colliderHeight)
        .Field("_colliderHeightMultiplier", &CollisionAbility::_colliderHeightMultiplier)
        .Field("_noLowerCollision", &CollisionAbility::_noLowerCollision)
        .Field("_noCornerCollision", &CollisionAbility::_noCornerCollision);
}
static const Engine::Described<CollisionAbility> collisionAbility;

void Describe(Engine::TypeBuilder<RollAbility>& type) {
    type.Base<ACharacterAbility>().Field("_diveSpeed", &RollAbility::_diveSpeed);
}
static const Engine::Described<RollAbility> rollAbility;

}  // namespace QARVO::RunnerCore::Character

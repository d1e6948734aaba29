/*
 * Declares the motor's types without their definitions and makes them known in Dunrail too, so
 * that both namespaces name the same types. A header can hold pointers and references to them, but
 * code that uses their members needs the full headers.
 */
#pragma once

// For headers that only mention the runner's motor.

namespace QARVO::RunnerCore::Character {
class CharacterCollision;
class CharacterMotor;
class CharacterMotorAbilities;
class CharacterMotorConfig;
class CharacterMotorEvents;
class MotorState;
struct CollisionEventData;
struct ImpactFrameState;
struct JumpEventData;
}  // namespace QARVO::RunnerCore::Character

namespace QARVO::Dunrail {
using RunnerCore::Character::CharacterCollision;
using RunnerCore::Character::CharacterMotor;
using RunnerCore::Character::CharacterMotorAbilities;
using RunnerCore::Character::CharacterMotorConfig;
using RunnerCore::Character::CharacterMotorEvents;
using RunnerCore::Character::CollisionEventData;
using RunnerCore::Character::ImpactFrameState;
using RunnerCore::Character::JumpEventData;
using RunnerCore::Character::MotorState;

class Block;
class EntityType;
struct IEntityProvider;
}  // namespace QARVO::Dunrail

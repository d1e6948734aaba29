#include "RunnerCore/Character/Motor/CharacterMotor.h"

namespace QARVO::RunnerCore::Character {

CharacterMotor::CharacterMotor() = default;
CharacterMotor::~CharacterMotor() = default;

}  // namespace QARVO::RunnerCore::Character

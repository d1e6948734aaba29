#include "RunnerCore/Character/CharacterInfo.h"

#include "Engine/Types.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"

namespace QARVO::Dunrail {

void Describe(Engine::TypeBuilder<CharacterInfo>& type) {
    type.Base<Engine::Component>().Field("_characterMotor", &CharacterInfo::_characterMotor);
}
static const Engine::Described<CharacterInfo> characterInfo;

}  // namespace QARVO::Dunrail

#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

namespace QARVO::Dunrail {

using CharacterTriggerEvent = Engine::Event<Engine::Ref<CharacterMotor>>;

/// Tells whoever listens that the runner came or went.
class TriggerBase : public Engine::Component {
public:
    CharacterTriggerEvent OnCharacterEnter;
    CharacterTriggerEvent OnCharacterExit;
};

}  // namespace QARVO::Dunrail

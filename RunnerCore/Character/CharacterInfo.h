#pragma once

#include "Engine/Component.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

namespace QARVO::Dunrail {

class CharacterGraphicsController;
class CharacterStumble;
class Magnetizer;

/// The runner: the root of all that belongs to him.
class CharacterInfo final : public Engine::Component {
public:
    const Engine::Ref<CharacterMotor>& Motor() const { return _characterMotor; }
    const Engine::Ref<CharacterStumble>& Stumble() const { return _characterStumble; }
    const Engine::Ref<CharacterGraphicsController>& Graphics() const { return _graphicsController; }
    const Engine::Ref<Magnetizer>& JumpMagnet() const { return _jumpMagnet; }

private:
    friend void Describe(Engine::TypeBuilder<CharacterInfo>& type);

    // Set in content.
    Engine::Ref<CharacterMotor> _characterMotor;
    Engine::Ref<CharacterStumble> _characterStumble;
    Engine::Ref<CharacterGraphicsController> _graphicsController;
    Engine::Ref<Magnetizer> _jumpMagnet;
};

}  // namespace QARVO::Dunrail

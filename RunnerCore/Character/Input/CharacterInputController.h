#pragma once

#include "Engine/Component.h"
#include "Foundation/Variables/Variables.h"
#include "RunnerCore/Character/Input/GestureInputType.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

/// Hands the player's gestures to the runner. One that he can't follow at once waits for half a second.
class CharacterInputController final : public Engine::Component {
protected:
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterInputController>& type);
    void HandleGesture(GestureInputType gesture);

    // Set in content.
    Engine::Ref<CharacterMotor> _motor;
    Common::IntReference _moveCounter;  // of gestures that were used
    Engine::Ref<Common::EventChannel> _doubleTapEvent;
    Engine::Ref<Common::BoolVariable> _runPaused;
    Engine::Ref<Common::BoolVariable> _isAlive;

    GestureInputType _queuedInput = GestureInputType::None;  // only the latest one waits
    float _queuedInputTimer = 0.0f;
};

}  // namespace QARVO::Dunrail

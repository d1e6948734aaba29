/*
 * Holds the latest gesture and offers it, frame by frame, to the motor's current state until that
 * state accepts it or time runs out. Gestures arrive through the signal of QarvoInput between
 * OnEnabled and OnDisabled, and OnUpdate passes them on. A double tap that the state refuses is
 * raised as an event instead of waiting.
 */
#include "RunnerCore/Character/Input/CharacterInputController.h"

#include "App/AppManagers.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/Pointers.h"
#include "Foundation/Events/EventChannel.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "RunnerCore/Character/Input/QarvoInput.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"

namespace QARVO::Dunrail {

constexpr float MaximumInputQueueDuration = 0.5f;  // seconds

void CharacterInputController::OnEnabled() {
    if (const auto input = QarvoInput::Instance())
        input->OnGestureInput.Add({this, &CharacterInputController::HandleGesture});
}
void CharacterInputController::OnDisabled() {
    if (QarvoInput::IsInstantiated())
        QarvoInput::Instance()->OnGestureInput.Remove({this, &CharacterInputController::HandleGesture});
}

// A new gesture replaces one that still waits and gets the full time for itself. What comes during
// a pause is dropped, not kept for later.
void CharacterInputController::HandleGesture(GestureInputType gesture) {
    if (_runPaused && _runPaused->Value())
        return;
    if (gesture <= GestureInputType::Right && Meta::AppManagers::CoreRunner().IsInActiveRun &&
        (!_isAlive || _isAlive->Value()))
        Engine::Pointers::LetGo();  // a thumb that steers over a button doesn't press it
    _queuedInput = gesture;
    _queuedInputTimer = 0.0f;
}

void CharacterInputController::OnUpdate() {
    const auto state = _motor->CurrentState();  // lives on when it is replaced meanwhile
    if (!state || _queuedInput == GestureInputType::None)
        return;
    // The wait grows only while a state exists. The frame's time is added before the gesture is
    // offered, so one long frame of 0.6 seconds drops it untried.
    _queuedInputTimer += Engine::Time::Delta();
    if (_queuedInputTimer > MaximumInputQueueDuration) {
        _queuedInput = GestureInputType::None;
        return;
    }
    const GestureInputType gesture = _queuedInput;
    if (state->ProcessInput(gesture)) {
        _moveCounter.SetValue(_moveCounter.Value() + 1);
        _queuedInput = GestureInputType::None;
    } else if (gesture == GestureInputType::DoubleTap) {
        // Cleared before the event is raised, so a gesture that a listener queues in return isn't
        // wiped.
        _queuedInput = GestureInputType::None;
        Raise(_doubleTapEvent);
    }
}

void Describe(Engine::TypeBuilder<CharacterInputController>& type) {
    type.Base<Engine::Component>()
        .UpdatedAt(-30)  // after the gestures, before the run
        .Field<&CharacterInputController::_motor>()
        .Field<&CharacterInputController::_moveCounter>()
        .Field<&CharacterInputController::_doubleTapEvent>()
        .Field<&CharacterInputController::_runPaused>()
        .Field<&CharacterInputController::_isAlive>();
}
static const Engine::Described<CharacterInputController> characterInputController;

}  // namespace QARVO::Dunrail

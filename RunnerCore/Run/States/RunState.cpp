/*
 * Gives the run's states one way to stop and restart the animators of the runner and his chasers,
 * so that neither moves on while the other stands still.
 */
#include "RunnerCore/Run/States/RunState.h"

#include "Engine/Types.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/EnemySystem.h"
#include "RunnerCore/Character/GuardAndDogBehaviour.h"
#include "RunnerCore/Character/MainCharacterSystem.h"

namespace QARVO::Dunrail {

void RunState::PauseAnimation() const {
    _mainCharacterSystem->MainCharacter()->Graphics()->PauseAnimator();
    _enemySystem->GuardAndDogBehaviour()->PauseAnimator();
}
void RunState::UnpauseAnimation() const {
    _mainCharacterSystem->MainCharacter()->Graphics()->UnpauseAnimator();
    _enemySystem->GuardAndDogBehaviour()->UnpauseAnimator();
}

// States derived from this one name it as their base in their own Describe(), which brings these
// two fields along.
void Describe(Engine::TypeBuilder<RunState>& type) {
    type.Base<Components::VisualStateMachine::Instance::StateBehaviour>()
        .Field<&RunState::_mainCharacterSystem>()
        .Field<&RunState::_enemySystem>();
}
static const Engine::Described<RunState> runState;

}  // namespace QARVO::Dunrail

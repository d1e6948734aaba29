#pragma once

#include "Components/VisualStateMachine/State.h"
#include "Engine/Ref.h"

namespace Engine {
template <class T>
class TypeBuilder;
}
namespace QARVO::Common {
class BoolVariable;
class EventChannel;
class IntVariable;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class EnemySystem;
class MainCharacterSystem;

/// What happens in a state of the run. All of them have to do with the runner, most with his chasers too.
class RunState : public Components::VisualStateMachine::Instance::StateBehaviour {
protected:
    // The runner's and his chasers' animation stand still in a pause, and go on from there.
    void PauseAnimation() const;
    void UnpauseAnimation() const;

    // Set in content.
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Ref<EnemySystem> _enemySystem;

private:
    friend void Describe(Engine::TypeBuilder<RunState>& type);
};

}  // namespace QARVO::Dunrail

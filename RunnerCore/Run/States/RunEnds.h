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
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class EnemySystem;
class MainCharacterSystem;
class ReviveSystem;
class TutorialSystem;

/// The runner lies on the ground. The world stands still while the camera settles.
class RunStateDead final : public Components::VisualStateMachine::Instance::StateBehaviour {
public:
    void StateEntry() override;
    void StateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<RunStateDead>& type);

    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
};

/// In the tutorial a crash takes the runner back to the last checkpoint.
class RunStateBeingMoved final : public Components::VisualStateMachine::Instance::StateBehaviour {
public:
    void StateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<RunStateBeingMoved>& type);

    // Set in content.
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Ref<TutorialSystem> _tutorialSystem;
    Engine::Ref<EnemySystem> _enemySystem;
};

/// Gives the runner another chance, with a free way ahead.
class RunReviveBehaviour final : public Components::VisualStateMachine::Instance::StateBehaviour {
public:
    void StateEntry() override;
    void StateExit() override;

private:
    friend void Describe(Engine::TypeBuilder<RunReviveBehaviour>& type);

    // Set in content.
    Engine::Ref<ReviveSystem> _reviveSystem;
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Ref<EnemySystem> _enemySystem;
    Engine::Ref<Common::EventChannel> _onReviveComplete;  // may be none
};

/// Books what the run brought, and tells everybody that it is over.
class RunStateEndRun final : public Components::VisualStateMachine::Instance::StateBehaviour {
public:
    void StateEntry() override;

private:
    friend void Describe(Engine::TypeBuilder<RunStateEndRun>& type);

    // Set in content.
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Ref<EnemySystem> _enemySystem;
    Engine::Ref<ReviveSystem> _reviveSystem;
    Engine::Ref<Common::EventChannel> _gameEndedRunChannel;
    Engine::Ref<Common::BoolVariable> _runPaused;
    Engine::Ref<Common::BoolVariable> _isInPlayState;
};

}  // namespace QARVO::Dunrail

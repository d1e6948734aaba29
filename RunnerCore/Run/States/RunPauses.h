#pragma once

#include "Components/VisualStateMachine/State.h"
#include "Engine/Event.h"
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

/// Freezes the run. Whatever state follows sets it going again.
class RunStatePaused final : public Components::VisualStateMachine::Instance::StateBehaviour {
public:
    void StateEntry() override;

private:
    friend void Describe(Engine::TypeBuilder<RunStatePaused>& type);

    // Set in content.
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Ref<EnemySystem> _enemySystem;
    Engine::Ref<Common::BoolVariable> _runPaused;
};

/// Three, two, one after a pause, in real time.
class RunStateUnpause final : public Components::VisualStateMachine::Instance::StateBehaviour {
public:
    void StateEntry() override;
    void StateUpdate() override;
    void StateExit() override;

private:
    friend void Describe(Engine::TypeBuilder<RunStateUnpause>& type);

    static constexpr float CountdownSpeed = 1.75f;  // digits a second
    static constexpr float CountdownStartTime = 3.0f;

    // Set in content.
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Ref<EnemySystem> _enemySystem;
    Engine::Ref<Common::EventChannel> _gameUnpausedRun;
    Engine::Ref<Common::BoolVariable> _runPaused;
    Engine::Ref<Common::IntVariable> _countdownVariable;

    float _countdown = CountdownStartTime;
    float _lastCountdown = CountdownStartTime;
};

/// The same after a revive. It begins anew when the player looks away.
class RunCountdown final : public Components::VisualStateMachine::Instance::StateBehaviour {
public:
    void StateEntry() override;
    void StateUpdate() override;
    void StateExit() override;

private:
    friend void Describe(Engine::TypeBuilder<RunCountdown>& type);
    void HandleFocus(bool hasFocus);

    static constexpr float CountdownSpeed = 1.75f;

    // Set in content.
    int _countdownTime = 3;
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Ref<EnemySystem> _enemySystem;
    Engine::Ref<Common::EventChannel> _gameCountdownStartedEvent;
    Engine::Ref<Common::EventChannel> _exitStateEvent;
    Engine::Ref<Common::IntVariable> _pauseCountdown;
    Engine::Ref<Common::BoolVariable> _runPaused;
    Engine::Ref<Common::BoolVariable> _countdownActive;

    float _countdown = 0.0f;
    float _lastCountdown = 0.0f;
    bool _paused = false;
    bool _skipFrame = false;  // its time covers the time away
    Engine::Subscription _focus;
};

}  // namespace QARVO::Dunrail

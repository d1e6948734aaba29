#pragma once

#include "Engine/Event.h"
#include "RunnerCore/Run/States/RunState.h"

namespace QARVO::Dunrail {

/// Freezes the run. Whatever state follows sets it going again.
class RunStatePaused final : public RunState {
public:
    void StateEntry() override;

private:
    friend void Describe(Engine::TypeBuilder<RunStatePaused>& type);

    Engine::Ref<Common::BoolVariable> _runPaused;  // set in content
};

/// Three, two, one after a pause, in real time. It begins anew when the player looks away.
class RunStateUnpause final : public RunState {
public:
    void StateEntry() override;
    void StateUpdate() override;
    void StateExit() override;

private:
    friend void Describe(Engine::TypeBuilder<RunStateUnpause>& type);
    void Begin();

    static constexpr int CountdownStartTime = 3;

    // Set in content.
    Engine::Ref<Common::EventChannel> _gameUnpausedRun;
    Engine::Ref<Common::BoolVariable> _runPaused;
    Engine::Ref<Common::IntVariable> _countdownVariable;

    float _countdown = 0.0f;
    bool _isAway = false;
    bool _skipFrame = false;  // its time covers the time away
    Engine::Subscription _focus;
};

/// Three, two, one after a revive. It begins anew when the player looks away.
class RunCountdown final : public RunState {
public:
    void StateEntry() override;
    void StateUpdate() override;
    void StateExit() override;

private:
    friend void Describe(Engine::TypeBuilder<RunCountdown>& type);
    void HandleFocus(bool hasFocus);

    // Set in content.
    int _countdownTime = 3;
    Engine::Ref<Common::EventChannel> _gameCountdownStartedEvent;
    Engine::Ref<Common::EventChannel> _exitStateEvent;
    Engine::Ref<Common::IntVariable> _pauseCountdown;
    Engine::Ref<Common::BoolVariable> _runPaused;
    Engine::Ref<Common::BoolVariable> _countdownActive;

    float _countdown = 0.0f;
    bool _paused = false;
    bool _skipFrame = false;  // its time covers the time away
    Engine::Subscription _focus;
};

}  // namespace QARVO::Dunrail

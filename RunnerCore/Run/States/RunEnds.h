#pragma once

#include "RunnerCore/Run/States/RunState.h"

namespace QARVO::Dunrail {

class ReviveSystem;
class TutorialSystem;

/// The runner lies on the ground. The world stands still while the camera settles.
class RunStateDead final : public RunState {
public:
    void StateEntry() override;
    void StateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<RunStateDead>& type);
};

/// In the tutorial a crash takes the runner back to the last checkpoint.
class RunStateBeingMoved final : public RunState {
public:
    void StateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<RunStateBeingMoved>& type);

    Engine::Ref<TutorialSystem> _tutorialSystem;  // set in content
};

/// Gives the runner another chance, with a free way ahead.
class RunReviveBehaviour final : public RunState {
public:
    void StateEntry() override;
    void StateExit() override;

private:
    friend void Describe(Engine::TypeBuilder<RunReviveBehaviour>& type);

    // Set in content.
    Engine::Ref<ReviveSystem> _reviveSystem;
    Engine::Ref<Common::EventChannel> _onReviveComplete;  // may be none
};

/// Books what the run brought, and tells everybody that it is over.
class RunStateEndRun final : public RunState {
public:
    void StateEntry() override;

private:
    friend void Describe(Engine::TypeBuilder<RunStateEndRun>& type);

    // Set in content.
    Engine::Ref<ReviveSystem> _reviveSystem;
    Engine::Ref<Common::EventChannel> _gameEndedRunChannel;
    Engine::Ref<Common::BoolVariable> _runPaused;
    Engine::Ref<Common::BoolVariable> _isInPlayState;
};

}  // namespace QARVO::Dunrail

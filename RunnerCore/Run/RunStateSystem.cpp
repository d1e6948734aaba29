/*
 * Builds the run's state machine from a container set in content and steps it on request.
 * Initialize constructs it and evaluates it once; if the container is missing, it logs an error
 * and there is no machine.
 */
#include "RunnerCore/Run/RunStateSystem.h"

#include "Components/VisualStateMachine/StateMachine.h"
#include "Components/VisualStateMachine/StateMachineSchematicContainer.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

// Defined here because destroying the unique_ptr needs the full StateMachine type, which the
// header only declares.
RunStateSystem::RunStateSystem() = default;
RunStateSystem::~RunStateSystem() = default;

void RunStateSystem::Initialize() {
    DataAssetSystem::Initialize();
    if (!_schematicContainer) {
        Engine::LogError("No reference to Schematic Container - this is required for the State Machine to function.");
        return;
    }
    _stateMachine = _schematicContainer->Construct();
    if (_stateMachine)
        _stateMachine->Evaluate();  // leaves the initial state, which does nothing by itself
}
// Call only while IsRunning() is true; the machine is used without a check.
void RunStateSystem::Update() { _stateMachine->Update(); }
const std::string& RunStateSystem::StateName() const {
    // Static, because a reference to it is returned.
    static const std::string none;
    return _stateMachine ? _stateMachine->CurrentState().ID() : none;
}

void Describe(Engine::TypeBuilder<RunStateSystem>& type) {
    type.Base<Common::DataAssetSystem>().Field<&RunStateSystem::_schematicContainer>();
}
static const Engine::Described<RunStateSystem> runStateSystem;

}  // namespace QARVO::Dunrail

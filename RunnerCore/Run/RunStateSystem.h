#pragma once

#include "Foundation/Systems/DataAssetSystem.h"

#include <memory>
#include <string>

namespace QARVO::Components::VisualStateMachine::Instance {
class StateMachine;
class StateMachineSchematicContainer;
}  // namespace QARVO::Components::VisualStateMachine::Instance

namespace QARVO::Dunrail {

/// Holds the machine that takes a run from state to state. Designers draw it; what each state does is told in
/// States/.
class RunStateSystem final : public Common::DataAssetSystem {
public:
    RunStateSystem();
    ~RunStateSystem() override;

    /// Comes last of all systems: boosters and score must hear of a run's end before the machine moves on.
    void Initialize() override;
    void Update();  // once a frame, by the game controller. Nothing else advances the run
    bool IsRunning() const { return _stateMachine != nullptr; }
    const std::string& StateName() const;  // where the run stands; empty before the game has started
    const Components::VisualStateMachine::Instance::StateMachine* Machine() const { return _stateMachine.get(); }

private:
    friend void Describe(Engine::TypeBuilder<RunStateSystem>& type);

    Engine::Ref<Components::VisualStateMachine::Instance::StateMachineSchematicContainer>
        _schematicContainer;  // set in content
    std::unique_ptr<Components::VisualStateMachine::Instance::StateMachine> _stateMachine;
};

}  // namespace QARVO::Dunrail

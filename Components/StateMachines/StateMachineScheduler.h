#pragma once

#include "Components/StateMachines/StateMachine.h"
#include "Foundation/Singletons/SingletonComponent.h"

namespace QARVO::Components::StateMachines {

/// Updates machines each frame, in the order in which they were registered, until they are destroyed.
class StateMachineScheduler final : public Utilities::SingletonComponent<StateMachineScheduler> {
public:
    void RegisterStateMachine(StateMachine& machine);
    void UnregisterStateMachine(StateMachine& machine);
    bool IsRegistered(const StateMachine& machine) const;
    int RegisteredMachinesCount() const { return static_cast<int>(_machines.size()); }
    StateMachine* GetRegisteredMachine(int index) const;  // none outside the list

protected:
    void OnUpdate() override;

private:
    std::vector<StateMachine*> _machines;
    std::vector<StateMachine*> _updating;  // the list as it stood when the frame began
};

}  // namespace QARVO::Components::StateMachines

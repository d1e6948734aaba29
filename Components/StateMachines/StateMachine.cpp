/*
 * Runs state machines that code assembles. A trigger that changes makes its machine look for
 * transitions: the loop takes the current state's first valid one, resets the triggers that it
 * required and looks again until none is valid. While a state is being updated, the check waits
 * until its hook has returned. The scheduler updates the registered machines and holds bare
 * pointers to them, so a machine leaves that list in its destructor.
 */
#include "Components/StateMachines/StateMachine.h"

#include "Components/StateMachines/StateMachineScheduler.h"
#include "Foundation/Logging/AppLegacyLoggers.h"

#include <algorithm>

namespace QARVO::Components::StateMachines {
namespace {

void LogError(const std::string& line) {
    Dunrail::AppLegacyLoggers::Instance().StateMachine.Error("[StateMachine] " + line);
}

}  // namespace

// Setting a trigger that is set already starts no new check. A reset asks for a check too, but
// while a transition is being taken the loop drops that request.
void Trigger::Change(bool isSet) {
    if (isSet == _isSet)
        return;
    _isSet = isSet;
    ParentStateMachine.Evaluate();
}

Transition& Transition::RequireTrigger(Trigger* trigger) {
    if (!trigger)
        LogError("Can't require a null Trigger for Transition \"" + Name + "\"!");
    else if (HasTrigger(*trigger))
        LogError("Transition \"" + Name + "\" already requires Trigger \"" + trigger->Name + "\"!");
    else
        _requiredTriggers.push_back(trigger);
    return *this;
}
bool Transition::CheckIfValid() const {
    return std::all_of(_requiredTriggers.begin(), _requiredTriggers.end(),
                       [](const Trigger* trigger) { return trigger->IsSet(); });
}
Trigger* Transition::GetRequiredTrigger(int index) const {
    return index >= 0 && index < RequiredTriggerCount() ? _requiredTriggers[index] : nullptr;
}
bool Transition::HasTrigger(const Trigger& trigger) const {
    return std::find(_requiredTriggers.begin(), _requiredTriggers.end(), &trigger) != _requiredTriggers.end();
}

Transition* State::AddTransition(State* targetState, std::string name, int priority) {
    if (!targetState) {
        LogError("Parameter \"targetState\" can't be null in AddTransition from State \"" + Name + "\"!");
        return nullptr;
    }
    // Taking a transition makes its target the machine's current state, so the target must belong
    // to the same machine.
    if (&targetState->ParentStateMachine != &ParentStateMachine) {
        LogError("Can't create transition between States in different StateMachines!");
        return nullptr;
    }
    // Of two with one priority the newer is tried first; among more it comes last. Others rely on both.
    const auto isBefore = [&](const auto& known) {
        // With A, B and C added in turn at priority 0, the order is B, A, C: B goes before the
        // lone A, then C passes both.
        return _transitions.size() == 1 ? known->Priority < priority : known->Priority <= priority;
    };
    const auto place = std::find_if_not(_transitions.begin(), _transitions.end(), isBefore);
    // The vector holds owners, so the returned pointer stays good when later insertions shift the
    // list.
    return _transitions.insert(place, std::make_unique<Transition>(*this, *targetState, std::move(name), priority))
        ->get();
}
bool State::HasTrigger(const Trigger& trigger) const {
    return std::any_of(_transitions.begin(), _transitions.end(),
                       [&](const auto& transition) { return transition->HasTrigger(trigger); });
}
Transition* State::GetValidTransitionOrNull() const {
    for (const auto& transition : _transitions)
        if (transition->CheckIfValid())
            return transition.get();
    return nullptr;
}

// The machine has a current state from the start, so Update and Evaluate need no null check.
// States are only appended, which keeps this one at the front for InitialState().
StateMachine::StateMachine(std::string name) : Name(std::move(name)) {
    _currentState = &AddState<State>("InitialState");
}
StateMachine::~StateMachine() {
    if (StateMachineScheduler::IsInstantiated())
        StateMachineScheduler::Instance()->UnregisterStateMachine(*this);
}
Trigger& StateMachine::AddTrigger(std::string name) {
    return *_triggers.emplace_back(new Trigger(*this, std::move(name)));
}

void StateMachine::Update() {
    // Evaluate follows only if something asked for it during the state's update. A transition
    // without triggers therefore isn't noticed by updating alone.
    _loop.Update([this] { _currentState->Update(); }, [this] { Evaluate(); });
}
void StateMachine::Evaluate() {
    _loop.Check<StateMachineTransitionLoopException>(
        Name, [this] { return _currentState->GetValidTransitionOrNull(); },
        [this](Transition& transition) {
            // Exit still sees the old state as current, Entry the new one. The triggers are reset
            // last, so both hooks find them set, and setting one of them again in a hook has no
            // lasting effect.
            _currentState->Exit(transition);
            _currentState = &transition.EndState;
            _currentState->Entry(transition);
            for (int i = 0; i < transition.RequiredTriggerCount(); ++i)
                transition.GetRequiredTrigger(i)->Reset();
        });
}

void StateMachineScheduler::RegisterStateMachine(StateMachine& machine) {
    // A second registration is ignored, so a machine gets one update a frame.
    if (!IsRegistered(machine))
        _machines.push_back(&machine);
}
void StateMachineScheduler::UnregisterStateMachine(StateMachine& machine) { std::erase(_machines, &machine); }
bool StateMachineScheduler::IsRegistered(const StateMachine& machine) const {
    return std::find(_machines.begin(), _machines.end(), &machine) != _machines.end();
}
StateMachine* StateMachineScheduler::GetRegisteredMachine(int index) const {
    return index >= 0 && index < RegisteredMachinesCount() ? _machines[index] : nullptr;
}
void StateMachineScheduler::OnUpdate() {
    _updating = _machines;  // an update may register and unregister machines
    // A machine that an earlier one's update unregistered or destroyed is no longer in _machines
    // and is skipped. One registered meanwhile waits for the next frame.
    for (StateMachine* machine : _updating)
        if (IsRegistered(*machine))
            machine->Update();
}

void Describe(Engine::TypeBuilder<StateMachineScheduler>& type) {
    type.Base<Engine::Component>().CreatedAt(StateMachineScheduler::CreationOrder);
}
static const Engine::Described<StateMachineScheduler> scheduler;

}  // namespace QARVO::Components::StateMachines

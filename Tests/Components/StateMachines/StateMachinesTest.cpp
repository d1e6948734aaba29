/*
 * Checks state machines that are built in code, and the scheduler that updates them each frame. A
 * machine starts in its initial state, and Evaluate takes the transitions whose conditions hold.
 * Update runs the current state's listeners first and evaluates afterwards. The scheduler has to
 * cope with machines that are destroyed while it is going through them.
 */
#include "Components/StateMachines/StateMachineScheduler.h"
#include "Tests/TestWorld.h"

namespace QARVO::Components::StateMachines {
namespace {

/// Which of several valid transitions is taken: its place among those added.
int FirstOf(std::initializer_list<int> priorities) {
    StateMachine machine("order");
    // Each target state is named after its place, so the name of the current state tells which
    // transition won.
    int place = 0;
    for (const int priority : priorities)
        machine.InitialState().AddTransition(&machine.AddState(std::to_string(place++)), priority);
    machine.Evaluate();
    return std::stoi(machine.CurrentState().Name);
}

TEST(CodeBuiltMachine, TriesTheLowestPriorityFirstAndTheNewerOfTwoEqualOnes) {
    EXPECT_EQ(FirstOf({5, 7, 6}), 0);
    EXPECT_EQ(FirstOf({5, 7, 1}), 2);
    EXPECT_EQ(FirstOf({0, 0}), 1);
    // Of three equal priorities the second one added wins, not the last, so the rule in the test's
    // name covers pairs only.
    EXPECT_EQ(FirstOf({0, 0, 0}), 1);
}

TEST(CodeBuiltMachine, UsesUpTheTriggersOfATransitionAlsoWhenItsEntrySetsThemAgain) {
    StateMachine machine("door");
    SimpleState &closed = machine.AddState("closed"), &open = machine.AddState("open");
    Trigger& push = machine.AddTrigger("push");
    machine.InitialState().AddTransition(&closed);
    closed.AddTransition(&open)->RequireTrigger(&push);
    open.AddTransition(&closed)->RequireTrigger(&push);
    // Sets the trigger again during the very transition that uses it up. If it were cleared before
    // the entry and not after, this second push would survive and lead straight back to closed.
    open.OnEntry.Add({&machine, [&](Transition&) { push.Set(); }});
    closed.OnUpdate.Add({&machine, [&] { push.Set(); }});

    machine.Evaluate();
    machine.Update();  // the push acts right after the update

    EXPECT_EQ(&machine.CurrentState(), &open);
    EXPECT_FALSE(push.IsSet());
}

TEST(CodeBuiltMachine, RefusesForeignStatesAndCircles) {
    StateMachine machine("a"), other("b");
    EXPECT_FALSE(machine.InitialState().AddTransition(&other.InitialState()));
    EXPECT_FALSE(machine.InitialState().AddTransition(nullptr));
    // This transition has no condition and leads back to its own state, so evaluation would never
    // come to rest. The machine throws instead.
    machine.InitialState().AddTransition(&machine.InitialState());
    EXPECT_THROW(machine.Evaluate(), StateMachineTransitionLoopException);
}

TEST(StateMachineSchedule, UpdatesMachinesThatComeAndGoDuringAFrame) {
    Dunrail::TestWorld world;
    std::string updated;
    const auto make = [&](const char* name) {
        auto machine = std::make_unique<StateMachine>(name);
        SimpleState& state = machine->AddState(name);
        machine->InitialState().AddTransition(&state);
        state.OnUpdate.Add({machine.get(), [&updated, name] { updated += name; }});
        machine->Evaluate();
        StateMachineScheduler::Instance()->RegisterStateMachine(*machine);
        return machine;
    };
    const auto first = make("a");
    auto second = make("b");
    const auto third = make("c");
    // make has already evaluated the machine, so its current state is the named SimpleState and
    // the cast succeeds.
    auto& state = dynamic_cast<SimpleState&>(first->CurrentState());
    // Added after the listener that writes the name, so "a" is noted first. Then b is destroyed in
    // the middle of the frame, before its turn, while c must still get its own.
    state.OnUpdate.Add({first.get(), [&] { second.reset(); }});
    world.Step(0.1f);
    EXPECT_EQ(updated, "ac");
    // Nobody unregisters b by hand; its destruction has to do that.
    EXPECT_EQ(StateMachineScheduler::Instance()->RegisteredMachinesCount(), 2);
}

}  // namespace
}  // namespace QARVO::Components::StateMachines

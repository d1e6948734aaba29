/*
 * Builds small state machines from text tables and checks the order in which they leave, enter and
 * update their states. The behaviours of a machine report to one shared string, and two shared
 * hooks let a test step in during an entry or an update. Build has to come first in each test,
 * since it makes the machine and sets the pointer that the hooks are given.
 */
#include "Components/VisualStateMachine/Schematic.h"
#include "Components/VisualStateMachine/StateMachineException.h"
#include "Tests/TestWorld.h"
#include "Workshop/StateTable.h"

#include "Engine/Platform/Log.h"

namespace QARVO::Components::VisualStateMachine::Instance {
namespace {

std::string story;
std::function<void(StateMachine&)> whileUpdating, whileEntering;
StateMachine* running = nullptr;

/// Tells what happens to its state.
class Teller final : public StateBehaviour {
public:
    void StateEntry() override {
        story += "+" + Owner()->ID() + " ";
        if (whileEntering)
            whileEntering(*running);
    }
    void StateUpdate() override {
        story += "." + Owner()->ID() + " ";
        if (whileUpdating)
            whileUpdating(*running);
    }
    void StateExit() override { story += "-" + Owner()->ID() + " "; }
};
// Tables name it without the leading "QARVO.": their line Test.Teller finds this type.
void Describe(Engine::TypeBuilder<Teller>& type) { type.Named("QARVO.Test.Teller").Base<StateBehaviour>(); }
const Engine::Described<Teller> teller;

struct StateMachineRun : testing::Test {
    StateMachineRun() {
        story.clear();
        // A hook may still hold the fixture of the test before, which is gone by now.
        whileUpdating = whileEntering = nullptr;
    }
    void Build(const std::string& table) {
        const Workshop::StateTable read(Workshop::Recipe::FromText(table, "Test.machine"));
        // Goes through the stored form and back, so each test also covers Serialize and
        // Deserialize.
        const auto schematic = Schematic::StateMachineSchematic::Deserialize(read.Schematic()->Serialize(), {});
        machine = schematic->Construct();
        machine->SetEnabled(true);
        running = machine.get();
    }
    void Set(const char* trigger) { machine->GetParameter<TriggerParameter>(trigger)->Set(); }

    Dunrail::TestWorld world;
    std::unique_ptr<StateMachine> machine;
};

const std::string lamp = R"(
triggers On Off
InitialState
    Test.Teller
    -> Dark
Dark
    Test.Teller
    On -> Light
    On, Off -> Dark
Light
    Test.Teller
    Off -> Dark
)";

TEST_F(StateMachineRun, LeavesTheFirstStateWithoutEverEnteringIt) {
    Build(lamp);
    machine->Update();
    machine->Evaluate();
    EXPECT_EQ(story, ".InitialState -InitialState +Dark ");
}

TEST_F(StateMachineRun, ATriggerSetInAnUpdateActsRightAfterIt) {
    Build(lamp);
    machine->Evaluate();
    story.clear();
    whileUpdating = [this](StateMachine&) { Set("On"); };
    machine->Update();
    EXPECT_EQ(story, ".Dark -Dark +Light ");
}

// The line "On, Off" needs both triggers, so "Off" alone doesn't leave the dark. "On" then fits
// both lines of Dark; the first one leads to Light and uses up "On" only, and the waiting "Off"
// leads back.
TEST_F(StateMachineRun, ATriggerWaitsUntilATransitionUsesItUp) {
    Build(lamp);
    Set("Off");  // nobody asks for it in the first state, nor in the dark
    EXPECT_EQ(machine->CurrentState().ID(), "Dark");
    Set("On");  // the earlier line wins, and the light finds the old "Off"
    EXPECT_EQ(story, "-InitialState +Dark -Dark +Light -Light +Dark ");
}

TEST_F(StateMachineRun, ATriggerSetAgainInTheEntryThatItLedToIsLost) {
    Build(lamp);
    machine->Evaluate();
    whileEntering = [this](StateMachine&) { Set("On"); };
    Set("On");
    // Light asks for no "On", so one that outlived the entry would still be set here.
    EXPECT_FALSE(machine->GetParameter<TriggerParameter>("On")->Value());
}

TEST_F(StateMachineRun, NothingMovesItWhileItIsDisabled) {
    Build(lamp);
    machine->SetEnabled(false);
    machine->Update();
    Set("On");
    machine->SetEnabled(true);
    EXPECT_EQ(story, "");
    // One call takes both steps: from InitialState to Dark, and on to Light with the "On" kept
    // from before.
    machine->Evaluate();
    EXPECT_EQ(machine->CurrentState().ID(), "Light");
}

TEST_F(StateMachineRun, AHookThatThrowsDoesNotStopItForGood) {
    Build(lamp);
    machine->Evaluate();
    whileEntering = [](StateMachine&) { throw std::runtime_error("dropped the lamp"); };
    EXPECT_THROW(Set("On"), std::runtime_error);
    whileEntering = nullptr;
    // An "On" left over from the broken entry would lead from Dark back to Light after the "Off".
    machine->GetParameter<TriggerParameter>("On")->Reset();
    Set("Off");
    EXPECT_EQ(machine->CurrentState().ID(), "Dark");
}

TEST_F(StateMachineRun, ACircleEndsAfterAHundredAndOneTransitions) {
    Build("InitialState\n    -> Round\nRound\n    Test.Teller\n    -> Round\n");
    EXPECT_THROW(machine->Evaluate(), StateMachineTransitionLoopException);
    // Only Round has a teller, and each transition enters Round: once from InitialState, then a
    // hundred times from Round itself, before the exception comes.
    EXPECT_EQ(std::count(story.begin(), story.end(), '+'), 101);
}

TEST_F(StateMachineRun, LooksUpItsPartsAndSaysWhatIsMissing) {
    Build(lamp);
    EXPECT_EQ(machine->GetBehaviours<Teller>().size(), 3u);
    EXPECT_FALSE(machine->GetState("Dusk"));
    EXPECT_FALSE(machine->GetParameter<TriggerParameter>("Dim"));
    world.errors.Expect("[VisualStateMachine] Unable to find state \"Dusk\" in machine \"Test\".");
    world.errors.Expect("[VisualStateMachine] Unable to find parameter \"Dim\" in machine \"Test\".");
}

}  // namespace
}  // namespace QARVO::Components::VisualStateMachine::Instance

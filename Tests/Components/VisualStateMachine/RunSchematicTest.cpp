/*
 * Walks the shipped machine of a run through its states without the run itself. The fixture reads
 * the machine's table, replaces the behaviours of every state by a Passer, and connects the
 * machine to channels and variables of a test world. Tests then raise channels or set variables
 * and compare the states that were entered, which the Passers write into a shared path. One test
 * follows a fixed walk, one holds the start back, and one floods the machine with random events.
 */
#include "Components/VisualStateMachine/Schematic.h"
#include "Components/VisualStateMachine/StateMachineBridges.h"
#include "Tests/TestWorld.h"
#include "Workshop/StateTable.h"

#include <random>

namespace QARVO::Components::VisualStateMachine {
namespace {

// Global because the machine creates its Passers from a type name, so the fixture has no chance to
// hand them anything.
std::string path;                             // the states passed since somebody last looked
Common::BoolVariable* reloadTheme = nullptr;  // cleared by the state that loads the theme

/// Stands where the run's own behaviours stand, so that the machine can be walked without a run.
class Passer final : public Instance::StateBehaviour {
public:
    void StateEntry() override {
        // The space ends each entry, which is why the expected paths below end with one too.
        path += Owner()->ID() + " ";
        if (Owner()->ID() == "LoadTheme")
            reloadTheme->SetValue(false);
    }
};
void Describe(Engine::TypeBuilder<Passer>& type) { type.Named("QARVO.Test.Passer").Base<Instance::StateBehaviour>(); }
const Engine::Described<Passer> passer;

/// The machine that the game ships, driven by its channels and variables alone.
struct RunSchematic : testing::Test {
    RunSchematic() {
        const auto file = std::filesystem::path(SOURCE_FOLDER) / "Content/Run/RunSchematic.machine";
        const Workshop::StateTable table(Workshop::Recipe::Read(file));
        const auto stored = table.Schematic();
        // Works on the stored tree before it is deserialized, so the classes named in the original
        // behaviours are not needed for building the machine.
        for (const Engine::Value& state : *stored->GetList("_states")) {
            const auto behaviour = Workshop::Object(
                {{"behaviourType", Workshop::Object({{"name", "QARVO.Test.Passer"}})}, {"fields", Workshop::List()}});
            state.Dict()->Set("behaviours", Workshop::List({behaviour}));
        }

        std::vector<Schematic::RuntimeReference> references;
        const auto named = table.References();
        // Each reference of the table gets an object of the test world under the same id, since
        // the machine finds its channels and variables by these ids.
        for (const Engine::Value& reference : *named) {
            const std::string id = reference.Dict()->GetString("id").value();
            const auto object = reference.Dict()->GetDict("value");
            if (object->GetString("type") == "EventChannel") {
                references.push_back({id, world.Channel(id)});
                // Raised once by this constructor and kept out of the list from which the random
                // test draws.
                if (id != "InitializationFinished")
                    channels.push_back(id);
            } else if (object->GetString("type") == "BoolVariable") {
                references.push_back({id, Engine::Ref(world.Data<Common::BoolVariable>(id))});
                variables[id] = dynamic_cast<Common::BoolVariable*>(references.back().value.Get());
            }
        }
        // Needed twice, for reading the schematic and again for constructing the machine.
        const Schematic::RuntimeReferenceCollection injected(references);
        const auto schematic = Schematic::StateMachineSchematic::Deserialize(stored->Serialize(), injected);
        machine = schematic->Construct(injected);
        machine->SetEnabled(true);
        // Has to be set before the machine first moves, because the Passer in LoadTheme writes
        // through this pointer.
        reloadTheme = variables.at("ReloadTheme");
        variables.at("Preparing")->SetValue(true);
        path.clear();
        machine->Evaluate();
        // Raise empties the path first. What the first test finds there is thus the way taken from
        // this event on, including the end of the preparation below.
        Raise("InitializationFinished");
        variables.at("Preparing")->SetValue(false);
    }

    // Returns the states entered because of one event. A single event can pass through several, as
    // PlayerDied does with DeadGate and Dead.
    std::string Raise(const std::string& channel) {
        path.clear();
        world.Channel(channel)->Raise();
        machine->Update();
        return path;
    }
    // Expects the machine to rest in Reset, where PlayerStartedRun begins a run.
    void PlayFromMenu() {
        Raise("PlayerStartedRun");
        Raise("RunIntroFinished");
        EXPECT_EQ(machine->CurrentState().ID(), "Playing");
    }

    // Declared first and so destroyed last: the machine and the plain pointers to variables go
    // before the world that holds their objects.
    Dunrail::TestWorld world;
    std::vector<std::string> channels;
    std::map<std::string, Common::BoolVariable*> variables;
    std::unique_ptr<Instance::StateMachine> machine;
};

TEST_F(RunSchematic, WalksFromStartUpThroughPauseDeathAndReviveToTheNextRun) {
    EXPECT_EQ(path, "LoadTheme Gate Reset ");
    // The order matters, because each step begins where the one before it ended. Leaving a pause
    // takes two events, one from the player and one from the game. The walk quits once from Dead
    // and once from Paused, and both ways must lead back to Reset.
    const struct {
        const char *raised, *passed;
    } walk[] = {
        {"PlayerStartedRun", "StartGate EnterRun "},
        {"RunIntroFinished", "Playing "},
        {"PlayerPausedRun", "Paused "},
        {"PlayerUnpausedRun", "Unpause "},
        {"GameUnpausedRun", "Playing "},
        {"PlayerMoved", "BeingMoved "},
        {"PlayerMovedEnd", "Playing "},
        {"PlayerDied", "DeadGate Dead "},
        {"PlayerRevived", "Revive Countdown "},
        {"CountdownFinished", "Playing "},
        {"PlayerDied", "DeadGate Dead "},
        {"PlayerQuitRun", "EndRun Gate Reset "},
        {"PlayerStartedRun", "StartGate EnterRun "},
        {"PlayerPausedRun", "Paused "},
        {"PlayerUnpausedRun", "Unpause "},
        {"GameUnpausedRun", "Playing "},
        {"PlayerPausedRun", "Paused "},
        {"PlayerQuitRun", "EndRun Gate Reset "},
    };
    for (const auto& [raised, passed] : walk)
        EXPECT_EQ(Raise(raised), passed) << "on " << raised;
}

TEST_F(RunSchematic, WaitsWithTheRunUntilTheTrackIsPrepared) {
    variables.at("Preparing")->SetValue(true);
    EXPECT_EQ(Raise("PlayerStartedRun"), "");
    variables.at("ReloadTheme")->SetValue(true);
    path.clear();
    // No Update follows, so the change of the variable alone has to move the machine.
    variables.at("Preparing")->SetValue(false);
    EXPECT_EQ(path, "LoadTheme Gate Gate Reset ");  // and the early press is forgotten
}

TEST_F(RunSchematic, NoStrayEventOutlivesItsRunOrHangsTheMachine) {
    // The fixed seed repeats the same sequence in each test run, so a failure can be reproduced by
    // its run number.
    std::minstd_rand random(7);
    for (int run = 0; run < 300; ++run) {
        for (int stray = 0; stray < 12; ++stray)
            Raise(channels[random() % channels.size()]);
        // Offers the ways out of the waiting states until the machine is back in Reset; from
        // Countdown, for example, CountdownFinished leads to Playing. The limit of four rounds
        // keeps a stuck machine from looping for ever, and the assertion below reports it.
        for (int patience = 0; patience < 4 && machine->CurrentState().ID() != "Reset"; ++patience)
            for (const char* wayOut :
                 {"RunIntroFinished", "GameUnpausedRun", "CountdownFinished", "PlayerMovedEnd", "PlayerQuitRun"})
                Raise(wayOut);
        ASSERT_EQ(machine->CurrentState().ID(), "Reset") << "in run " << run;

        PlayFromMenu();
        path.clear();
        // Evaluates without any new event. Only a trigger left over from the strays could move the
        // machine out of Playing now.
        machine->Evaluate();
        ASSERT_EQ(path, "") << "something left over moved run " << run;
        Raise("PlayerQuitRun");
    }
}

}  // namespace
}  // namespace QARVO::Components::VisualStateMachine

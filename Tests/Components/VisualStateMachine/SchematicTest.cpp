/*
 * Checks how a machine stored as JSON becomes a live one. Deserialize reads the text into a
 * schematic, and Construct creates the states, parameters and behaviours from it by their
 * registered type names and fills the fields. Objects from outside, such as channels, come in
 * through a collection of references that is passed to both steps. The tests cover each kind of
 * field, the difference between faults that are skipped and faults that throw, writing the
 * schematic back, and machines that are destroyed while an event is being raised.
 */
#include "Components/VisualStateMachine/Schematic.h"
#include "Components/VisualStateMachine/StateMachineBridges.h"
#include "Components/VisualStateMachine/StateMachineException.h"
#include "Components/VisualStateMachine/StateMachineSchematicContainer.h"
#include "Tests/TestWorld.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/Log.h"

namespace QARVO::Components::VisualStateMachine {
namespace {

using Instance::State;
using Instance::StateMachineSchematicContainer;
using Schematic::RuntimeReferenceCollection;
using Schematic::StateMachineSchematic;

// Stands for a nested value. The tests store it in two forms, as a list of fields and as a plain
// object.
struct Tune {
    int beats = 4;
    std::vector<float> notes;
};
class ConductorSystem final : public Engine::DataObject {};
void Describe(Engine::TypeBuilder<ConductorSystem>& type) {
    type.Named("QARVO.Test.ConductorSystem").Base<Engine::DataObject>();
}
const Engine::Described<ConductorSystem> conductor;

// Has one field for each way of filling: an injected object, a reference to a parameter, a nested
// value, a number, a list and a game system. The defaults matter, because a skipped field keeps
// its own.
class Musician final : public Instance::StateBehaviour {
public:
    Engine::Ref<Common::EventChannel> applause;
    Instance::TriggerParameter* encore = nullptr;
    Tune tune;
    float volume = 1.0f;
    std::vector<float> pauses;
    // The tests store no value for this field; it is filled from the loaded content.
    Engine::Ref<ConductorSystem> _conductorSystem;
};
void Describe(Engine::TypeBuilder<Tune>& type) {
    type.Named("QARVO.Test.Tune").Field<&Tune::beats>().Field<&Tune::notes>();
}
// Stored machines refer to the name registered here and to the member names as field ids, so
// renaming a member breaks the JSON below.
void Describe(Engine::TypeBuilder<Musician>& type) {
    type.Named("QARVO.Test.Musician")
        .Base<Instance::StateBehaviour>()
        .Field<&Musician::applause>()
        .Field<&Musician::encore>()
        .Field<&Musician::tune>()
        .Field<&Musician::volume>()
        .Field<&Musician::pauses>()
        .Field<&Musician::_conductorSystem>();
}
const Engine::Described<Tune> tune;
const Engine::Described<Musician> musician;

/// A machine with one behaviour whose stored fields are given.
std::string ConcertWith(const std::string& fields) {
    // The given fields are put between the last brackets as they are. They must be JSON objects
    // separated by commas, with none at the end, and an empty text gives an empty list. The
    // parameter Encore is there in every case, so that a field can refer to its id p.Encore.
    return R"({"_initialState":"InitialState","_parameters":[{"_uniqueID":"p.Encore","name":"Encore","type":)"
           R"({"name":"QARVO.Components.VisualStateMachine.Instance.TriggerParameter"},"fields":[]}],"_states":[{)"
           R"("name":"InitialState","_uniqueId":"InitialState","transitions":[],"fields":[],"stateType":)"
           R"({"name":"QARVO.Components.VisualStateMachine.Instance.State","subTypes":[]},"behaviours":[{)"
           R"("behaviourType":{"name":"QARVO.Test.Musician"},"_uniqueID":"b","fields":[)" +
           fields + "]}]}]}";
}

struct Schematics : testing::Test {
    const Musician& Build(const std::string& fields) {
        // The member keeps the machine alive, so the returned behaviour is valid until the next
        // Build or the end of the test.
        machine = StateMachineSchematic::Deserialize(ConcertWith(fields), references)->Construct(references);
        return *machine->GetBehaviours<Musician>().at(0);
    }

    Dunrail::TestWorld world;
    // The order of these members counts: the channel needs the world, the references need the
    // channel, and the machine, declared last, is destroyed first.
    Engine::Ref<Common::EventChannel> applause = world.Channel("Applause");
    RuntimeReferenceCollection references{{{"a", applause}}};
    std::unique_ptr<Instance::StateMachine> machine;
};

TEST_F(Schematics, FillFieldsOfEveryKind) {
    const Musician& built =
        Build(R"({"id":"applause","useInjection":true,"value":"a"},)"
              R"({"id":"encore","type":{"name":"QARVO.Components.VisualStateMachine.Instance.TriggerParameter"},)"
              R"("isParameterReference":true,"value":"p.Encore"},)"
              R"({"id":"volume","type":{"name":"int"},"value":3},)"
              R"({"id":"pauses","type":{"name":"List","subTypes":[{"name":"float"}]},"value":[1,2.5]},)"
              R"({"id":"tune","type":{"name":"QARVO.Test.Tune"},"hasSubFields":true,"value":[)"
              R"({"id":"beats","type":{"name":"int"},"value":3}]})");
    EXPECT_EQ(built.applause, applause);
    // The stored value is the unique id p.Encore, while GetParameter looks for the name Encore;
    // both must lead to the same object.
    EXPECT_EQ(built.encore, machine->GetParameter("Encore"));
    // Stored as an int and converted to the type of the field.
    EXPECT_EQ(built.volume, 3.0f);
    EXPECT_EQ(built.pauses, (std::vector{1.0f, 2.5f}));
    EXPECT_EQ(built.tune.beats, 3);
}

TEST_F(Schematics, GiveBehavioursTheGameSystemsThatTheyName) {
    // The content has to be loaded before the build, which looks for the system while it makes the
    // behaviour.
    Engine::ContentStore::Current().Load(R"({"type":"ConductorSystem","name":"Conductor"})", "Test.json");
    EXPECT_EQ(Build("")._conductorSystem->Name(), "Conductor");
}

TEST_F(Schematics, SkipWhatDoesNotFitAndGoOn) {
    const Musician& built =
        Build(R"({"id":"solo","type":{"name":"int"},"value":1},)"
              R"({"id":"applause","type":{"name":"int"},"value":1},)"
              R"({"id":"encore","type":{"name":"int"},"value":1},)"
              R"({"id":"pauses","type":{"name":"string"},"value":"x"},)"
              R"({"id":"nothing","value":1},)"  // neither a type nor a reference: dropped without a word
              R"({"id":"volume","type":{"name":"float"},"value":0.5})");
    // Volume comes last in the list, so its value proves that the fields before it did not stop
    // the filling.
    EXPECT_EQ(built.volume, 0.5f);
    EXPECT_FALSE(built.applause);
    const std::vector<std::string> errors = world.errors.Take();
    // One error each for the unknown field solo and for the wrong types of applause, encore and
    // pauses.
    EXPECT_EQ(errors.size(), 4u) << testing::PrintToString(errors);
}

TEST_F(Schematics, RefuseClassesThatDoNotExistOrDoNotBelong) {
    // A type name that nobody registered throws, unlike the known but unsuitable types of the test
    // above, which are logged and skipped.
    EXPECT_THROW(Build(R"({"id":"volume","type":{"name":"QARVO.Test.Drum"},"value":1})"),
                 StateMachineInstantiationException);
    // The collection holds only the id "a", so "b" cannot be injected.
    EXPECT_THROW(
        Build(R"({"id":"applause","type":{"name":"QARVO.Common.EventChannel"},"useInjection":true,"value":"b"})"),
        StateMachineInstantiationException);
    std::string wrong = ConcertWith("");
    // The 19 characters are the length of the replaced name. Tune is a registered class but no
    // StateBehaviour, so it cannot take this place.
    wrong.replace(wrong.find("QARVO.Test.Musician"), 19, "QARVO.Test.Tune");
    // Reading must still succeed here, outside the expectation; the class is refused when the
    // machine is constructed.
    const auto schematic = StateMachineSchematic::Deserialize(wrong, references);
    EXPECT_THROW(schematic->Construct(references), StateMachineInstantiationException);
}

TEST_F(Schematics, ReadWhatTheyWrite) {
    const std::string fields =
        R"({"id":"pauses","type":{"name":"List","subTypes":[{"name":"float"}]},"value":[1,2.5]},)"
        R"({"id":"tune","type":{"name":"QARVO.Test.Tune"},"value":{"beats":3,"notes":[7]}})";
    const auto written = StateMachineSchematic::Deserialize(ConcertWith(fields), references)->ToJson()->Serialize();
    const auto again = StateMachineSchematic::Deserialize(written, references);
    // Compares the second writing with the first and not with the text above, whose layout need
    // not be the one that is written.
    EXPECT_EQ(again->ToJson()->Serialize(), written);
    // The machine is a temporary that lives to the end of this statement, so the notes have to be
    // compared within it.
    EXPECT_EQ(again->Construct()->GetBehaviours<Musician>()[0]->tune.notes, (std::vector{7.0f}));
}

TEST_F(Schematics, OneContainerBuildsIndependentMachinesWithOneId) {
    auto& container = world.Data<StateMachineSchematicContainer>("Concert", {{"_json", std::string(ConcertWith(""))}});
    const auto first = container.Construct(), second = container.Construct();
    // The id belongs to the container's schematic and is shared, while each Construct makes
    // behaviours of its own.
    EXPECT_EQ(first->ID(), second->ID());
    EXPECT_EQ(first->ID().size(), 36u);
    EXPECT_NE(first->GetBehaviours<Musician>()[0], second->GetBehaviours<Musician>()[0]);
    // The JSON breaks off in the middle. The container answers with a null machine and a logged
    // error and does not throw.
    auto& broken = world.Data<StateMachineSchematicContainer>("Broken", {{"_json", std::string("{\"_states\":[")}});
    EXPECT_FALSE(broken.Construct());
    world.errors.Expect("[Json]");
}

TEST_F(Schematics, AMachineThatIsDestroyedLeavesNoListenerBehind) {
    // The table has no states, just one parameter that is tied to the injected channel.
    const std::string table = R"({"_parameters":[{"name":"Applause","type":{"name":)"
                              R"("QARVO.Common.EventChannelTriggerParameter"},"fields":[{"id":"EventChannel",)"
                              R"("useInjection":true,"value":"a"}]}]})";
    machine = StateMachineSchematic::Deserialize(table, references)->Construct(references);
    // Destroys the machine while the channel is still going through its listeners. The machine's
    // own listener comes later in that round and must not be called any more, since it would reach
    // into a destroyed object.
    applause->AddListener({applause.Get(), [this] { machine.reset(); }});  // before the machine's own listener
    machine->SetEnabled(true);
    applause->Raise();
    EXPECT_FALSE(machine);
}

}  // namespace
}  // namespace QARVO::Components::VisualStateMachine

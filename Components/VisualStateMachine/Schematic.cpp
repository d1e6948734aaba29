/*
 * Loads and stores designers' state machines as JSON and shows them to graph editors as nodes and
 * edges. Reading and writing share a context whose converters handle classes and fields; reading
 * also hands them the engine objects that the text names by id, and writing adds converters for
 * the graph interfaces. The Describe functions settle which members are stored, and which of them
 * serve as keys, so that a transition can refer to a state without containing it.
 */
#include "Components/VisualStateMachine/Schematic.h"

#include "Components/Graph/MetaGraph.h"
#include "Components/Json/JsonApi.h"
#include "Components/VisualStateMachine/SchematicJson.h"
#include "Components/VisualStateMachine/StateMachineException.h"

namespace QARVO::Components::VisualStateMachine::Schematic {

using Json::JsonSerializeKeyOnlyAttribute;

// Searches in stored order, so the first of two references with one id wins. The result points
// into the vector and is null for an unknown id.
const RuntimeReference* RuntimeReferenceCollection::Find(std::string_view id) const {
    for (const RuntimeReference& reference : _references)
        if (reference.id == id)
            return &reference;
    return nullptr;
}
Engine::Ref<Engine::EngineObject> RuntimeReferenceCollection::Get(std::string_view id) const {
    const RuntimeReference* reference = Find(id);
    // Only an unknown id throws. A known id whose object is gone still returns its reference, so
    // callers must check that themselves.
    if (!reference)
        throw StateMachineInstantiationException("Could not retrieve reference with ID \"" + std::string(id) + "\"");
    return reference->value;
}

std::string ConditionSchematic::GetNameForParameterReference(
    const std::function<std::string(const std::string& id)>& getParamByID) const {
    if (!type)
        return "Unknown";
    const std::string name(type->ShortName());
    // Only the first field that refers to a parameter makes it into the label. If that field holds
    // the id of PlayerDied, a TriggerCondition reads "TriggerCondition (PlayerDied)"; with no
    // reference chosen yet, just "TriggerCondition".
    for (const SerializedField& field : fields)
        if (field.type && field.isParameterReference && !field.reference.empty())
            return name + " (" + getParamByID(field.reference) + ")";
    return name;
}

const std::string& TransitionSchematic::UniqueID() const {
    // An id is made when first asked for and then kept, which is why the member is mutable. A
    // transition loaded with an id keeps that one.
    if (_uniqueId.empty())
        _uniqueId = Engine::Guid::New().ToText();
    return _uniqueId;
}
GenericGraphEditor::INode* TransitionSchematic::From() const { return startState; }
GenericGraphEditor::INode* TransitionSchematic::To() const { return endState; }
std::string TransitionSchematic::ToString() const {
    // A missing end leaves its side blank: with only a target named Idle the text is " -> Idle".
    return (startState ? startState->name : "") + " -> " + (endState ? endState->name : "");
}

std::shared_ptr<StateSchematic> StateSchematic::CreateNewState() {
    auto state = std::make_shared<StateSchematic>();
    // A state made directly has an empty id. It needs one of its own here, since stored
    // transitions name their states by this key.
    state->_uniqueId = Engine::Guid::New().ToText();
    state->name = "New State";
    state->stateType = &Engine::Types::Of<Instance::State>();
    return state;
}
std::shared_ptr<StateSchematic> StateSchematic::CreateInitialState() {
    auto state = CreateNewState();
    // Replaces the random id with a fixed one, the same in each new schematic. State ids thus tell
    // states apart within one schematic, not across several.
    state->_uniqueId = state->name = "InitialState";
    return state;
}

// Both members share one object. This relies on _initialState being declared before _states, since
// members are initialised in the order of their declaration.
StateMachineSchematic::StateMachineSchematic()
    : _initialState(StateSchematic::CreateInitialState()), _states{_initialState} {}

// Each call builds its own converters, because the field converter is tied to the objects injected
// for this one text.
Json::JsonContext StateMachineSchematic::GetFreshJsonContext(const RuntimeReferenceCollection& injected) {
    Json::JsonContext context;
    auto& converters = context.CustomSerializers.emplace();
    const auto fields = std::make_shared<SerializedFieldSerializer>(injected);
    converters.AddSerializer<const Engine::TypeInfo*>(std::make_shared<TypeSerializer>());
    // One converter serves single fields and whole lists, so both work with the same injected
    // objects.
    converters.AddSerializer<SerializedField>(fields);
    converters.AddSerializer<std::vector<SerializedField>>(fields);
    return context;
}
std::shared_ptr<StateMachineSchematic> StateMachineSchematic::Deserialize(
    std::string_view json, const RuntimeReferenceCollection& references) {
    Json::JsonContext context = GetFreshJsonContext(references);
    return Json::JsonApi::Deserialize<StateMachineSchematic>(json, &context);
}
std::shared_ptr<Json::JsonDict> StateMachineSchematic::ToJson() const {
    // Writing injects no objects, so the field converter starts with an empty collection.
    Json::JsonContext context = GetFreshJsonContext({});
    using namespace GenericGraphEditor;
    context.CustomSerializers->AddSerializer<IGraphReader>(
        std::make_shared<MetaGraphSerializer<StateMachineSchematic>>());
    context.CustomSerializers->AddSerializer<INode>(std::make_shared<MetaNodeSerializer>());
    return Json::JsonApi::ReflectionSerializeDom(*this, &context).Dict();
}

// The pointers are borrowed: they last only as long as the schematic keeps its states.
std::vector<GenericGraphEditor::INode*> StateMachineSchematic::GetNodes() const {
    std::vector<GenericGraphEditor::INode*> nodes;
    for (const auto& state : _states)
        nodes.push_back(state.get());
    return nodes;
}
// Transitions belong to the state they are listed under, so the edges come grouped by state and,
// within one, in the order in which they are tried.
std::vector<GenericGraphEditor::IEdge*> StateMachineSchematic::GetEdges() const {
    std::vector<GenericGraphEditor::IEdge*> edges;
    for (const auto& state : _states)
        for (const auto& transition : state->transitions)
            edges.push_back(transition.get());
    return edges;
}

void Describe(Engine::TypeBuilder<RuntimeReference>& type) {
    type.Field<&RuntimeReference::id>().Field<&RuntimeReference::value>();
}
void Describe(Engine::TypeBuilder<RuntimeReferenceCollection>& type) {
    type.Field<&RuntimeReferenceCollection::_references>();
}
void Describe(Engine::TypeBuilder<ConditionSchematic>& type) {
    type.Field<&ConditionSchematic::_uniqueID>(Json::JsonKeyAttribute())
        .Field<&ConditionSchematic::type>()
        .Field<&ConditionSchematic::fields>();
}
void Describe(Engine::TypeBuilder<ParameterSchematic>& type) {
    type.Field<&ParameterSchematic::_uniqueID>(Json::JsonKeyAttribute())
        .Field<&ParameterSchematic::name>()
        .Field<&ParameterSchematic::type>()
        .Field<&ParameterSchematic::fields>();
}
void Describe(Engine::TypeBuilder<SerializedStateBehaviour>& type) {
    type.Field<&SerializedStateBehaviour::behaviourType>()
        .Field<&SerializedStateBehaviour::fields>()
        .Field<&SerializedStateBehaviour::_uniqueID>();
}
void Describe(Engine::TypeBuilder<TransitionSchematic>& type) {
    // Both ends are written as keys only. A state contains its transitions, so writing the states
    // in full here would lead back to the same transitions without end.
    type.Field<&TransitionSchematic::startState>(JsonSerializeKeyOnlyAttribute())
        .Field<&TransitionSchematic::endState>(JsonSerializeKeyOnlyAttribute())
        .Field<&TransitionSchematic::conditions>()
        .Field<&TransitionSchematic::priority>()
        .Field<&TransitionSchematic::_uniqueId>();
}
void Describe(Engine::TypeBuilder<StateSchematic>& type) {
    type.Field<&StateSchematic::name>()
        .Field<&StateSchematic::transitions>()
        .Field<&StateSchematic::stateType>()
        .Field<&StateSchematic::fields>()
        .Field<&StateSchematic::behaviours>()
        .Field<&StateSchematic::_uniqueId>(Json::JsonKeyAttribute());
}
void Describe(Engine::TypeBuilder<StateMachineSchematic>& type) {
    // The initial state is stored as a key, since its full content already stands in the list of
    // states.
    type.Field<&StateMachineSchematic::SchematicGuid>()
        .Field<&StateMachineSchematic::_initialState>(JsonSerializeKeyOnlyAttribute())
        .Field<&StateMachineSchematic::_states>()
        .Field<&StateMachineSchematic::_parameters>();
}
static const Engine::Described<RuntimeReference> runtimeReference;
static const Engine::Described<RuntimeReferenceCollection> runtimeReferences;
static const Engine::Described<ConditionSchematic> condition;
static const Engine::Described<ParameterSchematic> parameter;
static const Engine::Described<SerializedStateBehaviour> behaviour;
static const Engine::Described<TransitionSchematic> transition;
static const Engine::Described<StateSchematic> state;
static const Engine::Described<StateMachineSchematic> schematic;

}  // namespace QARVO::Components::VisualStateMachine::Schematic

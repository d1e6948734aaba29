#pragma once

#include "Components/Graph/Graph.h"
#include "Components/Graph/SerializedField.h"
#include "Components/Json/JsonContext.h"
#include "Components/VisualStateMachine/RuntimeReference.h"
#include "Components/VisualStateMachine/StateMachine.h"

#include "Engine/Guid.h"

/// How designers' state machines are stored, and built from what is stored.
///
/// A schematic is a JSON text: states with their behaviours and transitions, conditions, parameters. Each
/// names its class and the values of its fields. The text cannot hold engine objects; those come beside it,
/// under ids.
namespace QARVO::Components::VisualStateMachine::Schematic {

using GenericGraphEditor::SerializedField;
class StateSchematic;

struct ConditionSchematic {
    std::string _uniqueID = Engine::Guid::New().ToText();
    const Engine::TypeInfo* type = nullptr;
    std::vector<SerializedField> fields;

    /// An editor's label: "TriggerCondition (PlayerDied)".
    std::string GetNameForParameterReference(
        const std::function<std::string(const std::string& id)>& getParamByID) const;
};

struct ParameterSchematic {
    std::string _uniqueID = Engine::Guid::New().ToText();
    std::string name;
    const Engine::TypeInfo* type = nullptr;
    std::vector<SerializedField> fields;
};

struct SerializedStateBehaviour {
    const Engine::TypeInfo* behaviourType = nullptr;
    std::vector<SerializedField> fields;
    std::string _uniqueID = Engine::Guid::New().ToText();
};

class TransitionSchematic final : public GenericGraphEditor::IEdge {
public:
    const std::string& UniqueID() const override;
    GenericGraphEditor::INode* From() const override;
    GenericGraphEditor::INode* To() const override;
    int Priority() const { return priority; }
    std::string ToString() const;

    StateSchematic* startState = nullptr;
    StateSchematic* endState = nullptr;
    std::vector<std::shared_ptr<ConditionSchematic>> conditions;
    int priority = 0;  // ignored: the first valid transition of a state wins

private:
    friend void Describe(Engine::TypeBuilder<TransitionSchematic>& type);
    mutable std::string _uniqueId;
};

class StateSchematic final : public GenericGraphEditor::INode {
public:
    static std::shared_ptr<StateSchematic> CreateNewState();
    static std::shared_ptr<StateSchematic> CreateInitialState();
    const std::string& UniqueID() const override { return _uniqueId; }

    std::string name;                                               // how transitions find the state once it is built
    std::vector<std::shared_ptr<TransitionSchematic>> transitions;  // the first valid one wins
    const Engine::TypeInfo* stateType = nullptr;
    std::vector<SerializedField> fields;
    std::vector<std::shared_ptr<SerializedStateBehaviour>> behaviours;

private:
    friend void Describe(Engine::TypeBuilder<StateSchematic>& type);
    std::string _uniqueId;
};

class StateMachineSchematic final : public GenericGraphEditor::IGraphReader,
                                    public GenericGraphEditor::IRestrictedGraphWriter,
                                    public GenericGraphEditor::IGraphWriter {
public:
    StateMachineSchematic();

    /// None for a text that cannot be read. Throws when it names a class that doesn't exist.
    static std::shared_ptr<StateMachineSchematic> Deserialize(std::string_view json,
                                                              const RuntimeReferenceCollection& references);
    static Json::JsonContext GetFreshJsonContext(const RuntimeReferenceCollection& injected);

    /// A new machine, disabled. Its fields are filled from the stored values and the given objects.
    std::unique_ptr<Instance::StateMachine> Construct(const RuntimeReferenceCollection& injected = {});
    std::shared_ptr<StateSchematic> InitialState() const { return _initialState; }
    std::shared_ptr<Json::JsonDict> ToJson() const;

    std::optional<std::string> SchematicGuid;  // the id of each machine built from it

    // To graph editors a schematic is read-only.
    std::vector<GenericGraphEditor::INode*> GetNodes() const override;
    std::vector<GenericGraphEditor::IEdge*> GetEdges() const override;
    bool CanCreateNode() const override { return false; }
    bool CanCreateEdge(const GenericGraphEditor::INode&, const GenericGraphEditor::INode&) const override {
        return false;
    }
    bool CanDeleteNode(const GenericGraphEditor::INode&) const override { return false; }
    bool CanDeleteEdge(const GenericGraphEditor::IEdge&) const override { return false; }
    GenericGraphEditor::INode* CreateNode() override { return nullptr; }
    bool DeleteNode(GenericGraphEditor::INode&) override { return false; }
    GenericGraphEditor::IEdge* CreateEdge(GenericGraphEditor::INode&, GenericGraphEditor::INode&) override {
        return nullptr;
    }
    bool DeleteEdge(GenericGraphEditor::IEdge&) override { return false; }

private:
    friend void Describe(Engine::TypeBuilder<StateMachineSchematic>& type);

    std::shared_ptr<StateSchematic> _initialState;
    std::vector<std::shared_ptr<StateSchematic>> _states;
    std::vector<std::shared_ptr<ParameterSchematic>> _parameters;
};

}  // namespace QARVO::Components::VisualStateMachine::Schematic

/*
 * Turns a stored schematic into a running machine. Construct makes the parameters, then the states
 * with their behaviours, then the transitions, since each step looks up what an earlier one made.
 * Builder does the shared work: Make creates an element of the stored class, Apply walks its
 * stored fields, and Fill picks how each value gets in. An element of the wrong class throws and
 * ends the whole build, while a bad field or a transition without an end is logged and left out.
 */
#include "Components/VisualStateMachine/Schematic.h"
#include "Components/VisualStateMachine/StateMachineException.h"

#include "Engine/Content/ContentStore.h"
#include "Foundation/Logging/AppLegacyLoggers.h"

namespace QARVO::Components::VisualStateMachine::Schematic {
namespace {

const Core::Logging::Log& Log() { return Dunrail::AppLegacyLoggers::Instance().VisualStateMachine; }

using Engine::TypeInfo;

// Answers null for every handle, so no copy made in Put learns of a counterpart for an object it
// refers to.
class NothingCopied final : public Engine::CopyMap {
public:
    Engine::EngineObject* CopyOf(Engine::ObjectHandle) const override { return nullptr; }
};

/// Creates elements of a machine and fills their fields from what is stored.
class Builder {
public:
    // Keeps a reference to the collection, which must therefore outlive the builder.
    explicit Builder(const RuntimeReferenceCollection& injected) : _injected(injected) {}

    // Stores the bare address. The machine owns the parameter through a unique_ptr, so growth of
    // its list doesn't move the object.
    void Know(Instance::Parameter& parameter) { _parameters.push_back(&parameter); }

    /// A new element of the stored class, which must be the kind of thing that belongs here.
    template <class Role>
    std::unique_ptr<Role> Make(const TypeInfo* type, const std::vector<SerializedField>& fields) const {
        const TypeInfo& role = Engine::Types::Of<Role>();
        // Three things end the build here: no type, a type that can't be made, and a type of
        // another role, such as a condition stored where a state belongs.
        if (!type || !type->make || !type->DerivesFrom(role))
            throw StateMachineInstantiationException("Could not create a " + std::string(role.ShortName()) + ": \"" +
                                                     (type ? type->name : "") + "\" is none.");
        std::unique_ptr<Role> element(static_cast<Role*>(type->make()));
        // Field positions belong to the concrete class, so this takes the address of the whole
        // object and not that of its Role part.
        void* const whole = dynamic_cast<void*>(element.get());
        // Game systems need no stored reference.
        Engine::ContentStore::Current().BindFields(*type, whole);
        // Stored values go in last, so they win over anything BindFields put into the same field.
        Apply(fields, *type, whole);
        return element;
    }

private:
    // Each field has its own try block, so one bad value costs only that field. When an id occurs
    // twice, the later entry is written over the earlier one.
    void Apply(const std::vector<SerializedField>& fields, const TypeInfo& type, void* object) const {
        for (const SerializedField& stored : fields) {
            const Engine::FieldInfo* field = type.FindField(stored.id);
            if (!field) {
                Log().Error("Could not find field \"" + stored.id + "\". Ignoring.");
                continue;
            }
            try {
                Fill(*field->type, field->In(object), stored);
            } catch (const Engine::ConversionError& error) {
                Log().Error("The value of field \"" + stored.id + "\" of " + type.name + " doesn't fit. Ignoring. " +
                            error.what());
            }
        }
    }

    // The order of the tests matters when several flags are set: a parameter reference wins over
    // injection, and injection over sub-fields. Only the last two branches use the stored type;
    // the first two work from the reference text.
    void Fill(const Engine::ValueType& type, void* field, const SerializedField& stored) const {
        if (stored.isParameterReference)
            FillParameter(type, field, stored.reference);
        else if (stored.useInjection)
            type.set ? type.set(field, _injected.Get(stored.reference)) : Refuse();
        else if (stored.hasSubFields)
            FillNested(type, field, stored);
        else
            Put(type, field, *stored.type, stored.value);
    }

    void FillParameter(const Engine::ValueType& type, void* field, const std::string& id) const {
        if (type.kind != Engine::Kind::Pointer)
            Refuse();
        // Cleared first, so an id that matches no known parameter leaves null in the field,
        // without an error line.
        type.point(field, nullptr);
        for (Instance::Parameter* parameter : _parameters) {
            if (parameter->ID() != id)
                continue;
            // Compares the parameter's actual class with the class the field points to. A plain
            // TriggerParameter is refused by a field that wants a class derived from it.
            if (!Engine::Types::Of(typeid(*parameter)).DerivesFrom(*type.record()))
                Refuse();
            // The address is paired with an empty owner: the field points to the parameter but
            // doesn't keep it alive. The machine does that.
            return type.point(field, {std::shared_ptr<void>(), dynamic_cast<void*>(parameter)});
        }
    }

    // Builds a temporary object of the stored type, fills it through Apply, which may come back
    // here for deeper levels, and lets Put copy it into the field. A bad sub-field is caught by
    // the inner Apply, so the rest of the nested object still arrives.
    void FillNested(const Engine::ValueType& type, void* field, const SerializedField& stored) const {
        if (!stored.subFields)
            return Log().Error("Subfields are null in field " + stored.id);
        const std::shared_ptr<void> nested = stored.type->MakeShared();
        if (!nested)
            Refuse();
        Apply(*stored.subFields, *stored.type, nested.get());
        Put(type, field, *stored.type, nested);
    }

    /// Each machine gets a copy: two machines of one schematic share nothing.
    static void Put(const Engine::ValueType& type, void* field, const TypeInfo& valueType,
                    const std::shared_ptr<void>& value) {
        const NothingCopied nothing;
        // A stored null resets the field to a freshly made default, where its type can make one.
        if (!value)
            return type.make ? type.move(field, type.make().get()) : Refuse();
        // Plain values are copied directly when both types are the same. Otherwise the value is
        // read with the stored type's get and handed to the field's set, and if either is missing
        // the field is refused.
        if (valueType.value) {
            if (type.id == valueType.value->id)
                return type.copy(field, value.get(), nothing);
            return type.set && valueType.value->get ? type.set(field, valueType.value->get(value.get())) : Refuse();
        }
        if (!type.record || !valueType.DerivesFrom(*type.record()))
            Refuse();
        // An owning pointer gets a copy of the full stored class, so a derived object stays
        // derived.
        if (type.kind == Engine::Kind::Pointer && type.isOwner)
            return type.point(field, Engine::CopyOfRecord(valueType, value.get(), nothing));
        if (type.kind != Engine::Kind::Record)
            Refuse();
        // A field held by value has room for its own class only, so this copies by the field's
        // record and drops what a derived class adds.
        Engine::CopyRecord(*type.record(), field, value.get(), nothing);
    }

    // Ends in the catch block of Apply, which logs the message and goes on with the next field.
    [[noreturn]] static void Refuse() {
        throw Engine::ConversionError(Engine::ConversionError::Reason::Kind, "It is of another type.");
    }

    const RuntimeReferenceCollection& _injected;
    std::vector<Instance::Parameter*> _parameters;
};

// With duplicate names the first state wins, so later ones can't be reached by name.
Instance::State* FirstNamed(const std::vector<std::unique_ptr<Instance::State>>& states, const std::string& name) {
    for (const auto& state : states)
        if (state->ID() == name)
            return state.get();
    return nullptr;
}

// The state's ID is its stored name, which is what transitions are matched by. Behaviours keep a
// bare pointer to their state; it stays valid when the unique_ptr is moved into the machine.
std::unique_ptr<Instance::State> BuildState(const StateSchematic& stored, const Builder& builder) {
    auto state = builder.Make<Instance::State>(stored.stateType, stored.fields);
    state->SetID(stored.name);
    std::vector<std::unique_ptr<Instance::StateBehaviour>> behaviours;
    for (const auto& behaviour : stored.behaviours) {
        behaviours.push_back(builder.Make<Instance::StateBehaviour>(behaviour->behaviourType, behaviour->fields));
        behaviours.back()->SetOwner(state.get());
        behaviours.back()->SetUniqueID(behaviour->_uniqueID);
    }
    state->SetBehaviours(std::move(behaviours));
    return state;
}

// Leaves both ends unset, because finding them takes the machine's full list of states. Construct
// sets them.
std::unique_ptr<Instance::Transition> BuildTransition(const TransitionSchematic& stored, const Builder& builder) {
    auto transition = std::make_unique<Instance::Transition>();
    transition->SetPriority(stored.priority);
    std::vector<std::unique_ptr<Instance::Condition>> conditions;
    for (const auto& condition : stored.conditions) {
        conditions.push_back(builder.Make<Instance::Condition>(condition->type, condition->fields));
        conditions.back()->SetID(condition->_uniqueID);
    }
    transition->SetConditions(std::move(conditions));
    return transition;
}

}  // namespace

std::unique_ptr<Instance::StateMachine> StateMachineSchematic::Construct(const RuntimeReferenceCollection& injected) {
    // Made on the first build and then kept, so all machines of this schematic carry the same id.
    if (!SchematicGuid)
        SchematicGuid = Engine::Guid::New().ToText();
    std::unique_ptr<Instance::StateMachine> machine(new Instance::StateMachine);
    machine->_id = *SchematicGuid;

    // Parameters come first, so that states and conditions find them. They cannot refer to one another.
    Builder builder(injected);
    for (const auto& stored : _parameters) {
        auto parameter = builder.Make<Instance::Parameter>(stored->type, stored->fields);
        parameter->SetID(stored->_uniqueID);
        parameter->SetName(stored->name);
        parameter->SetParentStateMachine(*machine);
        machine->_parameters.push_back(std::move(parameter));
    }
    // A loop of its own: calling Know while the parameters are being made would let later ones
    // find earlier ones.
    for (const auto& parameter : machine->_parameters)
        builder.Know(*parameter);

    for (const auto& stored : _states)
        machine->_states.push_back(BuildState(*stored, builder));
    // Without a match the machine keeps its placeholder as current state, and is still returned.
    if (Instance::State* initial = _initialState ? FirstNamed(machine->_states, _initialState->UniqueID()) : nullptr)
        machine->_currentState = initial;
    else
        Log().Error("The schematic \"" + machine->_id + "\" has no initial state: no state has its id as name.");

    // A second pass, because a transition may lead to a state further down the list: with A at 0
    // and B at 1, "A -> B" has no target until both exist. Index i fits both lists, as the loop
    // above adds exactly one state for each stored one.
    for (std::size_t i = 0; i < _states.size(); ++i) {
        std::vector<std::unique_ptr<Instance::Transition>> transitions;
        for (const auto& stored : _states[i]->transitions) {
            Instance::State* const end =
                stored->endState ? FirstNamed(machine->_states, stored->endState->name) : nullptr;
            // Dropping these here keeps a rule that State::GetTransitionTo relies on: a built
            // transition has an end state.
            if (!end) {
                Log().Error("The transition \"" + stored->ToString() + "\" leads nowhere. Ignoring.");
                continue;
            }
            transitions.push_back(BuildTransition(*stored, builder));
            transitions.back()->SetEndState(end);
            if (stored->startState)
                transitions.back()->SetStartState(FirstNamed(machine->_states, stored->startState->name));
        }
        machine->_states[i]->SetTransitions(std::move(transitions));
    }
    return machine;
}

}  // namespace QARVO::Components::VisualStateMachine::Schematic

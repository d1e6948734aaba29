/*
 * Turns a recipe of states, behaviours and transitions into the JSON of a state machine. The
 * constructor sorts the lines into declared names, states and what stands within a state, and
 * checks the whole after the last one, so that the writing half can count on names that exist.
 * Schematic() builds nested records from the states down to their conditions, which find their
 * parameters by ids made of "p." and a name. References() gathers the data objects named in
 * declarations and fields, and Write() stores both in one file.
 */
#include "Workshop/StateTable.h"

#include "Engine/Numbers.h"

#include <algorithm>
#include <set>

namespace Workshop {
namespace {

using Engine::Value;

bool Contains(const std::vector<std::string>& names, const std::string& name) {
    return std::find(names.begin(), names.end(), name) != names.end();
}

Value Type(const std::string& name) { return Object({{"assembly", ""}, {"name", name}, {"subTypes", List()}}); }
std::string MachineType(const std::string& name) { return "QARVO.Components.VisualStateMachine.Instance." + name; }
// A plain name gets the game's own namespace. A name with a dot brings its own and gets just the
// root in front, so `Common.EventRaiseBehaviour` keeps its `Common.`.
std::string GameType(const std::string& name) {
    return (name.find('.') == name.npos ? "QARVO.Dunrail." : "QARVO.") + name;
}

/// A field record. Without a type it is the id of a data object.
Value Field(const std::string& name, const char* type, const Value& value, bool isParameter = false) {
    auto field = Object({{"id", name}});
    if (type)
        field->Set("type", Type(type));
    field->Set("useInjection", type == nullptr);
    field->Set("hasSubFields", false);
    field->Set("isParameterReference", isParameter);
    field->Set("value", value);
    return field;
}

/// The type that a written value shows by itself; none for the name of a data object.
const char* TypeOfText(const std::string& text) {
    std::int64_t whole = 0;
    double number = 0.0;
    if (text == "true" || text == "false")
        return "bool";
    // Tried before the float, because a whole number would read as one too: "3" is an int, "3.5" a
    // float.
    if (Engine::ReadNumber(text, whole) == Engine::NumberFault::None)
        return "int";
    if (Engine::ReadNumber(text, number) == Engine::NumberFault::None)
        return "float";
    return text.starts_with('"') ? "string" : nullptr;
}
// Expects the type that TypeOfText() found for this same text: as a "string" it loses its first
// and last character as quotes, without another look at them.
Value ValueOfText(const std::string& text, std::string_view type) {
    if (type == "bool")
        return text == "true";
    if (type == "string")
        return text.substr(1, text.size() - 2);
    // Int and float both leave as a double; the type record beside the value is what tells them
    // apart.
    return Value(text).As<double>();
}

}  // namespace

StateTable::StateTable(const Recipe& recipe) : _file(recipe.file) {
    recipe.ForEachLine([this](const Line& line) {
        std::vector<std::string> words = line.Words();
        if (line.indent > 0) {
            ReadInState(line);
        } else if (words.size() == 1) {
            _states.push_back({words[0], {}, {}});
        } else {
            std::vector<std::string>* names = words[0] == "channels"    ? &_channels
                                              : words[0] == "variables" ? &_variables
                                              : words[0] == "triggers"  ? &_triggers
                                                                        : nullptr;
            if (!names)
                throw RecipeError("a state's name is one word");
            names->insert(names->end(), words.begin() + 1, words.end());
            // The first place is kept when a name is declared twice. References() looks channels
            // and variables up with at(), so no name may enter those lists without its origin.
            for (std::size_t i = 1; i < words.size(); ++i)
                _origins.emplace(words[i], Here());
        }
    });
    // Waits for the last line, so that a transition may lead to a state, or use a name, that is
    // declared further down.
    Check();
}

void StateTable::ReadInState(const Line& line) {
    if (_states.empty())
        throw RecipeError("this belongs to no state");
    State& state = _states.back();
    const auto arrow = line.text.find("->");
    if (arrow == line.text.npos) {
        Behaviour behaviour{line.FirstWord(), {}};
        for (const std::string& word : Line{0, 0, line.AfterFirstWord()}.Words()) {
            // The first equals sign splits, so a value may hold more of them: `_rule=a=b` gives
            // `_rule` and `a=b`.
            const auto equals = word.find('=');
            if (equals == word.npos)
                throw RecipeError("expected _field=value instead of \"" + word + "\"");
            behaviour.fields.emplace_back(word.substr(0, equals), word.substr(equals + 1));
        }
        state.behaviours.push_back(std::move(behaviour));
        return;
    }
    const std::string conditions = Trimmed(std::string_view(line.text).substr(0, arrow));
    const std::string target = Trimmed(std::string_view(line.text).substr(arrow + 2));
    // Written out at once, with one transition for each channel known so far. The channels have to
    // be declared above this line, unlike the names that Check() looks up later.
    if (conditions == "each channel") {
        for (const std::string& channel : _channels)
            state.transitions.push_back({{channel}, target});
    } else {
        state.transitions.push_back({conditions.empty() ? std::vector<std::string>() : Split(conditions, ','), target});
    }
}

void StateTable::Check() const {
    if (_states.empty() || _states[0].name != "InitialState")
        throw PlacedError(_file, 1, "the first state must be called InitialState: machines begin there");
    // These views point into _states, which does not change during the check. Names must differ
    // because transitions refer to states by name and WriteState() uses the name as the id.
    std::set<std::string_view> names;
    for (const State& state : _states)
        At(state.origin, [&] {
            if (!names.insert(state.name).second)
                throw RecipeError("there are two states \"" + state.name + "\"");
        });
    for (const State& state : _states)
        for (const Transition& transition : state.transitions)
            At(transition.origin, [&] { Check(transition, {names.begin(), names.end()}); });
}
// "not" goes with variables alone, since channels and triggers are written without a value that
// could be compared with false. A condition without it may name any of the three kinds.
void StateTable::Check(const Transition& transition, const std::vector<std::string_view>& states) const {
    const auto need = [](const std::vector<std::string_view>& known, const std::string& kind, const std::string& name) {
        if (std::ranges::find(known, name) == known.end())
            throw RecipeError("there is no " + kind + " \"" + name + "\"" + Engine::Suggestion(name, known));
    };
    need(states, "state", transition.target);
    std::vector<std::string_view> flags(_variables.begin(), _variables.end()), all = flags;
    all.insert(all.end(), _channels.begin(), _channels.end());
    all.insert(all.end(), _triggers.begin(), _triggers.end());
    for (const std::string& condition : transition.conditions)
        if (condition.starts_with("not "))
            need(flags, "variable", condition.substr(4));
        else
            need(all, "channel, trigger or variable", condition);
}

// A variable becomes a comparison with a wanted value, anything else a trigger condition without
// one. If Preparing is a variable, "not Preparing" gives a reference to "p.Preparing" and the
// target false. A name declared both as a variable and as a channel is taken for the variable.
Value StateTable::WriteCondition(const std::string& condition, const std::string& id) const {
    const bool isNegated = condition.starts_with("not ");
    const std::string name = isNegated ? condition.substr(4) : condition;
    if (!Contains(_variables, name)) {
        const std::string type = MachineType("TriggerParameter");
        return Object({{"_uniqueID", id},
                       {"type", Type(MachineType("TriggerCondition"))},
                       {"fields", List({Field("_inputParameter", type.c_str(), "p." + name, true)})}});
    }
    return Object({{"_uniqueID", id},
                   {"type", Type("QARVO.Common.MonitorBoolVariableCondition")},
                   {"fields", List({Field("_inputParameter", "QARVO.Common.BoolVariableParameter", "p." + name, true),
                                    Field("_targetBoolValue", "bool", !isNegated)})}});
}
// A text that shows no type goes out as it stands, as the id of a data object. References() makes
// the matching entry by the same test.
Value StateTable::WriteBehaviour(const Behaviour& behaviour, const std::string& id) const {
    auto fields = List();
    for (const auto& [name, text] : behaviour.fields) {
        const char* const type = TypeOfText(text);
        fields->Add(Field(name, type, type ? ValueOfText(text, type) : text));
    }
    return Object({{"behaviourType", Type(GameType(behaviour.type))}, {"fields", fields}, {"_uniqueID", id}});
}
Value StateTable::WriteState(const State& state) const {
    auto transitions = List();
    for (const Transition& transition : state.transitions) {
        // Ids come from positions, as Count() is read before the new entry is added: the first
        // transition of Dead is "t.Dead.0" and its second condition "t.Dead.0.1". The same recipe
        // gives the same ids, but moving a line changes them.
        const std::string id = "t." + state.name + "." + std::to_string(transitions->Count());
        auto conditions = List();
        for (const std::string& condition : transition.conditions)
            conditions->Add(WriteCondition(condition, id + "." + std::to_string(conditions->Count())));
        transitions->Add(Object({{"startState", state.name},
                                 {"endState", transition.target},
                                 {"conditions", conditions},
                                 {"priority", 0},
                                 {"_uniqueId", id}}));
    }
    auto behaviours = List();
    for (const Behaviour& behaviour : state.behaviours)
        behaviours->Add(WriteBehaviour(behaviour, "b." + state.name + "." + std::to_string(behaviours->Count())));
    return Object({{"name", state.name},
                   {"transitions", transitions},
                   {"stateType", Type(MachineType("State"))},
                   {"fields", List()},
                   {"behaviours", behaviours},
                   {"_uniqueId", state.name}});
}

std::shared_ptr<Engine::JsonDict> StateTable::Schematic() const {
    auto parameters = List();
    // The id has to be built just as in WriteCondition(), or conditions would point to no
    // parameter.
    const auto add = [&](const std::string& name, const std::string& type, std::vector<Value> fields) {
        parameters->Add(Object(
            {{"_uniqueID", "p." + name}, {"name", name}, {"type", Type(type)}, {"fields", List(std::move(fields))}}));
    };
    for (const std::string& channel : _channels)
        add(channel, "QARVO.Common.EventChannelTriggerParameter", {Field("EventChannel", nullptr, channel)});
    for (const std::string& variable : _variables)
        add(variable, "QARVO.Common.BoolVariableParameter", {Field("BoolVariable", nullptr, variable)});
    // Triggers refer to no data object, so they carry no field and are not listed by References().
    for (const std::string& trigger : _triggers)
        add(trigger, MachineType("TriggerParameter"), {});
    auto states = List();
    for (const State& state : _states)
        states->Add(WriteState(state));
    return Object({{"SchematicGuid", _file.stem().string()},
                   {"_initialState", "InitialState"},
                   {"_states", states},
                   {"_parameters", parameters}});
}

std::shared_ptr<Engine::JsonList> StateTable::References() const {
    auto references = List();
    std::set<std::string> known;
    const auto add = [&](const std::string& origin, const std::string& name, const char* type) {
        // A name is listed once, and the first call for it wins. Channels and variables come
        // first, so a behaviour that names a declared channel in a field adds nothing, and the
        // entry keeps its type.
        if (known.insert(name).second)
            At(origin, [&] {
                references->Add(Object(
                    {{"id", name}, {"value", type ? Value(Object({{"type", type}, {"name", name}})) : Value(name)}}));
            });
    };
    for (const std::string& channel : _channels)
        add(_origins.at(channel), channel, "EventChannel");
    for (const std::string& variable : _variables)
        add(_origins.at(variable), variable, "BoolVariable");
    for (const State& state : _states)
        for (const Behaviour& behaviour : state.behaviours)
            for (const auto& [field, text] : behaviour.fields)
                if (!TypeOfText(text))
                    add(behaviour.origin, text, nullptr);
    return references;
}

void StateTable::Write(const std::filesystem::path& folder) const {
    const std::string name = _file.stem();
    WriteJsonFile(folder / (name + ".json"), Object({{"type", "StateMachineSchematicContainer"},
                                                     {"name", name},
                                                     {"_json", Engine::WriteJson(*Schematic()).value_or("")},
                                                     {"_references", Object({{"_references", References()}})}}));
}

}  // namespace Workshop

#pragma once

#include "Workshop/Json.h"

#include <map>

namespace Workshop {

/// A state machine as people write it: states, what happens in them, and where they lead.
///
///     channels   PlayerDied  PlayerRevived     // remembered once raised, until a transition uses them
///     variables  Preparing                     // flags: "Preparing", "not Preparing"
///
///     Dead
///         RunStateDead  _seconds=3             // a behaviour and its fields; data objects by their names
///         PlayerRevived, not Preparing -> Playing
///         -> Menu                              // always
///
/// `each channel -> X` stands for one line for every channel. Classes of the game are meant; those of another
/// of its namespaces are written with it: `Common.EventRaiseBehaviour`. `triggers` are set by code alone.
class StateTable {
public:
    explicit StateTable(const Recipe& recipe);

    std::shared_ptr<Engine::JsonDict> Schematic() const;    // the stored form
    std::shared_ptr<Engine::JsonList> References() const;   // of the data objects that it names
    void Write(const std::filesystem::path& folder) const;  // both, as a data object named as the file

private:
    struct Behaviour {
        std::string type;
        std::vector<std::pair<std::string, std::string>> fields;
        std::string origin = Here();
    };
    struct Transition {
        std::vector<std::string> conditions;
        std::string target;
        std::string origin = Here();
    };
    struct State {
        std::string name;
        std::vector<Behaviour> behaviours;
        std::vector<Transition> transitions;
        std::string origin = Here();
    };

    void ReadInState(const Line& line);
    void Check() const;
    void Check(const Transition& transition, const std::vector<std::string_view>& states) const;
    Engine::Value WriteState(const State& state) const;
    Engine::Value WriteBehaviour(const Behaviour& behaviour, const std::string& id) const;
    Engine::Value WriteCondition(const std::string& condition, const std::string& id) const;

    std::filesystem::path _file;
    std::vector<std::string> _channels, _variables, _triggers;
    std::map<std::string, std::string> _origins;  // of these
    std::vector<State> _states;
};

}  // namespace Workshop

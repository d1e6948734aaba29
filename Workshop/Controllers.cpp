/*
 * Builds the JSON of an animator controller while it reads the recipe from top to bottom.
 * ControllerWriter keeps the layer and the state in work; the lines that follow add to these
 * objects, which already hang in the finished tree. Order therefore counts: a parameter has to
 * stand above the conditions that name it, a layer above its states, a state above its ways.
 * Finish then puts the collected lists together, and WriteController saves them under the recipe's
 * name.
 */
#include "Workshop/Controllers.h"

#include "Workshop/Formula.h"
#include "Workshop/Json.h"

#include <map>

namespace Workshop {

using Engine::JsonDict;
using Engine::JsonList;

namespace {

class ControllerWriter {
public:
    // The order of the branches matters: the words before the test for a layer stand on their own,
    // "any" and "state" need a layer, the rest also a state. Indentation isn't looked at.
    void Read(const Line& line) {
        const std::vector<std::string> words = line.Words();
        const std::map<std::string_view, const char*> kinds{
            {"triggers", "Trigger"}, {"bools", "Bool"}, {"floats", "Float"}, {"ints", "Int"}};
        const std::string& first = words[0];
        if (const auto kind = kinds.find(first); kind != kinds.end()) {
            for (std::size_t i = 1; i < words.size(); ++i)
                AddParameter(words[i], kind->second);
        } else if (first == "blend") {
            // Way copies this number, so ways already read keep theirs.
            _blend = Evaluate(words.at(1));
        } else if (first == "clips") {
            // Finish runs after the last line, so the place of this one is kept for it.
            _lineOfClips = Here();
            for (std::size_t i = 1; i < words.size(); ++i)
                _moreClips->Add(words[i]);
        } else if (first == "layer") {
            _layer = Object({{"name", words.at(1)}, {"machine", Object({{"name", words[1]}})}});
            if (words.size() > 2)
                _layer->Set("weight", Evaluate(words[2]));
            _layers->Add(_layer);
            // Without this, a "to" above the new layer's first state would go to the last state of
            // the layer before.
            _state = nullptr;
        } else if (!_layer) {
            throw RecipeError("\"" + first + "\" needs a layer above it");
        } else if (first == "any") {
            _layer->GetOrCreateList("anyState")->Add(Way(words));
        } else if (first == "state") {
            _layer->GetDict("machine")->GetOrCreateList("states")->Add(State(words));
        } else if (!_state) {
            throw RecipeError("\"" + first + "\" needs a state above it");
        } else if (first == "to") {
            _state->GetOrCreateList("transitions")->Add(Way(words));
        } else if (first == "plays") {
            // Takes away the clip that State has set, by default the state's own name. "plays Kind
            // SoftLand HardLand" puts SoftLand at 0 and HardLand at 1, as the clips begin with
            // word 2.
            _state->Remove("clip");
            _state->Set("blendParameter", words.at(1));
            for (std::size_t i = 2; i < words.size(); ++i)
                _state->GetOrCreateList("blended")->Add(
                    Object({{"clip", words[i]}, {"at", static_cast<double>(i - 2)}}));
        } else if (first == "does") {
            // Read from the whole line, since the JSON may itself have blanks; without fields it
            // counts as {}.
            const std::string behaviour = line.AfterFirstWord();
            const auto blank = behaviour.find(' ');
            const auto fields = Engine::ReadJson(blank == behaviour.npos ? "{}" : behaviour.substr(blank));
            if (fields.error || !fields.value.Dict())
                throw RecipeError(
                    "behind the behaviour should stand its fields, as in {\"_onStateExit\": \"RollEnded\"}");
            const auto made = Object({{"type", behaviour.substr(0, blank)}});
            for (const auto& [name, value] : *fields.value.Dict())
                made->Set(name, value);
            _state->GetOrCreateList("behaviours")->Add(made);
        } else {
            throw RecipeError("\"" + first + "\" is nothing that a controller has");
        }
    }

    std::shared_ptr<JsonDict> Finish(const std::string& name) const {
        const auto made = Object(
            {{"type", "AnimatorController"}, {"name", name}, {"_parameters", _parameters}, {"_layers", _layers}});
        At(_lineOfClips, [&] { SetFromHere(*made, "_moreClips", _moreClips); });
        return made;
    }

private:
    // "Speed=1" gives the name Speed and the value 1; without "=" no value is written.
    void AddParameter(const std::string& word, const char* kind) {
        const auto equals = word.find('=');
        const std::string name = word.substr(0, equals);
        _kinds[name] = kind;
        const auto made = Object({{"name", name}, {"kind", kind}});
        if (equals != word.npos)
            made->Set("value", Evaluate(std::string_view(word).substr(equals + 1)));
        _parameters->Add(made);
    }

    std::shared_ptr<JsonDict> State(const std::vector<std::string>& words) {
        _state = Object({{"name", words.at(1)}});
        // A state plays the clip of its own name unless "clip" says otherwise; "none" leaves the
        // clip out.
        std::string clip = words[1];
        for (std::size_t i = 2; i + 1 < words.size(); i += 2) {
            // After "speed" a parameter declared above comes first; another word is evaluated as a
            // formula.
            if (words[i] == "clip")
                clip = words[i + 1];
            else if (words[i] == "speed" && _kinds.contains(words[i + 1]))
                _state->Set("speedParameter", words[i + 1]);
            else if (words[i] == "speed")
                _state->Set("speed", Evaluate(words[i + 1]));
            else
                throw RecipeError("a state has no \"" + words[i] + "\"");
        }
        if (clip != "none")
            _state->Set("clip", clip);
        return _state;
    }

    // "on" is just skipped, since words other than "at" and its number are conditions: "any Roll
    // on Jump Roll" leads to Roll with the conditions Jump and Roll.
    std::shared_ptr<JsonDict> Way(const std::vector<std::string>& words) const {
        const auto way = Object({{"to", words.at(1)}, {"blend", _blend}});
        for (std::size_t i = 2; i < words.size(); ++i) {
            if (words[i] == "at")
                way->Set("exitTime", Evaluate(words.at(++i)));
            else if (words[i] != "on")
                way->GetOrCreateList("conditions")->Add(Condition(words[i]));
        }
        return way;
    }

    std::shared_ptr<JsonDict> Condition(const std::string& word) const {
        const bool isNot = word[0] == '!';
        const auto compared = word.find_first_of("<>=");
        // The sign "!" is one character, so isNot serves as its length: "!Jump" begins at 1, while
        // the name in "Speed>2" ends before 5.
        const std::string name = word.substr(isNot, compared == word.npos ? word.npos : compared - isNot);
        if (!_kinds.contains(name))
            throw RecipeError("there is no parameter \"" + name + "\"" + Nearest(name, _kinds));
        if (compared == word.npos)
            return Object({{"parameter", name}, {"mode", isNot ? "IfNot" : "If"}});
        return Object({{"parameter", name},
                       {"mode", word[compared] == '>'   ? "Greater"
                                : word[compared] == '<' ? "Less"
                                                        : "Equals"},
                       {"value", Evaluate(std::string_view(word).substr(compared + 1))}});
    }

    std::map<std::string, std::string> _kinds;
    std::shared_ptr<JsonList> _parameters = List(), _layers = List(), _moreClips = List();
    std::shared_ptr<JsonDict> _layer, _state;
    std::string _lineOfClips;
    double _blend = 0.0;
};

}  // namespace

void WriteController(const Recipe& recipe, const std::filesystem::path& folder) {
    ControllerWriter writer;
    recipe.ForEachLine([&](const Line& line) { writer.Read(line); });
    const std::string name = recipe.file.stem();
    WriteJsonFile(folder / (name + ".json"), writer.Finish(name));
}

}  // namespace Workshop

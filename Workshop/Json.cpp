/*
 * Builds JSON in memory and writes it so that each line of the file can be traced to a line of a
 * recipe. Objects made here take the current place from Here() when they are created, and
 * SetFromHere notes a different place for a single member. Writer walks the finished tree, breaks
 * the line whenever the place changes and lists the places for "Origins".
 */
#include "Workshop/Json.h"

#include <fstream>
#include <map>

namespace Workshop {

using Engine::JsonDict;
using Engine::JsonList;
using Engine::Value;

namespace {

/// Remembers the line of the recipe that it was made of.
struct MadeObject final : JsonDict {
    std::string origin = Here();
    std::map<std::string, std::string> others;  // of members that come from another line

    const std::string& OriginOf(const std::string& member) const {
        const auto other = others.find(member);
        return other == others.end() ? origin : other->second;
    }
};

/// Begins a new line wherever the text comes from another one of the recipes.
class Writer {
public:
    std::string text;
    std::string origins;  // "Pause.json:2 Content/Screens/Pause.screen:6"

    explicit Writer(std::string file) : _file(std::move(file)) {}

    void Write(const Value& value) {
        if (const auto dict = value.Dict())
            Write(*dict);
        else if (const auto list = value.List())
            WriteAll('[', *list, ']', [this](const Value& element) { Write(element); });
        else if (const auto plain = Engine::WriteJson(value))
            text += *plain;
        else
            throw RecipeError(_file + " would hold something that JSON cannot say");
    }

private:
    void Write(const JsonDict& dict) {
        const auto* const made = dynamic_cast<const MadeObject*>(&dict);
        // A copy, because nested objects change _origin while the members are written. Objects not
        // made here have no place of their own and use that of what holds them.
        const std::string above = _origin;
        ComeFrom(made ? made->origin : above);
        WriteAll('{', dict, '}', [&](const auto& member) {
            ComeFrom(made ? made->OriginOf(member.first) : above);
            // Written as a JSON string, so that quotes in a name are escaped.
            text += *Engine::WriteJson(Value(member.first)) + ':';
            Write(member.second);
        });
    }
    void WriteAll(char open, const auto& all, char close, const auto& write) {
        text += open;
        for (bool isFirst = true; const auto& each : all) {
            if (!std::exchange(isFirst, false))
                text += ',';
            write(each);
        }
        text += close;
    }
    void ComeFrom(const std::string& origin) {
        if (origin.empty() || origin == _origin)
            return;
        _origin = origin;
        // The first place needs no break, as _line starts at 1. JSON strings hold no raw line
        // breaks, so the ones added here are all there are to count.
        if (!text.empty()) {
            text += '\n';
            ++_line;
        }
        origins += _file + ":" + std::to_string(_line) + " " + origin + "\n";
    }

    std::string _file, _origin;
    int _line = 1;
};

}  // namespace

std::shared_ptr<JsonDict> Object(std::initializer_list<std::pair<const char*, Value>> members) {
    auto object = std::make_shared<MadeObject>();
    for (const auto& [name, value] : members)
        object->Set(name, value);
    return object;
}

// Copies no members, just their places: whoever fills the object under the same names keeps the
// lines of the other. If the other was not made here, the current place stays.
std::shared_ptr<JsonDict> EmptyLike(const JsonDict& other) {
    const auto object = std::make_shared<MadeObject>();
    if (const auto* const made = dynamic_cast<const MadeObject*>(&other)) {
        object->origin = made->origin;
        object->others = made->others;
    }
    return object;
}
void SetFromHere(JsonDict& object, const std::string& name, Value value) {
    object.Set(name, std::move(value));
    if (auto* const made = dynamic_cast<MadeObject*>(&object); made && made->origin != Here())
        made->others[name] = Here();
}

// Runs the work as if at the line that the member came from, so that a mistake found late still
// names it.
void AtMember(const JsonDict& object, const std::string& name, const std::function<void()>& work) {
    if (const auto* const made = dynamic_cast<const MadeObject*>(&object))
        At(made->OriginOf(name), work);
    else
        work();
}

std::shared_ptr<JsonList> List(std::vector<Value> elements) { return std::make_shared<JsonList>(std::move(elements)); }

std::shared_ptr<JsonList> Vector(Engine::Vec3 vector) {
    return List({Value(vector.x), Value(vector.y), Value(vector.z)});
}

void WriteJsonFile(const std::filesystem::path& file, const Value& value) {
    Writer writer(file.filename());
    writer.Write(value);
    WriteFile(file, writer.text);
    // Appended, as all files of a folder share one "Origins". The folder must be emptied before a
    // new run, or the old lines stay in it.
    if (!writer.origins.empty())
        std::ofstream(file.parent_path() / "Origins", std::ios::app) << writer.origins;
}

}  // namespace Workshop

/*
 * Checks the game's JSON files and writes them out under a chain of digests. Written reads the
 * whole folder and throws if anything is wrong; WriteGameData then writes the objects, a manifest
 * with their digests, and last the client's manifest with the digest of that one. A change in one
 * object thus shows all the way up, and the order of writing can't be turned round.
 */
#include "Workshop/GameData.h"

#include "Engine/Platform/Digest.h"
#include "Engine/Text.h"
#include "Workshop/Json.h"

#include <map>
#include <set>

namespace Workshop {
namespace {

namespace fs = std::filesystem;
using Engine::JsonDict;

// Each name stands for a file that must be there, and is also the key in the manifest. A new file
// in the folder needs its name here.
constexpr const char* Objects[] = {"general",      "hunts",          "missions",         "lootboxes",  "loottables",
                                   "characters",   "boards",         "runConfiguration", "products",   "shop",
                                   "spawnChances", "cities",         "achievements",     "trophies",   "liveEvents",
                                   "topRun",       "leaderboards",   "scheduler",        "promotions", "notifications",
                                   "ageGroups",    "rewardedPopups", "adPlacements",     "challenges"};
constexpr const char* ClientManifest = "client";

/// What people wrote, by name. All mistakes are told at once, a line for each.
class Written {
public:
    explicit Written(const fs::path& folder) : _folder(folder) {
        std::set<std::string> unknown;
        // Starts with everything in the folder, subfolders included. Read strikes out what it
        // expects, and the rest is reported.
        for (const fs::directory_entry& entry : fs::directory_iterator(folder))
            unknown.insert(entry.path().filename());
        for (const char* name : Objects)
            Read(name, unknown);
        Read(ClientManifest, unknown);
        for (const std::string& file : unknown)
            Add(file, "nobody reads this file");
        // Thrown after the last check, so a Written that exists has an object for each expected
        // name.
        if (!_mistakes.empty())
            throw RecipeError(_mistakes);
    }
    // The pointer is const but the object behind it isn't, which lets WriteGameData add to the
    // client's manifest.
    const std::shared_ptr<JsonDict>& operator[](const std::string& name) const { return _objects.at(name); }

private:
    void Read(const std::string& name, std::set<std::string>& unknown) {
        const std::string file = name + ".json";
        if (unknown.erase(file) == 0)
            return Add(file, "is missing");
        const Engine::JsonReading reading = Engine::ReadJson(ReadText(_folder / file));
        if (reading.error)
            Add(file + ":" + std::to_string(reading.error->line), reading.error->message);
        else if (const auto object = reading.value.Dict())
            _objects[name] = object;
        else
            Add(file, "holds no object");
    }
    void Add(const std::string& file, const std::string& mistake) {
        _mistakes += (_mistakes.empty() ? "" : "\n") + (_folder / file).string() + ": " + mistake;
    }

    fs::path _folder;
    std::map<std::string, std::shared_ptr<JsonDict>> _objects;
    std::string _mistakes;
};

/// Gives the digest of what it wrote: the name by which others ask for it.
std::string Write(const fs::path& file, const std::shared_ptr<JsonDict>& object) {
    // The digest is taken from the same text that goes into the file, so it fits the file's bytes.
    const std::string text = Engine::WriteJson(*object).value();
    WriteFile(file, text);
    std::string key;
    for (const std::uint8_t byte : Engine::Sha1(std::as_bytes(std::span(text)))) {
        // Two digits for each byte, the upper half first: 163 becomes "a3". The 20 bytes of SHA-1
        // make 40 digits.
        key += "0123456789abcdef"[byte >> 4];
        key += "0123456789abcdef"[byte & 15];
    }
    return key;
}

}  // namespace

void WriteGameData(const fs::path& from, const fs::path& to) {
    // Everything is read before the first file is written, so a mistake leaves the target
    // untouched.
    const Written written(from);
    const auto objects = Object();
    for (const std::string name : Objects) {
        // Only the file name is put in small letters: "runConfiguration" stays the key for
        // "runconfiguration.json".
        const std::string file = Engine::InSmallLetters(name) + ".json";
        const std::string key = Write(to / "gamedata" / file, written[name]);
        objects->Set(name, Object({{"filename", file}, {"key", key}}));
    }
    const std::string set = Write(to / "gamedata/manifest.json", Object({{"game", "dunrail"},
                                                                         {"spec", "1"},
                                                                         {"version", "demo-1"},
                                                                         {"variant", ""},
                                                                         {"experiment", ""},
                                                                         {"objects", objects}}));
    // Has to come before the client's manifest is written, as its text must hold this digest.
    written[ClientManifest]->Set("gamedata", set);
    Write(to / "client/manifest.json", written[ClientManifest]);
}

}  // namespace Workshop

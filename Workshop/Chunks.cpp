/*
 * Turns maps drawn in characters into JSON templates of track chunks. The rules of the file are
 * gathered first: signs say what a character stands for, the others choose ground, tracks,
 * additions, a base or neighbours by chunk name. Each map is then checked, its floor laid, its
 * three lanes read as runs of equal characters, and the result written together with its boundary
 * data.
 */
#include "Workshop/Chunks.h"

#include "Workshop/Drawings.h"
#include "Workshop/Formula.h"
#include "Workshop/Json.h"

#include <map>

namespace Workshop {

using Engine::JsonDict;
using Engine::JsonList;

namespace {

// The maps count in cells, and these turn them into units: 16 cells are 16 * 11.25 = 180 long, and
// the lanes lie at x = -20, 0 and 20.
constexpr double CellWidth = 20.0, CellHeight = 14.0, CellDepth = 11.25;
constexpr int GroundCells = 8;  // length of a piece of ground
constexpr int SlotCells = 4;    // length of a piece of what stands beside the track

struct Thing {
    std::string name;  // of its template
    bool atStart = false;
    bool atEnd = false;
    double up = 0.0;
    // For a thing from a rule this is the place of that rule. AddCopy works under it, so what goes
    // wrong there is blamed on the rule and not on the map.
    std::string origin = Here();

    bool StandsOnGround() const { return up == 0.0; }
};

struct Sign {
    std::vector<Thing> things;
    bool clearsLane = false;
    std::string followers;

    /// A train, a terrace, a table: something to run on, which the next one may continue.
    bool IsRoof() const {
        // The first thing decides: it begins with the run, stands on the ground and takes its
        // length from the map through the star that ends its name. What clears its lane moves, so
        // nothing can continue it.
        return !clearsLane && things[0].atStart && things[0].StandsOnGround() && things[0].name.ends_with('*');
    }
};

/// Roofs that stand end to end, and what lies on them. Who is revived has them cleared away together: what was left
/// would be a wall, for the way up is gone.
class RowOfRoofs {
public:
    void Add(const std::shared_ptr<JsonDict>& roof) { _roofs.push_back({roof, List()}); }
    void Load(const std::shared_ptr<JsonDict>& thing) { _roofs.back().linked->Add(PathOf(thing)); }
    void End() {
        // The roofs link in a ring: of three, 0 names 1, 1 names 2 and 2 names 0, so each leads to
        // the others. A lone roof would name itself, so it gets only what lies on it. The copies
        // are shared with the chunk's children, which is why components can still be set here.
        for (std::size_t i = 0; i < _roofs.size(); ++i) {
            const auto& [roof, linked] = _roofs[i];
            if (_roofs.size() > 1)
                linked->Add(PathOf(_roofs[(i + 1) % _roofs.size()].copy));
            if (linked->Count() > 0)
                roof->Set("components", Object({{"DunrailEntity", Object({{"_linkedEntities", linked}})}}));
        }
        _roofs.clear();
    }

private:
    struct Roof {
        std::shared_ptr<JsonDict> copy;
        std::shared_ptr<JsonList> linked;
    };
    static std::string PathOf(const std::shared_ptr<JsonDict>& copy) { return "../" + copy->GetString("name").value(); }

    std::vector<Roof> _roofs;
};

struct Map {
    std::string name;
    bool canMirror;
    std::vector<std::string> lanes;
    int line;
};

class ChunkWriter {
public:
    ChunkWriter(const std::filesystem::path& file, const std::filesystem::path& folder)
        : _file(file), _folder(folder) {}

    // Returns false for a rule it doesn't know. Repeated "with" rules for a chunk add up; of the
    // others the last one counts.
    bool TakesRule(const std::vector<std::string>& words) {
        if (words[0] == "sign")
            ReadSign(words);
        else if (words[0] == "with" && words.size() == 3)
            _additions[words[1]].push_back({words[2]});
        else if (words[0] == "base" && words.size() == 3)
            _bases[words[1]] = {words[2]};
        else if (words[0] == "ground" && words.size() > 2)
            for (std::size_t i = 2; i < words.size(); ++i)
                _grounds[words[i]] = {words[1]};
        else if (words[0] == "tracks" && words.size() > 2)
            for (std::size_t i = 2; i < words.size(); ++i)
                _tracks[words[i]] = {words[1]};
        else if (words[0] == "beside" && words.size() == 4)
            _neighbours[words[1]] = {Thing{words[2]}, Thing{words[3]}};
        else
            return false;
        // "ground" and "tracks" put the block first and then any number of chunks; the other rules
        // name a single chunk in front.
        if (words[0] == "ground" || words[0] == "tracks")
            for (std::size_t i = 2; i < words.size(); ++i)
                _asked.emplace_back(words[i], Here());
        else if (words[0] != "sign")
            _asked.emplace_back(words[1], Here());
        return true;
    }
    /// A rule for a chunk that isn't there would do nothing.
    void CheckNames(const std::vector<Drawing>& drawings, Mistakes& mistakes) const {
        std::map<std::string, const Drawing*> chunks;
        for (const Drawing& drawing : drawings)
            chunks[drawing.name.substr(0, drawing.name.find('*'))] = &drawing;
        for (const auto& [name, place] : _asked)
            if (!chunks.contains(name))
                mistakes.Try([&] {
                    At(place, [&] { throw RecipeError("there is no chunk \"" + name + "\"" + Nearest(name, chunks)); });
                });
    }

    void Write(const Drawing& drawing) const {
        Map map{drawing.name, false, drawing.rows, drawing.line};
        // A star at the end lets the chunk be mirrored and is no part of its name, so rules leave
        // it out.
        if (map.name.back() == '*') {
            map.name.pop_back();
            map.canMirror = true;
        }
        AtLine(_file, map.line, [&] { Write(map); });
    }

private:
    void ReadSign(const std::vector<std::string>& words) {
        if (words.size() < 4 || words[1].size() != 1 || words[2] != "=")
            throw RecipeError("a sign is written as in \"sign b = JumpBarrier\"");
        Sign& sign = _signs[words[1][0]] = {};
        // "start", "end" and "up" change the thing before them. "Train* start + Coin up 14" makes
        // two things: a train from the first cell of its run, and a coin at the middle of the run,
        // 14 above the ground.
        for (std::size_t i = 3; i < words.size(); ++i) {
            if (words[i] == "+")
                continue;
            if (words[i] == "clear")
                sign.clearsLane = true;
            else if (words[i] == "then")
                sign.followers = words.at(++i);
            else if (words[i] != "start" && words[i] != "end" && words[i] != "up")
                sign.things.push_back({words[i]});
            else if (sign.things.empty())
                throw RecipeError("\"" + words[i] + "\" stands behind the template that it is about");
            else if (words[i] == "start")
                sign.things.back().atStart = true;
            else if (words[i] == "end")
                sign.things.back().atEnd = true;
            else
                sign.things.back().up = Evaluate(words.at(++i));
        }
    }

    void Check(const Map& map) const {
        const auto fail = [&](const std::string& what) { throw RecipeError("the chunk \"" + map.name + "\" " + what); };
        if (map.lanes.size() != 3)
            fail("needs three lanes");
        // Ground is laid in pieces of 8 cells, so another length would leave it longer than the
        // lanes. The number of lanes is checked before, since lanes[0] is read here.
        for (const std::string& lane : map.lanes)
            if (lane.size() != map.lanes[0].size() || lane.empty() || lane.size() % GroundCells != 0)
                fail("needs lanes of the same length, 8, 16, 24 ... cells");
    }

    void Write(const Map& map) const {
        Check(map);
        const int cells = static_cast<int>(map.lanes[0].size());
        const auto children = List(), tracks = List();
        // Blocks from a "tracks" rule are themselves listed as the chunk's tracks, so each needs a
        // name of its own: "Track 0", "Track 8". With plain ground one child named "Track" serves
        // the whole length instead.
        if (const auto track = _tracks.find(map.name); track != _tracks.end()) {
            for (int cell = 0; cell < cells; cell += GroundCells)
                tracks->Add("./" + AddCopy(*children, track->second, "Track " + std::to_string(cell), -CellWidth,
                                           -CellHeight, cell * CellDepth)
                                       ->GetString("name")
                                       .value());
        } else {
            const auto ground = _grounds.find(map.name);
            const Thing block = ground == _grounds.end() ? Thing{"GroundBlock"} : ground->second;
            for (int cell = 0; cell < cells; cell += GroundCells)
                AddCopy(*children, block, "Ground", -CellWidth, -CellHeight, cell * CellDepth);
            children->Add(
                Object({{"name", "Track"},
                        {"components", Object({{"TrackControllerStatic", Object({{"_cellDepth", cells}})}})}}));
            tracks->Add("./Track");
        }
        // The lanes follow the line with the name, hence the 1: a mistake in lane 2 is reported
        // three lines below the name.
        for (int lane = 0; lane < 3; ++lane)
            AtLine(_file, map.line + 1 + lane, [&] { AddLane(*children, map, lane); });
        if (const auto additions = _additions.find(map.name); additions != _additions.end())
            for (const Thing& addition : additions->second)
                AddCopy(*children, addition, addition.name, 0.0, 0.0, 0.0);

        const auto slots = List(), streaks = List();
        for (const char* side : {"Left", "Right"}) {
            const int x = side[0] == 'L' ? -2 : 2;
            // Slots and streaks are given in cells, not units. With 16 cells each side gets slots
            // at 0, 4, 8 and 12 and a streak of length 16 / 4 = 4.
            for (int cell = 0; cell < cells; cell += SlotCells)
                slots->Add(Object({{"Side", side}, {"Offset", List({x, 0, cell})}}));
            const auto streak =
                Object({{"Side", side}, {"StartOffset", List({x, 0, 0})}, {"Length", cells / SlotCells}});
            if (const auto kinds = _neighbours.find(map.name); kinds != _neighbours.end()) {
                const Thing& kind = side[0] == 'L' ? kinds->second.first : kinds->second.second;
                At(kind.origin, [&] { SetFromHere(*streak, "Constraint", kind.name); });
            }
            streaks->Add(streak);
        }
        const auto components =
            Object({{"DunrailChunk", Object({{"_info", Object({{"ExitAnchorOffset", List({0, 0, cells})},
                                                               {"BoundarySlots", slots},
                                                               {"BoundaryStreaks", streaks}})},
                                             {"_chunkBlockRenderer", "."},
                                             {"Tracks", tracks},
                                             {"_trackHandler", "."}})},
                    {"ChunkBlockRenderer", Object()},
                    {"ChunkTrackHandler", Object({{"_trackControllers", tracks}})}});
        if (map.canMirror)
            components->Set("MirrorRandomizer", Object({{"_mirrorProbability", 0.5}}));

        const auto chunk = Object({{"template", map.name}});
        if (const auto base = _bases.find(map.name); base != _bases.end())
            At(base->second.origin, [&] { SetFromHere(*chunk, "copyOf", base->second.name); });
        chunk->Set("components", components);
        chunk->Set("children", children);
        // Comes last, so a map with a mistake in it writes nothing.
        WriteJsonFile(_folder / (map.name + ".json"), chunk);
    }

    // Each run of one character is a single use of its sign, however long. Two equal signs side by
    // side are therefore one long roof; to continue a roof with a second one, the map needs a
    // different sign.
    void AddLane(JsonList& children, const Map& map, int lane) const {
        const std::string& cells = map.lanes[lane];
        bool mustStayClear = false;
        RowOfRoofs row;
        for (std::size_t start = 0, end = 0; start < cells.size(); start = end) {
            end = std::min(cells.find_first_not_of(cells[start], start), cells.size());
            if (cells[start] == '.') {
                row.End();
                continue;
            }
            const auto found = _signs.find(cells[start]);
            if (found == _signs.end())
                throw RecipeError("the chunk \"" + map.name + "\" uses the sign \"" + cells[start] +
                                  "\", which stands for nothing");
            const Sign& sign = found->second;
            if (!sign.IsRoof())
                row.End();
            const auto next = end < cells.size() ? _signs.find(cells[end]) : _signs.end();
            // An end piece closes a row of roofs, so it is left out where the next run is a roof
            // too.
            const bool goesOn = sign.IsRoof() && next != _signs.end() && next->second.IsRoof();
            for (const Thing& thing : sign.things) {
                if (thing.atEnd && goesOn)
                    continue;
                // The flag is set only after the clearing sign's own things are placed, so it
                // concerns what comes behind them in this lane. What is raised above the ground
                // may still follow.
                if (mustStayClear && thing.StandsOnGround())
                    throw RecipeError("the chunk \"" + map.name + "\" has something in the way of a moving train");
                Thing placed = thing;
                // The star gives way to the length of the run: over cells 4 to 7 "Train*" becomes
                // "Train4".
                if (const auto star = thing.name.find('*'); star != thing.name.npos) {
                    placed.name.replace(star, 1, std::to_string(end - start));
                    placed.origin = Here();  // the map chose this length
                }
                // The end is the cell behind the run. For cells 4 to 7 it is 8, so the middle is
                // (4 + 8) * 0.5 = 6 and z is 6 * 11.25 = 67.5.
                const double cell = thing.atStart ? static_cast<double>(start)
                                    : thing.atEnd ? static_cast<double>(end)
                                                  : static_cast<double>(start + end) * 0.5;
                // Links go by name, so roofs of the same template are told apart by lane and first
                // cell, as in "Train4 1-4".
                const std::string place = " " + std::to_string(lane) + "-" + std::to_string(start);
                const auto copy = AddCopy(children, placed, placed.name + (sign.IsRoof() ? place : ""),
                                          (lane - 1) * CellWidth, thing.up, cell * CellDepth);
                // The first thing is the roof itself and has to be added before the rest, which
                // are loaded onto the roof added last.
                if (sign.IsRoof())
                    &thing == &sign.things[0] ? row.Add(copy) : row.Load(copy);
            }
            mustStayClear = mustStayClear || sign.clearsLane;
            // The follower must stand in the same chunk, directly behind the run. The end of the
            // lane is tested first, for there is no next cell to look up there.
            if (!sign.followers.empty() &&
                (end == cells.size() || sign.followers.find(cells[end]) == std::string::npos))
                throw RecipeError("the chunk \"" + map.name + "\" needs one of \"" + sign.followers +
                                  "\" behind its \"" + cells[start] + "\"");
        }
        // The end of the lane closes a row as a gap does; without this its links would not be
        // written.
        row.End();
    }

    static std::shared_ptr<JsonDict> AddCopy(JsonList& children, const Thing& thing, const std::string& shown, double x,
                                             double y, double z) {
        std::shared_ptr<JsonDict> copy;
        At(thing.origin,
           [&] { copy = Object({{"copyOf", thing.name}, {"name", shown}, {"position", List({x, y, z})}}); });
        children.Add(copy);
        return copy;
    }

    std::filesystem::path _file, _folder;
    std::map<char, Sign> _signs;
    std::map<std::string, std::vector<Thing>> _additions;
    std::map<std::string, Thing> _bases;
    std::map<std::string, Thing> _grounds;  // blocks by chunk, where it isn't the usual one
    std::map<std::string, Thing> _tracks;   // the same for blocks that know whether they lie in the shade
    std::map<std::string, std::pair<Thing, Thing>> _neighbours;  // left and right, by chunk
    std::vector<std::pair<std::string, std::string>> _asked;     // chunks that rules name, and where
};

}  // namespace

void WriteChunks(const std::filesystem::path& file, const std::filesystem::path& folder) {
    ChunkWriter writer(file, folder);
    Mistakes mistakes;
    // The writer has taken the rules before the first chunk is written, so a map may use a sign
    // that is explained below it.
    const auto drawings = ReadDrawings(file, [&writer](const auto& words) { return writer.TakesRule(words); });
    writer.CheckNames(drawings, mistakes);
    for (const Drawing& drawing : drawings)
        mistakes.Try([&] { writer.Write(drawing); });
    // Each chunk is tried on its own, so a bad map neither stops the others nor hides their
    // mistakes; all are raised together here.
    mistakes.Throw();
}

}  // namespace Workshop

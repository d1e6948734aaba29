/*
 * Turns the lines of a recipe into sampled animation clips. The constructor reads the recipe once,
 * binding joints to bones or fields at once but keeping the lines of clips as text, so a clip may
 * be "like" one that stands further down. A figure has to stand above the joints that name its
 * bones. Write then samples clip after clip: JointsAt evaluates the formulas for one moment,
 * Sample hands the values to the bones through their pulls, and TrackOf turns the collected poses
 * into tracks.
 */
#include "Workshop/Clips.h"

#include "Engine/Animation/ClipData.h"

namespace Workshop {

using Engine::ClipData;
using Engine::Vec3;

namespace {

/// What a joint does to one bone.
struct Pull {
    int bone;  // -1 for the animated object itself
    int axis;
    float sign;
    enum { Turn, Shift, Stretch, Write } kind;
    ClipData::FieldTrack field = {};  // that it writes
};

struct WrittenClip {
    Line head;
    std::vector<Line> lines;
};

// What all joints together do to a bone at one sample: the shift counts from the bone's own
// offset, and the scale begins at one so that a bone without stretching keeps its size.
struct BonePose {
    Vec3 turn, shift, scale = Engine::One;
};

class ClipWriter {
public:
    ClipWriter(const Recipe& recipe, const std::map<std::string, Figure>& figures) : _recipe(recipe) {
        WrittenClip* clip = nullptr;
        recipe.ForEachLine([&](const Line& line) {
            const std::string first = line.FirstWord();
            // The pointer stays good while more clips are read, because a std::map doesn't move
            // its entries.
            if (line.indent > 0 && clip)
                clip->lines.push_back(line);
            else if (first == "figure")
                _figure = FindFigure(line, figures);
            else if (first == "joint")
                ReadJoint(line);
            else if (first == "rest")
                _rest.push_back({line.number, 0, line.AfterFirstWord()});
            else
                clip = &(_clips[first] = {line, {}});
        });
    }

    void Write(const std::filesystem::path& folder) const {
        for (const auto& [name, clip] : _clips)
            WriteFile(folder / (name + ".clip"), Sample(clip).ToBytes());
    }

private:
    static const Figure* FindFigure(const Line& line, const std::map<std::string, Figure>& figures) {
        const auto found = figures.find(line.AfterFirstWord());
        if (found == figures.end() && line.AfterFirstWord() != "none")
            throw RecipeError("there is no figure \"" + line.AfterFirstWord() + "\"" +
                              Nearest(line.AfterFirstWord(), figures));
        return found == figures.end() ? nullptr : &found->second;
    }

    // "joint legs LegL -x, LegR -x" becomes two pulls with axis 0 and sign -1, in the order in
    // which a clip gives their values.
    void ReadJoint(const Line& line) {
        const std::vector<std::string> words = line.Words();
        std::vector<Pull>& pulls = _joints[words.at(1)];
        for (const std::string& pull : Split(line.text.substr(line.text.find(words[1]) + words[1].size()), ',')) {
            const std::vector<std::string> parts = Line{0, 0, pull}.Words();
            const std::string axis = parts.size() == 2 ? parts[1] : "";
            if (axis == "active" || (!axis.empty() && std::isupper(axis[0]))) {
                pulls.push_back(ReadField(parts[0], axis));
                continue;
            }
            // The axis letter has to be the last sign: in "move.y" it stands at 5 of 6 signs,
            // counted from 0, and gives axis 1.
            const std::size_t at = axis.find_first_of("xyz");
            if (at == axis.npos || at + 1 != axis.size())
                throw RecipeError("a joint is written as in \"joint legs LegL -x, LegR -x\"");
            pulls.push_back({_figure && parts[0] != "itself" ? _figure->FindBone(parts[0]) : -1, axis[at] - 'x',
                             axis[0] == '-' ? -1.0f : 1.0f,
                             axis.find("move") != axis.npos    ? Pull::Shift
                             : axis.find("scale") != axis.npos ? Pull::Stretch
                                                               : Pull::Turn});
        }
    }

    // With a figure the place is a bone, whose path is looked up; without one it is taken as the
    // path itself.
    Pull ReadField(const std::string& place, const std::string& name) const {
        const std::string path = place == "itself" ? "" : _figure ? _figure->PathOf(_figure->FindBone(place)) : place;
        const std::size_t dot = name.find('.');
        if (dot == name.npos && name != "active")
            throw RecipeError("a field is written as in \"joint fade Panel CanvasGroup.alpha\"");
        const bool isActive = dot == name.npos;
        return {-1,
                0,
                1.0f,
                Pull::Write,
                {path, isActive ? "" : name.substr(0, dot), isActive ? "" : name.substr(dot + 1), {}}};
    }

    /// The values of all joints that a clip names, at one moment of it.
    using Joints = std::map<std::string, std::vector<float>>;

    // Lines work in order: a later value for a joint replaces an earlier one, and a "let" serves
    // the lines below it.
    void Apply(const Line& line, Variables& variables, Joints& joints) const {
        const std::string name = line.FirstWord();
        if (name == "call") {
            return;  // no movement
        } else if (name == "let") {
            const auto sides = Split(line.AfterFirstWord(), '=');
            variables[sides.at(0)] = Evaluate(sides.at(1), variables);
        } else if (name == "like") {
            // The other clip brings its rest values along, so "like" also overwrites joints set
            // above it. At u = 0.25, "like Run 2u" takes the pose of Run at 0.5; the names of its
            // "let" lines stay behind.
            const std::vector<std::string> words = line.Words();
            const auto other = _clips.find(words.at(1));
            if (other == _clips.end())
                throw RecipeError("there is no clip \"" + words[1] + "\" here" + Nearest(words[1], _clips));
            const std::string moment = Trimmed(std::string_view(line.AfterFirstWord()).substr(words[1].size()));
            for (const auto& [joint, values] :
                 JointsAt(other->second, moment.empty() ? variables.at("u") : Evaluate(moment, variables)))
                joints[joint] = values;
        } else if (const auto joint = _joints.find(name); joint != _joints.end()) {
            std::vector<float> values;
            for (const std::string& value : Split(line.AfterFirstWord(), ','))
                values.push_back(static_cast<float>(Evaluate(value, variables)));
            // One value serves all pulls of the joint: "15" for two pulls becomes 15, 15. Surplus
            // values are dropped.
            values.resize(joint->second.size(), values.back());
            joints[name] = values;
        } else {
            throw RecipeError("there is no joint \"" + name + "\"" + Nearest(name, _joints));
        }
    }

    // Starts afresh for each moment, so nothing carries over from one sample to the next. At u =
    // 0.25, s is 1 and c is 0.
    Joints JointsAt(const WrittenClip& clip, double u) const {
        Joints joints;
        Variables variables{{"u", u}, {"s", std::sin(2.0 * Engine::Pi * u)}, {"c", std::cos(2.0 * Engine::Pi * u)}};
        const auto applyAll = [&](const std::vector<Line>& lines) {
            for (const Line& line : lines)
                AtLine(_recipe.file, line.number, [&] { Apply(line, variables, joints); });
        };
        applyAll(_rest);
        applyAll(clip.lines);
        return joints;
    }

    ClipData Sample(const WrittenClip& written) const {
        ClipData clip = WithHead(written.head);
        for (const Line& line : written.lines)
            if (line.FirstWord() == "call")
                AtLine(_recipe.file, line.number, [&] { AddCall(clip, line.Words()); });

        // A track for each bone of the figure, so that no pose of another clip shows through.
        const auto samples =
            static_cast<std::size_t>(std::max(2, Engine::NearestInt(clip.length * clip.frameRate) + 1));
        std::map<int, std::vector<BonePose>> poses;
        const int boneCount = _figure ? static_cast<int>(_figure->Bones().size()) : 0;
        // Bones that no joint of the recipe moves get no track, unless it has no joints at all:
        // then the whole figure is written in its rest pose.
        for (int bone = 0; bone < boneCount; ++bone)
            if (_joints.empty() || IsMoved(bone))
                poses[bone].resize(samples);
        // u reaches both 0 and 1: 0.5 seconds at 30 frames a second give 16 samples, the last at
        // 15 / 15. There are at least two, which keeps the divisor above zero.
        for (std::size_t sample = 0; sample < samples; ++sample)
            for (const auto& [joint, values] :
                 JointsAt(written, static_cast<double>(sample) / static_cast<double>(samples - 1))) {
                const std::vector<Pull>& pulls = _joints.at(joint);
                for (std::size_t i = 0; i < pulls.size(); ++i) {
                    if (pulls[i].kind == Pull::Write) {
                        FieldIn(clip, pulls[i].field).values.push_back(values[i]);
                        continue;
                    }
                    auto& track = poses[pulls[i].bone];
                    // Does nothing for bones prepared above; the animated object itself, bone -1,
                    // gets its poses here.
                    track.resize(samples);
                    Move(track[sample], pulls[i], values[i]);
                }
            }
        for (const auto& [bone, track] : poses)
            clip.tracks.push_back(TrackOf(bone, track));
        return clip;
    }

    ClipData WithHead(const Line& head) const {
        const std::vector<std::string> words = head.Words();
        ClipData clip;
        try {
            clip.length = static_cast<float>(Evaluate(words.at(1)));
        } catch (const std::exception&) {
            throw PlacedError(_recipe.file, head.number, "a clip is written as in \"Run 0.5 loop\"");
        }
        clip.loops = words.size() > 2 && words[2] == "loop";
        return clip;
    }
    static void AddCall(ClipData& clip, const std::vector<std::string>& words) {
        if (words.size() != 4 || words[2] != "at")
            throw RecipeError("a call is written as in \"call Hidden at 1.8\"");
        clip.calls.push_back({static_cast<float>(Evaluate(words[3])), words[1]});
    }
    // Turns and shifts of several joints add up, so 48 and 15 about one axis make 63; a stretch
    // replaces the one before.
    static void Move(BonePose& pose, const Pull& pull, float value) {
        if (pull.kind == Pull::Turn)
            pose.turn[pull.axis] += pull.sign * value;
        else if (pull.kind == Pull::Shift)
            pose.shift[pull.axis] += pull.sign * value;
        else
            pose.scale[pull.axis] = value;
    }
    // Rotations are written for every pose, positions and scales if some joint of the recipe could
    // change them, even one that this clip doesn't name: the bone then returns to its offset or
    // size instead of keeping that of another clip.
    ClipData::Track TrackOf(int bone, const std::vector<BonePose>& poses) const {
        ClipData::Track track;
        const Vec3 offset = bone < 0 ? Vec3{} : _figure->Bones()[bone].offset;
        track.path = bone < 0 ? "" : _figure->PathOf(bone);
        for (const BonePose& pose : poses) {
            track.rotations.push_back(Engine::Quat::FromEuler(pose.turn));
            if (Pulls(bone, Pull::Shift))
                track.positions.push_back(offset + pose.shift);
            if (Pulls(bone, Pull::Stretch))
                track.scales.push_back(pose.scale);
        }
        return track;
    }

    // Adds the track at its first use. The reference holds until the next track is added, as the
    // vector may then move.
    static ClipData::FieldTrack& FieldIn(ClipData& clip, const ClipData::FieldTrack& wanted) {
        for (ClipData::FieldTrack& track : clip.fieldTracks)
            if (track.path == wanted.path && track.component == wanted.component && track.field == wanted.field)
                return track;
        return clip.fieldTracks.emplace_back(wanted);
    }

    bool IsMoved(int bone) const {
        return Pulls(bone, Pull::Turn) || Pulls(bone, Pull::Shift) || Pulls(bone, Pull::Stretch);
    }
    bool Pulls(int bone, int kind) const {
        for (const auto& [name, pulls] : _joints)
            for (const Pull& pull : pulls)
                if (pull.bone == bone && pull.kind == kind)
                    return true;
        return false;
    }

    const Recipe& _recipe;
    const Figure* _figure = nullptr;
    std::map<std::string, std::vector<Pull>> _joints;
    std::vector<Line> _rest;
    std::map<std::string, WrittenClip> _clips;
};

}  // namespace

void WriteClips(const Recipe& recipe, const std::map<std::string, Figure>& figures,
                const std::filesystem::path& folder) {
    ClipWriter(recipe, figures).Write(folder);
}

}  // namespace Workshop

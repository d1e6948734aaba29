/*
 * Builds a skeleton and its meshes from a recipe and writes them out. The constructor goes through
 * the lines with the bones in work as its state: shapes gather in a Sculptor for each mesh name
 * and go to those bones when the next bone begins or the recipe ends. Write then saves the meshes,
 * each with a list of the bones it uses, and a template with the tree of bones.
 */
#include "Workshop/Figure.h"

#include "Engine/Json/Json.h"
#include "Workshop/Json.h"

namespace Workshop {

/// The lines of a part that several figures have, with other names for its colours.
static Recipe Included(const Line& line, const std::filesystem::path& folder) {
    const std::vector<std::string> words = line.Words();
    std::map<std::string, std::string> others;
    for (std::size_t i = 2; i + 1 < words.size(); i += 2)
        others[words[i]] = words[i + 1];
    auto file = folder / (words.at(1) + ".part");
    if (!exists(file))
        file.replace_extension(".figure");
    const std::string written = ReadText(file);
    const auto isInWord = [&](std::size_t at) { return std::isalnum(static_cast<unsigned char>(written[at])) != 0; };
    std::string text;
    for (std::size_t at = 0, end; at < written.size(); at = end) {
        // Runs of letters and digits are words, other signs stand alone. Just whole words are
        // exchanged: with Red for Blue, Blue2 stays. At the end of the text the string yields a
        // null sign, which ends the run.
        for (end = at + 1; isInWord(at) && isInWord(end);)
            ++end;
        const std::string word = written.substr(at, end - at);
        text += others.contains(word) ? others[word] : word;
    }
    return Recipe::FromText(text, file);
}

Figure::Figure(const Recipe& recipe, Shapes& shapes) : _name(recipe.file.stem()) {
    float scale = 1.0f;
    float bevel = 0.0f;
    std::map<std::string, Sculptor> parts;  // of the bone in work
    std::string mesh;
    std::vector<int> inWork;  // two, where left and right are the same
    // Every bone in work gets the gathered shapes, with the scale in force now rather than when
    // they were read.
    const auto finishBone = [&] {
        for (auto& [name, part] : parts) {
            Sculptor& whole = _meshes[name];
            for (const int bone : inWork) {
                whole.bone = bone;
                whole.Add(part, {{}, {}, Engine::One * scale});
            }
        }
        parts.clear();
    };

    // A std::function, because "include" calls it again: the lines of the part go on with the same
    // scale, bevel and bone.
    const std::function<void(const Line&)> read = [&](const Line& line) {
        const std::vector<std::string> words = line.Words();
        if (words[0] == "include") {
            Included(line, recipe.file.parent_path()).ForEachLine(read);
        } else if (words[0] == "scale") {
            scale = static_cast<float>(Evaluate(line.AfterFirstWord()));
        } else if (words[0] == "bevel") {
            bevel = static_cast<float>(Evaluate(line.AfterFirstWord()));
        } else if (words[0] == "bone") {
            // Has to come before the bones in work change, or the shapes would go to the wrong
            // ones.
            finishBone();
            inWork.clear();
            // With "@" a new bone is made; without it the named ones get the same shapes, as in
            // "bone ArmL ArmR".
            if (line.text.find('@') != std::string::npos)
                inWork.push_back(AddBone(words, scale));
            else
                for (std::size_t i = 1; i < words.size(); ++i)
                    inWork.push_back(FindBone(words[i]));
            mesh = "Main";
        } else if (words[0] == "mesh") {
            mesh = words.at(1);
        } else if (_bones.empty()) {
            throw RecipeError("a shape needs a bone above it");
        } else if (line.text == "next material") {
            ++parts[mesh].part;
        } else if (words[0] == "blend" && words.size() == 3) {
            parts[mesh].blendShape = {words[1], ReadVector(words[2])};
        } else {
            // Set for each shape, as a bevel line may have come in between and a new bone starts
            // with fresh sculptors.
            parts[mesh].bevel = bevel;
            shapes.AddShape(parts[mesh], line);
        }
    };
    recipe.ForEachLine(read);
    finishBone();
}

int Figure::AddBone(const std::vector<std::string>& words, float scale) {
    // "bone Spine in Hips @0,0.5,0" has its place at word 4, a bone without parent at word 2; "/y"
    // and an angle may follow.
    const bool hasParent = words.size() > 4 && words[2] == "in";
    const std::size_t place = hasParent ? 4 : 2;
    const bool isTurned = words.size() == place + 3 && words[place + 1] == "/y";
    if ((words.size() != place + 1 && !isTurned) || words[place][0] != '@')
        throw RecipeError("a bone is written as in \"bone Spine in Hips @0,0.5,0\"");
    // The parent is sought before the new bone is in the list, so its number is lower; PathOf and
    // Write need that.
    _bones.push_back({words[1],
                      hasParent ? FindBone(words[3]) : -1,
                      ReadVector(std::string_view(words[place]).substr(1)) * scale,
                      {0.0f, isTurned ? static_cast<float>(Evaluate(words.back())) : 0.0f, 0.0f}});
    return static_cast<int>(_bones.size()) - 1;
}
int Figure::FindBone(std::string_view name) const {
    for (int i = 0; i < std::ssize(_bones); ++i)
        if (_bones[i].name == name)
            return i;
    throw RecipeError(_name + " has no bone \"" + std::string(name) + "\"");
}

std::string Figure::PathOf(int bone) const {
    const Bone& described = _bones[bone];
    return described.parent < 0 ? described.name : PathOf(described.parent) + "/" + described.name;
}

void Figure::Write(MeshFolder& folder) const {
    for (const auto& [name, sculptor] : _meshes) {
        Engine::MeshData mesh = sculptor.Mesh();
        std::map<std::uint32_t, std::uint32_t> places;  // only of bones that carry something: a pose costs less
        for (Engine::MeshData::Vertex& vertex : mesh.vertices) {
            // Vertices of the bones 4, 4 and 7 get the places 0, 0 and 1: the size before the name
            // is added is the new index.
            const auto [place, isNew] = places.try_emplace(vertex.bone, mesh.bones.size());
            if (isNew)
                mesh.bones.push_back(_bones[vertex.bone].name);
            vertex.bone = place->second;
        }
        folder.Write(_name + name, std::move(mesh));
    }

    std::vector<std::shared_ptr<Engine::JsonDict>> nodes;
    const auto root = Object({{"template", _name + "Bones"}});
    for (const Bone& bone : _bones) {
        nodes.push_back(
            Object({{"name", bone.name}, {"position", Vector(bone.offset)}, {"rotation", Vector(bone.turn)}}));
        const auto& parent = bone.parent < 0 ? root : nodes[bone.parent];
        parent->GetOrCreateList("children")->Add(nodes.back());
    }
    WriteJsonFile(folder.Path() / (_name + "Bones.json"), root);
}

}  // namespace Workshop

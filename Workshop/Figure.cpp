#include "Workshop/Figure.h"

#include "Engine/Json/Json.h"
#include "Workshop/Json.h"

namespace Workshop {

Figure::Figure(const Recipe& recipe, Shapes& shapes) : _name(recipe.file.stem()) {
    float scale = 1.0f;
    float bevel = 0.0f;
    std::map<std::string, Sculptor> parts;  // of the bone in work
    std::string mesh;
    const auto finishBone = [&] {
        for (auto& [name, part] : parts) {
            Sculptor& whole = _meshes[name];
            whole.bone = static_cast<int>(_bones.size()) - 1;
            whole.Add(part, {{}, {}, Engine::One * scale});
        }
        parts.clear();
    };

    recipe.ForEachLine([&](const Line& line) {
        const std::vector<std::string> words = line.Words();
        if (words[0] == "scale") {
            scale = static_cast<float>(Evaluate(line.AfterFirstWord()));
        } else if (words[0] == "bevel") {
            bevel = static_cast<float>(Evaluate(line.AfterFirstWord()));
        } else if (words[0] == "bone") {
            finishBone();
            const bool hasParent = words.size() > 4 && words[2] == "in";
            const std::size_t place = hasParent ? 4 : 2;
            const bool isTurned = words.size() == place + 3 && words[place + 1] == "/y";
            if ((words.size() != place + 1 && !isTurned) || words[place][0] != '@')
                throw RecipeError("a bone is written as in \"bone Spine in Hips @0,0.5,0\"");
            _bones.push_back({words[1],
                              hasParent ? FindBone(words[3]) : -1,
                              ReadVector(std::string_view(words[place]).substr(1)) * scale,
                              {0.0f, isTurned ? static_cast<float>(Evaluate(words.back())) : 0.0f, 0.0f}});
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
            parts[mesh].bevel = bevel;
            shapes.AddShape(parts[mesh], line);
        }
    });
    finishBone();
}

int Figure::FindBone(std::string_view name) const {
    for (std::size_t i = 0; i < _bones.size(); ++i)
        if (_bones[i].name == name)
            return static_cast<int>(i);
    throw RecipeError(_name + " has no bone \"" + std::string(name) + "\"");
}

std::string Figure::PathOf(int bone) const {
    const Bone& described = _bones[static_cast<std::size_t>(bone)];
    return described.parent < 0 ? described.name : PathOf(described.parent) + "/" + described.name;
}

void Figure::Write(const std::filesystem::path& folder) const {
    for (const auto& [name, sculptor] : _meshes) {
        Engine::MeshData mesh = sculptor.Mesh();
        for (const Bone& bone : _bones)
            mesh.bones.push_back(bone.name);
        WriteFile(folder / (_name + name + ".mesh"), mesh.ToBytes());
    }

    std::vector<std::shared_ptr<Engine::JsonDict>> nodes;
    const auto root = Object({{"template", _name + "Bones"}});
    for (const Bone& bone : _bones) {
        nodes.push_back(Object(
            {{"name", bone.name}, {"position", Vector(bone.offset)}, {"rotation", Vector(bone.turn)}}));
        const auto& parent = bone.parent < 0 ? root : nodes[static_cast<std::size_t>(bone.parent)];
        parent->GetOrCreateList("children")->Add(nodes.back());
    }
    WriteJsonFile(folder / (_name + "Bones.json"), root);
}

}  // namespace Workshop

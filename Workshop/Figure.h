#pragma once

#include "Workshop/MeshFolder.h"
#include "Workshop/Shapes.h"

namespace Workshop {

/// A body of rigid shapes on bones, as a ".figure" file describes it.
///
///     scale 1.22                       everything, offsets too
///     bone Hips @0,3.9,0               a bone of the figure itself
///       b 2.2,1.2,1.5 Denim            shapes as in Shapes, in the space of the bone
///     bone Spine in Hips @0,0.5,0
///       mesh Extra                     the shapes that follow belong to another mesh than "Main"
///       next material                  from here on the mesh shows the renderer's next material
///       blend Blink 0,0,0.5            the shapes that follow move that far when the mesh blinks
///     bone AtHead in Head @0,2,0       a bone without shapes is a place where things are attached
///     bone Eyes in Head @0,1,2 /y 180  it may be turned
///     bone ArmL ArmR                   more shapes for bones that there are already; the same for each
///     include Body Denim Wool          the lines of Body.part, with another colour for one of them
class Figure {
public:
    struct Bone {
        std::string name;
        int parent;  // place in `bones`, -1 for none
        Engine::Vec3 offset;
        Engine::Vec3 turn;  // degrees; for bones that no clip moves
    };

    Figure(const Recipe& recipe, Shapes& shapes);

    const std::string& Name() const { return _name; }
    const std::vector<Bone>& Bones() const { return _bones; }
    int FindBone(std::string_view name) const;  // throws when there is none
    std::string PathOf(int bone) const;         // "Hips/Spine"

    /// Meshes "TorvinMain" and so on, and the template "TorvinBones" with a node for each bone.
    void Write(MeshFolder& folder) const;

private:
    int AddBone(const std::vector<std::string>& words, float scale);

    std::string _name;
    std::vector<Bone> _bones;
    std::map<std::string, Sculptor> _meshes;
};

}  // namespace Workshop

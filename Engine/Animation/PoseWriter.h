#pragma once

#include "Engine/Animation/AnimationClip.h"
#include "Engine/Transform.h"

#include <vector>

namespace Engine {

/// Mixes the poses of clips and writes them to the nodes below an object.
///
/// What no clip of a step moves stands where it stood at first.
class PoseWriter {
public:
    explicit PoseWriter(SceneObject& root) : _root(root) {}

    void Begin();
    /// Clips of one layer lie side by side, their shares sum to 1; a layer covers those before by its weight.
    void BeginLayer(float weight);
    void Add(const AnimationClip& clip, float seconds, float share);
    void EndLayer();
    void Write();  // last: hooks of what is shown or hidden here may destroy anything

private:
    struct Value {
        Vec3 position;
        Quat rotation;
        Vec3 scale;
    };
    struct Node {
        std::string path;
        Ref<Transform> transform;
        Value rest;
        Value posed;
        // Sums over the clips of the layer, and how much of the layer they make up.
        Value sum;
        float positionShare = 0.0f, rotationShare = 0.0f, scaleShare = 0.0f;
        bool movesPosition = false, movesRotation = false, movesScale = false;  // once a clip has
    };
    struct Binding {
        const AnimationClip* clip;
        std::vector<int> nodes;  // one for each track, -1 for a missing one
    };
    struct Flag {
        const AnimationClip::FieldTrack* track;
        float value;
    };

    const Binding& BindingOf(const AnimationClip& clip);
    int NodeAt(const std::string& path);
    Transform* FindNode(const std::string& path) const;

    SceneObject& _root;
    std::vector<Node> _nodes;
    std::vector<Binding> _bindings;
    std::vector<Flag> _fields;
    float _weight = 1.0f;
};

}  // namespace Engine

/*
 * Blends samples of clips into one pose for each node and applies it below a root object. A step
 * runs Begin, then for each layer BeginLayer, Add for its clips and EndLayer, and at last Write.
 * Add gathers weighted sums in the nodes, EndLayer lays them over the pose of the layers before,
 * and Write touches the scene only once all is mixed. Nodes and bindings are kept between steps,
 * so the paths of node tracks are looked up when a clip is first added.
 */
#include "Engine/Animation/PoseWriter.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"

#include <algorithm>

namespace Engine {

// An empty path gives the root itself. In "Hips/Spine" the first name ends at 4, the next starts
// at 5 and runs to 10, the size, as no slash follows. The first child of a name is taken; without
// one the result is null.
Transform* PoseWriter::FindNode(const std::string& path) const {
    Transform* node = &_root.GetTransform();
    for (std::size_t from = 0; node && from < path.size();) {
        const std::size_t to = std::min(path.find('/', from), path.size());
        const std::string_view name = std::string_view(path).substr(from, to - from);
        Transform* next = nullptr;
        for (int i = 0; i < node->ChildCount() && !next; ++i)
            if (node->Child(i).Name() == name)
                next = &node->Child(i);
        node = next;
        from = to + 1;
    }
    return node;
}

int PoseWriter::NodeAt(const std::string& path) {
    for (int i = 0; i < std::ssize(_nodes); ++i)
        if (_nodes[i].path == path)
            return i;
    Transform* transform = FindNode(path);
    if (!transform)
        return -1;
    Node& node = _nodes.emplace_back();
    node.path = path;
    node.transform = transform;
    // Rest is what the node holds when a clip first asks for it. Each step starts from it again,
    // so poses don't pile up.
    node.rest = {transform->LocalPosition(), transform->LocalRotation(), transform->LocalScale()};
    node.posed = node.rest;
    return static_cast<int>(_nodes.size()) - 1;
}

const PoseWriter::Binding& PoseWriter::BindingOf(const AnimationClip& clip) {
    for (const Binding& binding : _bindings)
        if (binding.clip == &clip)
            return binding;
    // Tracks and `nodes` share their indices, so a missing node must take up its place too, as -1.
    Binding& binding = _bindings.emplace_back(Binding{&clip, {}});
    for (const ClipData::Track& track : clip.Data().tracks)
        binding.nodes.push_back(NodeAt(track.path));
    return binding;
}

void PoseWriter::Begin() {
    for (Node& node : _nodes) {
        node.posed = node.rest;
        if (!node.transform)
            node.transform = FindNode(node.path);  // replaced by another part of that name
    }
    _fields.clear();
}

void PoseWriter::BeginLayer(float weight) {
    _weight = weight;
    for (Node& node : _nodes) {
        // The rotation begins at all zeros, not at the identity, so that only samples weigh in the
        // sum.
        node.sum = {{}, {0, 0, 0, 0}, {}};
        node.positionShare = node.rotationShare = node.scaleShare = 0.0f;
    }
}

template <class T, class Mix>
static T Sample(const std::vector<T>& keys, float frame, Mix mix) {
    // Needs at least one key. With 4 keys, frame 2.25 mixes keys 2 and 3 by 0.25; from frame 3 on
    // the last key stands alone.
    const float last = static_cast<float>(keys.size() - 1);
    frame = std::clamp(frame, 0.0f, last);
    const auto index = static_cast<std::size_t>(frame);
    return index + 1 < keys.size() ? mix(keys[index], keys[index + 1], frame - static_cast<float>(index)) : keys[index];
}

static Quat Plus(Quat a, Quat b, float share) {
    if (Dot(a, b) < 0.0f)  // the same rotation, the near way round
        share = -share;
    return {a.x + b.x * share, a.y + b.y * share, a.z + b.z * share, a.w + b.w * share};
}

void PoseWriter::Add(const AnimationClip& clip, float seconds, float share) {
    // This may grow `_nodes`, so it comes before a reference into them is taken.
    const Binding& binding = BindingOf(clip);
    const ClipData& data = clip.Data();
    const float frame = seconds * data.frameRate;
    const auto mix = [](Vec3 a, Vec3 b, float t) { return LerpUnclamped(a, b, t); };
    for (std::size_t i = 0; i < data.tracks.size(); ++i) {
        if (binding.nodes[i] < 0)
            continue;
        Node& node = _nodes[binding.nodes[i]];
        const ClipData::Track& track = data.tracks[i];
        if (!track.positions.empty()) {
            node.sum.position += Sample(track.positions, frame, mix) * share;
            node.positionShare += share;
        }
        if (!track.rotations.empty()) {
            node.sum.rotation =
                Plus(node.sum.rotation,
                     Sample(track.rotations, frame, [](Quat a, Quat b, float t) { return Slerp(a, b, t); }), share);
            node.rotationShare += share;
        }
        if (!track.scales.empty()) {
            node.sum.scale += Sample(track.scales, frame, mix) * share;
            node.scaleShare += share;
        }
    }
    // Fields aren't mixed: a clip sets them only with more than half of its layer, in a layer of
    // more than half weight. Two clips at 0.5 each set none.
    for (const AnimationClip::FieldTrack& track : clip.FieldTracks())
        if (_weight > 0.5f && share > 0.5f)
            _fields.push_back({&track, track.curve.Evaluate(seconds)});
}

void PoseWriter::EndLayer() {
    for (Node& node : _nodes) {
        // Where only one of two blended clips moves a node, the other one holds it at rest; and a layer that
        // covers others leaves alone what none of its clips moves.
        if (node.positionShare > 0.0f) {
            node.movesPosition = true;
            // With rest at 2 and a clip at 6 with share 0.25, the sum of 1.5 gains 2 * 0.75 and
            // becomes 3; a layer weight of 0.5 over a pose at 1 then gives 2.
            node.sum.position += node.rest.position * (1.0f - node.positionShare);
            node.posed.position = Lerp(node.posed.position, node.sum.position, _weight);
        }
        if (node.rotationShare > 0.0f) {
            node.movesRotation = true;
            // The weighted sum is in general no longer of unit length, which a rotation must be.
            node.sum.rotation = Normalized(Plus(node.sum.rotation, node.rest.rotation, 1.0f - node.rotationShare));
            node.posed.rotation =
                _weight >= 1.0f ? node.sum.rotation : Slerp(node.posed.rotation, node.sum.rotation, _weight);
        }
        if (node.scaleShare > 0.0f) {
            node.movesScale = true;
            node.sum.scale += node.rest.scale * (1.0f - node.scaleShare);
            node.posed.scale = Lerp(node.posed.scale, node.sum.scale, _weight);
        }
    }
}

void PoseWriter::Write() {
    for (const Node& node : _nodes) {
        if (!node.transform)
            continue;
        // What no clip has moved stays where others put it: a layout, for example.
        if (node.movesPosition)
            node.transform->SetLocalPosition(node.posed.position);
        if (node.movesRotation)
            node.transform->SetLocalRotation(node.posed.rotation);
        if (node.movesScale)
            node.transform->SetLocalScale(node.posed.scale);
    }
    // Fields of components are set in the order they were added, so a later layer overrides an
    // earlier one.
    for (const Flag& field : _fields) {
        Transform* node = FindNode(field.track->path);
        if (!node || field.track->component.empty())
            continue;
        for (const auto& component : node->Object().Components()) {
            const TypeInfo& type = component->Type();
            const FieldInfo* info = type.name == field.track->component || type.ShortName() == field.track->component
                                        ? type.FindField(field.track->field)
                                        : nullptr;
            // The offset is added to the start of the whole object, which the dynamic_cast to
            // void* finds even where the component base lies further in.
            if (info && info->type->set)
                info->type->set(static_cast<std::byte*>(dynamic_cast<void*>(component.get())) + info->offset,
                                Engine::Value(field.value));
        }
    }
    // `_root` is a plain reference and can't tell whether its object still lives; this one is
    // asked before each switch.
    const Ref<SceneObject> root(_root);
    std::vector<Flag> switches;  // copied, for whoever is switched may end this player
    std::ranges::copy_if(_fields, std::back_inserter(switches), [this](const Flag& flag) {
        Transform* const node = flag.track->component.empty() ? FindNode(flag.track->path) : nullptr;
        return node && node->Object().IsActive() != (flag.value > 0.5f);  // hardly ever: most frames take no memory
    });
    for (const Flag& flag : switches)
        if (root)
            if (Transform* node = FindNode(flag.track->path))
                node->Object().SetActive(flag.value > 0.5f);
}

}  // namespace Engine

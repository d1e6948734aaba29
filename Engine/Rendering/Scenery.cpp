#include "Engine/Rendering/Scenery.h"

#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Renderer.h"
#include "Engine/Rendering/Shader.h"

#include <bit>

namespace Engine {

namespace {
/// The inside of a camera's view, as planes that look inwards.
class Frustum {
public:
    explicit Frustum(const Mat4& worldToClip) {
        for (std::size_t plane = 0; plane < Planes; ++plane) {
            const std::size_t index = plane / 2 % 3;
            const float sign = plane % 2 == 0 ? 1.0f : -1.0f;
            const auto part = [&](std::size_t column) {
                return worldToClip.m[column][3] + sign * worldToClip.m[column][index];
            };
            for (std::size_t axis = 0; axis < 3; ++axis) {
                _normals[axis][plane] = part(axis);
                _absolute[axis][plane] = std::abs(part(axis));
            }
            _distances[plane] = part(3);
        }
    }
    bool IsOutside(const Bounds& box) const {
        const Vec3 center = box.Center(), extents = box.Extents();
        const Values middle = _normals[0] * center.x + _normals[1] * center.y + _normals[2] * center.z + _distances;
        const Values reach = _absolute[0] * extents.x + _absolute[1] * extents.y + _absolute[2] * extents.z;
        return __builtin_reduce_min(middle + reach) < 0.0f;
    }
    /// Of many boxes at once, each by the corner that lies farthest inside a plane: a bit for each that isn't outside.
    template <class Many>
    std::uint16_t FindInside(const std::array<Many, 3>& min, const std::array<Many, 3>& max) const {
        Many inside = 0.0f;
        for (std::size_t plane = 0; plane < 6; ++plane) {
            const float x = _normals[0][plane], y = _normals[1][plane], z = _normals[2][plane];
            const Many depth = x * (x > 0.0f ? max : min)[0] + y * (y > 0.0f ? max : min)[1] +
                               z * (z > 0.0f ? max : min)[2] + _distances[plane];
            inside = __builtin_elementwise_min(inside, depth);
        }
        using Flags = bool __attribute__((ext_vector_type(16)));
        return std::bit_cast<std::uint16_t>(__builtin_convertvector(inside >= 0.0f, Flags));
    }

private:
    static constexpr std::size_t Planes = 8;  // six, and two of them again: the processor works on all at once
    using Values = float __attribute__((ext_vector_type(Planes)));
    std::array<Values, 3> _normals, _absolute;
    Values _distances;
};

constexpr Bounds Nothing{One * 1e15f, One * -1e15f};  // its square is a number, too

/// How far shaders move corners: what lies outside the view may be seen, and the reverse. The same formula stands in
/// the vertex code that OpenGlGraphics puts before each shader.
///
/// Moves the edges of a box, or of many, along one axis, by `bend` times the square of its distance.
template <class Value>
void Bend(const Value& bend, float camera, const Value& minZ, const Value& maxZ, Value& min, Value& max) {
    const float from = camera + Shader::StraightWay;
    const Value near = __builtin_elementwise_max(minZ - from, Value(0.0f));
    const Value far = __builtin_elementwise_max(maxZ - from, Value(0.0f));
    const Value first = bend * near * near, last = bend * far * far;
    min += __builtin_elementwise_min(first, last);
    max += __builtin_elementwise_max(first, last);
}
}  // namespace

void Scenery::Boxes::SetBox(std::size_t i, const Bounds& box) {
    for (int axis = 0; axis < 3; ++axis) {
        min[axis][i] = box.min[axis];
        max[axis][i] = box.max[axis];
    }
}
Scenery::Group::Group() {
    for (std::size_t i = 0; i < GroupSize; ++i)
        boxes.SetBox(i, Nothing);
}

Scenery::Group& Scenery::GroupOf(const Renderer& renderer) {
    return _layers[renderer._layer].groups[renderer._place / GroupSize];
}

void Scenery::Add(Renderer& renderer) {
    renderer._layer = renderer.Layer();
    Layer& layer = _layers[renderer._layer];
    if (layer.free.empty()) {
        for (std::size_t i = GroupSize; i-- > 0;)
            layer.free.push_back(layer.groups.size() * GroupSize + i);
        layer.groups.emplace_back();
    }
    renderer._place = layer.free.back();
    layer.free.pop_back();
    GroupOf(renderer).things[renderer._place % GroupSize] = {.renderer = &renderer};
    HasChanged(renderer);
}
void Scenery::Remove(Renderer& renderer) {
    SetBox(renderer, nullptr, Nothing);
    GroupOf(renderer).things[renderer._place % GroupSize] = {};
    _layers[renderer._layer].free.push_back(renderer._place);
    renderer._layer = -1;
}
void Scenery::SetBox(const Renderer& renderer, const Shader* shader, const Bounds& box) {
    Group& group = GroupOf(renderer);
    const std::size_t place = renderer._place % GroupSize;
    const bool isEmpty = box.min == box.max;
    group.boxes.SetBox(place, isEmpty ? Nothing : box);
    group.bends[place] = !isEmpty && shader && shader->Bends() ? 1.0f : 0.0f;
    group.slides[place] = !isEmpty && shader && shader->Slides();
    group.isKnown = false;
}
void Scenery::HasChanged(Renderer& renderer) {
    if (!std::exchange(renderer._hasChanged, true))
        _changed.emplace_back(renderer);
}

void Scenery::Refresh() {
    ++_frame;
    if (std::exchange(_hasNewShapes, false))
        for (const Layer& layer : _layers)
            for (const Group& group : layer.groups)
                for (const Thing& thing : group.things)
                    if (thing.renderer)
                        HasChanged(*thing.renderer);
    std::erase_if(_changed, [this](const Ref<Renderer>& changed) {
        Renderer* const renderer = changed.Get();
        if (!renderer)
            return true;
        if (renderer->_layer >= 0 && renderer->_layer != renderer->Layer()) {
            Remove(*renderer);
            Add(*renderer);
        }
        renderer->_hasChanged = false;
        if (renderer->_layer < 0)
            return true;
        const Material* const material = renderer->SharedMaterial().Get();
        SetBox(*renderer, material ? material->GetShader().Get() : nullptr, renderer->GetBounds());
        renderer->_hasChanged = renderer->ChangesByItself();
        return !renderer->_hasChanged;
    });
}

bool Scenery::WasSeen(const Renderer& renderer) {
    return renderer._layer >= 0 && GroupOf(renderer).things[renderer._place % GroupSize].seenIn == _frame;
}

void Scenery::PutTogether(Group& group) {
    for (std::size_t axis = 0; axis < 3; ++axis) {
        group.box.min[static_cast<int>(axis)] = __builtin_reduce_min(group.boxes.min[axis]);
        group.box.max[static_cast<int>(axis)] = __builtin_reduce_max(group.boxes.max[axis]);
    }
    group.isKnown = true;
}

void Scenery::Find(int layers, const View& view) {
    const Frustum frustum(view.worldToClip);
    _found.clear();

    const auto mayBeSeen = [&](const Group& group) {
        if (group.slides.any())
            return true;
        const Bounds& box = group.box;
        Bounds bent = box;
        Bend(view.bend.x, view.camera.z, box.min.z, box.max.z, bent.min.x, bent.max.x);
        Bend(view.bend.y, view.camera.z, box.min.z, box.max.z, bent.min.y, bent.max.y);
        return !frustum.IsOutside(box.With(bent));  // some of them may stay where they are
    };
    const auto findInside = [&](const Group& group) {
        auto [min, max] = group.boxes;
        for (std::size_t i = 0; i < GroupSize && group.slides.any(); ++i)
            if (group.slides[i]) {
                const Material& material = *group.things[i].renderer->SharedMaterial();
                const float way = material.Float(material.GetShader()->MaterialValues()[0]);
                min[2][i] += way;
                max[2][i] += way;
            }
        Bend<Values>(group.bends * view.bend.x, view.camera.z, min[2], max[2], min[0], max[0]);
        Bend<Values>(group.bends * view.bend.y, view.camera.z, min[2], max[2], min[1], max[1]);
        return frustum.FindInside(min, max);
    };

    for (std::size_t index = 0; index < _layers.size(); ++index) {
        if ((layers >> index & 1) == 0)
            continue;
        for (Group& group : _layers[index].groups) {
            if (!group.isKnown)
                PutTogether(group);
            if (!mayBeSeen(group))
                continue;
            for (unsigned left = findInside(group); left != 0; left &= left - 1) {
                Thing& thing = group.things[std::countr_zero(left)];
                thing.seenIn = _frame;
                _found.push_back(thing.renderer);
            }
        }
    }
}

}  // namespace Engine

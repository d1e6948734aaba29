#include "Engine/Rendering/Scenery.h"

#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Renderer.h"
#include "Engine/Rendering/Shader.h"
#include "Engine/Rendering/ShaderValues.h"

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
    enum Place { Outside, Partly, Inside };
    Place Find(const Bounds& box) const {
        const Vec3 center = box.Center(), extents = box.Extents();
        int misses = 0, cuts = 0;
        for (std::size_t i = 0; i < Planes; ++i) {
            const float middle = _normals[0][i] * center.x + _normals[1][i] * center.y + _normals[2][i] * center.z;
            const float reach = _absolute[0][i] * extents.x + _absolute[1][i] * extents.y + _absolute[2][i] * extents.z;
            misses |= middle + _distances[i] + reach < 0.0f;
            cuts |= middle + _distances[i] - reach < 0.0f;
        }
        return misses ? Outside : cuts ? Partly : Inside;
    }
    /// Many boxes at once, each by the corner that lies farthest inside a plane.
    template <std::size_t Count>
    std::array<int, Count> FindOutside(const std::array<std::array<float, Count>, 3>& min,
                                       const std::array<std::array<float, Count>, 3>& max) const {
        std::array<int, Count> outside{};
        for (std::size_t plane = 0; plane < 6; ++plane) {
            const float x = _normals[0][plane], y = _normals[1][plane], z = _normals[2][plane];
            const auto& xs = (x > 0.0f ? max : min)[0];
            const auto& ys = (y > 0.0f ? max : min)[1];
            const auto& zs = (z > 0.0f ? max : min)[2];
            for (std::size_t i = 0; i < Count; ++i)
                outside[i] |= x * xs[i] + y * ys[i] + z * zs[i] + _distances[plane] < 0.0f;
        }
        return outside;
    }

private:
    static constexpr std::size_t Planes = 8;  // six, and two of them again: so they are tested four at once
    using Values = std::array<float, Planes>;
    std::array<Values, 3> _normals, _absolute;
    Values _distances;
};

constexpr Bounds Nothing{One * 1e15f, One * -1e15f};  // its square is a number, too

/// How far shaders move corners: what lies outside the view may be seen, and the reverse. The same formula stands in
/// the vertex code that OpenGlGraphics puts before each shader.
///
/// Moves the edges of a box along one axis, by `bend` times the square of its distance.
void Bend(float bend, float camera, float minZ, float maxZ, float& min, float& max) {
    const float from = camera + Shader::StraightWay;
    const float near = std::max(0.0f, minZ - from), far = std::max(0.0f, maxZ - from);
    const float first = bend * near * near, last = bend * far * far;
    min += std::min(first, last);
    max += std::max(first, last);
}
}  // namespace

Bounds Scenery::Boxes::Box(std::size_t i) const {
    return {{min[0][i], min[1][i], min[2][i]}, {max[0][i], max[1][i], max[2][i]}};
}
void Scenery::Boxes::SetBox(std::size_t i, const Bounds& box) {
    for (int axis = 0; axis < 3; ++axis) {
        min[static_cast<std::size_t>(axis)][i] = box.min[axis];
        max[static_cast<std::size_t>(axis)][i] = box.max[axis];
    }
}
Scenery::Group::Group() {
    for (std::size_t i = 0; i < GroupSize; ++i)
        boxes.SetBox(i, Nothing);
}

Scenery::Group& Scenery::GroupOf(const Renderer& renderer) {
    return _layers[static_cast<std::size_t>(renderer._layer)].groups[renderer._place / GroupSize];
}

void Scenery::Add(Renderer& renderer) {
    renderer._layer = renderer.Layer();
    Layer& layer = _layers[static_cast<std::size_t>(renderer._layer)];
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
    _layers[static_cast<std::size_t>(renderer._layer)].free.push_back(renderer._place);
    renderer._layer = -1;
}
void Scenery::SetBox(const Renderer& renderer, const Shader* shader, const Bounds& box) {
    Group& group = GroupOf(renderer);
    const std::size_t place = renderer._place % GroupSize;
    const bool isEmpty = box.min == box.max;
    group.things[place].shader = isEmpty ? nullptr : shader;
    group.boxes.SetBox(place, isEmpty ? Nothing : box);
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
        group.box.min[static_cast<int>(axis)] = std::ranges::min(group.boxes.min[axis]);
        group.box.max[static_cast<int>(axis)] = std::ranges::max(group.boxes.max[axis]);
    }
    group.shader = nullptr;
    group.isKnown = group.isOne = true;
    const Shader* last = nullptr;
    for (std::size_t i = 0; i < GroupSize; ++i) {
        const Shader* const shader = group.things[i].shader;
        if (!shader || std::exchange(last, shader) == shader)
            continue;
        group.isOne = group.isOne && !shader->Slides();
        if (!shader->Bends())
            continue;
        if (!group.shader)
            group.shader = shader;
        group.isOne =
            group.isOne && shader->BendX() == group.shader->BendX() && shader->BendY() == group.shader->BendY();
    }
}

void Scenery::Find(int layers, const View& view) {
    const Frustum frustum(view.worldToClip);
    _found.clear();

    const auto placeOf = [&](const Group& group) {
        if (!view.bends || (group.isOne && !group.shader))
            return frustum.Find(group.box);
        if (!group.isOne)
            return Frustum::Partly;
        Bounds box = group.box, bent = box;
        Bend(GlobalFloat(group.shader->BendX()), view.camera.z, box.min.z, box.max.z, bent.min.x, bent.max.x);
        Bend(GlobalFloat(group.shader->BendY()), view.camera.z, box.min.z, box.max.z, bent.min.y, bent.max.y);
        return frustum.Find(box.With(bent));  // some of them may stay where they are
    };
    const auto findOutside = [&](const Group& group) {
        if (!view.bends)
            return frustum.FindOutside(group.boxes.min, group.boxes.max);
        Values right{}, up{}, forward{};
        const Shader* last = nullptr;
        Vec2 bend;
        for (std::size_t i = 0; i < GroupSize; ++i) {
            const Thing& thing = group.things[i];
            if (!thing.shader)
                continue;
            if (std::exchange(last, thing.shader) != thing.shader)
                bend = {GlobalFloat(thing.shader->BendX()), GlobalFloat(thing.shader->BendY())};
            right[i] = bend.x;
            up[i] = bend.y;
            if (thing.shader->Slides())
                forward[i] = thing.renderer->SharedMaterial()->Float(thing.shader->MaterialValues()[0]);
        }
        Boxes moved = group.boxes;
        auto& [x, y, z] = moved.min;
        auto& [toX, toY, toZ] = moved.max;
        for (std::size_t i = 0; i < GroupSize; ++i) {
            z[i] += forward[i];
            toZ[i] += forward[i];
            Bend(right[i], view.camera.z, z[i], toZ[i], x[i], toX[i]);
            Bend(up[i], view.camera.z, z[i], toZ[i], y[i], toY[i]);
        }
        return frustum.FindOutside(moved.min, moved.max);
    };

    for (std::size_t index = 0; index < _layers.size(); ++index) {
        if ((layers >> index & 1) == 0)
            continue;
        for (Group& group : _layers[index].groups) {
            if (!group.isKnown)
                PutTogether(group);
            const Frustum::Place place = placeOf(group);
            if (place == Frustum::Outside)
                continue;
            const auto isOutside = findOutside(group);
            for (std::size_t i = 0; i < GroupSize; ++i)
                if (!isOutside[i]) {
                    group.things[i].seenIn = _frame;
                    _found.push_back(group.things[i].renderer);
                }
        }
    }
}

}  // namespace Engine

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
            const float reach =
                _absolute[0][i] * extents.x + _absolute[1][i] * extents.y + _absolute[2][i] * extents.z;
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

constexpr Bounds Nothing{One * 1e30f, One * -1e30f};

/// How far shaders move corners: what lies outside the view may be seen, and the reverse. The same formula stands in
/// the vertex code that OpenGlGraphics puts before each shader.
class Bend {
public:
    explicit Bend(float camera) : _camera(camera) {}

    struct Ways {
        Vec3 least, most;
    };
    Ways Of(const Shader& shader, const Bounds& box) {
        if (std::exchange(_shader, &shader) != &shader)
            _values = {GlobalFloat(shader.BendX()), GlobalFloat(shader.BendY()), 0.0f};
        const float near = std::max(0.0f, box.min.z - _camera), far = std::max(0.0f, box.max.z - _camera);
        const Vec3 first = _values * (near * near), last = _values * (far * far);
        return {{std::min(first.x, last.x), std::min(first.y, last.y), 0.0f},
                {std::max(first.x, last.x), std::max(first.y, last.y), 0.0f}};
    }

private:
    const float _camera;              // along the track
    const Shader* _shader = nullptr;  // whose values are known
    Vec3 _values;
};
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
        group.isOne = group.isOne && shader->BendX() == group.shader->BendX() && shader->BendY() == group.shader->BendY();
    }
}

void Scenery::Find(int layers, const View& view) {
    const Frustum frustum(view.worldToClip);
    Bend bend(view.camera.z);
    _found.clear();

    const auto placeOf = [&](const Group& group) {
        if (!view.bends || !group.shader)
            return view.bends && !group.isOne ? Frustum::Partly : frustum.Find(group.box);
        if (!group.isOne)
            return Frustum::Partly;
        // Some of them may stay where they are.
        const auto [least, most] = bend.Of(*group.shader, group.box);
        return frustum.Find({{group.box.min.x + std::min(least.x, 0.0f), group.box.min.y + std::min(least.y, 0.0f),
                              group.box.min.z},
                             {group.box.max.x + std::max(most.x, 0.0f), group.box.max.y + std::max(most.y, 0.0f),
                              group.box.max.z}});
    };
    const auto findOutside = [&](const Group& group) {
        if (!view.bends)
            return frustum.FindOutside(group.boxes.min, group.boxes.max);
        Boxes moved = group.boxes;
        for (std::size_t i = 0; i < GroupSize; ++i) {
            const auto& [renderer, shader, seenIn] = group.things[i];
            if (!shader || !(shader->Slides() || shader->Bends()))
                continue;
            Bounds box = group.boxes.Box(i);
            if (shader->Slides()) {
                const Vec3 way = Forward * renderer->SharedMaterial()->Float(shader->MaterialValues()[0]);
                box = {box.min + way, box.max + way};
            }
            if (shader->Bends()) {
                const auto [least, most] = bend.Of(*shader, box);
                box = {box.min + least, box.max + most};
            }
            moved.SetBox(i, box);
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

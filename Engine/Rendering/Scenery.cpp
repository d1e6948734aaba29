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

private:
    static constexpr std::size_t Planes = 8;  // six, and two of them again: so they are tested four at once
    using Values = std::array<float, Planes>;
    std::array<Values, 3> _normals, _absolute;
    Values _distances;
};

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

Scenery::Thing& Scenery::ThingOf(const Renderer& renderer) {
    return _layers[static_cast<std::size_t>(renderer._layer)].things[renderer._place];
}

void Scenery::Add(Renderer& renderer) {
    renderer._layer = renderer.Layer();
    Layer& layer = _layers[static_cast<std::size_t>(renderer._layer)];
    if (layer.free.empty())
        for (std::size_t i = GroupSize; i-- > 0;)
            layer.free.push_back(layer.groups.size() * GroupSize + i);
    renderer._place = layer.free.back();
    layer.free.pop_back();
    if (renderer._place >= layer.things.size()) {
        layer.things.resize(layer.things.size() + GroupSize);
        layer.groups.emplace_back();
    }
    layer.things[renderer._place] = {.renderer = &renderer};
    HasChanged(renderer);
}
void Scenery::Remove(Renderer& renderer) {
    Layer& layer = _layers[static_cast<std::size_t>(renderer._layer)];
    layer.things[renderer._place] = {};
    layer.groups[renderer._place / GroupSize].isKnown = false;
    layer.free.push_back(renderer._place);
    renderer._layer = -1;
}
void Scenery::HasChanged(Renderer& renderer) {
    if (!std::exchange(renderer._hasChanged, true))
        _changed.emplace_back(renderer);
}

void Scenery::Refresh() {
    ++_frame;
    if (std::exchange(_hasNewShapes, false))
        for (const Layer& layer : _layers)
            for (const Thing& thing : layer.things)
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
        Thing& thing = ThingOf(*renderer);
        const Material* const material = renderer->SharedMaterial().Get();
        thing.shader = material ? material->GetShader().Get() : nullptr;
        thing.box = renderer->GetBounds();
        _layers[static_cast<std::size_t>(renderer->_layer)].groups[renderer->_place / GroupSize].isKnown = false;
        renderer->_hasChanged = renderer->ChangesByItself();
        return !renderer->_hasChanged;
    });
}

bool Scenery::WasSeen(const Renderer& renderer) const {
    return renderer._layer >= 0 &&
           _layers[static_cast<std::size_t>(renderer._layer)].things[renderer._place].seenIn == _frame;
}

void Scenery::PutTogether(Layer& layer, std::size_t index) {
    Group& group = layer.groups[index];
    group = {.isKnown = true, .isOne = true};
    bool isFirst = true;
    for (std::size_t i = index * GroupSize; i < (index + 1) * GroupSize; ++i) {
        const Thing& thing = layer.things[i];
        if (thing.box.min == thing.box.max)
            continue;
        group.box = std::exchange(isFirst, false) ? thing.box : group.box.With(thing.box);
        if (!thing.shader)
            continue;
        group.isOne = group.isOne && !thing.shader->Slides();
        if (!thing.shader->Bends())
            continue;
        if (!group.shader)
            group.shader = thing.shader;
        group.isOne = group.isOne && thing.shader->BendX() == group.shader->BendX() &&
                      thing.shader->BendY() == group.shader->BendY();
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
    const auto sees = [&](const Thing& thing) {
        Bounds box = thing.box;
        if (view.bends && thing.shader) {
            if (thing.shader->Slides()) {
                const float way = thing.renderer->SharedMaterial()->Float(thing.shader->MaterialValues()[0]);
                box = {box.min + Forward * way, box.max + Forward * way};
            }
            if (thing.shader->Bends()) {
                const auto [least, most] = bend.Of(*thing.shader, box);
                box = {box.min + least, box.max + most};
            }
        }
        return frustum.Find(box) != Frustum::Outside;
    };

    for (std::size_t index = 0; index < _layers.size(); ++index) {
        if ((layers >> index & 1) == 0)
            continue;
        Layer& layer = _layers[index];
        for (std::size_t group = 0; group < layer.groups.size(); ++group) {
            if (!layer.groups[group].isKnown)
                PutTogether(layer, group);
            const Frustum::Place place = placeOf(layer.groups[group]);
            if (place == Frustum::Outside)
                continue;
            for (std::size_t i = group * GroupSize; i < (group + 1) * GroupSize; ++i) {
                Thing& thing = layer.things[i];
                if (thing.box.min == thing.box.max || (place == Frustum::Partly && !sees(thing)))
                    continue;
                thing.seenIn = _frame;
                _found.push_back(thing.renderer);
            }
        }
    }
}

}  // namespace Engine

#include "Engine/Rendering/Scenery.h"

#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Renderer.h"
#include "Engine/Rendering/Shader.h"

namespace Engine {

Frustum::Frustum(const Mat4& worldToClip) {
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
bool Frustum::Sees(const Bounds& box) const {
    const Vec3 center = box.Center(), extents = box.Extents();
    int misses = 0;
    for (std::size_t i = 0; i < Planes; ++i) {
        const float middle = _normals[0][i] * center.x + _normals[1][i] * center.y + _normals[2][i] * center.z;
        const float reach = _absolute[0][i] * extents.x + _absolute[1][i] * extents.y + _absolute[2][i] * extents.z;
        misses |= middle + _distances[i] + reach < 0.0f;
    }
    return misses == 0;
}

void Scenery::Add(Renderer& renderer) {
    renderer._layer = renderer.Layer();
    std::vector<Thing>& layer = _layers[static_cast<std::size_t>(renderer._layer)];
    renderer._place = layer.size();
    layer.push_back({&renderer, nullptr, {}, 0});
    HasChanged(renderer);
}
void Scenery::Remove(Renderer& renderer) {
    std::vector<Thing>& layer = _layers[static_cast<std::size_t>(renderer._layer)];
    layer[renderer._place] = layer.back();
    layer[renderer._place].renderer->_place = renderer._place;
    layer.pop_back();
    renderer._layer = -1;
}
void Scenery::HasChanged(Renderer& renderer) {
    if (!std::exchange(renderer._hasChanged, true))
        _changed.emplace_back(renderer);
}

void Scenery::Refresh() {
    ++_frame;
    if (std::exchange(_hasNewShapes, false))
        for (const std::vector<Thing>& layer : _layers)
            for (const Thing& thing : layer)
                HasChanged(*thing.renderer);
    std::erase_if(_changed, [this](const Ref<Renderer>& changed) {
        Renderer* const renderer = changed.Get();
        if (!renderer)
            return true;
        renderer->_hasChanged = false;
        if (renderer->_layer < 0)
            return true;
        if (renderer->_layer != renderer->Layer()) {
            Remove(*renderer);
            renderer->_hasChanged = true;
            Add(*renderer);
        }
        Thing& thing = _layers[static_cast<std::size_t>(renderer->_layer)][renderer->_place];
        const Material* const material = renderer->SharedMaterial().Get();
        thing.shader = material ? material->GetShader().Get() : nullptr;
        thing.box = renderer->GetBounds();
        return !(renderer->_hasChanged = renderer->ChangesByItself());
    });
}

bool Scenery::WasSeen(const Renderer& renderer) const {
    return renderer._layer >= 0 &&
           _layers[static_cast<std::size_t>(renderer._layer)][renderer._place].seenIn == _frame;
}

}  // namespace Engine

/*
 * Keeps the boxes of the renderers that are on and finds those in a camera's view, sixteen at a
 * time. Each layer holds them in dense groups, with _layer and _place as a renderer's address. Add
 * and HasChanged queue a renderer; Refresh measures the queued ones, so it has to run before Find
 * for the boxes to be current. Find slides and bends copies of the boxes as the shaders do, tests
 * them against the frustum and stamps each hit with the frame number that Renderer::IsVisible
 * compares.
 */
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
    // Each plane is the matrix's w row plus or minus its x, y or z row: plane 3, say, is w minus
    // y. They aren't normalised, as only the sign of a depth is used.
    explicit Frustum(const Mat4& worldToClip) {
        for (std::size_t plane = 0; plane < Planes; ++plane)
            for (std::size_t column = 0; column < 4; ++column)
                _planes[plane][column] =
                    worldToClip.m[column][3] + (plane % 2 == 0 ? 1.0f : -1.0f) * worldToClip.m[column][plane / 2];
    }
    /// Of many boxes at once, each by the corner that lies farthest inside a plane: a bit for each that isn't outside.
    /// `sides` are their least and their greatest x, y and z.
    template <class Many>
    std::uint16_t FindInside(const std::array<std::array<Many, 3>, 2>& sides) const {
        Many inside = 0.0f;
        for (const auto& [x, y, z, distance] : _planes) {
            // The comparisons pick the corner: for a normal of -1 along x and a box from 2 to 5,
            // the 2. If even that one is behind the plane, the whole box is. A box outside the
            // view but behind no single plane still passes.
            const Many depth = x * sides[x > 0.0f][0] + y * sides[y > 0.0f][1] + z * sides[z > 0.0f][2] + distance;
            inside = depth < inside ? depth : inside;  // one step, where the function for it minds NaN
        }
        using Flags = bool __attribute__((ext_vector_type(16)));
        return std::bit_cast<std::uint16_t>(__builtin_convertvector(inside >= 0.0f, Flags));
    }

private:
    static constexpr std::size_t Planes = 6;
    std::array<std::array<float, 4>, Planes> _planes;  // normal and distance
};

// With x and y reversed, the corner that is picked lies far on the wrong side. z is low so that
// Bend, which acts only beyond a certain z, leaves the box alone.
constexpr Bounds Nothing{{1e15f, 1e15f, -1e15f}, One * -1e15f};  // inside out, and where nothing bends

/// How far shaders move corners: what lies outside the view may be seen, and the reverse. The same formula stands in
/// the vertex code that OpenGlGraphics puts before each shader.
///
/// Moves the edges of a box, or of many, along one axis, by `bend` times the square of its distance.
template <class Value>
void Bend(const Value& bend, float camera, const Value& minZ, const Value& maxZ, Value& min, Value& max) {
    const float from = camera + Shader::StraightWay;
    const Value none = 0.0f;
    const Value near = minZ > from ? minZ - from : none;
    const Value far = maxZ > from ? maxZ - from : none;
    // The shift grows with the distance, so its extremes lie at the ends of the box: a bend of
    // -0.01 and ends 10 and 20 past the straight part give -1 and -4, so min falls by 4 and max by
    // 1.
    const Value first = bend * near * near, last = bend * far * far;
    min += first < last ? first : last;
    max += first < last ? last : first;
}
}  // namespace

Scenery::Group& Scenery::GroupOf(const Renderer& renderer) {
    return _layers[renderer._layer].groups[renderer._place / GroupSize];
}

void Scenery::Add(Renderer& renderer) {
    renderer._layer = renderer.Layer();
    Layer& layer = _layers[renderer._layer];
    renderer._place = layer.count++;
    if (renderer._place == layer.groups.size() * GroupSize)
        layer.groups.emplace_back();
    GroupOf(renderer).renderers[renderer._place % GroupSize] = &renderer;
    // Not to be found until Refresh has measured it.
    SetBox(renderer, {});
    Dress(renderer);
    HasChanged(renderer);
}
/// The last one takes its place.
void Scenery::Remove(Renderer& renderer) {
    Layer& layer = _layers[renderer._layer];
    Group& lastGroup = layer.groups[--layer.count / GroupSize];
    const std::size_t last = layer.count % GroupSize;
    Group& group = GroupOf(renderer);
    const std::size_t place = renderer._place % GroupSize;
    for (std::size_t axis = 0; axis < 3; ++axis) {
        group.min[axis][place] = lastGroup.min[axis][last];
        group.max[axis][place] = lastGroup.max[axis][last];
    }
    group.bends[place] = lastGroup.bends[last];
    group.slides[place] = lastGroup.slides[last];
    group.renderers[place] = lastGroup.renderers[last];
    group.renderers[place]->_place = renderer._place;
    // Find looks at this flag in all slots of a group, also behind the last renderer, and would
    // follow the old pointer there.
    lastGroup.slides[last] = false;
    renderer._layer = -1;
}
void Scenery::SetBox(const Renderer& renderer, const Bounds& box) {
    Group& group = GroupOf(renderer);
    const Bounds& shown = box.min == box.max ? Nothing : box;
    for (int axis = 0; axis < 3; ++axis) {
        group.min[axis][renderer._place % GroupSize] = shown.min[axis];
        group.max[axis][renderer._place % GroupSize] = shown.max[axis];
    }
}
// Only the first material decides, whatever the other parts wear.
void Scenery::Dress(const Renderer& renderer) {
    const Ref<Material> material = renderer.SharedMaterial();
    const Shader* const shader = material ? material->GetShader().Get() : nullptr;
    Group& group = GroupOf(renderer);
    group.bends[renderer._place % GroupSize] = shader && shader->Bends() ? 1.0f : 0.0f;
    group.slides[renderer._place % GroupSize] = shader && shader->Slides();
}
void Scenery::HasChanged(Renderer& renderer) {
    if (!std::exchange(renderer._hasChanged, true))
        _changed.emplace_back(renderer);
}

void Scenery::Refresh() {
    ++_frame;
    if (std::exchange(_hasNewShapes, false))
        for (const Layer& layer : _layers)
            for (std::size_t i = 0; i < layer.count; ++i)
                HasChanged(*layer.groups[i / GroupSize].renderers[i % GroupSize]);
    std::erase_if(_changed, [this](const Ref<Renderer>& changed) {
        Renderer* const renderer = changed.Get();
        if (!renderer)
            return true;
        if (renderer->_layer >= 0 && renderer->_layer != renderer->Layer()) {
            // Add calls HasChanged, which mustn't append to _changed while erase_if goes through
            // it. The renderer's flag is still up here and prevents that, so it is lowered only
            // afterwards.
            Remove(*renderer);
            Add(*renderer);
        }
        renderer->_hasChanged = false;
        if (renderer->_layer < 0)
            return true;
        SetBox(*renderer, renderer->GetBounds());
        // What changes by itself stays in the queue and is measured at every refresh.
        renderer->_hasChanged = renderer->ChangesByItself();
        return !renderer->_hasChanged;
    });
}

void Scenery::Find(int layers, const View& view) {
    const Frustum frustum(view.worldToClip);
    const auto findInside = [&](const Group& group) {
        std::array<std::array<Values, 3>, 2> sides{group.min, group.max};
        auto& [min, max] = sides;
        for (std::size_t i = 0; i < GroupSize && group.slides.any(); ++i)
            if (group.slides[i]) {
                // Read at each search, so a new value needn't be reported to Scenery. The slide
                // comes before Bend, which goes by z.
                const Material& material = *group.renderers[i]->SharedMaterial();
                const float way = material.Float(material.GetShader()->MaterialValues()[0]);
                min[2][i] += way;
                max[2][i] += way;
            }
        Bend(group.bends * view.bend.x, view.camera.z, min[2], max[2], min[0], max[0]);
        Bend(group.bends * view.bend.y, view.camera.z, min[2], max[2], min[1], max[1]);
        return frustum.FindInside(sides);
    };

    _found.clear();
    for (std::size_t index = 0; index < _layers.size(); ++index) {
        if ((layers >> index & 1) == 0)
            continue;
        const Layer& layer = _layers[index];
        for (std::size_t first = 0; first < layer.count; first += GroupSize) {
            const Group& group = layer.groups[first / GroupSize];
            // Masks the slots behind the last renderer, where old entries may remain: 3 left give
            // binary 111.
            const unsigned taken = ~(~0u << std::min(layer.count - first, GroupSize));
            // Each round clears the lowest bit: binary 1010 yields slot 1, then slot 3.
            for (unsigned left = findInside(group) & taken; left != 0; left &= left - 1) {
                Renderer& renderer = *group.renderers[std::countr_zero(left)];
                renderer._seenIn = _frame;
                _found.push_back(&renderer);
            }
        }
    }
}

}  // namespace Engine

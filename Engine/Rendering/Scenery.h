#pragma once

#include "Engine/Math.h"
#include "Engine/Ref.h"

#include <array>
#include <cstdint>
#include <vector>

namespace Engine {

class Renderer;
class Shader;

/// The inside of a camera's view, as planes that look inwards.
class Frustum {
public:
    explicit Frustum(const Mat4& worldToClip);
    bool Sees(const Bounds& box) const;

private:
    static constexpr std::size_t Planes = 8;  // six, and two of them again: so they are tested four at once
    using Values = std::array<float, Planes>;
    std::array<Values, 3> _normals, _absolute;
    Values _distances;
};

/// All that cameras may see, each with the box around it.
///
/// Each camera looks through it in each frame, and most of a street stands still. So the boxes lie side by side in
/// memory, and only those that have moved are asked for anew.
class Scenery {
public:
    void Add(Renderer& renderer);
    void Remove(Renderer& renderer);
    void HasChanged(Renderer& renderer);  // its place, layer, shape or first material
    void ShapeHasChanged() { _hasNewShapes = true; }  // of a mesh that anybody may show

    /// Before the looks of a frame.
    void Refresh();
    bool WasSeen(const Renderer& renderer) const;  // since then

    struct Thing {
        Renderer* renderer;
        const Shader* shader;  // of its first material
        Bounds box;            // in the world; a mere point when nothing is shown
        std::uint32_t seenIn;  // the last frame in which a camera saw it
    };
    /// Those of some layers for which `sees` holds, layer by layer.
    template <class Sees, class Show>
    void LookAt(int layers, Sees sees, Show show) {
        for (std::size_t layer = 0; layer < _layers.size(); ++layer)
            if (layers >> layer & 1)
                for (Thing& thing : _layers[layer])
                    if (thing.box.min != thing.box.max && sees(thing)) {
                        thing.seenIn = _frame;
                        show(*thing.renderer);
                    }
    }

private:
    const Thing& ThingOf(const Renderer& renderer) const;

    std::array<std::vector<Thing>, 32> _layers;
    std::vector<Ref<Renderer>> _changed;
    bool _hasNewShapes = false;
    std::uint32_t _frame = 0;
};

}  // namespace Engine

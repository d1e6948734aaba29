#pragma once

#include "Engine/Math.h"
#include "Engine/Ref.h"

#include <array>
#include <bitset>
#include <cstdint>
#include <vector>

namespace Engine {

class Renderer;

/// All that cameras may see, each with the box around it.
///
/// Each camera looks through it in each frame, and most of a street stands still. So the boxes lie side by side in
/// memory, without gaps, and only those that have moved are asked for anew.
class Scenery {
public:
    void Add(Renderer& renderer);
    void Remove(Renderer& renderer);
    void HasChanged(Renderer& renderer);              // its place, layer or shape
    void Dress(const Renderer& renderer);             // its first material
    void ShapeHasChanged() { _hasNewShapes = true; }  // of a mesh that anybody may show

    /// Before the looks of a frame.
    void Refresh();
    static std::uint32_t Frame() { return _frame; }  // each has its own number, whatever world it belongs to

    /// From where a camera looks, and what lies in its view.
    struct View {
        Mat4 worldToClip;
        Vec3 camera;
        Vec2 bend;  // of the world that it sees
    };
    /// Those of some layers that lie in the view, layer by layer.
    template <class Show>
    void LookAt(int layers, const View& view, Show show) {
        Find(layers, view);
        for (const Renderer* renderer : _found)
            show(*renderer);
    }

private:
    static constexpr std::size_t GroupSize = 16;
    using Values = float __attribute__((ext_vector_type(GroupSize)));  // the processor works on a whole group at once

    /// Side by side, so that a look tests all at once.
    struct Group {
        std::array<Renderer*, GroupSize> renderers;
        std::array<Values, 3> min, max;  // of their boxes in the world
        Values bends;                    // 1 where the shader bends it with the world
        std::bitset<GroupSize> slides;   // where the material moves it
    };
    struct Layer {
        std::vector<Group> groups;
        std::size_t count = 0;  // of renderers
    };

    void Find(int layers, const View& view);
    Group& GroupOf(const Renderer& renderer);
    void SetBox(const Renderer& renderer, const Bounds& box);

    std::array<Layer, 32> _layers;
    std::vector<Ref<Renderer>> _changed;
    std::vector<const Renderer*> _found;
    bool _hasNewShapes = false;
    static inline std::uint32_t _frame = 1;
};

}  // namespace Engine

#pragma once

#include "Engine/Math.h"
#include "Engine/Ref.h"

#include <array>
#include <cstdint>
#include <vector>

namespace Engine {

class Renderer;
class Shader;

/// All that cameras may see, each with the box around it.
///
/// Each camera looks through it in each frame, and most of a street stands still. So the boxes lie side by side in
/// memory, and only those that have moved are asked for anew. What is shown together, as a piece of track is, comes to
/// lie together: a group of neighbours is tested as one box first, and mostly that says enough.
class Scenery {
public:
    void Add(Renderer& renderer);
    void Remove(Renderer& renderer);
    void HasChanged(Renderer& renderer);  // its place, layer, shape or first material
    void ShapeHasChanged() { _hasNewShapes = true; }  // of a mesh that anybody may show

    /// Before the looks of a frame.
    void Refresh();
    bool WasSeen(const Renderer& renderer) const;  // since then

    /// From where a camera looks, and what lies in its view.
    struct View {
        Mat4 worldToClip;
        Vec3 camera;
        bool bends;  // shaders move what it sees
    };
    /// Those of some layers that lie in the view, layer by layer.
    template <class Show>
    void LookAt(int layers, const View& view, Show show) {
        Find(layers, view);
        for (const Renderer* renderer : _found)
            show(*renderer);
    }

private:
    struct Thing {
        Renderer* renderer = nullptr;    // none: the place is free
        const Shader* shader = nullptr;  // of its first material
        Bounds box{};                    // in the world; a mere point when nothing is shown
        std::uint32_t seenIn = 0;        // the last frame in which a camera saw it
    };
    struct Group {
        Bounds box{};
        const Shader* shader = nullptr;  // that bends some of them
        bool isKnown = false;
        bool isOne = false;  // no shader moves some of them in a way of their own
    };
    struct Layer {
        std::vector<Thing> things;
        std::vector<Group> groups;  // each of the next GroupSize things
        std::vector<std::size_t> free;
    };
    static constexpr std::size_t GroupSize = 16;

    void Find(int layers, const View& view);
    void PutTogether(Layer& layer, std::size_t group);
    Thing& ThingOf(const Renderer& renderer);

    std::array<Layer, 32> _layers;
    std::vector<Ref<Renderer>> _changed;
    std::vector<const Renderer*> _found;
    bool _hasNewShapes = false;
    std::uint32_t _frame = 1;
};

}  // namespace Engine

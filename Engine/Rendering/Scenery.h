#pragma once

#include "Engine/Math.h"
#include "Engine/Ref.h"

#include <array>
#include <bitset>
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
    void HasChanged(Renderer& renderer);              // its place, layer, shape or first material
    void ShapeHasChanged() { _hasNewShapes = true; }  // of a mesh that anybody may show

    /// Before the looks of a frame.
    void Refresh();
    bool WasSeen(const Renderer& renderer);  // since then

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

    struct Thing {
        Renderer* renderer = nullptr;  // none: the place is free
        std::uint32_t seenIn = 0;      // the last frame in which a camera saw it
    };
    /// The boxes of a group in the world, so that a look tests them all at once.
    struct Boxes {
        std::array<Values, 3> min, max;

        void SetBox(std::size_t index, const Bounds& box);
    };
    struct Group {
        Group();
        std::array<Thing, GroupSize> things;
        Boxes boxes;                    // inside out where nothing is shown: no view holds those
        Values bends = 0.0f;            // 1 where the shader bends it with the world
        std::bitset<GroupSize> slides;  // where the material moves it
        Bounds box;                     // around them all
        bool isKnown = false;           // the box
    };
    struct Layer {
        std::vector<Group> groups;
        std::vector<std::size_t> free;  // places
    };

    void Find(int layers, const View& view);
    Group& GroupOf(const Renderer& renderer);
    void SetBox(const Renderer& renderer, const Shader* shader, const Bounds& box);
    static void PutTogether(Group& group);

    std::array<Layer, 32> _layers;
    std::vector<Ref<Renderer>> _changed;
    std::vector<const Renderer*> _found;
    bool _hasNewShapes = false;
    std::uint32_t _frame = 1;
};

}  // namespace Engine

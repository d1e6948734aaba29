#pragma once

#include "Engine/Math.h"
#include "Engine/Ref.h"

#include <array>
#include <string_view>
#include <vector>

namespace Engine {
class Camera;
class Component;
class Material;
class Mesh;
class MeshFilter;
class MeshRenderer;
}  // namespace Engine

namespace QARVO::Dunrail::DevTools {

/// Puts words before a camera. All is drawn anew in each frame, between Begin and End.
///
/// The picture is 100 high, its middle at 0. Words are made of the meshes of letters. `back` tells how far
/// behind the rest something lies.
class HudPen {
public:
    enum class Align { Left, Middle, Right };
    using Paint = const Engine::Ref<Engine::Material>&;

    struct Box {
        Engine::Vec2 min, max;
        float Width() const { return max.x - min.x; }
        Engine::Vec2 Middle() const { return (min + max) * 0.5f; }
    };

    void Load(Engine::Component& host, const Engine::Ref<Engine::Camera>& camera);
    void Begin() { _used = 0; }
    void End();  // hides what was not drawn again

    float Right() const;  // the right edge

    /// Where it will stand. Too long a text is made smaller. Its place is its lower edge.
    Box Measure(std::string_view text, Engine::Vec2 place, float height, Align align = Align::Middle) const;
    /// Small letters stand for signs: x times, < ^ v > arrows, = pause, * sound, ~ mute. A `bow` lifts the
    /// middle of the text.
    void Write(std::string_view text, const Box& box, Paint paint, Paint outline, float back = 0.0f, float bow = 0.0f);

private:
    const Engine::Ref<Engine::Mesh>& MeshOf(char character) const;
    float WidthOf(char character) const;
    void Put(const Engine::Ref<Engine::Mesh>& mesh, Engine::Vec2 place, float back, Engine::Vec3 scale,
             Engine::Quat rotation, Paint paint, Paint outline);

    struct Stroke {
        Engine::Ref<Engine::MeshFilter> filter;
        Engine::Ref<Engine::MeshRenderer> renderer;
    };
    Engine::Ref<Engine::Component> _host;
    Engine::Ref<Engine::Camera> _camera;
    std::array<Engine::Ref<Engine::Mesh>, 128> _letters;  // by character
    std::vector<Stroke> _strokes;
    std::size_t _used = 0;  // in this frame
};

}  // namespace QARVO::Dunrail::DevTools

#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

#include <array>
#include <string_view>
#include <vector>

namespace Engine {
class Camera;
class Material;
class Mesh;
class MeshFilter;
class MeshRenderer;
}  // namespace Engine
namespace QARVO::Common {
class BoolVariable;
class IntVariable;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class ReviveSystem;
class RunKeys;

/// Stand-in for all that screens would tell in words: it writes them before a camera of its own.
///
/// Everything is written anew in each frame. The screen is 100 high, its middle at 0.
class RunHud final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnLateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<RunHud>& type);

    enum class Align { Left, Middle, Right };
    using Paint = const Engine::Ref<Engine::Material>&;

    void WriteMenu();
    void WriteRun();
    void WriteOffers();
    void WriteResult();
    void WriteRevive(int cost, int keys);

    /// Too long a text is made smaller. Small letters stand for signs: x times, < ^ v > arrows.
    void Write(std::string_view text, Engine::Vec2 place, float height, Paint paint,
               Align align = Align::Middle);
    void Put(const Engine::Ref<Engine::Mesh>& mesh, Engine::Vec3 place, Engine::Vec3 scale, Paint paint);

    // Set in content.
    Engine::Ref<RunKeys> _keys;
    Engine::Ref<Engine::Camera> _camera;
    Engine::Ref<Engine::Material> _plain;
    Engine::Ref<Engine::Material> _bright;
    Engine::Ref<Engine::Material> _shadow;  // of large words
    Engine::Ref<Engine::Material> _ground;  // behind small ones
    Engine::Ref<ReviveSystem> _reviveSystem;
    Engine::Ref<Common::BoolVariable> _preparingRun;
    Engine::Ref<Common::IntVariable> _countdownVariable;
    Engine::Ref<Common::IntVariable> _pauseCountdown;

    struct Glyph {
        Engine::Ref<Engine::MeshFilter> filter;
        Engine::Ref<Engine::MeshRenderer> renderer;
    };
    int _digit = 0;                                      // of the countdown
    std::array<Engine::Ref<Engine::Mesh>, 128> _meshes;  // by character
    std::vector<Glyph> _glyphs;
    std::size_t _used = 0;  // in this frame
};

}  // namespace QARVO::Dunrail

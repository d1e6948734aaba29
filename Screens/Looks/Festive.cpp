/*
 * Draws the light and the confetti that celebrate a prize, as meshes computed from the clock. When
 * a Splendour is enabled, it looks up the Rays of its screen, hands them its colours and number of
 * glints, and raises its fanfare once. Rays blend from the old look to the new one and rebuild
 * their mesh in every update; Confetti does so only while its paper flies. Neither stores beams,
 * glints or scraps: each is worked out anew from its index, the time and a repeatable
 * pseudo-random number.
 */
#include "Screens/Looks/Festive.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/MeshBuilder.h"
#include "Foundation/Events/EventChannel.h"
#include "UI/Navigation/Slice.h"

#include <array>
#include <cmath>

namespace QARVO::Dunrail {

using Engine::Color;
using Engine::Vec2;

// The angle is in radians: 0 points right, a quarter turn points along positive y.
static Vec2 Towards(float angle) { return {std::cos(angle), std::sin(angle)}; }
// Returns the index of the new corner. Callers count on from it, so corners of one shape must be
// added without others in between.
static int AddCorner(Engine::MeshBuilder& mesh, Vec2 at, Color color) {
    mesh.Add({.position = {at.x, at.y, 0.0f}, .color = color, .uv = {}});
    return mesh.VertexCount() - 1;
}

/// Between 0 and 1, the same each time for the same thing.
static float Chance(int thing, int which) {
    // The factor 7 keeps the numbers of one thing apart from the next only while which stays below
    // 7: (0, 7) would equal (1, 0). Subtracting the floor also brings negative values into range,
    // so -0.25 becomes 0.75.
    const float x = std::sin(static_cast<float>(thing * 7 + which) * 12.9898f) * 43758.547f;
    return x - std::floor(x);
}

void Rays::Flare(Color light, Color ground, int glints) {
    const bool hasGround = _ground.a > 0.0f;  // else the first prize would come out of the page's colour
    // Both starting colours must be taken before SetColor, _ground and _flared change, because
    // SinceFlare works with the old ones. A flare 0.1 seconds after another thus starts from the
    // mix on view, 40 percent of the way, without a jump.
    _lightBefore = hasGround ? SinceFlare(_lightBefore, GetColor()) : light;
    _groundBefore = hasGround ? SinceFlare(_groundBefore, _ground) : ground;
    SetColor(light);
    _ground = ground;
    _glints = glints;
    _flared = Engine::Time::Now();
}
Color Rays::SinceFlare(Color before, Color now) const {
    constexpr float secondsToChange = 0.25f;
    // After 0.05 seconds the mix is a fifth of the way, and from 0.25 seconds on it is just the
    // new colour. With _flared at its initial -1000 the blend is already over, so the unset
    // earlier colours do not show.
    return Engine::Lerp(before, now, Engine::Clamp01(Engine::Time::Since(_flared) / secondsToChange));
}

void Rays::BuildMesh(Engine::MeshBuilder& mesh) {
    constexpr int beams = 12;
    constexpr float turn = 7.0f * Engine::ToRadians,
                    halfWidth = 7.5f * Engine::ToRadians;  // turn: in a second
    const Engine::Rect box = OwnRect();
    const float length = box.Size().y * 0.5f;
    // A full turn takes about 51 seconds. The remainder is taken in double, before narrowing,
    // since a float would lose the fine steps as the clock grows.
    const float now = static_cast<float>(std::fmod(Engine::Time::Now() * turn, 2.0 * Engine::Pi));
    // The clear colour keeps the light's red, green and blue, so a beam fades out without turning
    // dark on the way.
    const Color light = SinceFlare(_lightBefore, GetColor()), clear{light.r, light.g, light.b, 0.0f};
    // Ground, beams, glow and glints are added from back to front; the ground would cover whatever
    // was added before it.
    AddGround(mesh, length * 1.5f);  // also into the corners of a wide window
    const int middle = AddCorner(mesh, box.Center(), light);
    for (int i = 0; i < beams; ++i) {
        // Twelve beams stand 30 degrees apart and are 15 wide, which leaves gaps as wide as the
        // beams.
        const float angle = now + static_cast<float>(i) * 360.0f / beams * Engine::ToRadians;
        const int left = AddCorner(mesh, box.Center() + Towards(angle + halfWidth) * length, clear);
        const int right = AddCorner(mesh, box.Center() + Towards(angle - halfWidth) * length, clear);
        mesh.AddTriangle(middle, left, right);
    }
    AddGlow(mesh, length * 0.5f);
    AddGlints(mesh, length);
}
void Rays::AddGround(Engine::MeshBuilder& mesh, float radius) const {
    constexpr int sides = 24;
    const Color ground = SinceFlare(_groundBefore, _ground);
    if (ground.a <= 0.0f)
        return;
    const Color edge{ground.r * 0.8f, ground.g * 0.42f, ground.b * 0.5f, ground.a};  // as a sky away from the sun
    const int middle = AddCorner(mesh, OwnRect().Center(), ground);
    for (int i = 0; i < sides; ++i)
        AddCorner(mesh,
                  OwnRect().Center() + Towards(static_cast<float>(i) * 360.0f / sides * Engine::ToRadians) * radius,
                  edge);
    // The remainder closes the ring: the last side joins corner 24 to corner 1 after the middle.
    for (int i = 0; i < sides; ++i)
        mesh.AddTriangle(middle, middle + 1 + i, middle + 1 + (i + 1) % sides);
}
void Rays::AddGlow(Engine::MeshBuilder& mesh, float radius) const {
    constexpr int sides = 24;
    const float flare = std::exp(-3.0f * Engine::Time::Since(_flared));
    Color light = SinceFlare(_lightBefore, GetColor());
    // The factor falls from 4.7 at the flare to about 1.85 a second later and settles at 1.7. A
    // light with alpha 0.3 is thus capped at 1 at first and ends at 0.51.
    const float strength = std::min(1.0f, light.a * (1.7f + 3.0f * flare));
    const auto at = [&](float share) {
        light.a = strength * share;
        return light;
    };
    const int middle = AddCorner(mesh, OwnRect().Center(), at(1.0f));
    // One step more than there are sides: the last pair lies on the first and closes the ring
    // without a remainder.
    for (int i = 0; i <= sides; ++i) {  // bright inside, then a long way to nothing
        const Vec2 out = Towards(static_cast<float>(i) * 360.0f / sides * Engine::ToRadians) * radius;
        const int inner = AddCorner(mesh, OwnRect().Center() + out * 0.45f, at(0.42f));
        const int outer = AddCorner(mesh, OwnRect().Center() + out, at(0.0f));
        if (i == 0)
            continue;
        // Each step adds two corners, so minus 2 gives the same corner of the step before. The
        // first step has none before it and adds no triangles.
        mesh.AddTriangle(middle, inner - 2, inner);
        mesh.AddTriangle(inner - 2, outer - 2, outer);
        mesh.AddTriangle(inner - 2, outer, inner);
    }
}
void Rays::AddGlints(Engine::MeshBuilder& mesh, float radius) const {
    constexpr int corners = 8;  // four tips, and four between them
    for (int i = 0; i < _glints; ++i) {
        // The whole part counts a glint's lives, the fraction tells how far the present one has
        // got. A life lasts 0.9 to 1.9 seconds, and the offset keeps glints from starting
        // together.
        const double lives = Engine::Time::Now() / (0.9f + Chance(i, 0)) + Chance(i, 1);
        // Every life gets its own number, hence a new place and size: glint 3 in life 70 has 3 +
        // 64 * 6 = 387. This stays unique for up to 64 glints, and the remainder keeps the input
        // of Chance small enough for a float.
        const int life = static_cast<int>(lives), which = i + 64 * (life % 64);
        const float lived = static_cast<float>(lives - life);
        // The sine is zero at both ends of a life, so the glint jumps to its next place while it
        // has no size.
        const float size = radius * (0.012f + 0.016f * Chance(which, 2)) * std::sin(lived * Engine::Pi);
        const Vec2 at = OwnRect().Center() +
                        Towards(2.0f * Engine::Pi * Chance(which, 3)) * (radius * (0.15f + 0.14f * Chance(which, 4)));
        const int middle = AddCorner(mesh, at, {1.0f, 1.0f, 1.0f});
        // Even corners reach the full size and odd ones about a quarter of it, which makes a star
        // with four points.
        for (int corner = 0; corner < corners; ++corner)
            AddCorner(
                mesh,
                at + Towards(static_cast<float>(corner) * Engine::Pi / 4.0f) * (corner % 2 == 0 ? size : size * 0.24f),
                {1.0f, 1.0f, 1.0f, 0.9f});
        for (int corner = 0; corner < corners; ++corner)
            mesh.AddTriangle(middle, middle + 1 + corner, middle + 1 + (corner + 1) % corners);
    }
}

void Splendour::OnEnabled() {
    const auto screen = Object().Find<Slice>(Engine::Scope::Parents);
    // Without a screen above it, or without Rays in that screen, the light is skipped, but the
    // fanfare is still raised.
    if (const auto rays = screen ? screen->Object().Find<Rays>(Engine::Scope::WholeTree) : Engine::Ref<Rays>())
        rays->Flare(_light, _ground, _glints);
    // An empty reference is passed on unchecked, both when none was set and at every later
    // enabling, so Raise has to accept one.
    Common::Raise(std::exchange(_fanfare, {}));  // once: a screen shows all again as it closes
}

constexpr float SecondsOfConfetti = 4.0f;

bool Confetti::IsFlying() const { return Engine::Time::Since(_thrown) < SecondsOfConfetti; }
void Confetti::OnEnabled() {
    Graphic::OnEnabled();
    // With a channel, being shown throws nothing; only the event sets the time. Raised again in
    // mid-flight, it starts the same flight from the beginning.
    if (_channel)
        _throwing = _channel->Subscribe({this, [this] { _thrown = Engine::Time::Now(); }});
    else
        _thrown = Engine::Time::Now();
}
void Confetti::OnUpdate() {
    if (IsFlying())
        MarkVerticesDirty();
}

void Confetti::BuildMesh(Engine::MeshBuilder& mesh) {
    static constexpr std::array colors{Color{1.0f, 0.78f, 0.12f}, Color{0.9f, 0.22f, 0.27f}, Color{0.72f, 0.89f, 0.29f},
                                       Color{0.48f, 0.36f, 0.84f}, Color{0.96f, 0.95f, 0.92f}};
    if (!IsFlying())
        return;
    const float age = Engine::Time::Since(_thrown);
    // The distance flown at a speed that decays exponentially. It tends to 1 / 1.9, so a scrap
    // thrown at 1000 units a second gets no further than about 526.
    const float braked = (1.0f - std::exp(-1.9f * age)) / 1.9f;  // air is thick for paper
    // Sinking starts after 0.35 seconds at a steady speed: at an age of 2.35 seconds it amounts to
    // 380 units.
    const float fallen = 190.0f * std::max(0.0f, age - 0.35f);
    for (int i = 0; i < 70; ++i) {
        // Directions run from about 29 to 151 degrees, so every scrap starts upwards. Chance
        // depends on the index alone, which makes each throw alike.
        const Vec2 thrown = Towards(0.5f + 2.14f * Chance(i, 0)) * ((700.0f + 1500.0f * Chance(i, 1)) * braked);
        const float swing = 26.0f * std::sin(age * 3.0f + static_cast<float>(i));
        const Vec2 at = OwnRect().Center() + Vec2{thrown.x + swing, thrown.y * 1.25f - fallen};
        const float turn = age * (2.0f + 4.0f * Chance(i, 2)) + static_cast<float>(i),
                    size = 9.0f + 9.0f * Chance(i, 3);
        const Vec2 right = Towards(turn) * size;
        // At right angles to the other edge, with a length that swings through zero, so the scrap
        // seems to turn edge-on and over.
        const Vec2 up = Vec2{-right.y, right.x} * (0.6f * std::cos(turn * 1.7f));  // it tumbles
        Color color = colors[i % colors.size()];
        // Full until half a second before the end, then fading: at 3.75 seconds the alpha is 0.5.
        color.a = Engine::Clamp01((SecondsOfConfetti - age) * 2.0f);
        const int first = AddCorner(mesh, at - right - up, color);
        AddCorner(mesh, at - right + up, color);
        AddCorner(mesh, at + right + up, color);
        AddCorner(mesh, at + right - up, color);
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first, first + 2, first + 3);
    }
}

// The light has no field here, since it is the colour that Graphic itself holds; the starting
// colours and the time of the flare are left out as running state.
void Describe(Engine::TypeBuilder<Rays>& type) {
    type.Base<Engine::Graphic>().Field<&Rays::_ground>().Field<&Rays::_glints>();
}
void Describe(Engine::TypeBuilder<Splendour>& type) {
    type.Base<Engine::Component>()
        .Field<&Splendour::_light>()
        .Field<&Splendour::_ground>()
        .Field<&Splendour::_glints>()
        .Field<&Splendour::_fanfare>(Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<Confetti>& type) {
    type.Base<Engine::Graphic>().Field<&Confetti::_channel>(Engine::MayBeNone());
}
static const Engine::Described<Rays> raysDescription;
static const Engine::Described<Splendour> splendourDescription;
static const Engine::Described<Confetti> confettiDescription;

}  // namespace QARVO::Dunrail

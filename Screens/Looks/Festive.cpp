#include "Screens/Looks/Festive.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/MeshBuilder.h"
#include "Foundation/Events/EventChannel.h"

#include <array>
#include <cmath>

namespace QARVO::Dunrail {

using Engine::Color;
using Engine::Vec2;

static Vec2 Towards(float angle) { return {std::cos(angle), std::sin(angle)}; }
static int AddCorner(Engine::MeshBuilder& mesh, Vec2 at, Color color) {
    mesh.Add({.position = {at.x, at.y, 0.0f}, .color = color, .uv = {}});
    return mesh.VertexCount() - 1;
}

void Rays::BuildMesh(Engine::MeshBuilder& mesh) {
    constexpr int beams = 12;
    constexpr float turn = 7.0f * Engine::ToRadians, halfWidth = 7.5f * Engine::ToRadians;  // turn: in a second
    const Engine::Rect box = OwnRect();
    const float length = box.Size().y * 0.5f, now = Engine::Time::Now() * turn;
    Color clear = GetColor();
    clear.a = 0.0f;
    const int middle = AddCorner(mesh, box.Center(), GetColor());
    for (int i = 0; i < beams; ++i) {
        const float angle = now + static_cast<float>(i) * 360.0f / beams * Engine::ToRadians;
        const int left = AddCorner(mesh, box.Center() + Towards(angle + halfWidth) * length, clear);
        const int right = AddCorner(mesh, box.Center() + Towards(angle - halfWidth) * length, clear);
        mesh.AddTriangle(middle, left, right);
    }
}

constexpr float SecondsOfConfetti = 4.0f;

bool Confetti::IsFlying() const { return Engine::Time::Now() - _thrown < SecondsOfConfetti; }
void Confetti::OnEnabled() {
    Graphic::OnEnabled();
    if (_channel)
        _throwing = _channel->Subscribe({this, [this] { _thrown = Engine::Time::Now(); }});
    else
        _thrown = Engine::Time::Now();
}
void Confetti::OnUpdate() {
    if (IsFlying())
        MarkVerticesDirty();
}

/// Between 0 and 1, the same each time for the same scrap.
static float Chance(int scrap, int which) {
    const float x = std::sin(static_cast<float>(scrap * 7 + which) * 12.9898f) * 43758.547f;
    return x - std::floor(x);
}

void Confetti::BuildMesh(Engine::MeshBuilder& mesh) {
    static constexpr std::array colors{Color{1.0f, 0.78f, 0.12f}, Color{0.9f, 0.22f, 0.27f}, Color{0.72f, 0.89f, 0.29f},
                                       Color{0.48f, 0.36f, 0.84f}, Color{0.96f, 0.95f, 0.92f}};
    if (!IsFlying())
        return;
    const float age = Engine::Time::Now() - _thrown;
    const float braked = (1.0f - std::exp(-1.9f * age)) / 1.9f;  // air is thick for paper
    const float fallen = 190.0f * std::max(0.0f, age - 0.35f);
    for (int i = 0; i < 70; ++i) {
        const Vec2 thrown = Towards(0.5f + 2.14f * Chance(i, 0)) * ((700.0f + 1500.0f * Chance(i, 1)) * braked);
        const float swing = 26.0f * std::sin(age * 3.0f + static_cast<float>(i));
        const Vec2 at = OwnRect().Center() + Vec2{thrown.x + swing, thrown.y * 1.25f - fallen};
        const float turn = age * (2.0f + 4.0f * Chance(i, 2)) + static_cast<float>(i), size = 9.0f + 9.0f * Chance(i, 3);
        const Vec2 right = Towards(turn) * size;
        const Vec2 up = Vec2{-right.y, right.x} * (0.6f * std::cos(turn * 1.7f));  // it tumbles
        Color color = colors[static_cast<std::size_t>(i) % colors.size()];
        color.a = Engine::Clamp01((SecondsOfConfetti - age) * 2.0f);
        const int first = AddCorner(mesh, at - right - up, color);
        AddCorner(mesh, at - right + up, color);
        AddCorner(mesh, at + right + up, color);
        AddCorner(mesh, at + right - up, color);
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first, first + 2, first + 3);
    }
}

static void Describe(Engine::TypeBuilder<Rays>& type) { type.Base<Engine::Graphic>(); }
void Describe(Engine::TypeBuilder<Confetti>& type) {
    type.Base<Engine::Graphic>().Field("_channel", &Confetti::_channel, Engine::MayBeNone());
}
static const Engine::Described<Rays> raysDescription;
static const Engine::Described<Confetti> confettiDescription;

}  // namespace QARVO::Dunrail

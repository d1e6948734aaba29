/*
 * Turns particles and trails into quads that face the camera, and adds them to a DrawList.
 * ParticleRenderer keeps no particles: it reads those of the ParticleSystem on its object, whose
 * positions are in the world or relative to the transform, as StayInWorld tells. TrailRenderer
 * gathers its own points in OnLateUpdate, and Draw joins neighbouring ones.
 */
#include "Engine/Rendering/ParticleRenderer.h"

#include "Engine/Rendering/DrawList.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/ParticleSystem.h"
#include "Engine/World.h"

namespace Engine {

const ParticleSystem* ParticleRenderer::Shown() const {
    // Sought again at each call until one is found, then kept.
    if (!_system)
        _system = Object().Find<ParticleSystem>();
    return _system.Get();
}
Bounds ParticleRenderer::GetBounds() const {
    const ParticleSystem* system = Shown();
    if (!system || system->Particles().empty())
        return {};
    const Vec3 first = system->Particles()[0].position;
    Bounds all{first, first};
    for (const auto& particle : system->Particles())
        all = all.With(particle.position);
    // Positions are only the middles of quads, so the box gets 2 units of room on each side,
    // before it is moved into the world.
    all = {all.min - One * 2.0f, all.max + One * 2.0f};
    return system->StayInWorld() ? all : all.Moved(GetTransform().LocalToWorld());
}
void ParticleRenderer::Draw(DrawList& list) const {
    const ParticleSystem* system = Shown();
    const Material* material = SharedMaterial().Get();
    if (!system || !material)
        return;
    const float scale = system->StayInWorld() ? 1.0f : GetTransform().LossyScale().x;
    for (const auto& particle : system->Particles()) {
        const Vec3 place = system->StayInWorld() ? particle.position : GetTransform().ToWorld(particle.position);
        const float size = system->SizeNow(particle) * scale;
        Color color = particle.color;
        color.a = system->AlphaNow(particle);
        if (system->Stretch() > 0.0f) {
            const Vec3 way =
                system->StayInWorld() ? particle.velocity : GetTransform().LocalToWorld().Direction(particle.velocity);
            // At right angles to both the flight and the view, so that the quad lies along its way
            // and still turns its face to the camera. Size sets only the width; a way of 5 with a
            // stretch of 0.2 gives a length vector of 1.
            const Vec3 side = Normalized(Cross(way, place - list.CameraPosition()));
            list.AddQuad(*material, place, side * size, way * system->Stretch(), color);
        } else {
            list.AddQuad(*material, place, list.CameraRight() * size, list.CameraUp() * size, color);
        }
    }
}

void TrailRenderer::OnDisabled() {
    Renderer::OnDisabled();
    // Else a trail that is enabled again could still show points from before.
    _points.clear();
    _wasEmitting = false;
}
void TrailRenderer::OnLateUpdate() {
    std::erase_if(_points, [&](const Point& point) { return Time::Since(point.time) > _time; });
    // The first point after a pause isn't joined, so Draw leaves a gap there instead of a line
    // across it.
    if (_emitting)
        _points.push_back({GetTransform().Position(), Time::Now(), _wasEmitting && !_points.empty()});
    _wasEmitting = _emitting;
}
Bounds TrailRenderer::GetBounds() const {
    if (_points.empty())
        return {};
    Bounds all{_points[0].position - One * _width, _points[0].position + One * _width};
    for (const Point& point : _points)
        all = all.With(point.position);
    return all;
}
void TrailRenderer::Draw(DrawList& list) const {
    const Material* material = SharedMaterial().Get();
    if (!material)
        return;
    for (std::size_t i = 1; i < _points.size(); ++i) {
        if (!_points[i].isJoined)
            continue;
        const Vec3 from = _points[i - 1].position, to = _points[i].position;
        // Width and opacity fade with the age of the newer end: after 0.5 of 2 seconds, 0.75 of
        // both is left. The lower limit avoids a division by zero.
        const float left = 1.0f - Clamp01(Time::Since(_points[i].time) / std::max(_time, 0.001f));
        const Vec3 side = Normalized(Cross(to - from, list.CameraForward())) * (_width * left);
        Color color = _color;
        color.a *= left;
        list.AddQuad(*material, (from + to) * 0.5f, side, to - from, color);
    }
}

void Describe(TypeBuilder<ParticleRenderer>& type) { type.Base<Renderer>(); }
// Only the settings are described; the points are gathered anew while it runs.
void Describe(TypeBuilder<TrailRenderer>& type) {
    type.Base<Renderer>()
        .Field("emitting", &TrailRenderer::_emitting)
        .Field("time", &TrailRenderer::_time)
        .Field("width", &TrailRenderer::_width)
        .Field("color", &TrailRenderer::_color);
}
static const Described<ParticleRenderer> particleRenderer;
static const Described<TrailRenderer> trailRenderer;

}  // namespace Engine

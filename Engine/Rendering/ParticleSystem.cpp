/*
 * Moves and ages the particles of the systems that are on, once in each particle phase. OnEnabled
 * enters a system in the list of ParticleMotion and OnDisabled takes it out; in between, Run calls
 * Step, which drops the dead, moves the living, has Emit give off what is due and at last reports
 * the end. Play, Stop and Step share two flags: one for the emission, one for an end still to be
 * told, without which Step does nothing.
 */
#include "Engine/Rendering/ParticleSystem.h"

#include "Engine/SceneObject.h"
#include "Engine/World.h"

namespace Engine {

/// Moves all particles of the world.
class ParticleMotion final : public FramePart {
public:
    void Run(Phase phase) override {
        if (phase != Phase::Particles)
            return;
        // Step can lead through such a hook to OnDisabled, which erases from systems and would
        // upset a loop over it. The copy still holds what was switched off, hence IsOn before each
        // step.
        _now = systems;  // a hook may switch any of them off
        for (const Ref<ParticleSystem>& system : _now)
            if (system && system->IsOn())
                system->Step(Time::Delta() * system->SimulationSpeed());
    }
    std::vector<Ref<ParticleSystem>> systems;

private:
    std::vector<Ref<ParticleSystem>> _now;
};
static const RegisteredPart<ParticleMotion> particles;

void ParticleSystem::OnCreated() {
    _particles.reserve(std::max(_maxCount, 0));
    _seed = InstanceId();
}
void ParticleSystem::OnEnabled() {
    World::Current().Part<ParticleMotion>().systems.push_back(*this);
    if (_playOnEnable)
        Play();
}
void ParticleSystem::OnDisabled() {
    std::erase(World::Current().Part<ParticleMotion>().systems, Ref<ParticleSystem>(*this));
    _isEmitting = _hasEndToTell = false;
    _particles.clear();
}

void ParticleSystem::Play() {
    _isEmitting = _hasEndToTell = true;
    _time = 0.0f;
    // The burst isn't born here but in the next Step, which pays what is owed. Particles still in
    // the air from an earlier start stay.
    _owed = static_cast<float>(_burst);
}
void ParticleSystem::Stop() { _isEmitting = false; }

/// Its own draws: those of the engine's source decide things that players notice.
float ParticleSystem::Random(float min, float max) {
    // The sequence relies on unsigned arithmetic wrapping. The upper 24 bits fit a float exactly,
    // so the factor runs from 0 to 1, both ends included.
    _seed = _seed * 1664525u + 1013904223u;
    return LerpUnclamped(min, max, static_cast<float>(_seed >> 8) / 16777215.0f);
}

void ParticleSystem::Emit() {
    // The root keeps the directions from crowding in the middle of the cone: with a spread of 20
    // degrees, a draw of 0.25 gives a tilt of 10. The radius below does the same on the disc.
    const float turn = Random(0.0f, 360.0f), tilt = _spread * std::sqrt(Random(0.0f, 1.0f));
    const Vec3 way = Quat::AboutAxis(Forward, turn) * (Quat::AboutAxis(Right, tilt) * Forward);
    const Vec3 place = Quat::AboutAxis(Forward, Random(0.0f, 360.0f)) * Vec3{_radius * std::sqrt(Random(0.0f, 1.0f))};
    Particle& particle = _particles.emplace_back();
    particle.position = place;
    particle.velocity = way * _startSpeed;
    if (_stayInWorld) {
        particle.position = GetTransform().ToWorld(place);
        particle.velocity = GetTransform().Rotation() * particle.velocity;
    }
    // Never 0, because SizeNow and AlphaNow divide by it.
    particle.life = std::max(Random(_life.x, _life.y), 0.001f);
    particle.size = Random(_size.x, _size.y);
    particle.color = _startColor.mode == ParticleColor::Mode::Single
                         ? _startColor.max
                         : Lerp(_startColor.min, _startColor.max, Random(0.0f, 1.0f));
}

void ParticleSystem::Step(float seconds) {
    if (!_hasEndToTell)
        return;
    for (std::size_t i = 0; i < _particles.size();) {
        Particle& particle = _particles[i];
        particle.age += seconds;
        if (particle.age >= particle.life) {
            // The last one fills the gap, so i stays to look at it next; the order isn't kept.
            particle = _particles.back();
            _particles.pop_back();
            continue;
        }
        particle.velocity.y -= _gravity * seconds;
        particle.position += particle.velocity * seconds;
        ++i;
    }
    if (_isEmitting) {
        _time += seconds;
        _owed += _rate * seconds;
        // At a rate of 10, a step of 0.25 s owes 2.5: two are born, 0.5 waits. The debt shrinks
        // also with emission off or the maximum reached, so nothing piles up for later.
        for (; _owed >= 1.0f; _owed -= 1.0f)
            if (_emission && std::ssize(_particles) < _maxCount)
                Emit();
        // What runs over counts for the next loop: with a duration of 1, a time of 1.25 becomes
        // 0.25. The new burst goes out in the next step.
        if (_time >= _duration) {
            _isEmitting = _looping;
            _time = _duration > 0.0f ? std::fmod(_time, _duration) : 0.0f;
            _owed += _looping ? static_cast<float>(_burst) : 0.0f;
        }
    }
    // Written before the hooks run, so a Play called from one of them raises the flag again and it
    // stays up.
    _hasEndToTell = !IsStopped();
    if (!_hasEndToTell)
        Object().Search(Scope::Self, [](Component& each) {
            Hooks::ParticlesStopped(each);
            return false;
        });
}

float ParticleSystem::SizeNow(const Particle& particle) const {
    return particle.size * LerpUnclamped(1.0f, _endSize, particle.age / particle.life);
}
float ParticleSystem::AlphaNow(const Particle& particle) const {
    const float left = 1.0f - particle.age / particle.life;
    return particle.color.a * std::min(left * 2.0f, 1.0f);  // fades in the second half of its life
}

void Describe(TypeBuilder<ParticleColor>& type) {
    type.Field<&ParticleColor::mode>().Field<&ParticleColor::min>().Field<&ParticleColor::max>();
}
void Describe(TypeBuilder<ParticleSystem>& type) {
    type.Base<Component>()
        .Field("duration", &ParticleSystem::_duration)
        .Field("looping", &ParticleSystem::_looping)
        .Field("playOnEnable", &ParticleSystem::_playOnEnable)
        .Field("emission", &ParticleSystem::_emission)
        .Field("rate", &ParticleSystem::_rate)
        .Field("burst", &ParticleSystem::_burst)
        .Field("maxCount", &ParticleSystem::_maxCount)
        .Field("life", &ParticleSystem::_life)
        .Field("startSpeed", &ParticleSystem::_startSpeed)
        .Field("size", &ParticleSystem::_size)
        .Field("endSize", &ParticleSystem::_endSize)
        .Field("startColor", &ParticleSystem::_startColor)
        .Field("stretch", &ParticleSystem::_stretch)
        .Field("radius", &ParticleSystem::_radius)
        .Field("spread", &ParticleSystem::_spread)
        .Field("gravity", &ParticleSystem::_gravity)
        .Field("simulationSpeed", &ParticleSystem::_simulationSpeed)
        .Field("stayInWorld", &ParticleSystem::_stayInWorld)
        .Operation("Play", &ParticleSystem::Play)
        .Operation("Stop", &ParticleSystem::Stop);
}
static const Described<ParticleColor> particleColor;
static const Described<ParticleSystem> particleSystem;

}  // namespace Engine

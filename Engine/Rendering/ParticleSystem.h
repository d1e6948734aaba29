#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

#include <vector>

namespace Engine {

/// The colours that particles are born with.
struct ParticleColor {
    enum class Mode { Single, Between };  // the maximum, or any colour between the two

    Mode mode = Mode::Single;
    Color min;
    Color max;
};
void Describe(TypeBuilder<ParticleColor>& type);

/// Gives off small things that fly and fade; the ParticleRenderer beside it shows them.
///
/// They leave along the object's z. When the last one is gone after the end of the emission, the components
/// of the object hear of it by OnParticlesStopped; nobody hears of an end by deactivation.
class ParticleSystem final : public Component {
public:
    void Play();  // starts, or starts again
    void Stop();  // gives off no more; those that live run out
    bool IsPlaying() const { return _isEmitting; }
    bool IsStopped() const { return !_isEmitting && _particles.empty(); }

    bool Emits() const { return _emission; }
    float StartSpeed() const { return _startSpeed; }
    void SetStartSpeed(float speed) { _startSpeed = speed; }
    float SimulationSpeed() const { return _simulationSpeed; }
    void SetSimulationSpeed(float speed) { _simulationSpeed = speed; }
    const ParticleColor& StartColor() const { return _startColor; }
    void SetStartColor(const ParticleColor& color) { _startColor = color; }

    struct Particle {
        Vec3 position;  // in the world, or in the object's space
        Vec3 velocity;
        float age = 0.0f;
        float life = 1.0f;
        float size = 1.0f;
        Color color;
    };
    const std::vector<Particle>& Particles() const { return _particles; }
    bool StayInWorld() const { return _stayInWorld; }
    float Stretch() const { return _stretch; }
    float SizeNow(const Particle& particle) const;
    float AlphaNow(const Particle& particle) const;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class ParticleMotion;
    friend void Describe(TypeBuilder<ParticleSystem>& type);
    void Step(float seconds);
    void Emit();
    float Random(float min, float max);

    // Set in content.
    float _duration = 1.0f;  // of the emission, seconds
    bool _looping = false;
    bool _playOnEnable = true;
    bool _emission = true;  // off: time runs, but nothing is given off
    float _rate = 10.0f;    // a second
    int _burst = 0;         // at the start of each loop
    int _maxCount = 100;
    Vec2 _life{1.0f, 1.0f};  // seconds, from and to
    float _startSpeed = 5.0f;
    Vec2 _size{1.0f, 1.0f};  // from and to
    float _endSize = 1.0f;   // times the size at birth
    ParticleColor _startColor;
    float _stretch = 0.0f;  // seconds of its way that a particle covers; 0: a round one
    float _radius = 0.0f;   // around the object's place, in which they are born
    float _spread = 20.0f;  // degrees by which their way may miss the object's z; 180 is all around
    float _gravity = 0.0f;  // units a second squared, downwards
    float _simulationSpeed = 1.0f;
    bool _stayInWorld = true;  // else they move with the object

    std::vector<Particle> _particles;
    bool _isEmitting = false;
    bool _hasEndToTell = false;  // also when it was stopped while none was in the air
    float _time = 0.0f;
    float _owed = 0.0f;  // particles that are due, with their fraction
    std::uint32_t _seed = 0;
};

}  // namespace Engine

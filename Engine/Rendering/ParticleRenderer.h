#pragma once

#include "Engine/Rendering/Renderer.h"

namespace Engine {

class ParticleSystem;

/// Shows the particles of the ParticleSystem beside it, as small discs that face the camera.
class ParticleRenderer final : public Renderer {
public:
    Bounds GetBounds() const override;

protected:
    void Draw(DrawList& list) const override;

private:
    const ParticleSystem* Shown() const;
    mutable Ref<ParticleSystem> _system;
};
void Describe(TypeBuilder<ParticleRenderer>& type);

/// Draws a band where its object has been.
class TrailRenderer final : public Renderer {
public:
    void SetEmitting(bool emitting) { _emitting = emitting; }

    Bounds GetBounds() const override;

protected:
    void OnDisabled() override;
    void OnLateUpdate() override;
    void Draw(DrawList& list) const override;

private:
    friend void Describe(TypeBuilder<TrailRenderer>& type);

    // Set in content.
    bool _emitting = true;
    float _time = 0.5f;   // seconds for which a place is remembered
    float _width = 1.0f;  // at the object; it runs out to a point
    Color _color;

    struct Point {
        Vec3 position;
        double time;
        bool isJoined;  // to the one before
    };
    std::vector<Point> _points;
    bool _wasEmitting = false;
};

}  // namespace Engine

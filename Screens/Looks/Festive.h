#pragma once

#include "Engine/Event.h"
#include "Engine/Ui/Graphic.h"

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

/// Light behind what matters: beams that turn slowly, a glow in their middle, and glints around it. It ends
/// at the edge of its rectangle.
class Rays final : public Engine::Graphic {
public:
    void BuildMesh(Engine::MeshBuilder& mesh) override;
    /// From now on it shines like this, strongest at first.
    void Flare(Engine::Color light, Engine::Color ground, int glints);

protected:
    void OnUpdate() override { MarkVerticesDirty(); }

private:
    friend void Describe(Engine::TypeBuilder<Rays>& type);
    Engine::Color SinceFlare(Engine::Color before, Engine::Color now) const;
    void AddGround(Engine::MeshBuilder& mesh, float radius) const;
    void AddGlow(Engine::MeshBuilder& mesh, float radius) const;
    void AddGlints(Engine::MeshBuilder& mesh, float radius) const;

    // Set in content.
    Engine::Color _ground{0.0f, 0.0f, 0.0f, 0.0f};  // hides the page, and gets dark towards the edge; clear: none
    int _glints = 0;                                // at a time

    Engine::Color _lightBefore, _groundBefore;  // the last flare
    double _flared = -1000.0;                   // when; seconds
};

/// The light in which a screen shows the model of a prize. So one sees at a glance how rare it is.
class Splendour final : public Engine::Component {
protected:
    void OnEnabled() override;

private:
    friend void Describe(Engine::TypeBuilder<Splendour>& type);

    // Set in content.
    Engine::Color _light, _ground;
    int _glints = 0;
    Engine::Ref<Common::EventChannel> _fanfare;  // may be none
};

/// Scraps of paper that fly up and fall: when it is shown, or each time its channel is raised.
class Confetti final : public Engine::Graphic {
public:
    void BuildMesh(Engine::MeshBuilder& mesh) override;

protected:
    void OnEnabled() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<Confetti>& type);
    bool IsFlying() const;

    Engine::Ref<Common::EventChannel> _channel;  // set in content; may be none

    double _thrown = -1000.0;  // when; seconds
    Engine::Subscription _throwing;
};

}  // namespace QARVO::Dunrail

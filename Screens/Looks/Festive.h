#pragma once

#include "Engine/Event.h"
#include "Engine/Ui/Graphic.h"

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

/// Beams of light that turn slowly behind what matters. They end at the edge of their rectangle.
class Rays final : public Engine::Graphic {
public:
    void BuildMesh(Engine::MeshBuilder& mesh) override;

protected:
    void OnUpdate() override { MarkVerticesDirty(); }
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

    float _thrown = -1000.0f;  // when; seconds
    Engine::Subscription _throwing;
};

}  // namespace QARVO::Dunrail

#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"
#include "Foundation/Variables/ToggleValue.h"

#include <vector>

namespace Engine {
class Renderer;
}

namespace QARVO::Dunrail {

/// Trails behind another object, axis by axis.
class SmoothFollow final : public Engine::Component {
public:
    Engine::Ref<Engine::Transform> Target;
    void FastForward();  // is there at once

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<SmoothFollow>& type);

    // Set in content. A toggle that is on has the seconds by which that axis lags behind; off: it doesn't.
    Engine::Ref<Engine::Transform> _defaultTarget;
    Common::ToggleFloat _smoothPosX, _smoothPosY, _smoothPosZ;
    Engine::Vec3 _positionOffset;  // for the axes that lag
    Common::ToggleFloat _smoothRotX, _smoothRotY, _smoothRotZ;

    float _posSmoothVelocity = 0.0f;  // one for all three axes, and so the clouds are tuned
    float _rotSmoothVelocity = 0.0f;
    Engine::Vec3 _baseRotation;
};

/// Hides renderers that come near its place, and shows them again when they are some way off. Nothing uses it yet.
class OcclusionPlane final : public Engine::Component {
protected:
    void OnReady() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<OcclusionPlane>& type);
    bool IsVisible(const Engine::Renderer& renderer) const;

    // Set in content.
    float _distance = 1.0f;
    bool _showWhenPositive = false;  // the reverse: hides what is far
    bool _useMeshCenter = true;      // measures to the middle of what is shown, else to its object
    float _enterThreshold = 0.0f;    // shown again beyond the distance plus this
    float _exitThreshold = 0.0f;     // hidden below the distance plus this
    std::vector<Engine::Ref<Engine::Transform>> _elementRoots;

    std::vector<Engine::Ref<Engine::Renderer>> _affectedRenderers;
};

}  // namespace QARVO::Dunrail

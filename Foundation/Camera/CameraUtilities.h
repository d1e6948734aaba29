#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

namespace Engine {
class Camera;
}

namespace QARVO::Common {

/// Nothing uses it yet.
struct CameraUtils {
    /// The place that looks in the target's picture as the given one does in the source's. By default it is
    /// as far from its camera.
    static Engine::Vec3 ConvertPositionBetweenCameraSpaces(const Engine::Camera& source, const Engine::Camera& target,
                                                           Engine::Vec3 worldPosition);
    static Engine::Vec3 ConvertPositionBetweenCameraSpaces(const Engine::Camera& source, const Engine::Camera& target,
                                                           Engine::Vec3 worldPosition, float distance);
};

/// Widens a camera's view on tall screens, so that all lanes stay in the picture. Nothing uses it yet: a Camera itself
/// can keep its width.
class CameraFovScreenAspectAdjuster final : public Engine::Component {
public:
    void RefreshFOV();
    float ComputeFov() const;

protected:
    void OnEnabled() override { RefreshFOV(); }

private:
    friend void Describe(Engine::TypeBuilder<CameraFovScreenAspectAdjuster>& type);

    // Set in content. Aspects are width by height, views degrees from the lower to the upper edge.
    Engine::Ref<Engine::Camera> _camera;
    float _maxAspect = 0.5625f;  // wider pictures keep the base view
    float _maxFov = 70.0f;
    float _scalingAspect = 0.46153846f;
    float _scalingFov = 90.0f;  // at that aspect; the line between the two goes on
};

/// A camera that looks exactly as its target does, and can be shaken. Nothing uses it yet: the run has a
/// CameraController.
class MainCameraController final : public Engine::Component {
public:
    void Shake();

    Engine::Ref<Engine::Transform> CurrentTransformTarget;  // may be none

protected:
    void OnLateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<MainCameraController>& type);

    // Set in content.
    float _shakeStrength = 1.5f;
    float _shakeDuration = 0.4f;  // seconds

    Engine::Vec3 _shake;
};

}  // namespace QARVO::Common

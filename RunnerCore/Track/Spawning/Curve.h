#pragma once

#include "Engine/Curve.h"
#include "Engine/DataObject.h"
#include "Engine/Math.h"

namespace QARVO::Dunrail {

/// A line along which coins lie, seen from the side. Its middle, t = 0.5, is the place that it belongs to.
class Curve final : public Engine::DataObject {
public:
    float Width() const { return _zScale + _fixedLengthOffset; }
    float GetHeighAt(float t) const { return _animationCurve.Evaluate(t) * _yScale; }
    static float GetZAt(float t, float width) { return (t - 0.5f) * width; }
    Engine::Vec3 GetRelativePositionAt(float t, float width) const { return {0.0f, GetHeighAt(t), GetZAt(t, width)}; }
    Engine::Vec3 GetRelativePositionAt(float t) const { return GetRelativePositionAt(t, Width()); }

    /// For a runner who is that much faster than at the start: the line grows around the point `scaleT`.
    Engine::Vec3 SpeedScaledPosition(float t, float scaleT, float speedModifier) const;
    float CurveScaleStartZ(float scaleT) const { return GetZAt(scaleT, Width()); }
    void DrawGizmo(Engine::Vec3 basePosition) const;  // sketches the line

protected:
    void OnEnabled() override { CheckValues(); }

private:
    friend void Describe(Engine::TypeBuilder<Curve>& type);
    void CheckValues() const;

    // Set in content.
    Engine::Curve _animationCurve;  // height over t
    float _zScale = 1.0f;           // the part of its length that grows with the runner's speed
    float _yScale = 1.0f;
    float _fixedLengthOffset = 0.0f;  // the part that doesn't
};

}  // namespace QARVO::Dunrail

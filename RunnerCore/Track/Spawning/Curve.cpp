/*
 * Works out places on a line in the y-z plane, with x staying 0. Height comes from the animation
 * curve, z from a length that has one part growing with speed and one that doesn't. Doubtful
 * content is only reported when the curve is enabled, and is then used as it is.
 */
#include "RunnerCore/Track/Spawning/Curve.h"

#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Sketch.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

Engine::Vec3 Curve::SpeedScaledPosition(float t, float scaleT, float speedModifier) const {
    // At modifier 1 the pivot cancels out and the plain position is left. With z-scale 10, fixed
    // part 2 and scaleT 0 the pivot is -6, so t = 1 lies at 1 - 6 + 11 * 1 = 6, and at modifier 2
    // at 1 - 6 + 11 * 2 = 17.
    const float pivot = CurveScaleStartZ(scaleT);
    return {0.0f, GetHeighAt(t), GetZAt(t, _fixedLengthOffset) + pivot + (GetZAt(t, _zScale) - pivot) * speedModifier};
}

void Curve::DrawGizmo(Engine::Vec3 basePosition) const {
    constexpr int segments = 20;
    for (int i = 0; i < segments; ++i) {
        const auto at = [&](int step) {
            return basePosition + GetRelativePositionAt(static_cast<float>(step) / static_cast<float>(segments));
        };
        Engine::Sketch::Line(at(i), at(i + 1), {1.0f, 0.0f, 0.0f}, 20.0f);
    }
}

void Curve::CheckValues() const {
    if (_animationCurve.Keys().empty())
        Engine::LogWarning(Engine::Format("Curve {0} has no animation curve set", Name()));
    for (const auto& [axis, scale] : {std::pair("y", _yScale), {"z", _zScale}})
        if (scale <= 0.0f)
            Engine::LogWarning(
                Engine::Format("Curve {0} has a {1}-scale of zero or less [{2}]. That's silly.", Name(), axis, scale));
}

void Describe(Engine::TypeBuilder<Curve>& type) {
    type.Base<Engine::DataObject>()
        .Field<&Curve::_animationCurve>()
        .Field<&Curve::_zScale>()
        .Field<&Curve::_yScale>()
        .Field<&Curve::_fixedLengthOffset>();
}
static const Engine::Described<Curve> curve;

}  // namespace QARVO::Dunrail

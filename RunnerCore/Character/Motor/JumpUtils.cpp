/*
 * Draws a jump curve as a chain of straight lines, for a runner who moves along z at constant
 * speed.
 */
#include "RunnerCore/Character/Motor/JumpUtils.h"

#include "Engine/Rendering/Sketch.h"

namespace QARVO::RunnerCore::Character {

void JumpUtils::JumpCurve::DrawGizmo(Engine::Vec3 initialPosition, float speed) const {
    constexpr int segments = 19;
    const float duration = ComputeDuration();
    Engine::Vec3 last = initialPosition;
    for (int i = 1; i <= segments; ++i) {
        // The last step lands exactly on the duration, so the sketch ends at EndOffsetY.
        const float t = duration * static_cast<float>(i) / static_cast<float>(segments);
        const Engine::Vec3 next =
            initialPosition + Engine::Vec3{0.0f, EvaluateJump(0.0f, EndOffsetY, Gravity, duration, t), speed * t};
        Engine::Sketch::Line(last, next, {1.0f, 1.0f, 1.0f}, 5.0f);
        last = next;
    }
}

}  // namespace QARVO::RunnerCore::Character

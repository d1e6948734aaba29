#pragma once

#include "Engine/Math.h"

#include <cmath>

namespace QARVO::RunnerCore::Character {

/// A body under constant vertical acceleration, which is negative. Heights count from the start, upwards.
///
/// Nothing is checked: a jump that can't be gives no number.
struct JumpUtils {
    static float JumpApexTime(float apexHeight, float accelY) { return std::sqrt(-2.0f * apexHeight / accelY); }
    static float InitialJumpVelocity(float apexHeight, float accelY) {
        return -JumpApexTime(apexHeight, accelY) * accelY;
    }
    static float RelativeJumpY(float t, float apexHeight, float accelY) {
        return 0.5f * accelY * t * t - JumpApexTime(apexHeight, accelY) * accelY * t;
    }
    static float JumpVelocityAt(float t, float apexHeight, float accelY) {
        return accelY * t - JumpApexTime(apexHeight, accelY) * accelY;
    }
    /// When a jump from y0 passes y1 on its way down.
    static float JumpTime(float y0, float y1, float apexHeight, float accelY) {
        const float a = accelY * JumpApexTime(apexHeight, accelY);
        return (a - std::sqrt(a * a - 2.0f * accelY * (y0 - y1))) / accelY;
    }
    static float FallingFromRestY(float t, float accelY) { return 0.5f * accelY * t * t; }

    /// The parabola that leaves y0 at 0 and reaches y1 after the duration: its height, and how it starts.
    static float EvaluateJump(float y0, float y1, float accelY, float duration, float t) {
        return 0.5f * accelY * t * t + EvalulateInitialJumpVelocity(y0, y1, accelY, duration) * t + y0;
    }
    static float EvalulateInitialJumpVelocity(float y0, float y1, float accelY, float duration) {
        return (y1 - y0 - 0.5f * accelY * duration * duration) / duration;
    }

    struct JumpCurve {
        float Gravity = 0.0f;
        float Height = 0.0f;      // of the apex
        float EndOffsetY = 0.0f;  // from the start

        float ComputeDuration() const {
            const float duration = JumpTime(0.0f, EndOffsetY, Height, Gravity);
            return std::isnan(duration) ? 2.0f * JumpApexTime(Height, Gravity) : duration;
        }
        void DrawGizmo(Engine::Vec3 initialPosition, float speed) const;  // sketches the arc
    };
};

}  // namespace QARVO::RunnerCore::Character

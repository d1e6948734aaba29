#pragma once

#include "Engine/Math.h"
#include "Foundation/Math/Waypoint.h"

#include <span>
#include <vector>

namespace QARVO::Common {

struct Ray {
    Engine::Vec3 origin;
    Engine::Vec3 direction;  // of any length: distances are told in it
};

/// Formulas that several parts of the game share.
struct MathUtils {
    /// On and off three times a second.
    static bool BlinkState(float time) { return std::fmod(time * 3.0f, 1.0f) > 0.5f; }

    // Between two values. These limit t to 0..1, unless they say otherwise.

    template <class T>
    static constexpr bool InRange(T from, T to, T value) {
        return (value >= from && value <= to) || (value >= to && value <= from);
    }
    static constexpr float EaseIn(float t) { return t * t * t; }  // any t
    static float EaseIn(float a, float b, float t);
    static constexpr float EaseOut(float t) { return (t - 1.0f) * (t - 1.0f) * (t - 1.0f) + 1.0f; }  // any t
    static constexpr float CubicSCurve(float t) { return Engine::SmoothStep(t); }
    static float SmootherStep(float from, float to, float t);
    static float Berp(float start, float end, float t);  // swings beyond the end and back

    // Curves through points. T is a vector or a number, and t any number.

    template <class T>
    static T QuadraticBezier(T p0, T p1, T p2, float t) {
        const float u = 1.0f - t;
        return p0 * (u * u) + p1 * (2.0f * u * t) + p2 * (t * t);
    }
    template <class T>
    static T CubicBezier(T p0, T p1, T p2, T p3, float t) {
        const float u = 1.0f - t;
        return p0 * (u * u * u) + p1 * (3.0f * u * u * t) + p2 * (3.0f * u * t * t) + p3 * (t * t * t);
    }
    template <class T>
    static T HermiteInterpolate(float t, T p0, T m0, T p1, T m1) {
        const float t2 = t * t, t3 = t2 * t;
        return p0 * (2.0f * t3 - 3.0f * t2 + 1.0f) + m0 * (t3 - 2.0f * t2 + t) + p1 * (3.0f * t2 - 2.0f * t3) +
               m1 * (t3 - t2);
    }
    template <class T>
    static T HermiteDerivativeInterpolate(float t, T p0, T m0, T p1, T m1) {
        const float t2 = t * t;
        return p0 * (6.0f * t2 - 6.0f * t) + m0 * (3.0f * t2 - 4.0f * t + 1.0f) + p1 * (6.0f * t - 6.0f * t2) +
               m1 * (3.0f * t2 - 2.0f * t);
    }
    /// Exactly these products: what was drawn with them must keep its shape.
    static Engine::Vec3 QuadraticInterpolate(float t, Engine::Vec3 p0, Engine::Vec3 p1, Engine::Vec3 p2);

    // From p1 to p2, smoothly through four points; with times, t is one of them.

    static Engine::Vec3 CatmulRomInterpolate(float t, Engine::Vec3 p0, Engine::Vec3 p1, Engine::Vec3 p2,
                                             Engine::Vec3 p3);
    static Engine::Vec3 CatmulRomInterpolate(float t, Engine::Vec3 p0, float t0, Engine::Vec3 p1, float t1,
                                             Engine::Vec3 p2, float t2, Engine::Vec3 p3, float t3);
    static Engine::Vec3 CatmulRomDerivativeInterpolate(float t, Engine::Vec3 p0, float t0, Engine::Vec3 p1, float t1,
                                                       Engine::Vec3 p2, float t2, Engine::Vec3 p3, float t3);
    static Engine::Vec3 CatmulRomInterpolate(const Waypoint& w0, const Waypoint& w1, const Waypoint& w2,
                                             const Waypoint& w3, float t);
    static Engine::Vec3 ThreePointSplineInterpolate(float t, Engine::Vec3 p0, Engine::Vec3 p1, Engine::Vec3 p2);

    // Along nodes in the order of their times. With fewer than two, nothing is written.

    static void LinearInterpolate(float t, std::span<const Waypoint> nodes, Engine::Vec3& position,
                                  Engine::Vec3& tangent);
    static void CatmulRomInterpolate(float t, std::span<const Waypoint> nodes, Engine::Vec3& position,
                                     Engine::Vec3& tangent);
    static void CatmulRomSubdivide(std::span<const Engine::Vec3> inPoints, int segmentSlices,
                                   std::vector<Engine::Vec3>& outPoints);

    // What touches what

    static bool CirclePointOverlap(Engine::Vec2 p, Engine::Vec2 center, float radius);
    static bool LineCircleOverlap(Engine::Vec2 p1, Engine::Vec2 p2, Engine::Vec2 center, float radius);
    static bool RaySphereIntersect(const Ray& ray, Engine::Vec3 center, float radius, float& t);
    static bool RaySphereIntersect(const Ray& objectSpaceRay, float radius, float& t);
    static bool CapsuleCapsuleOverlap(Engine::Vec3 x1, Engine::Vec3 x2, float xr, Engine::Vec3 y1, Engine::Vec3 y2,
                                      float yr);  // of endless capsules
    static bool SphereCapsuleOverlap(Engine::Vec3 s, float sr, Engine::Vec3 c1, Engine::Vec3 c2, float cr);
    static bool SphereAABBOverlap(Engine::Vec3 center, float radius, const Engine::Bounds& box);

    static int NearestPowerOf2(int x);  // the next one from three quarters of it on
    static int NextPowOfTwo(int n);
};

}  // namespace QARVO::Common

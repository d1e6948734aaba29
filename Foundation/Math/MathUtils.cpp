/*
 * Computes eased values, points and tangents on curves, overlaps between simple shapes, and powers
 * of two, without any stored state. The spline functions build on one another: those over a list
 * of nodes pick a segment and pass its four nodes to the timed ones, which bring time to 0..1 and
 * hand over to the Hermite formulas of the header. Most overlap tests find the nearest point first
 * and then compare squared distances, which needs no square root.
 */
#include "Foundation/Math/MathUtils.h"

#include <bit>

namespace QARVO::Common {

using Engine::Clamp01;
using Engine::Vec2;
using Engine::Vec3;

float MathUtils::EaseIn(float a, float b, float t) { return Engine::Lerp(a, b, EaseIn(Clamp01(t))); }
float MathUtils::SmootherStep(float from, float to, float t) {
    const float u = Clamp01(t);
    // The slope and its change are both zero at either end, so joined moves show no jerk. Halfway,
    // 0.125 * (0.5 * (3 - 15) + 10) gives 0.5.
    return Engine::Lerp(from, to, u * u * u * (u * (6.0f * u - 15.0f) + 10.0f));
}
float MathUtils::Berp(float start, float end, float t) {
    const float u = Clamp01(t);
    // At u = 1 the power is 0 and only u remains, so the result lands on the end. The clamp above
    // also keeps the base of the power from going negative, which would give NaN.
    const float swing = std::sin(u * Engine::Pi * (0.2f + 2.5f * u * u * u)) * std::pow(1.0f - u, 2.2f) + u;
    return start + (end - start) * swing * (1.0f + 1.2f * (1.0f - u));
}

Vec3 MathUtils::QuadraticInterpolate(float t, Vec3 p0, Vec3 p1, Vec3 p2) {
    const float u = Clamp01(t);
    return p0 * ((u - 0.5f) * (u - 1.0f)) + p1 * (u * (u - 1.0f)) + p2 * (u * (u - 0.5f));
}

// Splines

Vec3 MathUtils::CatmulRomInterpolate(float t, Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3) {
    // Each tangent is half the way between the neighbours of its point, so curves that share a
    // point also share their direction there. t is not limited here.
    return HermiteInterpolate(t, p1, (p2 - p0) / 2.0f, p2, (p3 - p1) / 2.0f);
}
Vec3 MathUtils::CatmulRomInterpolate(float t, Vec3 p0, float t0, Vec3 p1, float t1, Vec3 p2, float t2, Vec3 p3,
                                     float t3) {
    const float d = t2 - t1;
    // The Hermite formula runs over 0..1, so slopes per unit of time are scaled by the segment's
    // duration d. With times 0, 1, 3, 4 and t = 2, d is 2, the parameter 0.5, and the first
    // tangent (p2 - p0) * 2/3. t1 and t2 must differ, or this divides by zero.
    return HermiteInterpolate((t - t1) / d, p1, (p2 - p0) * (d / (t2 - t0)), p2, (p3 - p1) * (d / (t3 - t1)));
}
Vec3 MathUtils::CatmulRomDerivativeInterpolate(float t, Vec3 p0, float t0, Vec3 p1, float t1, Vec3 p2, float t2,
                                               Vec3 p3, float t3) {
    const float d = t2 - t1;
    // This is the change over the whole segment, d times the change per unit of time, so its
    // length depends on how far apart the nodes are in time.
    return HermiteDerivativeInterpolate((t - t1) / d, p1, (p2 - p0) * (d / (t2 - t0)), p2, (p3 - p1) * (d / (t3 - t1)));
}
Vec3 MathUtils::CatmulRomInterpolate(const Waypoint& w0, const Waypoint& w1, const Waypoint& w2, const Waypoint& w3,
                                     float t) {
    return CatmulRomInterpolate(t, w0.p, w0.t, w1.p, w1.t, w2.p, w2.t, w3.p, w3.t);
}
Vec3 MathUtils::ThreePointSplineInterpolate(float t, Vec3 p0, Vec3 p1, Vec3 p2) {
    const float u = Clamp01(t);
    // The outer points stand in for their missing neighbours. Both halves meet in p1: 0.5 takes
    // the second branch with parameter 0.
    return u < 0.5f ? CatmulRomInterpolate(2.0f * u, p0, p0, p1, p2)
                    : CatmulRomInterpolate(2.0f * u - 1.0f, p0, p1, p2, p2);
}

/// The first node that lies at that time or later; their number when there is none.
static int NodeAt(float t, std::span<const Waypoint> nodes) {
    return static_cast<int>(
        std::find_if(nodes.begin(), nodes.end(), [t](const Waypoint& node) { return node.t >= t; }) - nodes.begin());
}
void MathUtils::LinearInterpolate(float t, std::span<const Waypoint> nodes, Vec3& position, Vec3& tangent) {
    if (nodes.size() < 2)
        return;
    const int last = static_cast<int>(nodes.size()) - 1, next = NodeAt(t, nodes);
    // At or before the first node, and after the last, a and b are the same node, so the tangent
    // is zero there. With times 0, 1, 2, t = 1.5 finds next = 2 and goes from node 1 to node 2.
    const Waypoint& a = nodes[std::clamp(next - 1, 0, last)];
    const Waypoint& b = nodes[std::min(next, last)];
    position = Engine::Lerp(a.p, b.p, Engine::InverseLerp(a.t, b.t, t));
    tangent = b.p - a.p;
}
void MathUtils::CatmulRomInterpolate(float t, std::span<const Waypoint> nodes, Vec3& position, Vec3& tangent) {
    if (nodes.size() < 2)
        return;
    const int last = static_cast<int>(nodes.size()) - 1;
    const int next = std::clamp(NodeAt(t, nodes), 1, last);  // the segment ends here
    const auto node = [&](int index) { return nodes[std::clamp(index, 0, last)]; };
    // Past either end the outermost node is repeated. Its tangent then spans just this segment,
    // and the divisor t2 - t0 or t3 - t1 stays above zero because w1.t and w2.t differ.
    const Waypoint w0 = node(next - 2), w1 = node(next - 1), w2 = node(next), w3 = node(next + 1);
    if (w1.t == w2.t) {  // two nodes at one time: nothing to go through
        position = w2.p;
        tangent = w2.p - w1.p;
        return;
    }
    // Times beyond the path stay on its end nodes, but unlike in LinearInterpolate the tangent
    // there is still that of the curve.
    const float at = std::clamp(t, w1.t, w2.t);
    position = CatmulRomInterpolate(w0, w1, w2, w3, at);
    tangent = CatmulRomDerivativeInterpolate(at, w0.p, w0.t, w1.p, w1.t, w2.p, w2.t, w3.p, w3.t);
}
void MathUtils::CatmulRomSubdivide(std::span<const Vec3> inPoints, int segmentSlices, std::vector<Vec3>& outPoints) {
    // The output is emptied before the input is read, so inPoints must not view outPoints.
    outPoints.clear();
    if (inPoints.size() < 4) {
        outPoints.assign(inPoints.begin(), inPoints.end());
        return;
    }
    const std::size_t last = inPoints.size() - 1;
    // Each slice adds the point where it begins: 4 points with 5 slices give 15, and the last
    // input point is not among them.
    for (std::size_t i = 0; i < last; ++i)
        for (int j = 0; j < segmentSlices; ++j)
            outPoints.push_back(CatmulRomInterpolate(static_cast<float>(j) / static_cast<float>(segmentSlices),
                                                     inPoints[i == 0 ? 0 : i - 1], inPoints[i], inPoints[i + 1],
                                                     inPoints[std::min(i + 2, last)]));
}

// Overlaps

bool MathUtils::CirclePointOverlap(Vec2 p, Vec2 center, float radius) {
    return Dot(p - center, p - center) <= radius * radius;
}
bool MathUtils::LineCircleOverlap(Vec2 p1, Vec2 p2, Vec2 center, float radius) {
    const Vec2 way = p2 - p1;
    const float length2 = Dot(way, way);
    // How far along the segment its nearest point to the center lies. For (0,0) to (4,0) and a
    // center at (6,1), 24 / 16 is limited to 1, which is p2. A segment without length uses p1
    // instead of dividing by zero.
    const float t = length2 > 0.0f ? Clamp01(Dot(way, center - p1) / length2) : 0.0f;
    return CirclePointOverlap(p1 + way * t, center, radius);
}
bool MathUtils::RaySphereIntersect(const Ray& ray, Vec3 center, float radius, float& t) {
    return RaySphereIntersect({ray.origin - center, ray.direction}, radius, t);
}
bool MathUtils::RaySphereIntersect(const Ray& objectSpaceRay, float radius, float& t) {
    const Vec3 o = objectSpaceRay.origin, d = objectSpaceRay.direction;
    const float a = Dot(d, d), b = 2.0f * Dot(d, o), c = Dot(o, o) - radius * radius;
    const float square = b * b - 4.0f * a * c;
    if (square < 0.0f || a == 0.0f)
        return false;
    // The root whose terms have the same sign loses no digits; the other one follows from it.
    const float root = std::sqrt(square);
    const float q = b < 0.0f ? (root - b) / 2.0f : (-b - root) / 2.0f;
    // q is zero only when b and the root both are; then both solutions are 0, and c / q would be 0
    // / 0.
    const float first = q / a, second = q != 0.0f ? c / q : first;
    const auto [near, far] = std::minmax(first, second);
    if (far < 0.0f)
        return false;
    // A negative near means that the ray starts inside, so the way out counts. From the center
    // with radius 2 and direction (1,0,0) the roots are -2 and 2, and t becomes 2. On a miss t
    // stays unwritten.
    t = near >= 0.0f ? near : far;
    return true;
}
bool MathUtils::CapsuleCapsuleOverlap(Vec3 x1, Vec3 x2, float xr, Vec3 y1, Vec3 y2, float yr) {
    const Vec3 axis = x2 - x1, between = y1 - x1;
    const Vec3 n = Cross(axis, y2 - y1);
    // The distance between the two axis lines: measured across the shared direction when they are
    // parallel, otherwise along their common normal.
    const float distance = AreEqual(n, Vec3{}) ? Length(Cross(between, Normalized(axis)))  // side by side
                                               : std::abs(Dot(between, Normalized(n)));
    return distance < xr + yr;
}
bool MathUtils::SphereCapsuleOverlap(Vec3 s, float sr, Vec3 c1, Vec3 c2, float cr) {
    const Vec3 axis = c2 - c1, fromStart = s - c1;
    const float length2 = Dot(axis, axis);
    const float t = length2 > 0.0f ? Clamp01(Dot(axis, fromStart) / length2) : 0.0f;
    const Vec3 apart = fromStart - axis * t;
    // Mere touching is no overlap here, while the circle and box tests count it.
    return Dot(apart, apart) < (sr + cr) * (sr + cr);
}
bool MathUtils::SphereAABBOverlap(Vec3 center, float radius, const Engine::Bounds& box) {
    float distance2 = 0.0f;
    for (int axis = 0; axis < 3; ++axis) {
        // At most one of the two terms is above zero, and both are 0 while the center lies within
        // the box on this axis.
        const float apart = std::max(box.min[axis] - center[axis], 0.0f) + std::max(center[axis] - box.max[axis], 0.0f);
        distance2 += apart * apart;
    }
    return distance2 <= radius * radius;
}

int MathUtils::NearestPowerOf2(int x) {
    // Adding a third lifts three quarters of a power up to that power; the exponent bits of the
    // double then round down. 6 becomes 8 and gives 8, 5 becomes 6 and gives 4. The sum has to fit
    // an int.
    const auto y = std::bit_cast<std::uint64_t>(static_cast<double>(x + x / 3));
    const int exponent = static_cast<int>(y >> 52 & 0x7ff) - 1023;
    return 1 << (exponent & 31);
}
int MathUtils::NextPowOfTwo(int n) {
    int power = 1;
    // Stops at 2^30, since one more doubling would overflow; a larger n gets that too. 5 gives 8,
    // 8 stays 8, and zero or less gives 1.
    while (power < n && power < 1 << 30)
        power *= 2;
    return power;
}

}  // namespace QARVO::Common

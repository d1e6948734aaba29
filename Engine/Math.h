#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <optional>
#include <string_view>

/// World units, seconds, and degrees for everything that people read or write.
/// x points right, y up, z forward, along the track.
namespace Engine {

constexpr float Pi = 3.14159265358979f;
constexpr float ToRadians = Pi / 180.0f;
constexpr float ToDegrees = 180.0f / Pi;

struct Vec2 {
    float x = 0.0f, y = 0.0f;

    friend constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vec2 operator*(Vec2 a, float s) { return {a.x * s, a.y * s}; }
    friend constexpr bool operator==(Vec2, Vec2) = default;
};
constexpr Vec2 Scaled(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
inline float Length(Vec2 a) { return std::sqrt(Dot(a, a)); }

struct Vec3 {
    float x = 0.0f, y = 0.0f, z = 0.0f;

    constexpr float& operator[](int axis) { return axis == 0 ? x : axis == 1 ? y : z; }
    constexpr float operator[](int axis) const { return axis == 0 ? x : axis == 1 ? y : z; }
    friend constexpr Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vec3 operator-(Vec3 a) { return {-a.x, -a.y, -a.z}; }
    friend constexpr Vec3 operator*(Vec3 a, float s) { return {a.x * s, a.y * s, a.z * s}; }
    friend constexpr Vec3 operator*(float s, Vec3 a) { return a * s; }
    friend constexpr Vec3 operator/(Vec3 a, float s) { return {a.x / s, a.y / s, a.z / s}; }
    constexpr Vec3& operator+=(Vec3 b) { return *this = *this + b; }
    constexpr Vec3& operator-=(Vec3 b) { return *this = *this - b; }
    constexpr Vec3& operator*=(float s) { return *this = *this * s; }
    friend constexpr bool operator==(Vec3, Vec3) = default;  // to the digit; see also AreEqual
};
constexpr Vec3 Right{1.0f, 0.0f, 0.0f}, Up{0.0f, 1.0f, 0.0f}, Forward{0.0f, 0.0f, 1.0f}, One{1.0f, 1.0f, 1.0f};

constexpr float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
constexpr Vec3 Scaled(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
inline float Length(Vec3 a) { return std::sqrt(Dot(a, a)); }
inline float Distance(Vec3 a, Vec3 b) { return Length(a - b); }
Vec3 Normalized(Vec3 a);  // zero stays zero
constexpr bool AreEqual(Vec3 a, Vec3 b) { return Dot(a - b, a - b) < 1e-10f; }

/// A rotation. Positive angles turn Forward down about x, and Forward to the right about y.
struct Quat {
    float x = 0.0f, y = 0.0f, z = 0.0f, w = 1.0f;

    /// About z first, then x, then y; degrees.
    static Quat FromEuler(Vec3 degrees);
    static Quat AboutAxis(Vec3 axis, float degrees);  // the axis may have any length but zero
    Vec3 ToEuler() const;                             // 0 to 360

    friend Quat operator*(Quat a, Quat b);  // b first, then a
    friend Vec3 operator*(Quat q, Vec3 v);
    Quat Inverse() const { return {-x, -y, -z, w}; }
    friend constexpr bool operator==(Quat, Quat) = default;
};
constexpr float Dot(Quat a, Quat b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }
constexpr bool AreEqual(Quat a, Quat b) { return Dot(a, b) > 0.999999f; }
Quat Normalized(Quat q);
Quat Slerp(Quat a, Quat b, float t);
Quat LookRotation(Vec3 forward, Vec3 up = Up);  // a zero direction gives no rotation

/// Columns of an affine or projective transform.
struct Mat4 {
    using Column = float __attribute__((ext_vector_type(4)));                // the processor works on all four at once
    Column m[4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};  // [column][row]

    static Mat4 Placed(Vec3 position, Quat rotation, Vec3 scale);
    friend Mat4 operator*(const Mat4& a, const Mat4& b);
    Vec3 Point(Vec3 p) const;      // with translation
    Vec3 Direction(Vec3 d) const;  // without
    Vec3 Position() const { return {m[3][0], m[3][1], m[3][2]}; }
    Mat4 Inverse() const;  // of any invertible matrix
};

struct Vec4 {
    float x = 0.0f, y = 0.0f, z = 0.0f, w = 0.0f;

    friend constexpr bool operator==(Vec4, Vec4) = default;
};

enum class Axis { Horizontal, Vertical };

/// A flat box along the axes.
struct Rect {
    Vec2 min, max;

    constexpr Vec2 Size() const { return max - min; }
    constexpr Vec2 Center() const { return (min + max) * 0.5f; }
    constexpr bool Contains(Vec2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }
    friend constexpr bool operator==(Rect, Rect) = default;
};

/// A box along the axes.
struct Bounds {
    Vec3 min, max;

    static constexpr Bounds Around(Vec3 center, Vec3 size) { return {center - size * 0.5f, center + size * 0.5f}; }
    constexpr Vec3 Center() const { return (min + max) * 0.5f; }
    constexpr Vec3 Size() const { return max - min; }
    constexpr Vec3 Extents() const { return (max - min) * 0.5f; }
    Bounds Moved(const Mat4& transform) const;  // the box around the moved corners
    Bounds With(Vec3 point) const;
    Bounds With(const Bounds& other) const { return With(other.min).With(other.max); }
    constexpr bool Contains(Vec3 p) const {
        return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y && p.z >= min.z && p.z <= max.z;
    }
    constexpr bool Overlaps(const Bounds& b) const {
        return min.x <= b.max.x && max.x >= b.min.x && min.y <= b.max.y && max.y >= b.min.y && min.z <= b.max.z &&
               max.z >= b.min.z;
    }
    friend constexpr bool operator==(const Bounds&, const Bounds&) = default;
};

struct Color {
    float r = 1.0f, g = 1.0f, b = 1.0f, a = 1.0f;

    friend constexpr Color operator*(Color c, float s) { return {c.r * s, c.g * s, c.b * s, c.a * s}; }
    friend constexpr Color operator+(Color c, Color d) { return {c.r + d.r, c.g + d.g, c.b + d.b, c.a + d.a}; }
    friend constexpr bool operator==(Color, Color) = default;
};
/// "#" and 3, 4, 6 or 8 hexadecimal digits, or one of the sixteen basic colour names of HTML.
std::optional<Color> ParseHtmlColor(std::string_view text);

// Scalars

constexpr float Clamp01(float value) { return value > 0.0f ? (value < 1.0f ? value : 1.0f) : 0.0f; }
template <class T>
constexpr T LerpUnclamped(T a, T b, float t) {
    return a + (b - a) * t;
}
constexpr Color LerpUnclamped(Color a, Color b, float t) { return a + (b + a * -1.0f) * t; }
template <class T>
constexpr T Lerp(T a, T b, float t) {
    return LerpUnclamped(a, b, Clamp01(t));
}
constexpr float InverseLerp(float a, float b, float value) { return a == b ? 0.0f : Clamp01((value - a) / (b - a)); }
inline float Nearest(float value) { return std::nearbyint(value); }  // ties to the even integer
/// A number as an integer, downwards; what is out of range or no number takes the nearest bound, or 0.
int FloorToInt(float value);
int NearestInt(float value);
inline float Repeat(float t, float length) {
    return std::min(std::max(t - std::floor(t / length) * length, 0.0f), length);
}
inline float PingPong(float t, float length) { return length - std::abs(Repeat(t, length * 2.0f) - length); }
bool Approximately(float a, float b);
constexpr float MoveTowards(float current, float target, float step) {
    return target > current ? (target - current <= step ? target : current + step)
                            : (current - target <= step ? target : current - step);
}
Vec3 MoveTowards(Vec3 current, Vec3 target, float step);
constexpr float SmoothStep(float t) { return t = Clamp01(t), t * t * (3.0f - 2.0f * t); }
float DeltaAngle(float from, float to);  // the shortest way, -180 to 180
float LerpAngle(float a, float b, float t);
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float deltaTime);
float SmoothDampAngle(float current, float target, float& velocity, float smoothTime, float deltaTime);
Vec3 SmoothDamp(Vec3 current, Vec3 target, Vec3& velocity, float smoothTime, float deltaTime);
float Noise(float x, float y);  // Perlin noise, 0 to 1, the same in every run

}  // namespace Engine

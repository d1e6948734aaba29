#pragma once

#include "Engine/ValueType.h"

#include <vector>

namespace Engine {

/// How something that has a length goes on after its end.
enum class WrapMode { Default = 0, Once = 1, Loop = 2, PingPong = 4, ClampForever = 8 };

/// A value over time, through keys with slopes.
class Curve {
public:
    struct Key {
        float time = 0.0f;
        float value = 0.0f;
        float inTangent = 0.0f;  // slope before the key
        float outTangent = 0.0f;
        friend bool operator==(const Key&, const Key&) = default;
    };

    Curve() = default;
    explicit Curve(std::vector<Key> keys, WrapMode before = WrapMode::Once, WrapMode after = WrapMode::Once);
    static Curve Linear() { return Line(0.0f, 0.0f, 1.0f, 1.0f); }
    static Curve Flat(float value = 0.0f) { return Line(0.0f, value, 1.0f, value); }
    static Curve Line(float fromTime, float fromValue, float toTime, float toValue);

    float Evaluate(float time) const;  // 0 without keys
    const std::vector<Key>& Keys() const { return _keys; }
    float Length() const { return _keys.empty() ? 0.0f : _keys.back().time; }  // time of the last key
    friend bool operator==(const Curve&, const Curve&) = default;

private:
    std::vector<Key> _keys;             // by time
    WrapMode _before = WrapMode::Once;  // the first value
    WrapMode _after = WrapMode::Once;   // the last value
};

template <>
inline constexpr bool IsWhole<Curve> = true;

}  // namespace Engine

/*
 * Evaluates a curve through keys that the constructor sorts by time. A time outside the keys is
 * first wrapped as _before or _after says, then the value comes from the cubic between the two
 * neighbouring keys.
 */
#include "Engine/Curve.h"

#include "Engine/Math.h"

#include <algorithm>

namespace Engine {

Curve::Curve(std::vector<Key> keys, WrapMode before, WrapMode after)
    : _keys(std::move(keys)), _before(before), _after(after) {
    // Stable, so keys with equal times stay in the order given, and at that very time the last of
    // them counts.
    std::stable_sort(_keys.begin(), _keys.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
}

Curve Curve::Line(float fromTime, float fromValue, float toTime, float toValue) {
    // Keys at equal times would divide by zero, so they get a flat slope.
    const float slope = fromTime == toTime ? 0.0f : (toValue - fromValue) / (toTime - fromTime);
    return Curve({{fromTime, fromValue, slope, slope}, {toTime, toValue, slope, slope}});
}

float Curve::Evaluate(float time) const {
    if (_keys.empty())
        return 0.0f;
    const float start = _keys.front().time, length = _keys.back().time - start;
    // Modes other than Loop and PingPong leave the time outside, where the first or last value is
    // returned below.
    const WrapMode mode = time < start ? _before : time > _keys.back().time ? _after : WrapMode::Once;
    if (length > 0.0f && mode == WrapMode::Loop)
        time = start + Repeat(time - start, length);
    else if (length > 0.0f && mode == WrapMode::PingPong)
        time = start + PingPong(time - start, length);

    const auto next =
        std::upper_bound(_keys.begin(), _keys.end(), time, [](float t, const Key& key) { return t < key.time; });
    if (next == _keys.begin())
        return _keys.front().value;
    if (next == _keys.end())
        return _keys.back().value;
    // Here a.time <= time < b.time, so width is above 0. Slopes are per unit of time and are
    // scaled by width: for Line(0, 0, 2, 4) at time 1, t is 0.5 and the terms are 0 + 0.5 + 2 -
    // 0.5 = 2.
    const Key &a = *(next - 1), &b = *next;
    const float width = b.time - a.time, t = (time - a.time) / width, t2 = t * t, t3 = t2 * t;
    return (2.0f * t3 - 3.0f * t2 + 1.0f) * a.value + (t3 - 2.0f * t2 + t) * width * a.outTangent +
           (3.0f * t2 - 2.0f * t3) * b.value + (t3 - t2) * width * b.inTangent;
}

}  // namespace Engine

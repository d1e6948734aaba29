#pragma once

namespace Engine {

/// The clock of the running world. It stands still within a frame. A moment is a `double`: once a game has been open
/// for a week, a `float` moves in 16 steps a second.
class Time {
public:
    static float Delta() { return _delta; }  // scaled seconds since the last frame, at most 1/15 unscaled
    static float UnscaledDelta() { return _unscaledDelta; }                          // real seconds
    static double Now() { return _now; }                                             // sum of all Delta
    static float Since(double moment) { return static_cast<float>(_now - moment); }  // of Now
    static double RealTime() { return _realTime; }
    static int Frame() { return _frame; }

    static float Scale() { return _scale; }
    static void SetScale(float scale) { _scale = scale; }  // counts from the next frame on; 0 is legal

private:
    friend class World;
    static void Reset();
    static void Advance(float unscaledSeconds);

    static inline float _delta = 0.0f;
    static inline float _unscaledDelta = 0.0f;
    static inline double _now = 0.0;
    static inline double _realTime = 0.0;
    static inline int _frame = 0;
    static inline float _scale = 1.0f;
};

}  // namespace Engine

#pragma once

#include "Engine/Math.h"

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Dunrail {

/// Values that glide to their target instead of jumping: call Update once a frame.
struct SmoothFloat {
    float Value = 0.0f;
    float Target = 0.0f;
    float Duration = 0.0f;  // seconds, about; 0 arrives within one frame

    SmoothFloat() = default;
    SmoothFloat(float value) : Value(value), Target(value) {}
    operator float() const { return Value; }

    void Update();

private:
    float _velocity = 0.0f;
};

/// Always whole, rounded up: a rising value arrives as soon as it is within one of its target.
struct SmoothInt {
    int Value = 0;
    int Target = 0;
    float Duration = 0.0f;

    SmoothInt() = default;
    SmoothInt(int value) : Value(value), Target(value) {}
    operator int() const { return Value; }

    int Update();  // by how much it has changed

private:
    float _velocity = 0.0f;
};

struct SmoothVector3 {
    Engine::Vec3 Value;
    Engine::Vec3 Target;
    Engine::Vec3 Duration;  // one for each axis

    SmoothVector3() = default;
    SmoothVector3(Engine::Vec3 value) : Value(value), Target(value) {}
    operator Engine::Vec3() const { return Value; }

    void Update();

private:
    Engine::Vec3 _velocity;
};

/// A stretch from one whole number to another.
class IntInterval {
public:
    IntInterval() = default;
    IntInterval(int start, int end) : _start(start), _end(end) {}

    int Start() const { return _start; }
    int End() const { return _end; }
    int GetLength() const { return _end - _start; }  // negative when it runs backwards

private:
    friend void Describe(Engine::TypeBuilder<IntInterval>& type);

    int _start = 0;
    int _end = 0;
};

}  // namespace QARVO::Dunrail

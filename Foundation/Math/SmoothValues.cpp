/*
 * Moves values toward their targets a little with each Update, through one shared Step. The
 * velocity it leaves behind must last from call to call, or the motion would start anew every
 * time. The descriptions register value, target and duration, but not that velocity.
 */
#include "Foundation/Math/SmoothValues.h"

#include "Engine/Time.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

static float Step(float value, float target, float& velocity, float duration) {
    const float result = Engine::SmoothDamp(value, target, velocity, duration, Engine::Time::Delta());
    // A NaN kept in the value would spoil every later step.
    return std::isnan(result) ? value : result;
}

void SmoothFloat::Update() { Value = Step(Value, Target, _velocity, Duration); }

int SmoothInt::Update() {
    if (Value == Target)
        return 0;
    const int before = Value;
    const float result = Step(static_cast<float>(Value), static_cast<float>(Target), _velocity, Duration);
    // A falling 10 with a result of 9.2 stays 10; the kept velocity carries it on until a step
    // reaches 9 or less.
    Value = Engine::FloorToInt(std::ceil(result));
    return Value - before;
}

void SmoothVector3::Update() {
    for (int axis = 0; axis < 3; ++axis)
        Value[axis] = Step(Value[axis], Target[axis], _velocity[axis], Duration[axis]);
}

static void Describe(Engine::TypeBuilder<SmoothFloat>& type) {
    type.Field<&SmoothFloat::Value>().Field<&SmoothFloat::Target>().Field<&SmoothFloat::Duration>();
}
static const Engine::Described<SmoothFloat> smoothFloat;

static void Describe(Engine::TypeBuilder<SmoothInt>& type) {
    type.Field<&SmoothInt::Value>().Field<&SmoothInt::Target>().Field<&SmoothInt::Duration>();
}
static const Engine::Described<SmoothInt> smoothInt;

static void Describe(Engine::TypeBuilder<SmoothVector3>& type) {
    type.Field<&SmoothVector3::Value>().Field<&SmoothVector3::Target>().Field<&SmoothVector3::Duration>();
}
static const Engine::Described<SmoothVector3> smoothVector3;

// Not static like the others: the class names it as a friend, which already gives it external
// linkage.
void Describe(Engine::TypeBuilder<IntInterval>& type) {
    type.Field<&IntInterval::_start>().Field<&IntInterval::_end>();
}
static const Engine::Described<IntInterval> intInterval;

}  // namespace QARVO::Dunrail

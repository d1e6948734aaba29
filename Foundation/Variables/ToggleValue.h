#pragma once

#include "Engine/Curve.h"

namespace QARVO::Common {

/// A value with a switch beside it. Who uses it decides what the switch means.
template <class T>
struct ToggleValue {
    bool On = false;
    T Value{};

    explicit operator T() const { return Value; }
};
struct ToggleBool final : ToggleValue<bool> {};
struct ToggleInt final : ToggleValue<int> {};
struct ToggleFloat final : ToggleValue<float> {};
struct ToggleAnimationCurve final : ToggleValue<Engine::Curve> {};

}  // namespace QARVO::Common

#pragma once

namespace QARVO::Dunrail {

/// What a finger can say.
enum class GestureInputType {
    None = 0,
    Up = 1,
    Down = 2,
    Left = 3,
    Right = 4,
    SingleTap = 5,         // every tap
    DelayedSingleTap = 6,  // a tap that is no second one
    DoubleTap = 7,
};

}  // namespace QARVO::Dunrail

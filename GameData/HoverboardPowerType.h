#pragma once

namespace QARVO::Dunrail {

/// What a board can do.
enum class HoverboardPowerType {
    None,
    SuperJump,
    StayLow,
    SuperSpeed,
    Speed,
    DoubleJump,
    SmoothDrift,
    ZapSideways,
    Vanity,
};

}  // namespace QARVO::Dunrail

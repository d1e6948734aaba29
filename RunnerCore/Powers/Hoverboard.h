#pragma once

#include "Engine/Ref.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail {

class HoverboardAnimationData;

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

/// One power of a board.
struct HoverboardPower {
    HoverboardPowerType PowerType = HoverboardPowerType::None;
    std::string CustomPowerEffectId;  // empty: what all boards with this power do

    friend bool operator==(const HoverboardPower&, const HoverboardPower&) = default;
};

/// The board of a run.
struct Hoverboard {
    Engine::Ref<HoverboardAnimationData> AnimationData;  // how the runner stands on it; may be none
    std::vector<HoverboardPower> Powers;
};

}  // namespace QARVO::Dunrail

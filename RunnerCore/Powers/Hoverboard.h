#pragma once

#include "Engine/Ref.h"
#include "GameData/HoverboardPowerType.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail {

class HoverboardAnimationData;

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

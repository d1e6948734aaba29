#pragma once

#include "GameData/Currency.h"

#include <optional>
#include <string>

class QarvoRandom;

namespace QARVO::Dunrail::Meta {

/// Stand-in: won loot boxes wait in the wallet until there is a screen that opens them.
class RewardsManager {
public:
    void SetRandom(QarvoRandom& /*random*/) {}
    std::optional<std::string> PeekNextLootBoxInQueue(RewardOrigin /*lootboxOrigin*/) const {
        return std::nullopt;
    }
};

}  // namespace QARVO::Dunrail::Meta

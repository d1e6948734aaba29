#pragma once

#include "GameData/Currency.h"

#include <string>

namespace QARVO::Dunrail::Meta::Data {

enum class RewardType { Default, LootBox, Currency, Character, Trophy, Hoverboard, City, Upgrade };

/// One thing that a player can be given.
struct RewardItemData {
    RewardType Type = RewardType::Default;
    std::string ID;  // what it names depends on the type: a currency, a loot box, an outfit
    int Value = 1;
    int Multiplier = 0;
    Meta::RewardOrigin RewardOrigin = Meta::RewardOrigin::Default;

    friend bool operator==(const RewardItemData& a, const RewardItemData& b) {  // wherever they came from
        return a.ID == b.ID && a.Type == b.Type && a.Value == b.Value && a.Multiplier == b.Multiplier;
    }
};

}  // namespace QARVO::Dunrail::Meta::Data

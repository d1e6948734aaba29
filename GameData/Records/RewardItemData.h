#pragma once

#include "GameData/Currency.h"
#include "GameData/ItemIdentifiers.h"

#include <string>

namespace QARVO::Dunrail::Meta::Data {

enum class RewardType { Default, LootBox, Currency, Character, Trophy, Hoverboard, City, Upgrade };

/// One thing that a player can be given.
struct RewardItemData {
    RewardType Type = RewardType::Default;
    std::string ID;  // by type: "Coins", a loot box, "torvin.default", a trophy, a board, a city, a power-up
    int Value = 1;
    int Multiplier = 0;

    Meta::RewardOrigin RewardOrigin = Meta::RewardOrigin::Default;  // set by whoever grants it

    bool IsCurrency() const { return Type == RewardType::Currency; }
    bool IsConsumable() const {
        return Type == RewardType::Currency || Type == RewardType::Trophy || Type == RewardType::LootBox;
    }
    CurrencyType GetCurrencyType() const { return IsCurrency() ? Meta::Currency::ToCurrency(ID) : CurrencyType::None; }
    CharacterOutfitIdentifier GetCharacterOutfitId() const { return CharacterOutfitIdentifier::FromID(ID); }
    BoardUpgradeIdentifier GetBoardUpgradeId() const { return BoardUpgradeIdentifier::FromID(ID); }

    friend bool operator==(const RewardItemData& a, const RewardItemData& b) {  // wherever they came from
        return a.ID == b.ID && a.Type == b.Type && a.Value == b.Value && a.Multiplier == b.Multiplier;
    }
};

}  // namespace QARVO::Dunrail::Meta::Data

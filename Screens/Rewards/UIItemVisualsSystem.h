#pragma once

#include "Foundation/Math/SmoothValues.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "GameData/Currency.h"
#include "UI/Looks/ItemVisuals.h"

#include <string_view>

namespace QARVO::Dunrail {

namespace Meta::Data {
enum class LootTableEntryType;
}

/// How a box looks, by the id of its looks in the game data.
class LootboxVisuals final : public IDReferencedItemVisuals {};
class TrophyVisuals final : public IDReferencedItemVisuals {};

/// How an amount of some currency looks: one coin, a few, a heap.
struct CurrencyPackVisuals {
    IntInterval _currencyRange{0, 100};  // its start is left out
    Dunrail::ItemVisualSet _itemVisualSet;

    bool IsInRange(int amount) const { return amount > _currencyRange.Start() && amount <= _currencyRange.End(); }
    const Engine::Ref<Engine::Sprite>& GetIcon() const { return _itemVisualSet.Icon(); }
    const Engine::Ref<Engine::SceneObject>& GetMenuModelTemplate() const { return _itemVisualSet.MenuModel(); }
};

class CurrencyVisuals final : public Engine::DataObject {
public:
    Meta::CurrencyType Type() const { return _type; }
    const std::string& CustomFormat() const { return _customFormat; }
    bool ShowIconWithAmount() const { return _showIconWithAmount; }
    const Engine::Ref<Engine::Sprite>& Icon() const { return _icon; }

    /// More than the largest pack looks like the largest; less than any has no look.
    const CurrencyPackVisuals* GetPackVisuals(int amount) const;

private:
    friend void Describe(Engine::TypeBuilder<CurrencyVisuals>& type);
    Meta::CurrencyType _type = Meta::CurrencyType::None;
    std::string _customFormat;  // of amounts, such as "x{0}"
    bool _showIconWithAmount = false;
    Engine::Ref<Engine::Sprite> _icon;
    std::vector<CurrencyPackVisuals> _packs;  // by rising amounts
};

/// Knows a picture and a model for whatever players can be given. None where there isn't any.
class UIItemVisualsSystem final : public Common::DataAssetSystem {
public:
    using Picture = Engine::Ref<Engine::Sprite>;
    using Model = Engine::Ref<Engine::SceneObject>;  // a template

    const LootboxVisuals* GetLootboxVisuals(std::string_view lootboxVisualId) const;
    Picture GetLootBoxIcon(std::string_view lootBoxVisualId) const;
    Model GetLootBoxMenuModel(std::string_view lootBoxVisualId) const;
    Model GetTrophyModel(std::string_view trophyId) const;
    Picture GetTrophyIcon(std::string_view trophyTarget) const;
    const CurrencyVisuals* GetCurrencyVisuals(Meta::CurrencyType type) const;
    Picture GetCurrencyIcon(Meta::CurrencyType type) const;
    Picture GetCurrencyPackIcon(Meta::CurrencyType type, int value) const;
    Model GetCurrencyPackMenuModel(Meta::CurrencyType type, int value) const;
    Picture GetGenericLootableEntry(Meta::Data::LootTableEntryType type) const;
    Picture GetAchievementTierIcon(int achievementTier) const;  // beyond the last one: the last
    Picture GetBackground(std::string_view name) const;         // in small letters

private:
    friend void Describe(Engine::TypeBuilder<UIItemVisualsSystem>& type);
    const TrophyVisuals* FindTrophy(std::string_view id) const;
    const CurrencyPackVisuals* FindPack(Meta::CurrencyType type, int value) const;

    // Set in content.
    std::vector<Engine::Ref<LootboxVisuals>> _lootBoxVisuals;
    std::vector<Engine::Ref<CurrencyVisuals>> _currencyVisuals;
    std::vector<Picture> _achievementTierIcons;
    std::vector<Engine::Ref<TrophyVisuals>> _trophyVisuals;
    std::vector<Picture> _backgrounds;
    Picture _defaultTokensIcon;
    Picture _defaultTrophiesIcon;
};

}  // namespace QARVO::Dunrail

/*
 * Looks up pictures and menu models for game items in lists that are set in content. A query by
 * id, or by currency and amount, first finds a record and then takes the icon or model from it; a
 * miss travels on as a null pointer and ends as an empty reference. Tier icons, backgrounds and
 * generic icons need no record and come straight from picture fields. Searches run from the front,
 * so the first match wins where entries repeat. The descriptions at the end name the fields that
 * content fills.
 */
#include "Screens/Rewards/UIItemVisualsSystem.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Text.h"
#include "Engine/Ui/Sprite.h"
#include "GameData/Records/LootTables.h"

namespace QARVO::Dunrail {

using Meta::CurrencyType;
using Meta::Data::LootTableEntryType;

// With packs of 0 to 100 and 100 to 500, an amount of 100 gets the first, 101 the second, 900 the
// second again and 0 none.
const CurrencyPackVisuals* CurrencyVisuals::GetPackVisuals(int amount) const {
    for (const CurrencyPackVisuals& pack : _packs)
        if (pack.IsInRange(amount))
            return &pack;
    // Takes the last pack for the largest, so the packs must stay sorted. An amount that falls
    // into a gap between two ranges gets null here, as does one at or below the first start.
    return !_packs.empty() && amount > _packs.back()._currencyRange.End() ? &_packs.back() : nullptr;
}

/// The first with that id.
template <class T>
static const T* FindVisuals(const std::vector<Engine::Ref<T>>& all, std::string_view id) {
    // Entries left empty in content are skipped rather than dereferenced.
    const auto found = std::ranges::find_if(all, [&](const auto& each) { return each && each->ID() == id; });
    // The pointer is borrowed from the reference in the list; callers must not delete it.
    return found == all.end() ? nullptr : found->Get();
}
const LootboxVisuals* UIItemVisualsSystem::GetLootboxVisuals(std::string_view lootboxVisualId) const {
    return FindVisuals(_lootBoxVisuals, lootboxVisualId);
}
const TrophyVisuals* UIItemVisualsSystem::FindTrophy(std::string_view id) const {
    return FindVisuals(_trophyVisuals, id);
}
const CurrencyVisuals* UIItemVisualsSystem::GetCurrencyVisuals(CurrencyType type) const {
    // Searches by type instead of id, which is why it cannot go through FindVisuals.
    const auto found =
        std::ranges::find_if(_currencyVisuals, [&](const auto& each) { return each && each->Type() == type; });
    return found == _currencyVisuals.end() ? nullptr : found->Get();
}
const CurrencyPackVisuals* UIItemVisualsSystem::FindPack(CurrencyType type, int value) const {
    const CurrencyVisuals* const visuals = GetCurrencyVisuals(type);
    // Null has two causes that callers cannot tell apart: the currency has no visuals, or none of
    // its packs fits the value.
    return visuals ? visuals->GetPackVisuals(value) : nullptr;
}

using Picture = UIItemVisualsSystem::Picture;
using Model = UIItemVisualsSystem::Model;
template <class T>
static Picture IconOf(const T* visuals) {
    // Turns a failed lookup into an empty reference, so the getters below need no null check of
    // their own.
    return visuals ? visuals->GetIcon() : Picture();
}
template <class T>
static Model ModelOf(const T* visuals) {
    return visuals ? visuals->GetMenuModelTemplate() : Model();
}
Picture UIItemVisualsSystem::GetLootBoxIcon(std::string_view id) const { return IconOf(GetLootboxVisuals(id)); }
Model UIItemVisualsSystem::GetLootBoxMenuModel(std::string_view id) const { return ModelOf(GetLootboxVisuals(id)); }
Model UIItemVisualsSystem::GetTrophyModel(std::string_view id) const { return ModelOf(FindTrophy(id)); }
Picture UIItemVisualsSystem::GetTrophyIcon(std::string_view id) const { return IconOf(FindTrophy(id)); }
Picture UIItemVisualsSystem::GetCurrencyIcon(CurrencyType type) const {
    const CurrencyVisuals* const visuals = GetCurrencyVisuals(type);
    // This is the icon of the currency itself, whatever the amount. GetCurrencyPackIcon picks by
    // amount and does not fall back to this one.
    return visuals ? visuals->Icon() : Picture();
}
Picture UIItemVisualsSystem::GetCurrencyPackIcon(CurrencyType type, int value) const {
    return IconOf(FindPack(type, value));
}
Model UIItemVisualsSystem::GetCurrencyPackMenuModel(CurrencyType type, int value) const {
    return ModelOf(FindPack(type, value));
}

Picture UIItemVisualsSystem::GetGenericLootableEntry(LootTableEntryType type) const {
    if (type == LootTableEntryType::Trophy)
        return _defaultTrophiesIcon;
    // Types other than trophies and tokens are logged but still get the tokens icon, so the caller
    // has something to draw.
    if (type != LootTableEntryType::Token)
        Engine::LogWarning(Engine::Format(" There isn't any generic sprite for the lootableEntryType {0}: ", type));
    return _defaultTokensIcon;
}
Picture UIItemVisualsSystem::GetAchievementTierIcon(int achievementTier) const {
    // Without this return, last would be -1 and std::clamp would get an upper bound below its
    // lower one, which is undefined.
    if (_achievementTierIcons.empty())
        return {};
    const int last = static_cast<int>(_achievementTierIcons.size()) - 1;
    // With three icons, tier 5 gives index 2 and tier -1 gives index 0.
    return _achievementTierIcons[std::clamp(achievementTier, 0, last)];
}
Picture UIItemVisualsSystem::GetBackground(std::string_view name) const {
    // The asset's name is lowered before the comparison but the argument is not, so a name passed
    // with a capital letter finds nothing.
    const auto found = std::ranges::find_if(
        _backgrounds, [&](const Picture& each) { return each && Engine::InSmallLetters(each->Name()) == name; });
    return found == _backgrounds.end() ? Picture() : *found;
}

// Adds no fields: what a box or a trophy has in content comes from the shared base.
static void Describe(Engine::TypeBuilder<LootboxVisuals>& type) { type.Base<IDReferencedItemVisuals>(); }
static void Describe(Engine::TypeBuilder<TrophyVisuals>& type) { type.Base<IDReferencedItemVisuals>(); }
static void Describe(Engine::TypeBuilder<CurrencyPackVisuals>& type) {
    type.Field<&CurrencyPackVisuals::_currencyRange>().Field<&CurrencyPackVisuals::_itemVisualSet>();
}
// Not static like those above, because the friend declaration in the class has already given it
// external linkage.
void Describe(Engine::TypeBuilder<CurrencyVisuals>& type) {
    type.Base<Engine::DataObject>()
        .Field<&CurrencyVisuals::_type>()
        .Field<&CurrencyVisuals::_customFormat>()
        .Field<&CurrencyVisuals::_showIconWithAmount>()
        .Field<&CurrencyVisuals::_icon>()
        .Field<&CurrencyVisuals::_packs>();
}
void Describe(Engine::TypeBuilder<UIItemVisualsSystem>& type) {
    type.Base<Common::DataAssetSystem>()
        .Field<&UIItemVisualsSystem::_lootBoxVisuals>()
        .Field<&UIItemVisualsSystem::_currencyVisuals>()
        .Field<&UIItemVisualsSystem::_achievementTierIcons>()
        .Field<&UIItemVisualsSystem::_trophyVisuals>()
        .Field<&UIItemVisualsSystem::_backgrounds>()
        .Field<&UIItemVisualsSystem::_defaultTokensIcon>()
        .Field<&UIItemVisualsSystem::_defaultTrophiesIcon>();
}
static const Engine::Described<LootboxVisuals> lootboxVisuals;
static const Engine::Described<TrophyVisuals> trophyVisuals;
static const Engine::Described<CurrencyPackVisuals> currencyPackVisuals;
static const Engine::Described<CurrencyVisuals> currencyVisuals;
static const Engine::Described<UIItemVisualsSystem> uiItemVisualsSystem;

}  // namespace QARVO::Dunrail

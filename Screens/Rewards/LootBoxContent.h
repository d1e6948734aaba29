#pragma once

#include "GameData/Records/LootTables.h"
#include "Screens/StateInfos.h"
#include "UI/Navigation/Slice.h"

namespace Engine {
class Image;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class BaseLocalized;
class UIItemVisualsSystem;

/// One line of what may come out of a box.
struct LootTableVisualEntry {
    Meta::Data::LootTableEntryType Type = Meta::Data::LootTableEntryType::None;
    std::string ID;  // of a currency: its name
    int Min = 0;
    int Max = 0;
    float Chance = 0.0f;  // 1: always

    friend bool operator==(const LootTableVisualEntry&, const LootTableVisualEntry&) = default;
};

/// How likely each thing is, the common ones first. A live event may have put something else in their place.
struct LootTableVisualizationHelper {
    static constexpr const char* MysteryBoxIdLootableID = "mysteryBox_loottable";
    static constexpr const char* SuperMysteryBoxLootableID = "super_mysteryBox_loottable";
    static constexpr float UpperCutoffPoint = 0.04f;   // above it things are common
    static constexpr float LowerCutoffPoint = 0.005f;  // below it they are rare

    using Entries = std::vector<Meta::Data::LootTableEntryData>;

    static std::vector<LootTableVisualEntry> GetLootTableVisualization(const Meta::Data::LootTableData& table);
    static float TotalWeight(const Meta::Data::LootTableData& table);
    /// All of one kind become one line.
    static std::vector<LootTableVisualEntry> ConvertToVisualEntries(const Entries& entries, float totalWeight);
};

class VisualLootEntryWidget final : public Engine::Component {
public:
    void Populate(const LootTableVisualEntry& entry);

private:
    friend void Describe(Engine::TypeBuilder<VisualLootEntryWidget>& type);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _nameText, _amountText, _chanceText;
    Engine::Ref<Engine::Image> _entryImage;
    Engine::Ref<UIItemVisualsSystem> _itemVisualsSystem;
};

/// Lists what a box may hold.
class LootBoxContentPopupSlice final : public Slice {
public:
    void PrepareShow() override;

private:
    friend void Describe(Engine::TypeBuilder<LootBoxContentPopupSlice>& type);

    // Set in content.
    Engine::Ref<Engine::Transform> _content;
    Engine::Ref<VisualLootEntryWidget> _entryTemplate;
    Engine::Ref<Engine::TextLabel> _lootBoxTypeText;
    Engine::Ref<Engine::Image> _boxImage;
    Engine::Ref<UIItemVisualsSystem> _itemVisualsSystem;
};

}  // namespace QARVO::Dunrail

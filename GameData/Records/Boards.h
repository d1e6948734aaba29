#pragma once

#include "GameData/HoverboardPowerType.h"

#include "Engine/OrderedMap.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

/// What a board can do and looks like, by itself or with an upgrade.
struct BoardVariationData {
    HoverboardPowerType PowerType = HoverboardPowerType::None;
    std::string UnlockProduct;  // the product that brings it
    std::string ReferenceId;    // "sledge.neon" or "sledge.default": as rewards name it
    std::string OverrideIcon;
    std::string IconForegroundColor;
    std::string IconBackgroundColor;
    std::string Name;  // a text key
    std::string CustomPowerEffectId;

    bool HasIconVisualOverride() const {
        return !OverrideIcon.empty() || !IconForegroundColor.empty() || !IconBackgroundColor.empty();
    }
};

struct BoardUpgradeData {
    std::string ID;
    std::shared_ptr<BoardVariationData> Variation;

    std::string UnlockProduct() const { return Variation ? Variation->UnlockProduct : ""; }
};

struct BoardData {
    std::string ID;
    std::string BundleID;  // what its looks are called in the content
    std::vector<BoardUpgradeData> Upgrades;
    std::shared_ptr<BoardVariationData> DefaultVariation;
    bool ShowDescriptionLabel = false;
    int Priority = 0;  // higher ones stand first

    std::string UnlockProduct() const { return DefaultVariation ? DefaultVariation->UnlockProduct : ""; }
    BoardUpgradeData* GetUpgrade(std::string_view id);
    BoardUpgradeData* GetUpgrade(int index);
    std::vector<std::string> GetAllUpgradeIds() const;
    int GetUpgradeCount() const { return static_cast<int>(Upgrades.size()); }

    /// For tools: a board that content has and the data lacks.
    static std::shared_ptr<BoardData> CreateBoardDataFromID(const std::string& boardId,
                                                            const std::vector<std::string>& variationIds, int priority);
};

struct DefaultBoardsData {
    std::vector<std::string> StartingBoardIDs;  // the first is taken when the chosen one is gone
};

struct BoardDataCollection {
    std::shared_ptr<DefaultBoardsData> DefaultBoards;
    Engine::OrderedMap<std::string, std::shared_ptr<BoardData>> Boards;

    BoardData* GetBoard(std::string_view id) const;
    bool BoardExists(std::string_view id) const { return GetBoard(id) != nullptr; }
    void AddBoardsData(const std::vector<std::shared_ptr<BoardData>>& boards);  // known ids are replaced
};

}  // namespace QARVO::Dunrail::Meta::Data

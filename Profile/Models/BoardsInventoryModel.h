#pragma once

#include "Engine/OrderedMap.h"
#include "Profile/ModelBase.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

struct BoardUpgradeIdentifier;

struct OwnedBoardEntry {
    std::string ID;
    Engine::OrderedMap<std::string, bool> OwnedUpgrades;  // whether each is switched on

    void AddUpgrade(const std::string& upgradeId, bool automaticallyTurnOn);
    bool HasUpgrade(const std::string& upgradeId) const { return OwnedUpgrades.Contains(upgradeId); }
    bool IsUpgradeOn(const std::string& upgradeId) const;
    void SetUpgradeState(const std::string& upgradeId, bool isOn);
    std::vector<std::string> GetActiveUpgrades() const;
    void Merge(const OwnedBoardEntry& other);  // has what either has, switched on where either has it on
};

/// The boards that the player owns, and which of their upgrades are switched on.
class BoardsInventoryModel final : public ModelBase {
public:
    std::string SelectedBoard;
    Engine::OrderedMap<std::string, std::shared_ptr<OwnedBoardEntry>> OwnedBoards;  // managers hold entries

    std::string_view Identifier() const override { return "boards"; }

    std::shared_ptr<OwnedBoardEntry> GetOwnedBoard(const std::string& boardId) const;
    void SetSelectedBoard(std::string boardId) { Set(SelectedBoard, std::move(boardId)); }
    bool HasBoardUpgrade(const BoardUpgradeIdentifier& boardUpgrade) const;
    std::shared_ptr<OwnedBoardEntry> AddBoard(const std::string& board, const std::string& upgrade);
    void SetUpgradeState(const std::string& board, const std::string& upgrade, bool isOn);
    int NumberOfOwnedBoardUpgrades() const;
    std::vector<std::string> GetBoardActiveUpgrades(const std::string& boardId) const;
    std::vector<std::string> GetSelectedBoardActiveUpgrades() const { return GetBoardActiveUpgrades(SelectedBoard); }
};
void Describe(Engine::TypeBuilder<BoardsInventoryModel>& type);

}  // namespace QARVO::Dunrail::Meta

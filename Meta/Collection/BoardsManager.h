#pragma once

#include "Engine/Event.h"

#include <string>
#include <vector>

class QarvoRandom;

namespace QARVO::Dunrail {
struct HoverboardPower;
}  // namespace QARVO::Dunrail

namespace QARVO::Dunrail::Meta {

/// Stand-in: a board without powers or upgrades.
class AvailableBoard {
public:
    explicit AvailableBoard(std::string id) : _id(std::move(id)) {}

    const std::string& ID() const { return _id; }
    bool IsOwned() const { return true; }
    const std::vector<std::string>& GetActiveUpgrades() const { return _upgrades; }
    std::vector<HoverboardPower> GetSelectedPowers() const;

private:
    std::string _id;
    std::vector<std::string> _upgrades;
};

/// Stand-in: everybody owns the one default board. The choice is kept in memory.
class BoardsManager {
public:
    Engine::Signal<const AvailableBoard*> OnSelectedBoardChanged;  // none for a board that is not listed
    Engine::Signal<const AvailableBoard*> OnBoardUpgradeStateChanged;

    const std::string& SelectedBoard() const { return _selected; }
    const AvailableBoard* GetBoard(const std::string& id) const {
        return id == _board.ID() ? &_board : nullptr;
    }
    void SetRandom(QarvoRandom& /*random*/) {}
    const AvailableBoard* GetRandomOwnedBoard() const { return &_board; }
    void SelectBoard(const std::string& id);
    void TurnOnUpgrade(const std::string& /*boardId*/, const std::string& /*upgradeId*/) {}
    void TurnOffUpgrade(const std::string& /*boardId*/, const std::string& /*upgradeId*/) {}

private:
    AvailableBoard _board{"default"};
    std::string _selected = _board.ID();
};

}  // namespace QARVO::Dunrail::Meta

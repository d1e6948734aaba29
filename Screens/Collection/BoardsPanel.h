/*
 * Declares the panel that joins the grid of boards to the details of one of them. Taps and
 * cleaned-up cells go on to the base class, which works with this class through the protected
 * overrides.
 */
#pragma once

#include "GameData/ItemIdentifiers.h"
#include "Screens/Collection/BoardGridCell.h"
#include "Screens/Collection/SkinnableItemPanel.h"

namespace QARVO::Dunrail {

class BoardDetailsWidget;

/// All boards that there are to see.
class BoardsPanel final : public SkinnableItemPanel {
public:
    void HandleCellSelected(BoardGridCell& cell) { HandleTap(cell); }
    void HandleCellCleanedUp(BoardGridCell& cell) { Forget(cell); }

protected:
    void OnEnabled() override;
    SkinnableItemDetailsWidget& Details() const override;
    void BuildCell(SkinnableItemGridCell& cell, int index) override;
    void ShowDetailsOf(const SkinnableItemGridCell& cell) override;
    void TakeItemOf(const SkinnableItemGridCell& cell) override;

private:
    friend void Describe(Engine::TypeBuilder<BoardsPanel>& type);
    void TakeStock();
    void ChooseFirst();
    void HandleSelectedBoardChanged(const BoardGridCell::BoardPointer& selected);
    void HandleBoardsRefreshed();
    void ShowDetails(const Meta::BoardUpgradeIdentifier& which);

    Engine::Ref<BoardDetailsWidget> _boardDetails;  // set in content

    // In slot order: BuildCell and ShowDetails both count on an index here being the grid's index.
    std::vector<BoardGridCell::BoardPointer> _availableBoards;
    // What to open with, worked out by ChooseFirst. An empty upgrade means the board itself.
    Meta::BoardUpgradeIdentifier _autoSelectBoard;
};

}  // namespace QARVO::Dunrail

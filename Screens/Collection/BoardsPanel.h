#pragma once

#include "GameData/ItemIdentifiers.h"
#include "Screens/Collection/BoardGridCell.h"
#include "UI/Navigation/TabbedSlice.h"

namespace QARVO::Dunrail {

class BoardDetailsWidget;
class ScrollingGridController;

/// All boards that there are to see. A first tap shows one large, a second takes it for the next ride.
class BoardsPanel final : public TabbedPanel {
public:
    void HandleCellSelected(BoardGridCell& cell);
    void HandleCellCleanedUp(BoardGridCell& cell);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<BoardsPanel>& type);
    void ChooseFirst();
    void HandleSelectedBoardChanged(const BoardGridCell::BoardPointer& selected);
    void HandleBoardsRefreshed();
    void ShowDetails(const Meta::BoardUpgradeIdentifier& which);
    void BuildElement(UIRecycleScrollingElement& element, int index);
    void SelectCell(BoardGridCell& cell);

    // Set in content.
    Engine::Ref<BoardDetailsWidget> _boardDetails;
    Engine::Ref<ScrollingGridController> _gridController;
    Engine::Ref<UIRecycleScrollingElement> _cell;
    Engine::Ref<Engine::Camera> _gridCamera;
    Engine::Ref<Engine::Transform> _grid3DElementsRoot;

    Engine::Ref<BoardGridCell> _selectedCell;
    std::vector<BoardGridCell::BoardPointer> _availableBoards;
    Meta::BoardUpgradeIdentifier _autoSelectBoard;
    Engine::Ref<Slice> _parentSlice;
    bool _parentHiding = false;
    bool _hasBeenShown = false;
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail

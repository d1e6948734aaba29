#include "Screens/Collection/BoardsPanel.h"

#include "App/AppManagers.h"
#include "Engine/Types.h"
#include "Meta/Collection/BoardsManager.h"
#include "Screens/Collection/BoardDetailsWidget.h"
#include "Screens/Collection/TabNews.h"
#include "Screens/StateInfos.h"
#include "UI/Lists/ScrollingGridController.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::BoardUpgradeIdentifier;

static const std::string BoardItself = "default";

void BoardsPanel::OnEnabled() {
    Meta::BoardsManager& boards = AppManagers::Boards();
    _parentSlice = Object().Find<Slice>(Engine::Scope::Parents);
    _availableBoards = boards.GetAvailableBoards();
    _gridController->Setup(static_cast<int>(_availableBoards.size()), _cell,
                           [this](UIRecycleScrollingElement& element, int index) { BuildElement(element, index); });
    LookForNews(Badge());
    _subscriptions.clear();
    if (_parentSlice)
        _subscriptions.push_back(_parentSlice->OnPrepareHide.Subscribe({this, [this] { _parentHiding = true; }}));
    _subscriptions.push_back(
        boards.OnSelectedBoardChanged.Subscribe({this, &BoardsPanel::HandleSelectedBoardChanged}));
    _subscriptions.push_back(boards.OnBoardUpgradeStateChanged.Subscribe(
        {this, [this](const BoardGridCell::BoardPointer&) { LookForNews(Badge()); }}));
    _subscriptions.push_back(
        boards.OnAvailableBoardsRefreshed.Subscribe({this, &BoardsPanel::HandleBoardsRefreshed}));
    ChooseFirst();
    ShowDetails(_autoSelectBoard);
}
void BoardsPanel::ChooseFirst() {
    const Meta::BoardsManager& boards = AppManagers::Boards();
    _autoSelectBoard = BoardUpgradeIdentifier(boards.SelectedBoard());
    if (const auto news = NewsOfTab(Badge()))
        if (const auto found = BoardUpgradeIdentifier::FromID(*news); boards.IsAvailable(found.Board))
            _autoSelectBoard = found;
    // The panel is on for a moment before its slice hears what it was opened for.
    const auto& context = _parentSlice ? _parentSlice->NavigationContext() : nullptr;
    if (!context || std::exchange(_hasBeenShown, true))
        return;
    if (const auto state = context->TryGet<BoardsPanelStateInfo>())
        _autoSelectBoard = state->AutoSelectBoard;
}
void BoardsPanel::OnDisabled() {
    _subscriptions.clear();
    _boardDetails->SetVisible(false);
    _selectedCell = {};
    if (!_parentHiding)
        _gridController->CleanupSlots();
}

void BoardsPanel::ShowDetails(const BoardUpgradeIdentifier& which) {
    const auto board = std::ranges::find(_availableBoards, which.Board, &Meta::AvailableBoard::ID);
    if (board == _availableBoards.end())
        return;
    _boardDetails->SetVisible(true);
    _boardDetails->DisplayItem(*board, which.Upgrade.empty() ? BoardItself : which.Upgrade);
    _gridController->ScrollToSlot(static_cast<int>(board - _availableBoards.begin()));
}
/// Switching an upgrade on selects its board, too: whoever looks at it goes on looking at that upgrade.
void BoardsPanel::HandleSelectedBoardChanged(const BoardGridCell::BoardPointer& selected) {
    if (selected) {
        const auto shown = _boardDetails->Item();
        const bool isShown = shown && shown->ID() == selected->ID();
        _boardDetails->DisplayItem(selected, isShown ? _boardDetails->SelectedSkin() : BoardItself);
    }
    LookForNews(Badge());
}
void BoardsPanel::HandleBoardsRefreshed() {
    const Meta::BoardsManager& boards = AppManagers::Boards();
    _availableBoards = boards.GetAvailableBoards();
    const auto shown = _boardDetails->Item();
    if (shown && !boards.IsAvailable(shown->ID()))
        ShowDetails(BoardUpgradeIdentifier(boards.SelectedBoard()));
    _gridController->RebuildGrid(static_cast<int>(_availableBoards.size()));
}

// The grid

void BoardsPanel::BuildElement(UIRecycleScrollingElement& element, int index) {
    if (index >= static_cast<int>(_availableBoards.size()))
        return;
    auto& cell = dynamic_cast<BoardGridCell&>(element);
    const auto& board = _availableBoards[static_cast<std::size_t>(index)];
    cell.Object().SetName(board->ID());
    cell.SetRenderElements(_gridCamera, _grid3DElementsRoot);
    cell.SetData(board, *this, board->ID() == AppManagers::Boards().SelectedBoard());
    if (const auto shown = _boardDetails->Item(); shown && shown->ID() == board->ID())
        SelectCell(cell);
    cell.UpdateVisuals();
}
void BoardsPanel::SelectCell(BoardGridCell& cell) {
    _selectedCell = cell;
    cell.SetSelectionState(true);
    cell.NotificationNode()->ClearNotification();
}
void BoardsPanel::HandleCellSelected(BoardGridCell& cell) {
    const BoardGridCell::BoardPointer board = cell.Board();
    if (_selectedCell == Engine::Ref(cell)) {
        if (board->IsOwned())
            AppManagers::Boards().SelectBoard(board->ID());
        return;
    }
    if (_selectedCell)
        _selectedCell->SetSelectionState(false);
    SelectCell(cell);
    _boardDetails->DisplayItem(board, BoardItself);
    LookForNews(Badge());
}
void BoardsPanel::HandleCellCleanedUp(BoardGridCell& cell) {
    if (_selectedCell == Engine::Ref(cell))
        _selectedCell = {};
}

void Describe(Engine::TypeBuilder<BoardsPanel>& type) {
    using Self = BoardsPanel;
    type.Base<TabbedPanel>()
        .Field("_boardDetails", &Self::_boardDetails)
        .Field("_gridController", &Self::_gridController)
        .Field("_cell", &Self::_cell)
        .Field("_gridCamera", &Self::_gridCamera)
        .Field("_grid3DElementsRoot", &Self::_grid3DElementsRoot);
}
static const Engine::Described<BoardsPanel> boardsPanel;

}  // namespace QARVO::Dunrail

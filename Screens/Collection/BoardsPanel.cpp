/*
 * Fills a grid with the available boards and keeps the details widget in step with it and with the
 * boards manager. OnEnabled takes the list, builds the grid, subscribes to the manager, then picks
 * the board to open with and shows it. Grid slots are indexes into _availableBoards, so the list
 * has to be taken before the grid is built or rebuilt. Taking a board goes to the manager, and the
 * details follow when its event comes back.
 */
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

// Stands in for an upgrade wherever a board is shown with none, since DisplayItem wants a skin
// name.
static const std::string BoardItself = "default";

void BoardsPanel::OnEnabled() {
    Meta::BoardsManager& boards = AppManagers::Boards();
    FindParent();
    TakeStock();
    BuildGrid(static_cast<int>(_availableBoards.size()));
    LookForNews(Badge());
    _subscriptions.push_back(boards.OnSelectedBoardChanged.Subscribe({this, &BoardsPanel::HandleSelectedBoardChanged}));
    _subscriptions.push_back(boards.OnBoardUpgradeStateChanged.Subscribe(
        {this, [this](const BoardGridCell::BoardPointer&) { LookForNews(Badge()); }}));
    _subscriptions.push_back(boards.OnAvailableBoardsRefreshed.Subscribe({this, &BoardsPanel::HandleBoardsRefreshed}));
    ChooseFirst();
    ShowDetails(_autoSelectBoard);
}
void BoardsPanel::TakeStock() { _availableBoards = AppManagers::Boards().GetAvailableBoards(); }
// Later choices overwrite earlier ones: first the selected board, then one with news if it is
// available, then one that another screen has asked for. The request is taken without a check, as
// ShowDetails does nothing for a board that is not in the list.
void BoardsPanel::ChooseFirst() {
    const Meta::BoardsManager& boards = AppManagers::Boards();
    _autoSelectBoard = BoardUpgradeIdentifier(boards.SelectedBoard());
    if (const auto news = NewsOfTab(Badge()))
        if (const auto found = BoardUpgradeIdentifier::FromID(*news); boards.IsAvailable(found.Board))
            _autoSelectBoard = found;
    if (const auto request = TakeRequest<BoardsPanelStateInfo>())
        _autoSelectBoard = request->AutoSelectBoard;
}

// An unknown board leaves both details and grid as they are. The distance from the start of the
// list is the slot, so the third board scrolls to slot 2.
void BoardsPanel::ShowDetails(const BoardUpgradeIdentifier& which) {
    const auto board = std::ranges::find(_availableBoards, which.Board, &Meta::AvailableBoard::ID);
    if (board == _availableBoards.end())
        return;
    _boardDetails->SetVisible(true);
    _boardDetails->DisplayItem(*board, which.Upgrade.empty() ? BoardItself : which.Upgrade);
    Grid()->ScrollToSlot(static_cast<int>(board - _availableBoards.begin()));
}
/// Switching an upgrade on selects its board, too: whoever looks at it goes on looking at that upgrade.
void BoardsPanel::HandleSelectedBoardChanged(const BoardGridCell::BoardPointer& selected) {
    // With a null board just the news is looked up again. If the details show board A with some
    // upgrade and A is selected, that upgrade stays; if B is selected, B is shown as the board
    // itself.
    if (selected) {
        const auto shown = _boardDetails->Item();
        const bool isShown = shown && shown->ID() == selected->ID();
        _boardDetails->DisplayItem(selected, isShown ? _boardDetails->SelectedSkin() : BoardItself);
    }
    LookForNews(Badge());
}
void BoardsPanel::HandleBoardsRefreshed() {
    const Meta::BoardsManager& boards = AppManagers::Boards();
    TakeStock();
    // The details change before the rebuild because BuildCell marks the cell whose board they
    // show. A board that is no longer available gives way to the selected one, whose upgrade is
    // empty and so becomes BoardItself.
    if (const auto shown = _boardDetails->Item())  // its price may be another one, too
        ShowDetails(boards.IsAvailable(shown->ID()) ? BoardUpgradeIdentifier(shown->ID(), _boardDetails->SelectedSkin())
                                                    : BoardUpgradeIdentifier(boards.SelectedBoard()));
    Grid()->RebuildGrid(static_cast<int>(_availableBoards.size()));
}

// The grid

SkinnableItemDetailsWidget& BoardsPanel::Details() const { return *_boardDetails; }
// The cast is to a reference, so a cell of another kind throws instead of being skipped. The index
// has to be below the size of _availableBoards.
void BoardsPanel::BuildCell(SkinnableItemGridCell& element, int index) {
    auto& cell = dynamic_cast<BoardGridCell&>(element);
    const auto& board = _availableBoards[index];
    cell.SetData(board, *this, board->ID() == AppManagers::Boards().SelectedBoard());
    if (const auto shown = _boardDetails->Item(); shown && shown->ID() == board->ID())
        SelectCell(cell);
    cell.UpdateVisuals();
}
void BoardsPanel::ShowDetailsOf(const SkinnableItemGridCell& cell) {
    _boardDetails->DisplayItem(cell.Item(), BoardItself);
}
// Leaves the details alone; HandleSelectedBoardChanged updates them when the manager reports the
// change.
void BoardsPanel::TakeItemOf(const SkinnableItemGridCell& cell) {
    AppManagers::Boards().SelectBoard(cell.Item()->ID());
}

void Describe(Engine::TypeBuilder<BoardsPanel>& type) {
    type.Base<SkinnableItemPanel>().Field<&BoardsPanel::_boardDetails>();
}
static const Engine::Described<BoardsPanel> boardsPanel;

}  // namespace QARVO::Dunrail

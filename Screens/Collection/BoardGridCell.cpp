/*
 * Fills one card of the board grid with a live model of the board. SetData ties the cell to a
 * board and its panel, UpdateVisuals starts the load, and HandleBoardLoaded puts a copy of the
 * result on the card. The cell listens to the boards manager from its creation on, even while it
 * has no board, so its handlers test for one first. The copied model is destroyed whenever the
 * cell is cleaned up, disabled or loaded anew.
 */
#include "Screens/Collection/BoardGridCell.h"

#include "App/AppManagers.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Types.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Notices/InGameNotificationsHelper.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Collection/BoardsPanel.h"
#include "UI/Looks/RenderImage.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

void BoardGridCell::OnCreated() {
    Meta::BoardsManager& boards = AppManagers::Boards();
    _subscriptions = {
        boards.OnSelectedBoardChanged.Subscribe({this, &BoardGridCell::HandleSelectedBoardChanged}),
        boards.OnBoardUpgradeStateChanged.Subscribe({this, [this](const BoardPointer& changed) {
                                                         if (_board && changed && changed->ID() == _board->ID())
                                                             UpdateVisuals();
                                                     }})};
}
void BoardGridCell::HandleSelectedBoardChanged(const BoardPointer& selected) {
    if (!_board)
        return;
    // When nothing is selected, no card is its own, and the frame and the indicator go off.
    const bool isOwn = selected && selected->ID() == _board->ID();
    SetSelectionState(isOwn);
    _selectedBoardIndicator->SetActive(isOwn);
    if (isOwn) {
        RefreshOwnedIndicator();
        UpdateNotifications();
    }
}
// The board must not be none. UpdateVisuals has to come after this, since it does nothing without
// a board.
void BoardGridCell::SetData(const BoardPointer& board, const Engine::Ref<BoardsPanel>& panel, bool isSelectedBoard) {
    _board = board;
    _boardGrid = panel;
    // With an image for the model, the root stays hidden until HandleBoardLoaded has something to
    // show.
    if (ModelImage())
        _boardModelRoot->Object().SetActive(false);
    _selectedBoardIndicator->SetActive(isSelectedBoard);
    ShowCard(AppManagers::ScoreMultiplier().GetBoardMultipliers(board->ID()));
}
std::shared_ptr<Meta::ISkinnableItem> BoardGridCell::Item() const { return _board; }
std::string BoardGridCell::NewsPath() const { return Meta::InGameNotificationsHelper::BoardNotification(_board->ID()); }
bool BoardGridCell::IsSeasonPrize() const { return AppManagers::Boards().IsSeasonHuntRewardBoard(_board->ID()); }

// The model

void BoardGridCell::UpdateVisuals() {
    if (!_board)
        return;
    // The earlier load is given up before its loader is replaced.
    if (_loader)
        _loader->Release();
    // The upgrades come from the current profile, so the card looks as the player has set up his
    // board.
    _loader = std::make_unique<HoverboardLoader>(
        _board->ID(), BoardPurpose::Thumbnail,
        Meta::ProfileManager::Current()->Boards.GetBoardActiveUpgrades(_board->ID()),
        [self = Engine::Ref(this)] {
            // By the time the load ends, the cell may be gone or hidden; then the result is
            // dropped.
            if (self && self->Object().IsActiveInTree())
                self->HandleBoardLoaded();
        },
        nullptr);
    _loader->Load();
    UpdateNotifications();
}
void BoardGridCell::HandleBoardLoaded() {
    if (ModelImage())
        _boardModelRoot->Object().SetActive(true);
    if (!IsEnabled())
        return;
    SetLoading(false);
    // The old copy goes first, or a second load would put two boards on top of each other.
    Engine::Destroy(_displayedBoard);
    BoardController& board = Engine::Copy(*_loader->GetBoardController(), _boardModelRoot.Get());
    _displayedBoard = board.Object();
    // Without any configs the board is set up with an empty set.
    board.Initialize(_loader->BoardUpgradeConfigs().value_or(HoverboardLoader::Configs()));
    if (ModelImage()) {
        ModelImage()->SetEnabled(true);
        ModelImage()->SetTarget(_boardRenderRoot->Object());
    }
    board.ApplyModelOffsetForScreen(MenuModelPlacement::ShopGrid);
}

// What it tells

void BoardGridCell::OnGridCellSelected() {
    if (_boardGrid)
        _boardGrid->HandleCellSelected(*this);
}
void BoardGridCell::SetSelectionState(bool selected) {
    // A card that isn't selected stands still, so one rendered frame is enough. A selected one is
    // rendered on, so that its movement can be seen.
    if (ModelImage())
        ModelImage()->SetRenderOneFrame(!selected);
    ShowFrame(selected);
    if (_boardAnimator)
        _boardAnimator->SetBool("Selected", selected);
}

// Its end

void BoardGridCell::CleanupElement() {
    Engine::Destroy(_displayedBoard);
    // The panel is told while the cell still has its board, so it can ask which one is leaving.
    if (_boardGrid)
        _boardGrid->HandleCellCleanedUp(*this);
    _board = nullptr;
}
void BoardGridCell::OnDisabled() {
    SkinnableItemGridCell::OnDisabled();
    // The tie to the panel ends here; a cell used again needs SetData before its taps are passed
    // on.
    _boardGrid = {};
    if (_loader)
        _loader->Release();
    Engine::Destroy(_displayedBoard);
}
void BoardGridCell::OnRemoved() {
    if (_loader)
        _loader->Release();
    Engine::Destroy(_boardRenderRoot);  // which doesn't stand below it
}

void Describe(Engine::TypeBuilder<BoardGridCell>& type) {
    using Self = BoardGridCell;
    // The tap handler is listed by name as well, so that the button set up in content can reach
    // it.
    type.Base<SkinnableItemGridCell>()
        .Field<&Self::_boardAnimator>(Engine::MayBeNone())
        .Field<&Self::_selectedBoardIndicator>()
        .Field<&Self::_boardRenderRoot>()
        .Field<&Self::_boardModelRoot>()
        .Operation("OnGridCellSelected", &Self::OnGridCellSelected);
}
static const Engine::Described<BoardGridCell> boardGridCell;

}  // namespace QARVO::Dunrail

#include "Screens/Collection/BoardGridCell.h"

#include "App/AppManagers.h"
#include "App/Notices/Breadcrumbs.h"
#include "App/Notices/InGameNotificationsHelper.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Collection/BoardsPanel.h"
#include "Screens/Run/AddedMultipliers.h"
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
    const bool isOwn = selected && selected->ID() == _board->ID();
    SetSelectionState(isOwn);
    _selectedBoardIndicator->SetActive(isOwn);
    if (isOwn) {
        RefreshOwnedIndicator();
        UpdateNotifications();
    }
}
void BoardGridCell::SetRenderElements(const Engine::Ref<Engine::Camera>& camera,
                                      const Engine::Ref<Engine::Transform>& modelRoot) {
    if (!_renderImage)
        return;
    _renderImage->SetCamera(camera);
    _gridModelsRoot = modelRoot;
}

void BoardGridCell::SetData(const BoardPointer& board, const Engine::Ref<BoardsPanel>& panel,
                            bool isSelectedBoard) {
    _board = board;
    _boardGrid = panel;
    if (_renderImage)
        _boardModelRoot->Object().SetActive(false);
    _selectedBoardIndicator->SetActive(isSelectedBoard);
    ShowNotificationIcon();
    RefreshOwnedIndicator();
    SetSelectionState(false);
    if (_multiplierWidget)
        _multiplierWidget->SetMultipliers(AppManagers::ScoreMultiplier().GetBoardMultipliers(board->ID()));
    if (_renderImage)
        CleanRenderImage();
    if (_gridModelsRoot)
        _boardRenderRoot->SetParent(_gridModelsRoot.Get(), false);
    SetLoading(true);
}

// The model

void BoardGridCell::UpdateVisuals() {
    if (!_board)
        return;
    if (_loader)
        _loader->Release();
    _loader = std::make_unique<HoverboardLoader>(
        _board->ID(), BoardPurpose::Thumbnail,
        Meta::ProfileManager::Current()->Boards.GetBoardActiveUpgrades(_board->ID()),
        [self = Engine::Ref(this)] {
            if (self && self->Object().IsActiveInTree())
                self->HandleBoardLoaded();
        },
        nullptr);
    _loader->Load();
    UpdateNotifications();
}
void BoardGridCell::HandleBoardLoaded() {
    if (_renderImage)
        _boardModelRoot->Object().SetActive(true);
    if (!IsEnabled())
        return;
    SetLoading(false);
    Engine::Destroy(_displayedBoard);
    BoardController& board = Engine::Copy(*_loader->GetBoardController(), _boardModelRoot.Get());
    _displayedBoard = board.Object();
    board.Initialize(_loader->BoardUpgradeConfigs().value_or(HoverboardLoader::Configs()));
    if (_renderImage) {
        _renderImage->SetEnabled(true);
        _renderImage->SetTarget(_boardRenderRoot->Object());
    }
    board.ApplyModelOffsetForScreen(MenuModelPlacement::ShopGrid);
}
void BoardGridCell::SetLoading(bool isLoading) {
    _isLoading = isLoading;
    if (_loadingIndicator)
        _loadingIndicator->SetActive(isLoading);
}
void BoardGridCell::CleanRenderImage() {
    _boardRenderRoot->SetParent(&GetTransform(), false);
    _renderImage->SetEnabled(false);
    _renderImage->SetTarget({});
}

// What it tells

void BoardGridCell::OnGridCellSelected() {
    if (_boardGrid)
        _boardGrid->HandleCellSelected(*this);
}
void BoardGridCell::SetSelectionState(bool selected) {
    if (_renderImage)
        _renderImage->SetRenderOneFrame(!selected);
    if (_selectedCellFrame)
        _selectedCellFrame->SetEnabled(selected);
    if (_boardAnimator)
        _boardAnimator->SetBool("Selected", selected);
}
void BoardGridCell::RefreshOwnedIndicator() { _ownedIndicator->SetActive(_board->IsOwned()); }
void BoardGridCell::ShowNotificationIcon() {
    _notificationNode->SetPath(Meta::InGameNotificationsHelper::BoardNotification(_board->ID()));
    UpdateNotifications();
}
void BoardGridCell::UpdateNotifications() {
    _notificationNode->Object().SetActive(!_board->IsOwned());
    if (!_board->IsOwned())
        _notificationNode->CheckForNotifications();
}

// Its end

void BoardGridCell::CleanupElement() {
    Engine::Destroy(_displayedBoard);
    if (_boardGrid)
        _boardGrid->HandleCellCleanedUp(*this);
    _board = nullptr;
}
void BoardGridCell::OnDisabled() {
    SetLoading(false);
    _boardGrid = {};
    if (!IsEnabled() && _renderImage)
        CleanRenderImage();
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
    using Engine::MayBeNone;
    using Self = BoardGridCell;
    type.Base<UIRecycleScrollingElement>()
        .Field("_selectedCellFrame", &Self::_selectedCellFrame, MayBeNone())
        .Field("_boardAnimator", &Self::_boardAnimator, MayBeNone())
        .Field("_ownedIndicator", &Self::_ownedIndicator)
        .Field("_selectedBoardIndicator", &Self::_selectedBoardIndicator)
        .Field("_notificationNode", &Self::_notificationNode)
        .Field("_multiplierWidget", &Self::_multiplierWidget, MayBeNone())
        .Field("_renderImage", &Self::_renderImage, MayBeNone())
        .Field("_boardRenderRoot", &Self::_boardRenderRoot)
        .Field("_boardModelRoot", &Self::_boardModelRoot)
        .Field("_loadingIndicator", &Self::_loadingIndicator, MayBeNone())
        .Operation("OnGridCellSelected", &Self::OnGridCellSelected);
}
static const Engine::Described<BoardGridCell> boardGridCell;

}  // namespace QARVO::Dunrail

#pragma once

#include "Engine/Event.h"
#include "Engine/SceneObject.h"
#include "Presentation/Board/HoverboardLoader.h"
#include "UI/Lists/UIRecycleScrollingElement.h"

#include <memory>

namespace Engine {
class Animator;
class Camera;
class Image;
}  // namespace Engine

namespace QARVO::Dunrail {

class AddedMultiplierWidget;
class BoardsPanel;
class BreadcrumbNotificationNode;
class RenderImage;
namespace Meta {
class AvailableBoard;
}

/// A card with a board, built up as the player has it: whether it is his, and whether he rides it.
class BoardGridCell final : public UIRecycleScrollingElement {
public:
    using BoardPointer = std::shared_ptr<Meta::AvailableBoard>;

    void SetRenderElements(const Engine::Ref<Engine::Camera>& camera, const Engine::Ref<Engine::Transform>& modelRoot);
    void SetData(const BoardPointer& board, const Engine::Ref<BoardsPanel>& panel, bool isSelectedBoard);
    void UpdateVisuals();
    void CleanupElement() override;

    void OnGridCellSelected();              // for its button
    void SetSelectionState(bool selected);  // a selected one moves
    void RefreshOwnedIndicator();
    void ShowNotificationIcon();

    const BoardPointer& Board() const { return _board; }
    const Engine::Ref<BreadcrumbNotificationNode>& NotificationNode() const { return _notificationNode; }
    bool IsLoading() const { return _isLoading; }

protected:
    void OnCreated() override;
    void OnDisabled() override;
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<BoardGridCell>& type);
    void HandleSelectedBoardChanged(const BoardPointer& selected);
    void HandleBoardLoaded();
    void SetLoading(bool isLoading);
    void CleanRenderImage();
    void UpdateNotifications();

    // Set in content.
    Engine::Ref<Engine::Image> _selectedCellFrame;
    Engine::Ref<Engine::Animator> _boardAnimator;  // may be none
    Engine::Ref<Engine::SceneObject> _ownedIndicator;
    Engine::Ref<Engine::SceneObject> _selectedBoardIndicator;
    Engine::Ref<BreadcrumbNotificationNode> _notificationNode;
    Engine::Ref<AddedMultiplierWidget> _multiplierWidget;  // may be none
    Engine::Ref<RenderImage> _renderImage;                 // may be none
    Engine::Ref<Engine::Transform> _boardRenderRoot;
    Engine::Ref<Engine::Transform> _boardModelRoot;
    Engine::Ref<Engine::SceneObject> _loadingIndicator;  // may be none

    BoardPointer _board;
    bool _isLoading = false;
    Engine::Ref<Engine::SceneObject> _displayedBoard;
    Engine::Ref<Engine::Transform> _gridModelsRoot;
    Engine::Ref<BoardsPanel> _boardGrid;
    std::unique_ptr<HoverboardLoader> _loader;
    std::array<Engine::Subscription, 2> _subscriptions;
};

}  // namespace QARVO::Dunrail

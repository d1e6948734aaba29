#pragma once

#include "Engine/Event.h"
#include "Engine/SceneObject.h"
#include "GameData/ItemIdentifiers.h"
#include "Presentation/Character/CharacterOutfitLoader.h"
#include "UI/Lists/UIRecycleScrollingElement.h"

#include <memory>

namespace Engine {
class Animator;
class Camera;
class Image;
}  // namespace Engine

namespace QARVO::Dunrail {

class AddedMultiplierWidget;
class BreadcrumbNotificationNode;
class CharacterGridCell;
class MenuCharacter;
class ModelAttachPointType;
class RenderImage;
namespace Meta {
class AvailableCharacter;
}

/// Hears of its cells.
struct ICharacterGrid {
    virtual void HandleCellSelected(CharacterGridCell& cell) = 0;
    virtual void HandleCellCleanedUp(CharacterGridCell& cell) = 0;

protected:
    ~ICharacterGrid() = default;
};

/// A card with a character: whether the player has him, and whether he runs.
class CharacterGridCell final : public UIRecycleScrollingElement {
public:
    using CharacterPointer = std::shared_ptr<Meta::AvailableCharacter>;

    void SetRenderElements(const Engine::Ref<Engine::Camera>& camera, const Engine::Ref<Engine::Transform>& modelRoot);
    void SetData(const CharacterPointer& character, const Engine::Ref<ICharacterGrid>& grid, bool isSelectedCharacter);
    void UpdateVisuals();
    void CleanupElement() override;

    void OnGridCellSelected();  // for its button
    void SetHighlightState(bool selected);
    void SelectedCharacterState(bool selected);
    void SelectedCharacterRefresh(const std::string& character);
    void RefreshOwnedIndicator();
    void ShowNotificationIcon();
    void UpdateNotifications();

    const CharacterPointer& Character() const { return _character; }
    const std::string& DisplayedOutfitId() const { return _displayedOutfitId; }
    const Engine::Ref<BreadcrumbNotificationNode>& NotificationNode() const { return _notificationNode; }
    bool IsLoading() const { return _isLoading; }

protected:
    void OnCreated() override;
    void OnDisabled() override;
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterGridCell>& type);
    void RequestThumbnail();
    void HandleThumbnailLoaded(const Engine::Ref<OutfitBaseConfig>& outfit);
    void SetLoading(bool isLoading);
    void CleanRenderImage();
    void CenterShadow();

    // Set in content.
    Engine::Ref<Engine::Image> _selectedCellFrame;
    Engine::Ref<Engine::Animator> _cellAnimator;  // may be none
    Engine::Ref<Engine::SceneObject> _ownedIndicator;
    Engine::Ref<Engine::SceneObject> _selectedCharacterIndicator;
    Engine::Ref<BreadcrumbNotificationNode> _notificationNode;
    Engine::Ref<AddedMultiplierWidget> _multiplierWidget;  // may be none
    Engine::Ref<RenderImage> _renderImage;                 // may be none
    Engine::Ref<Engine::Transform> _characterModelRoot;
    Engine::Ref<MenuCharacter> _characterModel;
    Engine::Ref<Engine::Transform> _shadowTransform;
    Engine::Ref<ModelAttachPointType> _shadowCenterPoint;
    Engine::Ref<Engine::SceneObject> _loadingIndicator;  // may be none

    CharacterPointer _character;
    std::string _displayedOutfitId;
    bool _isLoading = false;
    Engine::Ref<ICharacterGrid> _characterGrid;
    Engine::Ref<Engine::Transform> _gridModelsRoot;
    std::unique_ptr<CharacterOutfitLoader> _outfitLoader;
    Engine::Subscription _selection;
};

}  // namespace QARVO::Dunrail

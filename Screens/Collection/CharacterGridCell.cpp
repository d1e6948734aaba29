#include "Screens/Collection/CharacterGridCell.h"

#include "App/AppManagers.h"
#include "App/Notices/Breadcrumbs.h"
#include "App/Notices/InGameNotificationsHelper.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/RectTransform.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Presentation/Character/CharacterGraphics.h"
#include "Presentation/Character/ModelAttachPoints.h"
#include "Screens/Models/MenuCharacter.h"
#include "Screens/Run/AddedMultipliers.h"
#include "UI/Looks/RenderImage.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

void CharacterGridCell::OnCreated() {
    _selection = AppManagers::Characters().OnSelectedCharacterChanged.Subscribe(
        {this, [this](const Meta::CharacterOutfitIdentifier& selected) {
             SelectedCharacterRefresh(selected.Character);
         }});
}
void CharacterGridCell::SetRenderElements(const Engine::Ref<Engine::Camera>& camera,
                                          const Engine::Ref<Engine::Transform>& modelRoot) {
    if (!_renderImage)
        return;
    _renderImage->SetCamera(camera);
    _gridModelsRoot = modelRoot;
}

void CharacterGridCell::SetData(const CharacterPointer& character, const Engine::Ref<ICharacterGrid>& grid,
                                bool isSelectedCharacter) {
    SetEnabled(true);  // who sat in this cell before may have had no outfit
    _outfitLoader = std::make_unique<CharacterOutfitLoader>();
    _character = character;
    _characterGrid = grid;
    SelectedCharacterState(isSelectedCharacter);
    RefreshOwnedIndicator();
    ShowNotificationIcon();
    SetHighlightState(false);
    if (_multiplierWidget)
        _multiplierWidget->SetMultipliers(
            AppManagers::ScoreMultiplier().GetCharacterMultipliers(character->ID()));
    if (_renderImage) {
        _renderImage->SetRenderOneFrame(true);
        CleanRenderImage();
    }
    if (_gridModelsRoot)
        _characterModelRoot->SetParent(_gridModelsRoot.Get(), false);
    SetLoading(true);
    UpdateVisuals();
}

// The model

void CharacterGridCell::UpdateVisuals() {
    if (!_character)
        return;
    _displayedOutfitId = _character->GetLastSelectedOutfitOrDefault();
    RequestThumbnail();
    UpdateNotifications();
}
void CharacterGridCell::RequestThumbnail() {
    _outfitLoader->Clean();  // of the outfit that it has shown
    _outfitLoader->RequestCharacterOutfit(
        _character->ID(), _displayedOutfitId, OutfitVisualMode::Thumbnail,
        [self = Engine::Ref(this)](const Engine::Ref<OutfitBaseConfig>& outfit) {
            if (self && self->Object().IsActiveInTree())
                self->HandleThumbnailLoaded(outfit);
        },
        nullptr);
}
void CharacterGridCell::HandleThumbnailLoaded(const Engine::Ref<OutfitBaseConfig>& outfit) {
    if (!outfit)
        return SetEnabled(false);
    if (!IsEnabled())
        return;
    _characterModel->SetVisible(true);
    outfit->ApplyToCharacter(*_characterModel->CharacterGraphics(), true, true);
    _characterModel->CharacterGraphics()->DisableEyeAnimations();  // a still picture could show him blinking
    _characterModel->PoseForScrolling();
    _characterModel->Initialize();
    SetLoading(false);
    if (!_renderImage)
        return;
    CenterShadow();
    _renderImage->SetEnabled(true);
    _renderImage->SetTarget(_characterModel->Object());
}
void CharacterGridCell::CenterShadow() {
    const auto& points = _characterModel->CharacterGraphics()->AttachPoints();
    const auto point = points ? points->GetAttachPoint(_shadowCenterPoint) : Engine::Ref<Engine::Transform>();
    if (!point || !_renderImage->Camera())
        return;
    const float across = _renderImage->Camera()->WorldToViewport(point->Position()).x;
    Engine::RectTransform& shadow = *_shadowTransform->Rectangle();
    Engine::Vec3 place = shadow.AnchoredPosition();
    place.x = (across - 0.5f) * _renderImage->OwnRect().Size().x * 0.5f;
    shadow.SetAnchoredPosition(place);
}
void CharacterGridCell::SetLoading(bool isLoading) {
    _isLoading = isLoading;
    if (_loadingIndicator)
        _loadingIndicator->SetActive(isLoading);
}
void CharacterGridCell::CleanRenderImage() {
    _characterModelRoot->SetParent(&GetTransform(), false);
    _renderImage->SetEnabled(false);
    _renderImage->SetTarget({});
}

// What it tells

void CharacterGridCell::OnGridCellSelected() {
    if (_characterGrid)
        _characterGrid->HandleCellSelected(*this);
}
void CharacterGridCell::SetHighlightState(bool selected) {
    if (_selectedCellFrame)
        _selectedCellFrame->SetEnabled(selected);
    if (_cellAnimator)
        _cellAnimator->SetBool("Selected", selected);
}
void CharacterGridCell::SelectedCharacterState(bool selected) { _selectedCharacterIndicator->SetActive(selected); }
void CharacterGridCell::SelectedCharacterRefresh(const std::string& character) {
    if (!_character)
        return;
    const bool isOwn = _character->ID() == character;
    SetHighlightState(isOwn);
    SelectedCharacterState(isOwn);
    if (!isOwn)
        return;
    RefreshOwnedIndicator();
    UpdateVisuals();
    if (_renderImage) {
        CenterShadow();
        _renderImage->SetDirty();
    }
}
void CharacterGridCell::RefreshOwnedIndicator() { _ownedIndicator->SetActive(_character->IsOwned()); }
void CharacterGridCell::ShowNotificationIcon() {
    _notificationNode->SetPath(Meta::InGameNotificationsHelper::CharacterNotification(_character->ID()));
    UpdateNotifications();
}
void CharacterGridCell::UpdateNotifications() {
    _notificationNode->Object().SetActive(!_character->IsOwned());
    if (!_character->IsOwned())
        _notificationNode->CheckForNotifications();
}

// Its end

void CharacterGridCell::CleanupElement() {
    if (_characterGrid)
        _characterGrid->HandleCellCleanedUp(*this);
    _characterModel->CharacterGraphics()->CleanupProps();
    if (_outfitLoader)
        _outfitLoader->Clean();
    _character = nullptr;
}
void CharacterGridCell::OnDisabled() {
    SetLoading(false);
    _characterGrid = {};
    if (!IsEnabled() && _renderImage)
        CleanRenderImage();
    if (_characterModel)  // it may have died with the screen's other models
        _characterModel->SetVisible(false);
    if (_outfitLoader)
        _outfitLoader->Clean();
}
void CharacterGridCell::OnRemoved() {
    _outfitLoader.reset();
    Engine::Destroy(_characterModelRoot);  // which doesn't stand below it
}

void Describe(Engine::TypeBuilder<CharacterGridCell>& type) {
    using Engine::MayBeNone;
    using Self = CharacterGridCell;
    type.Base<UIRecycleScrollingElement>()
        .Field("_selectedCellFrame", &Self::_selectedCellFrame, MayBeNone())
        .Field("_cellAnimator", &Self::_cellAnimator, MayBeNone())
        .Field("_ownedIndicator", &Self::_ownedIndicator)
        .Field("_selectedCharacterIndicator", &Self::_selectedCharacterIndicator)
        .Field("_notificationNode", &Self::_notificationNode)
        .Field("_multiplierWidget", &Self::_multiplierWidget, MayBeNone())
        .Field("_renderImage", &Self::_renderImage, MayBeNone())
        .Field("_characterModelRoot", &Self::_characterModelRoot)
        .Field("_characterModel", &Self::_characterModel)
        .Field("_shadowTransform", &Self::_shadowTransform)
        .Field("_shadowCenterPoint", &Self::_shadowCenterPoint)
        .Field("_loadingIndicator", &Self::_loadingIndicator, MayBeNone())
        .Operation("OnGridCellSelected", &Self::OnGridCellSelected);
}
static const Engine::Described<CharacterGridCell> characterGridCell;

}  // namespace QARVO::Dunrail

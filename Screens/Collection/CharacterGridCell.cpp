/*
 * Puts one character on a card in the grid, with a posed model drawn into an image as its picture.
 * SetData fills the cell and asks for the outfit config; the picture follows in
 * HandleThumbnailLoaded, when the loader answers. Cells are used again for other characters, so
 * SetData undoes what the last one left and CleanupElement lets go of it. Taps and cleanup are
 * reported to the grid given in SetData.
 */
#include "Screens/Collection/CharacterGridCell.h"

#include "App/AppManagers.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Notices/InGameNotificationsHelper.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Presentation/Character/CharacterGraphics.h"
#include "Presentation/Character/ModelAttachPoints.h"
#include "Screens/Models/MenuCharacter.h"
#include "UI/Looks/RenderImage.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

void CharacterGridCell::SetData(const CharacterPointer& character, const Engine::Ref<ICharacterGrid>& grid,
                                bool isSelectedCharacter) {
    SetEnabled(true);  // who sat in this cell before may have had no outfit
    // A new loader takes the place of the one that served the character before.
    _outfitLoader = std::make_unique<CharacterOutfitLoader>();
    // The character has to be set before the card and the visuals, as they ask for its
    // multipliers, outfit and news.
    _character = character;
    _characterGrid = grid;
    SelectedCharacterState(isSelectedCharacter);
    ShowCard(AppManagers::ScoreMultiplier().GetCharacterMultipliers(character->ID()));
    UpdateVisuals();
}
std::shared_ptr<Meta::ISkinnableItem> CharacterGridCell::Item() const { return _character; }
std::string CharacterGridCell::NewsPath() const {
    return Meta::InGameNotificationsHelper::CharacterNotification(_character->ID());
}
// Asks about the character as a whole, without naming an outfit.
bool CharacterGridCell::IsSeasonPrize() const {
    return AppManagers::Characters().IsSeasonHuntRewardCharacter(_character->ID());
}
const char* CharacterGridCell::WayWithoutPrice() const {
    const bool isForSigningIn =
        AppManagers::Characters().IsSpecialCharacter(_character->ID(), Meta::SpecialCharacterType::FacebookLogin);
    return isForSigningIn ? "ui.store.free" : SkinnableItemGridCell::WayWithoutPrice();
}

// The model

void CharacterGridCell::UpdateVisuals() {
    // After CleanupElement the cell has no character until SetData is called again.
    if (!_character)
        return;
    // Kept because the panel opens the details in the outfit shown on the card.
    _displayedOutfitId = _character->GetLastSelectedOutfitOrDefault();
    RequestThumbnail();
    UpdateNotifications();
}
void CharacterGridCell::RequestThumbnail() {
    _outfitLoader->Clean();  // of the outfit that it has shown
    _outfitLoader->RequestCharacterOutfit(
        _character->ID(), _displayedOutfitId, OutfitVisualMode::Thumbnail,
        [self = Engine::Ref(this)](const Engine::Ref<OutfitBaseConfig>& outfit) {
            // The answer may come when the cell is gone or hidden. That is why a reference is
            // captured and tested, and not the bare pointer.
            if (self && self->Object().IsActiveInTree())
                self->HandleThumbnailLoaded(outfit);
        },
        nullptr);
}
void CharacterGridCell::HandleThumbnailLoaded(const Engine::Ref<OutfitBaseConfig>& outfit) {
    // Without a config there is nothing to draw, so the cell is switched off until SetData enables
    // it again.
    if (!outfit)
        return SetEnabled(false);
    if (!IsEnabled())
        return;
    // The outfit goes on before the pose, and the image gets its target last, when the model is
    // ready to be drawn.
    _characterModel->SetVisible(true);
    outfit->ApplyToCharacter(*_characterModel->CharacterGraphics(), true, true);
    _characterModel->CharacterGraphics()->DisableEyeAnimations();  // a still picture could show him blinking
    _characterModel->PoseForScrolling();
    _characterModel->Initialize();
    SetLoading(false);
    // Without an image the model is dressed all the same, but there is no shadow or target to set.
    if (!ModelImage())
        return;
    CenterShadow();
    ModelImage()->SetEnabled(true);
    ModelImage()->SetTarget(_characterModel->Object());
}
void CharacterGridCell::CenterShadow() {
    const auto& points = _characterModel->CharacterGraphics()->AttachPoints();
    // If the point or the camera can't be had, the shadow stays where it was.
    const auto point = points ? points->GetAttachPoint(_shadowCenterPoint) : Engine::Ref<Engine::Transform>();
    if (!point || !ModelImage()->Camera())
        return;
    const float across = ModelImage()->Camera()->WorldToViewport(point->Position()).x;
    Engine::RectTransform& shadow = *_shadowTransform->Rectangle();
    Engine::Vec3 place = shadow.AnchoredPosition();
    // The viewport's middle is 0.5, so a point there leaves the shadow in the centre. For a point
    // at 0.75 and an image 200 wide, the shadow moves 0.25 * 200 * 0.5 = 25 to the right. Height
    // and depth are kept.
    place.x = (across - 0.5f) * ModelImage()->OwnRect().Size().x * 0.5f;
    shadow.SetAnchoredPosition(place);
}

// What it tells

void CharacterGridCell::OnGridCellSelected() {
    if (_characterGrid)
        _characterGrid->HandleCellSelected(*this);
}
// The frame marks the cell that is looked at, while SelectedCharacterState marks the character in
// use. They can be on different cells.
void CharacterGridCell::SetHighlightState(bool selected) {
    ShowFrame(selected);
    if (_cellAnimator)
        _cellAnimator->SetBool("Selected", selected);
}
void CharacterGridCell::SelectedCharacterState(bool selected) { _selectedCharacterIndicator->SetActive(selected); }
// The panel calls this on its active cells after a change, so the old choice loses its marks in
// the same pass in which the new one gets them.
void CharacterGridCell::SelectedCharacterRefresh(const std::string& character) {
    if (!_character)
        return;
    const bool isOwn = _character->ID() == character;
    SetHighlightState(isOwn);
    SelectedCharacterState(isOwn);
    RefreshOwnedIndicator();  // of all: who was bought took money that others cost
    if (!isOwn)
        return;
    // The same character may have been selected in another outfit, so the picture is asked for
    // again.
    UpdateVisuals();
    if (ModelImage()) {
        CenterShadow();
        ModelImage()->SetDirty();
    }
}

// Its end

void CharacterGridCell::CleanupElement() {
    // The grid is told first, while the cell still has its character; the handler may want to know
    // whose cell it was.
    if (_characterGrid)
        _characterGrid->HandleCellCleanedUp(*this);
    _characterModel->CharacterGraphics()->CleanupProps();
    if (_outfitLoader)
        _outfitLoader->Clean();
    _character = nullptr;
}
void CharacterGridCell::OnDisabled() {
    SkinnableItemGridCell::OnDisabled();
    // Without a grid, taps and cleanup go unreported until SetData names one again.
    _characterGrid = {};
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
    using Self = CharacterGridCell;
    // The tap handler is registered by name so that the button can reach it from content. Renaming
    // the method alone leaves that string as it is.
    type.Base<SkinnableItemGridCell>()
        .Field<&Self::_cellAnimator>(Engine::MayBeNone())
        .Field<&Self::_selectedCharacterIndicator>()
        .Field<&Self::_characterModelRoot>()
        .Field<&Self::_characterModel>()
        .Field<&Self::_shadowTransform>()
        .Field<&Self::_shadowCenterPoint>()
        .Operation("OnGridCellSelected", &Self::OnGridCellSelected);
}
static const Engine::Described<CharacterGridCell> characterGridCell;

}  // namespace QARVO::Dunrail

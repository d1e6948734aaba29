/*
 * Declares the card for a character and the interface through which it reports to its grid. The
 * panel fills a cell with SetData, and the cell answers with its selection and its cleanup,
 * passing itself along.
 */
#pragma once

#include "Engine/Event.h"
#include "GameData/ItemIdentifiers.h"
#include "Presentation/Character/CharacterOutfitLoader.h"
#include "Screens/Collection/SkinnableItemGridCell.h"

namespace Engine {
class Animator;
}

namespace QARVO::Dunrail {

class CharacterGridCell;
class MenuCharacter;
class ModelAttachPointType;
namespace Meta {
class AvailableCharacter;
}

/// Hears of its cells.
struct ICharacterGrid {
    // Called on a tap, with a cell that still holds its character.
    virtual void HandleCellSelected(CharacterGridCell& cell) = 0;
    // Called at the start of CleanupElement, before the cell drops its character. Don't keep the
    // cell as the chosen one after this.
    virtual void HandleCellCleanedUp(CharacterGridCell& cell) = 0;

protected:
    // Protected and not virtual: a grid can't be deleted through this interface, and cells hold it
    // just as a reference.
    ~ICharacterGrid() = default;
};

/// A card with a character, in the outfit that he wore last.
class CharacterGridCell final : public SkinnableItemGridCell {
public:
    using CharacterPointer = std::shared_ptr<Meta::AvailableCharacter>;

    // Must come before the other calls that need a character. It can be called again on a used
    // cell.
    void SetData(const CharacterPointer& character, const Engine::Ref<ICharacterGrid>& grid, bool isSelectedCharacter);
    void UpdateVisuals();
    void CleanupElement() override;

    void OnGridCellSelected();  // for its button
    void SetHighlightState(bool selected);
    void SetHighlighted(bool isHighlighted) override { SetHighlightState(isHighlighted); }
    void SelectedCharacterState(bool selected);
    void SelectedCharacterRefresh(const std::string& character);

    const CharacterPointer& Character() const { return _character; }
    std::shared_ptr<Meta::ISkinnableItem> Item() const override;
    // The outfit last asked for as a picture, which may still be loading.
    const std::string& DisplayedOutfitId() const { return _displayedOutfitId; }

protected:
    void OnDisabled() override;
    void OnRemoved() override;
    std::string NewsPath() const override;
    bool IsSeasonPrize() const override;
    const char* WayWithoutPrice() const override;
    Engine::Transform& ModelRoot() const override { return *_characterModelRoot; }

private:
    friend void Describe(Engine::TypeBuilder<CharacterGridCell>& type);
    void RequestThumbnail();
    void HandleThumbnailLoaded(const Engine::Ref<OutfitBaseConfig>& outfit);
    void CenterShadow();

    // Set in content.
    Engine::Ref<Engine::Animator> _cellAnimator;  // may be none
    Engine::Ref<Engine::SceneObject> _selectedCharacterIndicator;
    // Stands outside the cell's own tree, so OnRemoved has to destroy it.
    Engine::Ref<Engine::Transform> _characterModelRoot;
    Engine::Ref<MenuCharacter> _characterModel;
    Engine::Ref<Engine::Transform> _shadowTransform;
    Engine::Ref<ModelAttachPointType> _shadowCenterPoint;

    // Null before the first SetData and after CleanupElement.
    CharacterPointer _character;
    std::string _displayedOutfitId;
    // Emptied when the cell is disabled, so test it before use.
    Engine::Ref<ICharacterGrid> _characterGrid;
    // Replaced by SetData, and cleaned when the cell is cleaned up or disabled, which drops the
    // outfit it has loaded.
    std::unique_ptr<CharacterOutfitLoader> _outfitLoader;
};

}  // namespace QARVO::Dunrail

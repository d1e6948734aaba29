/*
 * Declares the panel that lists characters in a grid and opens the details of one of them. Cells
 * report a tap or their clean-up through ICharacterGrid, and both reports go straight on to
 * inherited handlers. The overrides fill in what the general panel leaves to the kind of item: how
 * a cell is built, and what is shown or taken when one is chosen.
 */
#pragma once

#include "Screens/Collection/CharacterGridCell.h"
#include "Screens/Collection/SkinnableItemPanel.h"

namespace QARVO::Dunrail {

// Enough for the reference below; code that calls the widget has to include its header.
class CharacterDetailsWidget;

/// All characters that there are to see.
class CharactersPanel final : public SkinnableItemPanel, public ICharacterGrid {
public:
    void HandleCellSelected(CharacterGridCell& cell) override { HandleTap(cell); }
    void HandleCellCleanedUp(CharacterGridCell& cell) override { Forget(cell); }

protected:
    void OnEnabled() override;
    SkinnableItemDetailsWidget& Details() const override;
    void BuildCell(SkinnableItemGridCell& cell, int index) override;
    void ShowDetailsOf(const SkinnableItemGridCell& cell) override;
    void TakeItemOf(const SkinnableItemGridCell& cell) override;

private:
    friend void Describe(Engine::TypeBuilder<CharactersPanel>& type);
    void HandleParentPrepareShow();
    void TakeStock();
    void HandleSelectedCharacterChanged(const Meta::CharacterOutfitIdentifier& selected);
    void ShowDetails(const Meta::CharacterOutfitIdentifier& which);
    void ShowAllAnew();

    Engine::Ref<CharacterDetailsWidget> _characterDetails;  // set in content

    std::vector<CharacterGridCell::CharacterPointer> _availableCharacters;
    Meta::CharacterOutfitIdentifier _highlightedCharacter;
    Meta::CharacterOutfitIdentifier _runs;
    bool _hasBeenShown = false;
};

}  // namespace QARVO::Dunrail

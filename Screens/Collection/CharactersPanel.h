#pragma once

#include "Screens/Collection/CharacterGridCell.h"
#include "UI/Navigation/TabbedSlice.h"

namespace QARVO::Dunrail {

class CharacterDetailsWidget;
class ScrollingGridController;

/// All characters that there are to see. A first tap shows one large, a second lets him run.
class CharactersPanel final : public TabbedPanel, public ICharacterGrid {
public:
    void HandleCellSelected(CharacterGridCell& cell) override;
    void HandleCellCleanedUp(CharacterGridCell& cell) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<CharactersPanel>& type);
    void HandleParentPrepareShow();
    void ReadState();
    void HandleSelectedCharacterChanged(const Meta::CharacterOutfitIdentifier& selected);
    void ShowDetails(const Meta::CharacterOutfitIdentifier& which);
    void BuildElement(UIRecycleScrollingElement& element, int index);
    void SelectCell(CharacterGridCell& cell);

    // Set in content.
    Engine::Ref<ScrollingGridController> _gridController;
    Engine::Ref<UIRecycleScrollingElement> _cell;
    Engine::Ref<Engine::Camera> _gridCamera;
    Engine::Ref<Engine::Transform> _grid3DElementsRoot;
    Engine::Ref<CharacterDetailsWidget> _characterDetails;

    Engine::Ref<CharacterGridCell> _selectedCell;
    std::vector<CharacterGridCell::CharacterPointer> _availableCharacters;
    Meta::CharacterOutfitIdentifier _highlightedCharacter;
    Engine::Ref<Slice> _parentSlice;
    bool _hasBeenShown = false;
    bool _parentHiding = false;
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail

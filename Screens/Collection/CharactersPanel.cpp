#include "Screens/Collection/CharactersPanel.h"

#include "App/AppManagers.h"
#include "Engine/Text.h"
#include "Engine/Types.h"
#include "Meta/Collection/CharactersManager.h"
#include "Screens/Collection/CharacterDetailsWidget.h"
#include "Screens/Collection/TabNews.h"
#include "Screens/StateInfos.h"
#include "UI/Lists/ScrollingGridController.h"
#include "UI/Log.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::CharacterOutfitIdentifier;

void CharactersPanel::OnEnabled() {
    Meta::CharactersManager& characters = AppManagers::Characters();
    _availableCharacters = characters.GetAvailableCharacters();
    _parentSlice = Object().Find<Slice>(Engine::Scope::Parents);
    _subscriptions.clear();
    _subscriptions.push_back(characters.OnSelectedCharacterChanged.Subscribe(
        {this, &CharactersPanel::HandleSelectedCharacterChanged}));
    if (_parentSlice) {
        _subscriptions.push_back(
            _parentSlice->OnPrepareShow.Subscribe({this, &CharactersPanel::HandleParentPrepareShow}));
        _subscriptions.push_back(_parentSlice->OnPrepareHide.Subscribe({this, [this] { _parentHiding = true; }}));
    }

    _highlightedCharacter = characters.SelectedCharacter();
    if (const auto news = NewsOfTab(Badge()))
        if (const auto found = CharacterOutfitIdentifier::FromID(*news); characters.IsAvailable(found.Character))
            _highlightedCharacter = found;

    _characterDetails->SetVisible(true);
    if (_hasBeenShown) {
        ReadState();
        ShowDetails(_highlightedCharacter);
    }
    _gridController->Setup(static_cast<int>(_availableCharacters.size()), _cell,
                           [this](UIRecycleScrollingElement& element, int index) { BuildElement(element, index); });
    const auto place = std::ranges::find_if(_availableCharacters, [this](const auto& each) {
        return Engine::AreEqualInAnyCase(each->ID(), _highlightedCharacter.Character);
    });
    _gridController->ScrollToSlot(
        place == _availableCharacters.end() ? -1 : static_cast<int>(place - _availableCharacters.begin()));
    LookForNews(Badge());
    _subscriptions.push_back(characters.OnAvailableCharactersRefreshed.Subscribe({this, [this] {
        _availableCharacters = AppManagers::Characters().GetAvailableCharacters();
        _gridController->RebuildGrid(static_cast<int>(_availableCharacters.size()));
    }}));
}
void CharactersPanel::OnDisabled() {
    _subscriptions.clear();
    _selectedCell = {};
    _characterDetails->SetVisible(false);
    if (!_parentHiding)
        _gridController->CleanupSlots();
}

void CharactersPanel::HandleParentPrepareShow() {
    ReadState();
    ShowDetails(_highlightedCharacter);
    _hasBeenShown = true;
}
void CharactersPanel::ReadState() {
    const auto& context = _parentSlice ? _parentSlice->NavigationContext() : nullptr;
    if (const auto state = context ? context->TryGet<CharactersPanelStateInfo>() : nullptr)
        _highlightedCharacter = state->AutoSelectCharacter;
}
void CharactersPanel::ShowDetails(const CharacterOutfitIdentifier& which) {
    const auto character = std::ranges::find(_availableCharacters, which.Character, &Meta::AvailableCharacter::ID);
    if (character == _availableCharacters.end())
        return UiLog().Warning("Attempting to navigate to non-availabe character " + which.Character);
    _characterDetails->DisplayItem(*character, which.Outfit.empty() ? (*character)->GetSkinId(0) : which.Outfit);
}
void CharactersPanel::HandleSelectedCharacterChanged(const CharacterOutfitIdentifier& selected) {
    if (_selectedCell)
        _selectedCell->SelectedCharacterRefresh(selected.Character);
    if (const auto character = AppManagers::Characters().GetCharacter(selected.Character))
        _characterDetails->DisplayItem(character, character->GetLastSelectedOutfitOrDefault());
}

// The grid

void CharactersPanel::BuildElement(UIRecycleScrollingElement& element, int index) {
    if (index >= static_cast<int>(_availableCharacters.size()))
        return;
    auto& cell = dynamic_cast<CharacterGridCell&>(element);
    const auto& character = _availableCharacters[static_cast<std::size_t>(index)];
    cell.Object().SetName(character->ID());
    cell.SetRenderElements(_gridCamera, _grid3DElementsRoot);
    cell.SelectedCharacterState(false);
    cell.SetData(character, *this,
                 character->ID() == AppManagers::Characters().SelectedCharacter().Character);
    if (character->ID() == _highlightedCharacter.Character) {
        SelectCell(cell);
        _characterDetails->DisplayItem(character, cell.DisplayedOutfitId());
    }
    cell.UpdateVisuals();
}
void CharactersPanel::SelectCell(CharacterGridCell& cell) {
    _selectedCell = cell;
    cell.SetHighlightState(true);
    cell.NotificationNode()->ClearNotification();
}
void CharactersPanel::HandleCellSelected(CharacterGridCell& cell) {
    const CharacterGridCell::CharacterPointer character = cell.Character();
    if (_selectedCell == Engine::Ref(cell)) {
        if (character->IsOwned())
            AppManagers::Characters().SelectCharacter(character->ID(), character->GetLastSelectedOutfitOrDefault());
        return;
    }
    if (_selectedCell)
        _selectedCell->SetHighlightState(false);
    SelectCell(cell);
    _highlightedCharacter = CharacterOutfitIdentifier(character->ID());
    _characterDetails->DisplayItem(character, cell.DisplayedOutfitId());
    LookForNews(Badge());
}
void CharactersPanel::HandleCellCleanedUp(CharacterGridCell& cell) {
    if (_selectedCell == Engine::Ref(cell))
        _selectedCell = {};
}

void Describe(Engine::TypeBuilder<CharactersPanel>& type) {
    using Self = CharactersPanel;
    type.Base<TabbedPanel>()
        .Field("_gridController", &Self::_gridController)
        .Field("_cell", &Self::_cell)
        .Field("_gridCamera", &Self::_gridCamera)
        .Field("_grid3DElementsRoot", &Self::_grid3DElementsRoot)
        .Field("_characterDetails", &Self::_characterDetails);
}
static const Engine::Described<CharactersPanel> charactersPanel;

}  // namespace QARVO::Dunrail

/*
 * Shows the available characters in a grid beside the details of one of them.
 * _highlightedCharacter is the one looked at and _runs the one in use; they part as soon as the
 * player taps another card. OnEnabled sets both and builds the grid, and HandleParentPrepareShow
 * brings list and details up to date when the parent slice is about to be shown. Choosing a
 * character goes to the manager, whose event updates cells and details.
 */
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
#include <utility>

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::CharacterOutfitIdentifier;

void CharactersPanel::OnEnabled() {
    Meta::CharactersManager& characters = AppManagers::Characters();
    FindParent();
    _subscriptions.push_back(
        characters.OnSelectedCharacterChanged.Subscribe({this, &CharactersPanel::HandleSelectedCharacterChanged}));
    // Without a parent slice nobody announces the showing, and the details are then filled from
    // BuildCell.
    if (_parentSlice)
        _subscriptions.push_back(
            _parentSlice->OnPrepareShow.Subscribe({this, &CharactersPanel::HandleParentPrepareShow}));

    // The one in use is the starting point. News about an available character overrides it, and a
    // request from another screen overrides both.
    _highlightedCharacter = _runs = characters.SelectedCharacter();
    if (const auto news = NewsOfTab(Badge()))
        if (const auto found = CharacterOutfitIdentifier::FromID(*news); characters.IsAvailable(found.Character))
            _highlightedCharacter = found;
    if (const auto request = TakeRequest<CharactersPanelStateInfo>())
        _highlightedCharacter = request->AutoSelectCharacter;

    // The list comes before the details and the grid, since both look characters up in it.
    TakeStock();
    _characterDetails->SetVisible(true);
    // The first time the details are left to HandleParentPrepareShow, or to BuildCell if they are
    // still empty.
    if (_hasBeenShown)
        ShowDetails(_highlightedCharacter);
    BuildGrid(static_cast<int>(_availableCharacters.size()));
    const auto place = std::ranges::find_if(_availableCharacters, [this](const auto& each) {
        return Engine::AreEqualInAnyCase(each->ID(), _highlightedCharacter.Character);
    });
    // A character that isn't in the list gives -1, which is no slot; the first one gives 0.
    Grid()->ScrollToSlot(place == _availableCharacters.end() ? -1
                                                             : static_cast<int>(place - _availableCharacters.begin()));
    LookForNews(Badge());
    // Subscribed after BuildGrid, so a refresh can't ask for a rebuild of a grid that isn't there
    // yet.
    _subscriptions.push_back(characters.OnAvailableCharactersRefreshed.Subscribe(
        {this, [this] {
             TakeStock();
             Grid()->RebuildGrid(static_cast<int>(_availableCharacters.size()));
         }}));
}
void CharactersPanel::HandleParentPrepareShow() {
    // A request may have arrived since the panel was enabled, so it is asked for again here.
    if (const auto request = TakeRequest<CharactersPanelStateInfo>())
        _highlightedCharacter = request->AutoSelectCharacter;
    const std::size_t before = _availableCharacters.size();
    TakeStock();
    // A rebuild is made when the number of cells has changed. The details are shown from the new
    // list in either case.
    if (_availableCharacters.size() != before)
        Grid()->RebuildGrid(static_cast<int>(_availableCharacters.size()));
    ShowDetails(_highlightedCharacter);
    _hasBeenShown = true;
}
void CharactersPanel::TakeStock() { _availableCharacters = AppManagers::Characters().GetAvailableCharacters(); }
void CharactersPanel::ShowDetails(const CharacterOutfitIdentifier& which) {
    // An unknown character is logged and the details stay as they were. An empty outfit stands for
    // the first one, with index 0.
    const auto character = std::ranges::find(_availableCharacters, which.Character, &Meta::AvailableCharacter::ID);
    if (character == _availableCharacters.end())
        return UiLog().Warning("Attempting to navigate to non-availabe character " + which.Character);
    _characterDetails->DisplayItem(*character, which.Outfit.empty() ? (*character)->GetSkinId(0) : which.Outfit);
}
void CharactersPanel::HandleSelectedCharacterChanged(const CharacterOutfitIdentifier& selected) {
    // The exchange stores the new choice and returns the old one. If the same character in the
    // same outfit is reported again, the choice hasn't changed but the objects behind it may have.
    // The same character in another outfit counts as a change and goes on to the cells.
    if (std::exchange(_runs, selected) == selected)
        return ShowAllAnew();
    // Cells out of sight are passed over; BuildCell gives them the right marks when they are
    // built.
    for (const auto& cell : Object().FindAll<CharacterGridCell>(Engine::Scope::ActiveTree)) {
        cell->SelectedCharacterRefresh(selected.Character);
        if (cell->Character()->ID() == selected.Character)
            SelectCell(*cell);  // a tap on the one before shows him again
    }
    if (const auto character = AppManagers::Characters().GetCharacter(selected.Character))
        _characterDetails->DisplayItem(character, character->GetLastSelectedOutfitOrDefault());
}
/// With a new day all runners are made anew, and the same one is selected again. Whoever looks at another one goes on
/// looking at him, and sees his new price.
void CharactersPanel::ShowAllAnew() {
    const auto shown = _characterDetails->Item();
    if (!shown)
        return;
    // Noted down before the item is emptied below, as the outfit is read from the details. A
    // character that is no longer available gives way to the one in use.
    const CharacterOutfitIdentifier which(shown->ID(), _characterDetails->SelectedSkin());
    _highlightedCharacter = AppManagers::Characters().IsAvailable(which.Character) ? which : _runs;
    TakeStock();
    _characterDetails->SetItem(nullptr);
    // Comes before the rebuild, so BuildCell finds the details filled and doesn't show them a
    // second time.
    ShowDetails(_highlightedCharacter);
    Grid()->RebuildGrid(static_cast<int>(_availableCharacters.size()));
}

// The grid

SkinnableItemDetailsWidget& CharactersPanel::Details() const { return *_characterDetails; }
void CharactersPanel::BuildCell(SkinnableItemGridCell& element, int index) {
    auto& cell = dynamic_cast<CharacterGridCell&>(element);
    const auto& character = _availableCharacters[index];
    // The mark for the character in use goes by the manager, and the selection below by the one
    // looked at.
    cell.SetData(character, *this, character->ID() == AppManagers::Characters().SelectedCharacter().Character);
    if (character->ID() == _highlightedCharacter.Character) {
        SelectCell(cell);
        if (!_characterDetails->Item())  // else the player may look at another of his outfits
            ShowDetails(_highlightedCharacter);
    }
    cell.UpdateVisuals();
}
void CharactersPanel::ShowDetailsOf(const SkinnableItemGridCell& cell) {
    const std::string& character = cell.Item()->ID();
    // The outfit is left empty because BuildCell compares characters alone; the details get the
    // outfit shown on the card.
    _highlightedCharacter = CharacterOutfitIdentifier(character);
    _characterDetails->DisplayItem(cell.Item(), dynamic_cast<const CharacterGridCell&>(cell).DisplayedOutfitId());
}
void CharactersPanel::TakeItemOf(const SkinnableItemGridCell& cell) {
    const auto& character = dynamic_cast<const CharacterGridCell&>(cell).Character();
    // Takes the outfit worn last, not the one open in the details. The display follows in
    // HandleSelectedCharacterChanged.
    AppManagers::Characters().SelectCharacter(character->ID(), character->GetLastSelectedOutfitOrDefault());
}

void Describe(Engine::TypeBuilder<CharactersPanel>& type) {
    type.Base<SkinnableItemPanel>().Field<&CharactersPanel::_characterDetails>();
}
static const Engine::Described<CharactersPanel> charactersPanel;

}  // namespace QARVO::Dunrail

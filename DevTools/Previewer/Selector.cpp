/*
 * Offers lists of characters, outfits, animations, boards and upgrades and turns the choices into
 * a new preview. The list handlers go through Take, which keeps a choice pending in this component
 * and enables the apply button. HandleApplySelection copies the pending values into the selection
 * object shared through AnimPreviewerSelection::Default and raises the event that the display
 * listens to. Lists built by Fill have a prompt at index 0, so their real entries start at 1.
 */
#include "DevTools/Previewer/Selector.h"

#include "DevTools/Previewer/ChoiceList.h"
#include "Engine/PerWorld.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "UI/Controls/Buttons.h"

namespace QARVO::Dunrail {

using Helper = AnimPreviewerSelectorHelper;

Engine::Event<std::shared_ptr<AnimPreviewerSelection>>& AnimPreviewerSelector::OnSelectionChanged() {
    // One event per world, reached without an instance, so selector and listeners may be created
    // in either order.
    static Engine::PerWorld<Engine::Event<std::shared_ptr<AnimPreviewerSelection>>> changed;
    return *changed;
}

static void Fill(ChoiceList& list, const char* prompt, const std::vector<std::string>& options) {
    std::vector<std::string> all{prompt};
    all.insert(all.end(), options.begin(), options.end());
    list.SetOptions(std::move(all));
}

void AnimPreviewerSelector::OnCreated() {
    using Self = AnimPreviewerSelector;
    _currentSelection = AnimPreviewerSelection::Default();
    _characterSelected = _currentSelection->CharacterID;
    _outfitSelected = _currentSelection->OutfitID;
    _animationSelected = _currentSelection->Animation;
    _boardSelected = _currentSelection->BoardID;
    _upgradeSelected = _currentSelection->BoardVariantID;

    // For each list the value is set before its handler is added, so filling it here doesn't count
    // as a choice.
    Fill(*_charactersDropdown, "Select a character", Helper::GetCharactersList());
    _characterSelectedIndex = _charactersDropdown->IndexOf(_characterSelected);
    _charactersDropdown->SetValue(_characterSelectedIndex);
    _charactersDropdown->OnValueChanged.Add({this, &Self::HandleCharacterSelectionChanged});
    FillOutfits();
    _outfitsDropdown->OnValueChanged.Add({this, &Self::HandleOutfitSelectionChanged});
    Fill(*_animationsDropdown, "Select an animation", Helper::CharacterAnimationsList(_characterSelected));
    _animationIndexSelected = _animationsDropdown->IndexOf(_animationSelected);
    _animationsDropdown->SetValue(_animationIndexSelected);
    _animationsDropdown->OnValueChanged.Add({this, &Self::HandleAnimationChanged});
    Fill(*_boardsDropdown, "Select a board", Helper::GetBoardsList());
    _boardSelectedIndex = _boardsDropdown->IndexOf(_boardSelected);
    // A board not in the list gives -1, while SetValue holds the list at 0; the stored index is
    // made to agree.
    if (_boardSelectedIndex < 0) {
        _boardSelectedIndex = 0;
        _boardSelected.clear();
    }
    _boardsDropdown->SetValue(_boardSelectedIndex);
    _boardsDropdown->OnValueChanged.Add({this, &Self::HandleBoardSelectionChanged});
    FillUpgrades();
    _upgradesDropdown->OnValueChanged.Add({this, &Self::HandleUpgradeSelectionChanged});

    _contentRoot->SetActive(false);
    HandleShowMenu();
    UpdateButton(false);
}
void AnimPreviewerSelector::FillOutfits() {
    Fill(*_outfitsDropdown, "Select an outfit", Helper::GetCharacterOutfits(_characterSelected));
    _outfitSelected = AnimPreviewerSelection::DefaultOutfit;
    // Stored before SetValue, so the event it raises finds the same index in Take and isn't
    // counted as a choice, provided the character has the default outfit.
    _outfitSelectedIndex = _outfitsDropdown->IndexOf(_outfitSelected);
    _outfitsDropdown->SetValue(_outfitSelectedIndex);
}
void AnimPreviewerSelector::FillUpgrades() {
    const auto upgrades = Helper::GetBoardUpgrades(_boardSelected);
    if (upgrades.empty())
        _upgradesDropdown->SetOptions({"NO UPGRADES FOR SELECTED BOARD"});
    else
        Fill(*_upgradesDropdown, "Select a board upgrade", upgrades);
    // The old index belongs to another board's upgrades, so the list returns to its first line.
    _upgradesDropdown->SetValue(0);
}

bool AnimPreviewerSelector::Take(const ChoiceList& list, int index, int& selectedIndex, std::string& selected) {
    // Only a new index counts. At index 0 the text taken is the prompt itself.
    if (std::exchange(selectedIndex, index) == index)
        return false;
    selected = list.Options().at(index);
    UpdateButton(true);
    return true;
}
void AnimPreviewerSelector::HandleCharacterSelectionChanged(int index) {
    // The animation list holds names from all characters, so it needs no refill here.
    if (Take(*_charactersDropdown, index, _characterSelectedIndex, _characterSelected))
        FillOutfits();
}
void AnimPreviewerSelector::HandleOutfitSelectionChanged(int index) {
    Take(*_outfitsDropdown, index, _outfitSelectedIndex, _outfitSelected);
}
void AnimPreviewerSelector::HandleAnimationChanged(int index) {
    Take(*_animationsDropdown, index, _animationIndexSelected, _animationSelected);
}
/// On a board he shows the board, and no other movement.
void AnimPreviewerSelector::HandleBoardSelectionChanged(int index) {
    if (!Take(*_boardsDropdown, index, _boardSelectedIndex, _boardSelected))
        return;
    // The prompt must not stay stored as a board id: an empty id is what the display reads as no
    // board.
    if (index == 0) {
        _boardSelected.clear();
    } else {
        // Both are set before the list moves. From index 3, SetValue(0) raises 0, Take finds 0
        // already stored and returns, and the animation stays empty instead of becoming the prompt
        // text.
        _animationIndexSelected = 0;
        _animationSelected.clear();
        _animationsDropdown->SetValue(0);
    }
    FillUpgrades();
}
void AnimPreviewerSelector::HandleUpgradeSelectionChanged(int index) {
    Take(*_upgradesDropdown, index, _upgradeIndexSelected, _upgradeSelected);
}

void AnimPreviewerSelector::UpdateButton(bool enable) { _applySelectionButton->SetIsDisabled(!enable); }
void AnimPreviewerSelector::HandleApplySelection() {
    _currentSelection->CharacterID = _characterSelected;
    _currentSelection->OutfitID = _outfitSelected;
    _currentSelection->Animation = _animationSelected;
    _currentSelection->BoardID = _boardSelected;
    _currentSelection->BoardVariantID = _upgradeSelected;
    // Raised after the fields are written, because the display rebuilds itself from this object.
    OnSelectionChanged().Raise(_currentSelection);
    UpdateButton(false);
}
void AnimPreviewerSelector::HandleHideProps(bool enable) {
    // True shows the props. This applies at once, and pending choices in the lists are applied
    // along with it.
    _currentSelection->ShowProps = enable;
    UpdateButton(true);
    HandleApplySelection();
}
void AnimPreviewerSelector::HandleShowMenu() {
    const bool wasOpen = _contentRoot->IsActive();
    _contentRoot->SetActive(!wasOpen);
    _showButtonText->SetText(wasOpen ? "+" : "-");
}

void Describe(Engine::TypeBuilder<AnimPreviewerSelector>& type) {
    using Self = AnimPreviewerSelector;
    type.Base<Engine::Component>()
        .Field<&Self::_charactersDropdown>()
        .Field<&Self::_outfitsDropdown>()
        .Field<&Self::_animationsDropdown>()
        .Field<&Self::_boardsDropdown>()
        .Field<&Self::_upgradesDropdown>()
        .Field<&Self::_applySelectionButton>()
        .Field<&Self::_contentRoot>()
        .Field<&Self::_showButtonText>()
        .Operation("HandleApplySelection", &Self::HandleApplySelection)
        .Operation("HandleShowMenu", &Self::HandleShowMenu)
        .Operation("HandleHideProps", &Self::HandleHideProps);
}
static const Engine::Described<AnimPreviewerSelector> animPreviewerSelector;

}  // namespace QARVO::Dunrail

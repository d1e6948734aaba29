/*
 * Shows one board under the player's character and keeps model, skin buttons and texts in step
 * with what he owns and has switched on. LoadAndShowItem hides the character and loads the board
 * with its upgrades; when that is done, RefreshBoardModel shows it and plays its intro. Taps on
 * skin buttons and changes of upgrades then only dress the loaded model anew. The last seen list
 * of active upgrades is kept, so that an upgrade just switched on can get its own animation.
 */
#include "Screens/Collection/BoardDetailsWidget.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Presentation/Character/CharacterSelectionSystem.h"
#include "Presentation/Character/OutfitConfigs.h"
#include "Screens/Models/MenuBoard.h"
#include "Screens/Models/MenuCharacter.h"
#include "UI/Readouts/Breadcrumbs.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Meta::AppManagers;

// An empty id and "default" both mean the board without an upgrade, so neither can be switched on
// or off.
static bool IsBoardItself(const std::string& skinId) { return skinId.empty() || skinId == "default"; }

SkinnableItemDetailsWidget::ItemPointer BoardDetailsWidget::Item() const { return _boardMetaData; }
void BoardDetailsWidget::SetItem(const ItemPointer& item) {
    // An item of another kind leaves no board. Loading, populating and refreshing need one to be
    // set before.
    _boardMetaData = std::dynamic_pointer_cast<Meta::AvailableBoard>(item);
}

void BoardDetailsWidget::OnEnabled() {
    DressCharacter();
    _upgrades = AppManagers::Boards().OnBoardUpgradeStateChanged.Subscribe(
        {this, &BoardDetailsWidget::HandleUpgradeStateChanged});
}
void BoardDetailsWidget::OnDisabled() {
    SkinnableItemDetailsWidget::OnDisabled();
    // The label was given a function that captures this widget, so it must not keep it once the
    // widget is disabled.
    _upgradeNameText->Clean();
    _characterModel->CleanLoadRequest();
    _characterModel->SetVisible(false);
    // Changes made from here on are not seen until the widget is enabled again, so the remembered
    // upgrades may then be out of date.
    _upgrades.End();
}
void BoardDetailsWidget::SetVisible(bool visible) {
    SkinnableItemDetailsWidget::SetVisible(visible);
    _characterModel->SetVisible(visible);
}

// The model

void BoardDetailsWidget::DressCharacter() {
    // An outfit of another type is passed over, but the character is still prepared for the board.
    if (auto* const outfit = dynamic_cast<ICharacterOutfitConfig*>(_charactersSystem->SelectedMenuOutfit.Get()))
        _characterModel->ShowOutfitDefault(outfit, false);
    _characterModel->PrepareForHoverboardPreview();
}
// Character and spinner take turns: one is shown while the other is hidden. The character is
// dressed each time it appears, as another outfit may have been selected since.
void BoardDetailsWidget::SetCharacterActive(bool active) {
    if (_loadingSpinner)
        _loadingSpinner->SetEnabled(!active);
    _characterModel->SetVisible(active);
    if (active)
        DressCharacter();
}
void BoardDetailsWidget::CleanupLoadedItem() { SetCharacterActive(false); }
void BoardDetailsWidget::LoadAndShowItem() {
    CleanupLoadedItem();
    // All upgrades are loaded, not only the active ones, so that a tap can show one that isn't
    // owned without another load.
    _characterModel->LoadHoverboard(_boardMetaData->ID(), _boardMetaData->Data->GetAllUpgradeIds(),
                                    [self = Engine::Ref(this), board = _boardMetaData] {
                                        // The load may end after the widget is gone or shows
                                        // something else. If board A is asked for and then B, the
                                        // answer for A finds B here and does nothing.
                                        if (self && self->_boardMetaData == board)
                                            self->RefreshBoardModel();
                                    });
}
void BoardDetailsWidget::RefreshBoardModel() {
    _characterModel->ShowHoverboardWithUpgrades(_boardMetaData->GetActiveUpgrades());
    SetCharacterActive(true);
    SelectAndPlayIntroAnimation();
}
void BoardDetailsWidget::SelectAndPlayIntroAnimation() {
    if (const auto board = _characterModel->BoardController())
        _characterModel->PlayHoverboardPreviewAnimation(board->GetMenuIntroAnimation(), board->GetMenuIdleAnimation(),
                                                        _forcePlayAnimationIntro);
    // The intro is forced once for each Populate. The flag falls even when there was no board
    // controller to play it.
    _forcePlayAnimationIntro = false;
}

// Its upgrades

void BoardDetailsWidget::Populate() {
    // Otherwise the first tap on a button kept from the board before could pass for a second tap
    // in HandleSkinButtonSelected.
    ForgetSelectedSkinButton();
    _forcePlayAnimationIntro = true;
    SkinnableItemDetailsWidget::Populate();
}
/// The first button is the board itself.
void BoardDetailsWidget::BuildSkinButton(NonConsumableItemSkinButton& button, int index) {
    auto& upgradeButton = dynamic_cast<BoardUpgradeButtonWidget&>(button);
    const Meta::AvailableBoard& board = *_boardMetaData;
    // Buttons are counted from the board, upgrades from zero: button 1 shows upgrade 0, button 3
    // upgrade 2. A button for which there is no upgrade is hidden.
    const Meta::Data::BoardUpgradeData* const upgrade = index > 0 ? board.Data->GetUpgrade(index - 1) : nullptr;
    button.Object().SetActive(index == 0 || upgrade);
    if (index > 0 && !upgrade)
        return;
    const std::string skin = board.GetSkinId(index);
    const bool isOwned = upgrade ? board.IsUpgradeOwned(skin) : board.IsOwned();
    upgradeButton.SetData(skin, (upgrade ? upgrade->Variation : board.Data->DefaultVariation).get(),
                          SkinButtonCallback());
    upgradeButton.SetUpgradePurchaseState(isOwned);
    // The board itself always counts as on, and is never locked. Its upgrades are locked until the
    // board is owned.
    upgradeButton.SetUpgradeOn(!upgrade || board.IsUpgradeOn(skin));
    upgradeButton.SetLocked(upgrade && !board.IsOwned());
    upgradeButton.UpdateButtonNotifications(board.ID(), isOwned);
}
void BoardDetailsWidget::HandleSkinButtonSelected(NonConsumableItemSkinButton& button) {
    const std::string skin = button.SkinId();
    const bool isUpgrade = !IsBoardItself(skin);
    const bool isOwned = _boardMetaData->IsUpgradeOwned(skin);
    // A second tap on the same button leaves the selection as it is. The board itself plays its
    // preview again, an owned upgrade is switched over, and one not owned does nothing.
    if (SelectedSkinButton() == Engine::Ref(button)) {
        if (!isUpgrade)
            _characterModel->PlayHoverboardPreviewAnimation();
        else if (isOwned)
            ActionButton()->ToggleSelected();
        return;
    }
    // Before he owns it he sees it alone, whatever else is on.
    _characterModel->ShowHoverboardWithUpgrades(isUpgrade && !isOwned ? std::vector{skin}
                                                                      : _boardMetaData->GetActiveUpgrades());
    // The intro follows the new look of the model. The selected button changes only afterwards, in
    // the base class, so the comparison above still sees the old one.
    SelectAndPlayIntroAnimation();
    SkinnableItemDetailsWidget::HandleSkinButtonSelected(button);
}
void BoardDetailsWidget::ShowSkinDetails(const std::string& skinId) {
    // Set before the base class goes on, because ShouldShowSkinName reads it and has to answer for
    // the new skin.
    _displayedVariationData = _boardMetaData->GetVariationData(skinId);
    const bool hasPower = _displayedVariationData && _displayedVariationData->PowerType != HoverboardPowerType::None;
    _upgradeNameGroup->SetActive(hasPower);
    // The label gets a function instead of a finished text, so the name is looked up when it is
    // asked for.
    if (hasPower)
        _upgradeNameText->SetText([this] { return GetLocalizedUpgradeName(); });
    SkinnableItemDetailsWidget::ShowSkinDetails(skinId);
}
/// He may have bought it meanwhile: that opens its upgrades and ends its offer.
void BoardDetailsWidget::Refresh() {
    ShowSkinDetails(SelectedSkin());
    const Meta::AvailableBoard& board = *_boardMetaData;
    // There may be more buttons than skins, or fewer. With three skins and eight buttons, only
    // buttons 0 to 2 are touched, and the hidden ones stay as they are.
    for (int i = 0; i < std::min(board.SkinCount(), static_cast<int>(SkinButtons().size())); ++i) {
        auto& button = dynamic_cast<BoardUpgradeButtonWidget&>(*SkinButtons()[i]);
        const bool isOwned = i == 0 ? board.IsOwned() : board.IsUpgradeOwned(button.SkinId());
        button.SetLocked(i > 0 && !board.IsOwned());
        button.SetUpgradePurchaseState(isOwned);
        button.UpdateButtonNotifications(board.ID(), isOwned);
    }
    SelectAndPlayIntroAnimation();
}

/// Which one was switched on since the board was last seen, or none.
std::string BoardDetailsWidget::GetAddedUpgradeId(const Meta::AvailableBoard& board) const {
    const auto& before = _previouslyDisplayedBoardActiveUpgrades;
    const std::vector<std::string> now = board.GetActiveUpgrades();
    // Only a longer list for the same board counts. From {a} to {a, b} gives b; a swap from {a} to
    // {b} gives none, and so does a list that was empty before.
    if (board.ID() != _previouslyDisplayedBoardID || before.empty() || now.size() <= before.size())
        return {};
    const auto added = std::ranges::find_if(
        now, [&before](const std::string& each) { return std::ranges::find(before, each) == before.end(); });
    return added == now.end() ? std::string() : *added;
}
void BoardDetailsWidget::HandleUpgradeStateChanged(const BoardPointer& board) {
    if (!board)
        return;
    // Must come before the two fields are overwritten, else the board would be compared with
    // itself.
    const std::string added = GetAddedUpgradeId(*board);
    _previouslyDisplayedBoardID = board->ID();
    _previouslyDisplayedBoardActiveUpgrades = board->GetActiveUpgrades();
    // Changes to other boards are remembered too, but only the board on show is drawn anew.
    if (_boardMetaData && _boardMetaData->ID() == board->ID())
        RefreshUpgradeState(added);
}
void BoardDetailsWidget::RefreshUpgradeState(const std::string& addedUpgrade) {
    const auto& button = SelectedSkinButton();
    if (!button)
        return;
    // Only an upgrade has a state to show on its button. The model below is refreshed in either
    // case.
    if (auto* const upgradeButton = dynamic_cast<BoardUpgradeButtonWidget*>(button.Get());
        upgradeButton && !IsBoardItself(SelectedSkin())) {
        upgradeButton->SetUpgradePurchaseState(_boardMetaData->IsUpgradeOwned(SelectedSkin()));
        upgradeButton->SetUpgradeOn(_boardMetaData->IsUpgradeOn(SelectedSkin()));
    }
    _characterModel->ShowHoverboardWithUpgrades(_boardMetaData->GetActiveUpgrades());
    SetCharacterActive(true);
    // An upgrade that has just come on is presented by its own animation; switching one off plays
    // the general one.
    if (addedUpgrade.empty())
        _characterModel->PlayHoverboardPreviewAnimation();
    else
        _characterModel->PlayHoverboardPreviewAnimation(addedUpgrade);
    if (const auto& node = button->NotificationNode())
        node->CheckForNotifications();
}

// Texts

bool BoardDetailsWidget::ShouldShowSkinName(const std::string& /*skinId*/) const {
    // The counterpart of the upgrade name: a variation with a power shows that name, and one
    // without may show this text.
    return _boardMetaData->Data->ShowDescriptionLabel &&
           (!_displayedVariationData || _displayedVariationData->PowerType == HoverboardPowerType::None);
}
std::string BoardDetailsWidget::GetCurrentEventId() const {
    std::string event;
    // The manager writes the event's id into the string, which is used only if it says that the
    // board belongs to an event.
    return AppManagers::LiveEvents().IsEventBoard(*_boardMetaData->Data, event) ? event : std::string();
}
std::string BoardDetailsWidget::GetLocalizedItemName() const {
    return _boardMetaData ? LocalizationHelper::GetBoardName(_boardMetaData->ID()) : std::string();
}
std::string BoardDetailsWidget::GetLocalizedSkinName() const {
    return _boardMetaData ? LocalizationHelper::GetBoardDescription(_boardMetaData->ID()) : std::string();
}
std::string BoardDetailsWidget::GetLocalizedUpgradeName() const {
    // Game data may have been read anew since.
    const auto* const shown = _boardMetaData ? _boardMetaData->GetVariationData(SelectedSkin()) : nullptr;
    if (!shown)
        return {};
    // A variation without a name of its own goes by the name of its power.
    return shown->Name.empty() ? LocalizationHelper::GetBoardPowerName(shown->PowerType)
                               : LocalizationHelper::GetString(shown->Name);
}

void Describe(Engine::TypeBuilder<BoardDetailsWidget>& type) {
    using Self = BoardDetailsWidget;
    // The spinner alone may be missing, which is why SetCharacterActive tests for it.
    type.Base<SkinnableItemDetailsWidget>()
        .Field<&Self::_loadingSpinner>(Engine::MayBeNone())
        .Field<&Self::_characterModel>()
        .Field<&Self::_upgradeNameText>()
        .Field<&Self::_upgradeNameGroup>()
        .Field<&Self::_charactersSystem>();
}
static const Engine::Described<BoardDetailsWidget> boardDetailsWidget;

}  // namespace QARVO::Dunrail

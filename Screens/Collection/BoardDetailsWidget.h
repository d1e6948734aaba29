/*
 * Declares the hoverboard's version of the details view for items with skins. The overrides supply
 * what differs for a board: how its model is loaded, how its buttons are filled and which texts it
 * has. The private part follows changes of upgrades while the widget is enabled and brings them
 * onto the character.
 */
#pragma once

#include "Screens/Collection/SkinnableItemDetailsWidget.h"

namespace Engine {
class Image;
}

namespace QARVO::Dunrail {

class CharacterSelectionSystem;
class MenuCharacter;
namespace Meta {
class AvailableBoard;
class BoardsManager;
}  // namespace Meta

/// Shows a board large, with the player's runner on it, and what the upgrade can do that is looked at.
class BoardDetailsWidget final : public SkinnableItemDetailsWidget {
public:
    using BoardPointer = std::shared_ptr<Meta::AvailableBoard>;

    ItemPointer Item() const override;
    void SetItem(const ItemPointer& item) override;
    Meta::Data::TemporaryMultiplierType MultiplierType() const override {
        return Meta::Data::TemporaryMultiplierType::Hoverboard;
    }
    void SetVisible(bool visible) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    void LoadAndShowItem() override;
    void CleanupLoadedItem() override;
    void Populate() override;
    void BuildSkinButton(NonConsumableItemSkinButton& button, int index) override;
    void HandleSkinButtonSelected(NonConsumableItemSkinButton& button) override;
    void ShowSkinDetails(const std::string& skinId) override;
    bool ShouldShowSkinName(const std::string& skinId) const override;
    std::string GetLocalizedItemName() const override;
    std::string GetLocalizedSkinName() const override;
    std::string GetCurrentEventId() const override;
    void Refresh() override;

private:
    friend void Describe(Engine::TypeBuilder<BoardDetailsWidget>& type);
    void RefreshBoardModel();
    void SetCharacterActive(bool active);  // else the spinner is
    void DressCharacter();
    void SelectAndPlayIntroAnimation();
    void HandleUpgradeStateChanged(const BoardPointer& board);
    // Compares with the two remembered fields below, so it has to be asked before they are
    // updated.
    std::string GetAddedUpgradeId(const Meta::AvailableBoard& board) const;
    void RefreshUpgradeState(const std::string& addedUpgrade);
    std::string GetLocalizedUpgradeName() const;

    // Set in content.
    Engine::Ref<Engine::Image> _loadingSpinner;  // may be none
    Engine::Ref<MenuCharacter> _characterModel;
    Engine::Ref<BaseLocalized> _upgradeNameText;
    Engine::Ref<Engine::SceneObject> _upgradeNameGroup;
    Engine::Ref<CharacterSelectionSystem> _charactersSystem;

    // None until SetItem has been given a board.
    BoardPointer _boardMetaData;
    // Not owned, and valid only as long as the game data it points into. ShowSkinDetails sets it
    // for each skin.
    const Meta::Data::BoardVariationData* _displayedVariationData = nullptr;
    // Raised by Populate and used up by the next intro.
    bool _forcePlayAnimationIntro = false;
    // Written together with the list below, for whichever board changed last, not only the one on
    // show.
    std::string _previouslyDisplayedBoardID;
    std::vector<std::string> _previouslyDisplayedBoardActiveUpgrades;
    Engine::Subscription _upgrades;
};

}  // namespace QARVO::Dunrail

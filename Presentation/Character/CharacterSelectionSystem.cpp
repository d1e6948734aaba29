/*
 * Follows the character selection and loads the chosen outfit in two modes, Menu and Run. Each
 * selection releases the group's former requests and registers two new ones; the group then
 * answers through OnCharacterLoaded() or OnCharacterFailed(). _isWaiting lets only the first
 * answer after a selection through. A failed character is replaced by the default one before any
 * error is raised.
 */
#include "Presentation/Character/CharacterSelectionSystem.h"

#include "App/AppManagers.h"
#include "Engine/Types.h"
#include "Meta/Collection/CharactersManager.h"
#include "Presentation/Character/OutfitConfigs.h"

namespace QARVO::Dunrail {

static const std::string DefaultCharacter = "torvin";

void CharacterSelectionSystem::Init() {
    _selection = Meta::AppManagers::Characters().OnSelectedCharacterChanged.Subscribe(
        {this, &CharacterSelectionSystem::HandleSelection});
}

void CharacterSelectionSystem::HandleSelection(const Meta::CharacterOutfitIdentifier& selection) {
    _selectedCharacter = selection;
    // The group is made once and reused, so its two handlers are added only once.
    if (_characterLoader) {
        _characterLoader->ReleaseAll();
    } else {
        _characterLoader = std::make_unique<AbstractAssetLoaderGroup>();
        _characterLoader->OnRequestsSuccess.Add({this, &CharacterSelectionSystem::OnCharacterLoaded});
        _characterLoader->OnRequestsError.Add({this, &CharacterSelectionSystem::OnCharacterFailed});
    }
    // Set before Load(), so that an answer given during that call counts.
    _isWaiting = true;
    for (const OutfitVisualMode mode : {OutfitVisualMode::Menu, OutfitVisualMode::Run})
        _characterLoader->Register<OutfitBaseConfig>(
            OutfitBaseConfig::IdToOutfitConfig(selection.Character, selection.Outfit, mode));
    _characterLoader->Load();
}

void CharacterSelectionSystem::OnCharacterLoaded() {
    if (!std::exchange(_isWaiting, false))
        return;
    const auto asset = [this](OutfitVisualMode mode) {
        return _characterLoader->GetAsset<OutfitBaseConfig>(
            OutfitBaseConfig::IdToOutfitConfig(_selectedCharacter.Character, _selectedCharacter.Outfit, mode));
    };
    const auto menu = asset(OutfitVisualMode::Menu);
    // Null if the menu asset does not implement ICharacterOutfitMenuConfig.
    SelectedMenuOutfit = dynamic_cast<ICharacterOutfitMenuConfig*>(menu.Get());
    SelectedRunOutfit = asset(OutfitVisualMode::Run);
    CharacterLoadedSuccess.Raise(SelectedRunOutfit);
}

void CharacterSelectionSystem::OnCharacterFailed() {
    if (!std::exchange(_isWaiting, false))
        return;
    // Selecting the default is meant to come back through HandleSelection(), which waits anew; the
    // flag is already cleared by then. If "torvin" itself fails, the error is raised instead,
    // which keeps this from going round forever.
    if (_selectedCharacter.Character != DefaultCharacter)
        Meta::AppManagers::Characters().SelectCharacter(DefaultCharacter, "default");
    else
        CharacterLoadedError.Raise();
}

void Describe(Engine::TypeBuilder<CharacterSelectionSystem>& type) { type.Base<Common::DataAssetSystem>(); }
static const Engine::Described<CharacterSelectionSystem> selectionSystem;

}  // namespace QARVO::Dunrail

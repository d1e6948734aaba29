#pragma once

#include "Engine/Event.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "GameData/Assets/AssetLoaderGroup.h"
#include "Meta/Collection/CharactersManager.h"

#include <memory>

namespace QARVO::Dunrail {

class OutfitBaseConfig;
struct ICharacterOutfitMenuConfig;

/// Keeps the selected character's outfit loaded, for the run and for menus.
class CharacterSelectionSystem final : public Common::DataAssetSystem {
public:
    Engine::Signal<const Engine::Ref<OutfitBaseConfig>&> CharacterLoadedSuccess;  // what he wears in a run
    Engine::Signal<> CharacterLoadedError;

    std::string SelectedCharacterBundle;
    Engine::Ref<ICharacterOutfitMenuConfig> SelectedMenuOutfit;
    Engine::Ref<OutfitBaseConfig> SelectedRunOutfit;

    void Init();  // from now on it follows the selection

protected:
    void OnEnabled() override { SelectedCharacterBundle.clear(); }

private:
    void HandleSelection(const Meta::CharacterOutfitIdentifier& selection);
    void OnCharacterLoaded();
    void OnCharacterFailed();

    std::unique_ptr<AbstractAssetLoaderGroup> _characterLoader;
    Meta::CharacterOutfitIdentifier _selectedCharacter;
    bool _isWaiting = false;  // for the first answer since the last selection
    Engine::Subscription _selection;
};

}  // namespace QARVO::Dunrail

/*
 * Declares the details view for characters. The base class drives it through the overrides, while
 * this class holds the character, its loaded outfits and the model that wears them.
 */
#pragma once

#include "GameData/Assets/AssetLoaderGroup.h"
#include "Screens/Collection/SkinnableItemDetailsWidget.h"

#include <map>

namespace Engine {
class Image;
}

namespace QARVO::Dunrail {

class MenuCharacter;
class OutfitBaseConfig;
namespace Meta {
class AvailableCharacter;
}

/// Shows a character large, in the outfit that is looked at. All its outfits are loaded together.
class CharacterDetailsWidget final : public SkinnableItemDetailsWidget {
public:
    ItemPointer Item() const override;
    void SetItem(const ItemPointer& item) override;
    Meta::Data::TemporaryMultiplierType MultiplierType() const override {
        return Meta::Data::TemporaryMultiplierType::Character;
    }

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    // Disabling empties the loader but keeps it for the next time; it goes when the widget does.
    void OnRemoved() override { _outfitsLoader.reset(); }

    void LoadAndShowItem() override;
    void CleanupLoadedItem() override;
    void BuildSkinButton(NonConsumableItemSkinButton& button, int index) override;
    void HandleSkinButtonSelected(NonConsumableItemSkinButton& button) override;
    std::string GetLocalizedItemName() const override;
    std::string GetLocalizedSkinName() const override;
    void UpdateActionButton(const std::string& skinId) override;
    std::string GetCurrentEventId() const override;
    void Refresh() override { Populate(); }  // perhaps in another outfit

private:
    friend void Describe(Engine::TypeBuilder<CharacterDetailsWidget>& type);
    // Runs when the loader reports success, and fills _outfitConfigs for RefreshModel.
    void HandleOutfitsLoaded();
    void RefreshModel();
    void SetModelVisible(bool visible);  // else the spinner is

    // Set in content.
    Engine::Ref<Engine::Image> _loadingSpinner;  // may be none
    Engine::Ref<MenuCharacter> _characterModel;
    bool _useUnlockIdles = false;
    Engine::Ref<Engine::SceneObject> _facebookBanner;

    // Shared, so the character shown stays alive even after the manager has replaced it with a new
    // one. Null when nothing is shown.
    std::shared_ptr<Meta::AvailableCharacter> _characterMetaData;
    // Made at the first load, and null until then.
    std::unique_ptr<AbstractAssetLoaderGroup> _outfitsLoader;
    // The keys are outfit IDs as spelt in the data, not in small letters, so they can be looked up
    // with SelectedSkin(). Empty from cleanup until a load has succeeded.
    std::map<std::string, Engine::Ref<OutfitBaseConfig>> _outfitConfigs;  // by outfit
    // Both subscriptions last from OnEnabled to OnDisabled.
    Engine::Subscription _characterAdded;
    Engine::Subscription _outfitAdded;
};

}  // namespace QARVO::Dunrail

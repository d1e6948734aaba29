/*
 * Shows a character model in the shop, either for a product whose main item is a character in an
 * outfit or for the one character that game data names as first to be bought. Both widgets hand
 * camera and model root to a render image, ask it for the character, and clean it up at the end.
 * The product widget remembers whom it shows, and its ownership check answers for that remembered
 * character, so BuildProduct has to come first. The other widget remembers nothing and looks the
 * character up in game data when it needs him.
 */
#include "Screens/Shop/CharacterShopWidgets.h"

#include "App/AppManagers.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Types.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Characters.h"
#include "GameData/Records/Products.h"
#include "Meta/Collection/CharactersManager.h"
#include "Screens/Models/ContentRenderImages.h"
#include "Screens/StateInfos.h"
#include "UI/Navigation/NavigationManager.h"
#include "UI/Navigation/ViewConfig.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::CharacterOutfitIdentifier;

void CharacterShopWidget::SetRenderElements(const ShopRenderElements& elements) {
    ProductShopWidget::SetRenderElements(elements);
    _characterRenderImage->SetRenderElements(elements.RenderCamera, elements.ModelRoot);
}
void CharacterShopWidget::CleanupElement() {
    ProductShopWidget::CleanupElement();
    _characterRenderImage->Cleanup();
    // Forgotten, so that a later BuildProduct for the same character doesn't return early without
    // asking the cleaned-up image for him again.
    _currentCharacter = {};
}
bool CharacterShopWidget::IsAlreadyOwned() const {
    return AppManagers::Characters().IsOwned(_currentCharacter.Character, _currentCharacter.Outfit);
}
void CharacterShopWidget::BuildProduct() {
    ProductShopWidget::BuildProduct();
    const Meta::Data::RewardItemData* const main = ProductData() ? ProductData()->GetMainItem() : nullptr;
    const auto character = CharacterOutfitIdentifier::FromID(main ? main->ID : "");
    // A rebuild for the same character and outfit stops here, so the image isn't asked for the
    // same model twice in a row.
    if (character == _currentCharacter)
        return;
    _currentCharacter = character;
    _characterRenderImage->ShowCharacter(character.Character, character.Outfit, OutfitVisualMode::Menu, true);
}

CharacterOutfitIdentifier ZentrikShopWidget::CharacterID() {
    const auto* const characters = Meta::GameDataManager::Instance().Characters();
    return characters && characters->DefaultCharacters
               ? CharacterOutfitIdentifier::FromID(characters->DefaultCharacters->FirstIAPCharacterID)
               : CharacterOutfitIdentifier();
}
bool ZentrikShopWidget::IsOffered() {
    // Ownership is asked of the character alone; the outfit plays no part. If the manager finds no
    // character for the ID, there is no offer.
    const auto character = AppManagers::Characters().GetCharacter(CharacterID().Character);
    return character && !character->IsOwned();
}
void ZentrikShopWidget::SetRenderElements(const ShopRenderElements& elements) {
    _characterRenderImage->SetRenderElements(elements.RenderCamera, elements.ModelRoot);
}
void ZentrikShopWidget::RefreshWidget() {
    const CharacterOutfitIdentifier character = CharacterID();
    _characterRenderImage->ShowCharacter(character.Character, character.Outfit, OutfitVisualMode::Menu, true);
}
void ZentrikShopWidget::CleanupElement() { _characterRenderImage->Cleanup(); }
void ZentrikShopWidget::Look() {
    auto state = std::make_shared<CharactersPanelStateInfo>();
    state->AutoSelectCharacter = CharacterID();
    _charactersView->NavigateToHere(std::move(state));
}

void Describe(Engine::TypeBuilder<CharacterShopWidget>& type) {
    type.Base<ProductShopWidget>().Field<&CharacterShopWidget::_characterRenderImage>();
}
void Describe(Engine::TypeBuilder<ZentrikShopWidget>& type) {
    type.Base<ShopWidget>()
        .Field<&ZentrikShopWidget::_characterRenderImage>()
        .Field<&ZentrikShopWidget::_charactersView>()
        .Operation("Look", &ZentrikShopWidget::Look);
}
static const Engine::Described<CharacterShopWidget> characterShopWidget;
static const Engine::Described<ZentrikShopWidget> zentrikShopWidget;

}  // namespace QARVO::Dunrail

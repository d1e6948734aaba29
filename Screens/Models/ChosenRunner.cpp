/*
 * Dresses the MenuCharacter found on its object in the selected character's outfit whenever the
 * component is enabled, and keeps it hidden until that outfit has loaded.
 */
#include "Screens/Models/ChosenRunner.h"

#include "App/AppManagers.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Meta/Collection/CharactersManager.h"
#include "Presentation/Character/CharacterOutfitLoader.h"
#include "Screens/Models/MenuCharacter.h"

namespace QARVO::Dunrail {

// Defined here because the unique_ptr needs the whole CharacterOutfitLoader, which the header only
// declares.
ChosenRunner::ChosenRunner() = default;
ChosenRunner::~ChosenRunner() = default;

void ChosenRunner::OnEnabled() {
    const auto character = Object().Find<MenuCharacter>();
    character->SetVisible(false);  // he stands there in another's clothes
    // Read anew each time, so a choice made while this was disabled is seen.
    const auto chosen = Meta::AppManagers::Characters().SelectedCharacter();
    _loader = std::make_unique<CharacterOutfitLoader>();
    _loader->RequestCharacterOutfitIdle(
        chosen.Character, chosen.Outfit,
        [character](const Engine::Ref<OutfitBaseConfig>& outfit) {
            character->SetVisible(true);
            character->ShowOutfitIdles(outfit, false);
        },
        [] {});
}
// Lets go of the outfit; the next OnEnabled makes a new loader.
void ChosenRunner::OnDisabled() { _loader.reset(); }

static void Describe(Engine::TypeBuilder<ChosenRunner>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<ChosenRunner> chosenRunner;

}  // namespace QARVO::Dunrail

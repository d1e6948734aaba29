/*
 * Looks up the player's characters and adds characters and outfits to them. GetCharacter is the
 * shared lookup, giving null for a character not owned, and both HasOutfit and AddCharacter build
 * on it. Changes made directly on a character's state raise no notification; AddCharacter raises
 * one when it is done.
 */
#include "Profile/Models/CharactersInventoryModel.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

bool OwnedCharacterState::HasOutfit(const std::string& outfitId) const {
    return std::ranges::find(OwnedOutfits, outfitId) != OwnedOutfits.end();
}
// Own outfits keep their places and new ones go behind: A, B merged with B, C gives A, B, C.
// LastSelectedOutfit stays as it is here.
void OwnedCharacterState::Merge(const OwnedCharacterState& other) {
    for (const std::string& outfit : other.OwnedOutfits)
        if (!HasOutfit(outfit))
            AddOutfit(outfit);
}

std::shared_ptr<OwnedCharacterState> CharactersInventoryModel::GetCharacter(const std::string& characterId) const {
    const auto* const character = OwnedCharacters.Find(characterId);
    return character && !characterId.empty() ? *character : nullptr;
}
std::shared_ptr<OwnedCharacterState> CharactersInventoryModel::GetFirstAvailable() const {
    return OwnedCharacters.IsEmpty() ? nullptr : OwnedCharacters.begin()->second;
}
// A default outfit counts as owned with its character, without a look at the list.
bool CharactersInventoryModel::HasOutfit(const CharacterOutfitIdentifier& characterOutfit) const {
    const auto character = GetCharacter(characterOutfit.Character);
    return character && (characterOutfit.IsDefault() || character->HasOutfit(characterOutfit.Outfit));
}
std::shared_ptr<OwnedCharacterState> CharactersInventoryModel::AddCharacter(
    const CharacterOutfitIdentifier& characterOutfit) {
    auto character = GetCharacter(characterOutfit.Character);
    if (!character) {
        character = std::make_shared<OwnedCharacterState>();
        character->ID = characterOutfit.Character;
        // The map shares this object, so the outfit added below reaches the stored character too.
        OwnedCharacters.Set(character->ID, character);
    }
    // Default outfits are listed like others, which NumberOfOwnedOutfits relies on.
    if (!character->HasOutfit(characterOutfit.Outfit))
        character->AddOutfit(characterOutfit.Outfit);
    NotifyChanges();
    return character;
}
// Takes one off each list for the default outfit, so that one must be listed: lists of 3 and 1
// give 2 + 0 = 2.
int CharactersInventoryModel::NumberOfOwnedOutfits() const {
    int number = 0;
    for (const auto& [id, character] : OwnedCharacters)
        number += static_cast<int>(character->OwnedOutfits.size()) - 1;
    return number;
}

static void Describe(Engine::TypeBuilder<OwnedCharacterState>& type) {
    type.Field("id", &OwnedCharacterState::ID)
        .Field("ownedOutfits", &OwnedCharacterState::OwnedOutfits)
        .Field("lastOutfit", &OwnedCharacterState::LastSelectedOutfit);
}
void Describe(Engine::TypeBuilder<CharactersInventoryModel>& type) {
    type.Base<ModelBase>()
        .Field("selected", &CharactersInventoryModel::SelectedCharacter)
        .Field("owned", &CharactersInventoryModel::OwnedCharacters);
}
static const Engine::Described<OwnedCharacterState> ownedCharacterState;
static const Engine::Described<CharactersInventoryModel> charactersInventoryModel;

}  // namespace QARVO::Dunrail::Meta

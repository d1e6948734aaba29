/*
 * Holds the owned characters by id, beside the character and outfit now selected. Lookups hand out
 * the stored state itself through a shared pointer, so a change made to it shows in the model at
 * once, but without a notification.
 */
#pragma once

#include "Engine/OrderedMap.h"
#include "GameData/ItemIdentifiers.h"
#include "Profile/ModelBase.h"

#include <memory>

namespace QARVO::Dunrail::Meta {

struct OwnedCharacterState {
    std::string ID;
    std::vector<std::string> OwnedOutfits;
    // SelectCharacterOutfit does not touch this.
    std::string LastSelectedOutfit;

    // Does not look for duplicates: ask HasOutfit first, as Merge and AddCharacter do.
    void AddOutfit(std::string outfitId) { OwnedOutfits.push_back(std::move(outfitId)); }
    bool HasOutfit(const std::string& outfitId) const;
    void Merge(const OwnedCharacterState& other);  // adds the outfits that are missing here
};

/// The characters that the player owns, with their outfits, and who runs.
class CharactersInventoryModel final : public ModelBase {
public:
    CharacterOutfitIdentifier SelectedCharacter;
    // AddCharacter uses the state's own ID as its key; keep the two equal.
    Engine::OrderedMap<std::string, std::shared_ptr<OwnedCharacterState>> OwnedCharacters;

    std::string_view Identifier() const override { return "characters"; }

    std::shared_ptr<OwnedCharacterState> GetCharacter(const std::string& characterId) const;
    std::shared_ptr<OwnedCharacterState> GetFirstAvailable() const;
    // Does not check that the outfit is owned.
    void SelectCharacterOutfit(const CharacterOutfitIdentifier& characterOutfit) {
        Set(SelectedCharacter, characterOutfit);
    }
    bool HasOutfit(const CharacterOutfitIdentifier& characterOutfit) const;
    std::shared_ptr<OwnedCharacterState> AddCharacter(const CharacterOutfitIdentifier& characterOutfit);
    int NumberOfOwnedOutfits() const;  // without the default ones
};
void Describe(Engine::TypeBuilder<CharactersInventoryModel>& type);

}  // namespace QARVO::Dunrail::Meta

#pragma once

#include "Engine/OrderedMap.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

struct OutfitData {
    std::string ID;
    std::string ReferenceId;    // "torvin.sailor": as rewards name it
    std::string UnlockProduct;  // the product that brings it
    std::string IconForegroundColor;
    std::string IconBackgroundColor;
};

struct CharacterData {
    std::string ID;
    std::string BundleID;             // what its looks are called in the content
    std::vector<OutfitData> Outfits;  // the first is the default look
    int Priority = 0;                 // higher ones stand first

    OutfitData* GetOutfit(std::string_view id);
    OutfitData* GetOutfit(int index);
    std::string GetDefaultOutfitId() const { return Outfits.empty() ? "" : Outfits[0].ID; }
    OutfitData* GetPreviousOutfit(std::string_view id);  // that outfit itself, unless it is the default one

    /// For tools: a character that content has and the data lacks. "default" comes first in the list.
    static std::shared_ptr<CharacterData> CreateCharacterDataFromID(const std::string& characterId,
                                                                    std::vector<std::string>& outfitIds, int priority);
};

struct DefaultCharactersData {
    std::vector<std::string> StartingCharacterIDs;  // "torvin" or "torvin.sailor"
    std::string FacebookLoginCharacterID;
    std::string FirstIAPCharacterID;
};

struct CharacterDataCollection {
    std::shared_ptr<DefaultCharactersData> DefaultCharacters;
    Engine::OrderedMap<std::string, std::shared_ptr<CharacterData>> Characters;

    CharacterData* GetCharacter(std::string_view id) const;
    OutfitData* GetOutfit(std::string_view characterId, std::string_view outfitId) const;
    void AddCharacters(const std::vector<std::shared_ptr<CharacterData>>& characters);  // known ids are replaced
};

}  // namespace QARVO::Dunrail::Meta::Data

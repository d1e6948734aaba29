/*
 * Finds characters and their outfits, builds character records from bare ids, and ties the members
 * of these records to named data fields. A lookup from the collection goes first to the character
 * by its id and then to the outfit within that character. Outfits are held by value in a vector
 * whose first element is the default look, and the methods here depend on that order. The outfit
 * pointers they hand out point into that vector, so they must not be kept across a change to it.
 */
#include "GameData/Records/Characters.h"

#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "GameData/ItemIdentifiers.h"
#include "GameData/Records/Lookup.h"
#include "GameData/Records/Marks.h"
#include "GameData/Records/Products.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta::Data {

OutfitData* CharacterData::GetOutfit(std::string_view id) { return FirstWith(Outfits, &OutfitData::ID, id); }
// Accepts any index: negative ones and those past the end give null. std::ssize keeps the
// comparison signed, so that -1 doesn't turn into a huge unsigned number.
OutfitData* CharacterData::GetOutfit(int index) {
    return index >= 0 && index < std::ssize(Outfits) ? &Outfits[index] : nullptr;
}
OutfitData* CharacterData::GetPreviousOutfit(std::string_view id) {
    // Starts at 1 to pass over the default look, so the default id gives null just as an unknown
    // id does. An empty list never enters the loop.
    for (std::size_t i = 1; i < Outfits.size(); ++i)
        if (Outfits[i].ID == id)
            return &Outfits[i];
    return nullptr;
}

// Changes the caller's list as well as building the record: afterwards the list holds the default
// outfit exactly once, in front, and the record's outfits follow the same order.
std::shared_ptr<CharacterData> CharacterData::CreateCharacterDataFromID(const std::string& characterId,
                                                                        std::vector<std::string>& outfitIds,
                                                                        int priority) {
    const std::string defaultOutfit(CharacterOutfitIdentifier::DefaultCharacterOutfit);
    // Erasing before inserting keeps the default from appearing twice when the caller has listed
    // it already, at whatever position.
    std::erase(outfitIds, defaultOutfit);
    outfitIds.insert(outfitIds.begin(), defaultOutfit);

    auto made = std::make_shared<CharacterData>();
    made->ID = made->BundleID = characterId;
    made->Priority = priority;
    // The initialiser is positional and all five members are strings, so reordering OutfitData
    // would mix them up without a compile error. For "torvin", the default outfit gets the unlock
    // product "torvin" and "sailor" gets "torvin_sailor".
    for (const std::string& outfit : outfitIds)
        made->Outfits.push_back({outfit, CharacterOutfitIdentifier::BuildString(characterId, outfit),
                                 outfit == defaultOutfit ? characterId : characterId + "_" + outfit, "#FFFFFFFF",
                                 "#FFFFFFFF"});
    return made;
}

CharacterData* CharacterDataCollection::GetCharacter(std::string_view id) const { return At(Characters, id); }
// An outfit id is looked up within one character only, and an unknown character gives null before
// its outfits are touched.
OutfitData* CharacterDataCollection::GetOutfit(std::string_view characterId, std::string_view outfitId) const {
    CharacterData* const character = GetCharacter(characterId);
    return character ? character->GetOutfit(outfitId) : nullptr;
}
void CharacterDataCollection::AddCharacters(const std::vector<std::shared_ptr<CharacterData>>& characters) {
    for (const auto& character : characters) {
        // The message has to be chosen before Set, because afterwards the id would be found every
        // time. If a list holds the same id twice, the second entry is therefore logged as an
        // upgrade. Entries must not be null.
        Engine::LogInfo(Engine::Format(Characters.Contains(character->ID)
                                           ? " [Add new content] Added new upgrade to Character {0}"
                                           : " [Add new content] Added new Character {0}",
                                       character->ID));
        Characters.Set(character->ID, character);
    }
}

// The id is Required but not a Key, since it tells outfits apart only within their character: each
// character made from ids has the same default one.
static void Describe(Engine::TypeBuilder<OutfitData>& type) {
    type.Field("id", &OutfitData::ID, Required)
        .Field("referenceId", &OutfitData::ReferenceId, NamedAs<CharacterData>)
        .Field("unlockProduct", &OutfitData::UnlockProduct, Names<ProductData>)
        .Field("iconForeground", &OutfitData::IconForegroundColor)
        .Field("iconBackground", &OutfitData::IconBackgroundColor);
}
static const Engine::Described<OutfitData> outfitData;

// The data calls BundleID "configuration". NotEmpty matters because the first outfit serves as the
// default look.
static void Describe(Engine::TypeBuilder<CharacterData>& type) {
    type.Field("id", &CharacterData::ID, Key)
        .Field("configuration", &CharacterData::BundleID, Required)
        .Field("outfits", &CharacterData::Outfits, Required, NotEmpty)
        .Field("priority", &CharacterData::Priority);
}
static const Engine::Described<CharacterData> characterData;

// These members hold ids as text and not pointers, so a reader still has to look the characters
// up.
static void Describe(Engine::TypeBuilder<DefaultCharactersData>& type) {
    type.Field("startingCharacters", &DefaultCharactersData::StartingCharacterIDs, Names<CharacterData>)
        .Field("facebookLoginCharacter", &DefaultCharactersData::FacebookLoginCharacterID, Names<CharacterData>)
        .Field("firstIAPCharacter", &DefaultCharactersData::FirstIAPCharacterID, Names<CharacterData>);
}
static const Engine::Described<DefaultCharactersData> defaultCharactersData;

// The default characters may be missing, which leaves their pointer null.
static void Describe(Engine::TypeBuilder<CharacterDataCollection>& type) {
    type.Field("defaultCharacters", &CharacterDataCollection::DefaultCharacters)
        .Field("characters", &CharacterDataCollection::Characters, Required);
}
static const Engine::Described<CharacterDataCollection> characterDataCollection;

}  // namespace QARVO::Dunrail::Meta::Data

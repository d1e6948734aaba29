/*
 * Converts between the dotted text of an item with its look and the two separate parts. Both
 * identifier types share one splitter and one joiner, so outfits and upgrades follow the same
 * rules.
 */
#include "GameData/ItemIdentifiers.h"

#include "Engine/Types.h"

namespace QARVO::Dunrail::Meta {

template <class Identifier>
static Identifier SplitAtFirstDot(std::string_view id) {
    // Only the first dot separates, so "torvin.sailor.blue" gives "torvin" and "sailor.blue", and
    // joining them restores the text. An item name therefore can't hold a dot itself.
    const std::size_t dot = id.find(Identifier::StringSeparator);
    if (dot == id.npos)
        return Identifier(std::string(id));
    return Identifier(std::string(id.substr(0, dot)), std::string(id.substr(dot + 1)));
}
// The dot is written even for an empty skin, giving "torvin."; ToString avoids this by testing for
// an empty skin first.
static std::string JoinWithDot(std::string_view item, std::string_view skin) {
    return std::string(item).append(1, '.').append(skin);
}

CharacterOutfitIdentifier CharacterOutfitIdentifier::FromID(std::string_view id) {
    return SplitAtFirstDot<CharacterOutfitIdentifier>(id);
}
std::string CharacterOutfitIdentifier::BuildString(std::string_view character, std::string_view outfit) {
    return JoinWithDot(character, outfit);
}

BoardUpgradeIdentifier BoardUpgradeIdentifier::FromID(std::string_view id) {
    return SplitAtFirstDot<BoardUpgradeIdentifier>(id);
}
std::string BoardUpgradeIdentifier::BuildString(std::string_view board, std::string_view upgrade) {
    return JoinWithDot(board, upgrade);
}

void Describe(Engine::TypeBuilder<CharacterOutfitIdentifier>& type) {
    type.Field("character", &CharacterOutfitIdentifier::Character).Field("outfit", &CharacterOutfitIdentifier::Outfit);
}
static const Engine::Described<CharacterOutfitIdentifier> characterOutfitIdentifier;

}  // namespace QARVO::Dunrail::Meta

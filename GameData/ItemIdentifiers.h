#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Dunrail::Meta {

/// An item that comes in several looks, and one of these looks.
struct IItemSkinIdentifier {
    virtual const std::string& ItemId() const = 0;
    virtual const std::string& SkinId() const = 0;

protected:
    ~IItemSkinIdentifier() = default;
};

/// A character in one of its outfits, written as "torvin.sailor"; "torvin" alone is the default look.
struct CharacterOutfitIdentifier final : IItemSkinIdentifier {
    static constexpr char StringSeparator = '.';
    static constexpr std::string_view DefaultCharacterOutfit = "default";

    std::string Character;
    std::string Outfit;  // empty or "default": the default look

    CharacterOutfitIdentifier() = default;  // nobody
    explicit CharacterOutfitIdentifier(std::string character, std::string outfit = {})
        : Character(std::move(character)), Outfit(std::move(outfit)) {}
    static CharacterOutfitIdentifier FromID(std::string_view id);  // splits at the first dot
    static CharacterOutfitIdentifier DefaultFromCharacter(std::string character) {
        return CharacterOutfitIdentifier(std::move(character), std::string(DefaultCharacterOutfit));
    }
    static std::string BuildString(std::string_view character, std::string_view outfit);

    bool IsDefault() const { return Outfit.empty() || Outfit == DefaultCharacterOutfit; }
    std::string ToString() const { return Outfit.empty() ? Character : BuildString(Character, Outfit); }
    const std::string& ItemId() const override { return Character; }
    const std::string& SkinId() const override { return Outfit; }

    friend bool operator==(const CharacterOutfitIdentifier& a, const CharacterOutfitIdentifier& b) {
        return a.Character == b.Character && a.Outfit == b.Outfit;
    }
};
void Describe(Engine::TypeBuilder<CharacterOutfitIdentifier>& type);

/// A board with one of its upgrades, written as "lowrider.neon"; "lowrider" alone is the board itself.
struct BoardUpgradeIdentifier final : IItemSkinIdentifier {
    static constexpr char StringSeparator = '.';

    std::string Board;
    std::string Upgrade;  // empty or "default": the board itself

    BoardUpgradeIdentifier() = default;  // no board
    explicit BoardUpgradeIdentifier(std::string board, std::string upgrade = {})
        : Board(std::move(board)), Upgrade(std::move(upgrade)) {}
    static BoardUpgradeIdentifier FromID(std::string_view id);  // splits at the first dot
    static std::string BuildString(std::string_view board, std::string_view upgrade);

    bool IsDefault() const { return Upgrade.empty() || Upgrade == "default"; }
    std::vector<std::string> Upgrades() const {  // as loaders of boards want them
        return IsDefault() ? std::vector<std::string>() : std::vector{Upgrade};
    }
    std::string ToString() const { return Upgrade.empty() ? Board : BuildString(Board, Upgrade); }
    const std::string& ItemId() const override { return Board; }
    const std::string& SkinId() const override { return Upgrade; }

    friend bool operator==(const BoardUpgradeIdentifier& a, const BoardUpgradeIdentifier& b) {
        return a.Board == b.Board && a.Upgrade == b.Upgrade;
    }
};

}  // namespace QARVO::Dunrail::Meta

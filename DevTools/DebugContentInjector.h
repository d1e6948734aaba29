#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {
struct BoardDataCollection;
struct CharacterDataCollection;
struct ProductDataCollection;
struct ShopData;
}  // namespace QARVO::Dunrail::Meta::Data

namespace QARVO::Dunrail {

/// Puts characters and boards that have art, and that game data doesn't know yet, into the shop for one coin. Nothing
/// asks for that yet: the previewer only lists them.
///
/// It finds them by the names of files below the application's data:
///
///     Art/Characters/Torvin/Outfits/torvin_sailor_menu.json    the character "torvin", his outfit "sailor"
///     Art/Boards/Bouncer/Prefabs/Board_bouncer_model.json      the board "bouncer"
///     Art/Boards/Bouncer/Upgrades/Upgrade_bouncer_Blue.json    its upgrade "blue"
///
/// Folders with a "_" in their name don't count. All lists are in the order of names.
struct DebugContentInjector {
    static constexpr const char* BaseCharactersContentPath = "Art/Characters";
    static constexpr const char* BaseHoveboardsContentPath = "Art/Boards";
    static constexpr const char* OutfitsFolder = "Outfits";
    static constexpr const char* ModelsFolder = "Prefabs";
    static constexpr const char* VariantsFolder = "Upgrades";
    static constexpr const char* BoardPrefix = "Board";
    static constexpr const char* UpgradePrefix = "Upgrade";

    static void AddNewContentCharacters(Meta::Data::CharacterDataCollection& characters,
                                        Meta::Data::ProductDataCollection& products, Meta::Data::ShopData& shop);
    static void AddNewContentBoards(Meta::Data::BoardDataCollection& boards,
                                    Meta::Data::ProductDataCollection& products, Meta::Data::ShopData& shop);

    // What the folders hold. A folder that isn't there holds nothing.
    static std::string GetCharacterIdFromFile(const std::string& path);  // empty: none
    static std::vector<std::string> GetCharacterOutfitsFromDirectory(const std::string& path);
    static std::string ExtractBoardIdFromPath(const std::string& path, std::string_view prefix);
    static std::vector<std::string> GetBoarVariantsFromDirectory(const std::string& path);
    static std::vector<std::string> GetContentFolders(const std::string& path);  // full paths

    static std::string ExtractIdFromFileName(std::string_view name, char separator);  // between the first and last
    static std::string GetIdToLower(std::string id);                                  // its first letter
};

}  // namespace QARVO::Dunrail

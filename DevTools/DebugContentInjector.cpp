/*
 * Compares art folders with game data and fills in what the data lacks. For characters and boards
 * alike, the ids are read from file names, records are made for those that are new or incomplete,
 * and the records go into their collection. Then each record gets the products that don't exist
 * yet, which go first into the product collection and after that into a group of the shop. The
 * shop step looks products up by id, so it has to come last.
 */
#include "DevTools/DebugContentInjector.h"

#include "App/AppCore.h"
#include "Engine/Text.h"
#include "Foundation/Logging/AppLegacyLoggers.h"
#include "Foundation/Text/StringExtensions.h"
#include "GameData/Records/Boards.h"
#include "GameData/Records/Characters.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Shop.h"

#include <algorithm>
#include <filesystem>

namespace QARVO::Dunrail {

namespace fs = std::filesystem;
using namespace Meta::Data;

static constexpr char Separator = '_';
static constexpr int NewContentPriority = 1000;

// A path that is no folder gives an empty list, so callers needn't check first.
static std::vector<std::string> NamesIn(const std::string& path, bool wantsFolders) {
    std::vector<std::string> names;
    if (fs::is_directory(path))
        for (const auto& entry : fs::directory_iterator(path))
            if (entry.is_directory() == wantsFolders)
                names.push_back(entry.path().filename().string());
    std::ranges::sort(names);  // not in the order of this disk
    return names;
}

std::string DebugContentInjector::GetIdToLower(std::string id) { return Common::ToCamelCase(std::move(id)); }
std::string DebugContentInjector::ExtractIdFromFileName(std::string_view name, char separator) {
    // In "torvin_sailor_menu.json" the separators are at 6 and 13, so the 6 characters from 7 on
    // are taken: "sailor". With one separator both searches find the same place, and with none
    // both give npos; either way the result is empty. Further separators in between stay part of
    // the id.
    const std::size_t first = name.find(separator), last = name.rfind(separator);
    return first == last ? "" : GetIdToLower(std::string(name.substr(first + 1, last - first - 1)));
}

std::vector<std::string> DebugContentInjector::GetContentFolders(const std::string& path) {
    std::vector<std::string> folders;
    for (const std::string& name : NamesIn(path, true))
        if (name.find(Separator) == name.npos)
            folders.push_back(path + "/" + name);
    return folders;
}
std::string DebugContentInjector::GetCharacterIdFromFile(const std::string& path) {
    // Only the first name in sorted order decides: "torvin_sailor_menu.json" gives "torvin". If
    // that one has no separator the result is empty, whatever the other files are called.
    const auto files = NamesIn(path, false);
    if (files.empty() || files[0].find(Separator) == files[0].npos)
        return "";
    return GetIdToLower(files[0].substr(0, files[0].find(Separator)));
}
std::vector<std::string> DebugContentInjector::GetCharacterOutfitsFromDirectory(const std::string& path) {
    std::vector<std::string> outfits;
    for (const std::string& file : NamesIn(path, false)) {
        const std::string outfit = ExtractIdFromFileName(file, Separator);
        // An outfit may have several files; it is listed once, at the place of its first file. A
        // name without an id is reported and skipped, and the rest still count.
        if (outfit.empty())
            AppLegacyLoggers::Instance().Validation.WarningFormat(
                " Couldn't extract outfit ID for : {0} - Recheck wheter the files follow the naming convention!", path);
        else if (std::ranges::find(outfits, outfit) == outfits.end())
            outfits.push_back(outfit);
    }
    return outfits;
}
std::string DebugContentInjector::ExtractBoardIdFromPath(const std::string& path, std::string_view prefix) {
    // The prefix may stand anywhere in the name. Files that have it but yield no id are passed
    // over, and the first that yields one ends the search.
    for (const std::string& file : NamesIn(path, false))
        if (file.find(prefix) != file.npos)
            if (std::string id = ExtractIdFromFileName(file, Separator); !id.empty())
                return id;
    return "";
}
std::vector<std::string> DebugContentInjector::GetBoarVariantsFromDirectory(const std::string& path) {
    std::vector<std::string> variants;
    for (const std::string& file : NamesIn(path, false)) {
        // Without a separator rfind gives npos, and adding 1 wraps it to 0; that is why from > 0
        // below means that one was found. "Upgrade_bouncer_Blue.json" gives 16 and 20, so "Blue",
        // which becomes "blue".
        const std::size_t from = file.rfind(Separator) + 1, to = file.find('.', from);
        if (file.find(UpgradePrefix) != file.npos && from > 0 && to != file.npos && to > from)
            variants.push_back(GetIdToLower(file.substr(from, to - from)));
    }
    return variants;
}

// What game data lacks

/// Whether game data knows the thing with all of these.
static bool KnowsAll(const auto& known, const std::vector<std::string>& wanted) {
    // Capitals don't matter. With nothing wanted the answer is true, so a known character or board
    // whose folder has no variants isn't made again.
    return std::ranges::all_of(wanted, [&](const std::string& id) {
        return std::ranges::any_of(
            known, [&](const auto& each) { return Engine::InSmallLetters(each.ID) == Engine::InSmallLetters(id); });
    });
}
static std::shared_ptr<ProductData> ForOneCoin(const std::string& id, ProductType type, RewardType rewardType,
                                               const std::string& itemId) {
    // The name isn't set here; AddNewContentCharacters adds it afterwards, boards go without.
    const auto product = std::make_shared<ProductData>();
    product->Id = id;
    product->ProductType = type;
    product->CanOnlyBeBoughtOnce = true;
    product->Cost = {Meta::CurrencyType::Coins, 1};
    product->Items = {{.Type = rewardType, .ID = itemId}};
    return product;
}
using Products = std::vector<std::shared_ptr<ProductData>>;
static void AddToGroup(ShopData& shop, std::string_view groupId, ProductData* product) {
    ProductGroupData* const group = shop.GetProductGroup(groupId);
    // Takes what GetProduct returns as it is: a null product, or a group the shop doesn't have,
    // changes nothing. A product already in the group isn't added twice, so callers may offer the
    // same one again.
    if (group && product && !group->ContainsProduct(product))
        group->Products.push_back(product);
}
static void AddToGroup(ShopData& shop, std::string_view groupId, const Products& products) {
    for (const auto& product : products)
        AddToGroup(shop, groupId, product.get());
}

void DebugContentInjector::AddNewContentCharacters(CharacterDataCollection& characters, ProductDataCollection& products,
                                                   ShopData& shop) {
    std::vector<std::shared_ptr<CharacterData>> fresh;
    for (const std::string& folder : GetContentFolders(AppCore::DataPath() + "/" + BaseCharactersContentPath)) {
        const std::string looks = folder + "/" + OutfitsFolder;
        if (!fs::is_directory(looks)) {
            AppLegacyLoggers::Instance().Validation.WarningFormat(
                " Outfits directory doesn't exist for in the character folder {0}",
                fs::path(folder).filename().string());
            continue;
        }
        const std::string id = GetCharacterIdFromFile(looks);
        auto outfits = GetCharacterOutfitsFromDirectory(looks);
        const CharacterData* const known = characters.GetCharacter(id);
        // One missing outfit is enough for a known character to be made again, with all outfits
        // from the folder and not just the missing one.
        if (!id.empty() && !(known && KnowsAll(known->Outfits, outfits)))
            fresh.push_back(CharacterData::CreateCharacterDataFromID(id, outfits, NewContentPriority));
    }
    characters.AddCharacters(fresh);
    for (const auto& character : fresh) {
        Products made;
        for (const OutfitData& outfit : character->Outfits) {
            if (products.GetProduct(outfit.UnlockProduct))
                continue;
            made.push_back(
                ForOneCoin(outfit.UnlockProduct, ProductType::Character, RewardType::Character, outfit.ReferenceId));
            made.back()->Name = "Characters." + character->ID + (outfit.ID == "default" ? ".name" : outfit.ID);
        }
        // Has to come before the lookup below, which finds the first outfit's product whether it
        // was made just now or existed before.
        products.AddProductsData(made);
        // Puts the first outfit ahead of the other new ones. It may be in made as well; the check
        // in AddToGroup keeps it from appearing twice.
        if (!character->Outfits.empty())
            AddToGroup(shop, "characters", products.GetProduct(character->Outfits[0].UnlockProduct));
        AddToGroup(shop, "characters", made);
    }
}

void DebugContentInjector::AddNewContentBoards(BoardDataCollection& boards, ProductDataCollection& products,
                                               ShopData& shop) {
    std::vector<std::shared_ptr<BoardData>> fresh;
    for (const std::string& folder : GetContentFolders(AppCore::DataPath() + "/" + BaseHoveboardsContentPath)) {
        const std::string id = ExtractBoardIdFromPath(folder + "/" + ModelsFolder, BoardPrefix);
        const auto upgrades = GetBoarVariantsFromDirectory(folder + "/" + VariantsFolder);
        const BoardData* const known = boards.GetBoard(id);
        // Skips folders that yield no id, and boards whose upgrades are all known.
        if (id.empty() || (known && KnowsAll(known->Upgrades, upgrades)))
            continue;
        fresh.push_back(BoardData::CreateBoardDataFromID(id, upgrades, NewContentPriority));
        fresh.back()->BundleID = id;
    }
    boards.AddBoardsData(fresh);
    for (const auto& board : fresh) {
        Products made;
        // Serves the default look and the upgrades alike. A missing variation, or one whose
        // product exists, adds nothing.
        const auto offer = [&](const BoardVariationData* variation) {
            if (variation && !products.GetProduct(variation->UnlockProduct))
                made.push_back(ForOneCoin(variation->UnlockProduct, ProductType::Hoverboard, RewardType::Hoverboard,
                                          variation->ReferenceId));
        };
        offer(board->DefaultVariation.get());
        for (const BoardUpgradeData& upgrade : board->Upgrades)
            offer(upgrade.Variation.get());
        products.AddProductsData(made);
        AddToGroup(shop, "boards", made);
        // If the board's own product existed before, it isn't in made, and only this line brings
        // it into the group.
        AddToGroup(shop, "boards", products.GetProduct(board->UnlockProduct()));
    }
}

}  // namespace QARVO::Dunrail

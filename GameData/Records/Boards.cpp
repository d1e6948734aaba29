/*
 * Looks up boards and their upgrades, builds board records from bare ids, and describes these
 * records to the engine's type system. A board keeps its plain look in DefaultVariation, apart
 * from the list of upgrades, so upgrade counts, ids and indexes leave the default out. Records
 * made by CreateBoardDataFromID can be handed to AddBoardsData, which puts them into the
 * collection under their ids.
 */
#include "GameData/Records/Boards.h"

#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "GameData/ItemIdentifiers.h"
#include "GameData/Records/Lookup.h"
#include "GameData/Records/Marks.h"
#include "GameData/Records/Products.h"

namespace QARVO::Dunrail::Meta::Data {

BoardUpgradeData* BoardData::GetUpgrade(std::string_view id) { return FirstWith(Upgrades, &BoardUpgradeData::ID, id); }
// An index out of range, negative ones included, gives null. The pointer leads into the vector
// itself, so adding or removing upgrades can invalidate it.
BoardUpgradeData* BoardData::GetUpgrade(int index) {
    return index >= 0 && index < GetUpgradeCount() ? &Upgrades[index] : nullptr;
}
// Keeps the order of Upgrades, so a position in this list also fits GetUpgrade(int) as long as the
// upgrades don't change.
std::vector<std::string> BoardData::GetAllUpgradeIds() const {
    std::vector<std::string> ids;
    for (const BoardUpgradeData& upgrade : Upgrades)
        ids.push_back(upgrade.ID);
    return ids;
}

std::shared_ptr<BoardData> BoardData::CreateBoardDataFromID(const std::string& boardId,
                                                            const std::vector<std::string>& variationIds,
                                                            int priority) {
    // The two names differ in their separator: board "sledge" with "neon" gets the product
    // "sledge_neon" but the reference "sledge.neon". The other fields keep their defaults, so the
    // power type is None.
    const auto variation = [&boardId](const std::string& id) {
        auto made = std::make_shared<BoardVariationData>();
        made->UnlockProduct = boardId + "_" + id;
        made->ReferenceId = BoardUpgradeIdentifier::BuildString(boardId, id);
        return made;
    };
    auto made = std::make_shared<BoardData>();
    made->ID = made->BundleID = boardId;
    made->Priority = priority;
    made->ShowDescriptionLabel = true;
    made->DefaultVariation = variation("default");
    // Ids are taken as they come: a repeated one makes a second upgrade, and "default" would be
    // listed besides the default variation made above.
    for (const std::string& id : variationIds)
        made->Upgrades.push_back({id, variation(id)});
    return made;
}

BoardData* BoardDataCollection::GetBoard(std::string_view id) const { return At(Boards, id); }
void BoardDataCollection::AddBoardsData(const std::vector<std::shared_ptr<BoardData>>& boards) {
    for (const auto& board : boards) {
        // Whether the board is known must be asked before Set, which would make each board look
        // known. The entries must not be null, as their ids are read here.
        Engine::LogInfo(Engine::Format(BoardExists(board->ID) ? " [Add new content] Added upgrade to board {0}"
                                                              : " [Add new content] Added new board {0}",
                                       board->ID));
        // The whole board is replaced, not merged, so upgrades found only in the old record are
        // gone from the collection. A raw pointer got earlier from GetBoard dangles if nothing
        // else owns the old board.
        Boards.Set(board->ID, board);
    }
}

static void Describe(Engine::TypeBuilder<BoardVariationData>& type) {
    type.Field("powerType", &BoardVariationData::PowerType, ByName)
        .Field("unlockProduct", &BoardVariationData::UnlockProduct, Names<ProductData>)
        .Field("referenceId", &BoardVariationData::ReferenceId, NamedAs<BoardData>)
        .Field("overrideIcon", &BoardVariationData::OverrideIcon)
        .Field("iconForeground", &BoardVariationData::IconForegroundColor)
        .Field("iconBackground", &BoardVariationData::IconBackgroundColor)
        .Field("name", &BoardVariationData::Name)
        .Field("customPowerEffect", &BoardVariationData::CustomPowerEffectId);
}
static const Engine::Described<BoardVariationData> boardVariationData;

static void Describe(Engine::TypeBuilder<BoardUpgradeData>& type) {
    type.Field("id", &BoardUpgradeData::ID, Required).Field("variation", &BoardUpgradeData::Variation);
}
static const Engine::Described<BoardUpgradeData> boardUpgradeData;

// The data calls the bundle id "configuration", so renaming the member leaves the data format as
// it is, while changing the text here does not.
static void Describe(Engine::TypeBuilder<BoardData>& type) {
    type.Field("id", &BoardData::ID, Key)
        .Field("configuration", &BoardData::BundleID, Required)
        .Field("upgrades", &BoardData::Upgrades)
        .Field("defaultVariation", &BoardData::DefaultVariation)
        .Field("showDescriptionLabel", &BoardData::ShowDescriptionLabel)
        .Field("priority", &BoardData::Priority);
}
static const Engine::Described<BoardData> boardData;

static void Describe(Engine::TypeBuilder<DefaultBoardsData>& type) {
    type.Field("startingBoards", &DefaultBoardsData::StartingBoardIDs);
}
static const Engine::Described<DefaultBoardsData> defaultBoardsData;

static void Describe(Engine::TypeBuilder<BoardDataCollection>& type) {
    type.Field("defaultBoards", &BoardDataCollection::DefaultBoards).Field("boards", &BoardDataCollection::Boards);
}
static const Engine::Described<BoardDataCollection> boardDataCollection;

}  // namespace QARVO::Dunrail::Meta::Data

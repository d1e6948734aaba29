/*
 * Answers questions about the player's boards and changes them, each entry mapping upgrade ids to
 * on or off. The model finds a board through GetOwnedBoard, which gives null for one not owned,
 * and leaves the work on upgrades to the entry. Entry methods raise no notification; AddBoard and
 * SetUpgradeState of the model do that after the change.
 */
#include "Profile/Models/BoardsInventoryModel.h"

#include "Engine/Platform/Log.h"
#include "GameData/ItemIdentifiers.h"

namespace QARVO::Dunrail::Meta {

// An upgrade that is owned already keeps its state: adding it again with automaticallyTurnOn true
// does not switch it on.
void OwnedBoardEntry::AddUpgrade(const std::string& upgradeId, bool automaticallyTurnOn) {
    if (HasUpgrade(upgradeId))
        Engine::LogError("Trying to add upgrade with id '" + upgradeId + "', but it's already owned. Board: " + ID);
    else
        OwnedUpgrades.Set(upgradeId, automaticallyTurnOn);
}
// False both for an upgrade that is off and for one that is not owned.
bool OwnedBoardEntry::IsUpgradeOn(const std::string& upgradeId) const {
    const bool* const isOn = OwnedUpgrades.Find(upgradeId);
    return isOn && *isOn;
}
void OwnedBoardEntry::SetUpgradeState(const std::string& upgradeId, bool isOn) {
    if (HasUpgrade(upgradeId))
        OwnedUpgrades.Set(upgradeId, isOn);
    else
        Engine::LogError(ID + ": Trying to set state for upgrade " + upgradeId +
                         " that we don't own! This shouldn't be happening! ");
}
std::vector<std::string> OwnedBoardEntry::GetActiveUpgrades() const {
    std::vector<std::string> active;
    for (const auto& [upgrade, isOn] : OwnedUpgrades)
        if (isOn)
            active.push_back(upgrade);
    return active;
}
// IsUpgradeOn gives false for an upgrade missing here, so it arrives with the other's state. On
// here and off there gives false || true, so it stays on.
void OwnedBoardEntry::Merge(const OwnedBoardEntry& other) {
    for (const auto& [upgrade, isOn] : other.OwnedUpgrades)
        OwnedUpgrades.Set(upgrade, isOn || IsUpgradeOn(upgrade));
}

std::shared_ptr<OwnedBoardEntry> BoardsInventoryModel::GetOwnedBoard(const std::string& boardId) const {
    const auto* const board = OwnedBoards.Find(boardId);
    return board && !boardId.empty() ? *board : nullptr;
}
// The default upgrade comes with the board and needs no entry in OwnedUpgrades.
bool BoardsInventoryModel::HasBoardUpgrade(const BoardUpgradeIdentifier& boardUpgrade) const {
    const auto board = GetOwnedBoard(boardUpgrade.Board);
    return board && (boardUpgrade.IsDefault() || board->HasUpgrade(boardUpgrade.Upgrade));
}
std::shared_ptr<OwnedBoardEntry> BoardsInventoryModel::AddBoard(const std::string& board, const std::string& upgrade) {
    auto entry = OwnedBoards[board];
    // An existing entry is kept, so pointers to it that others hold stay good. A null one must be
    // filled before counting, as NumberOfOwnedBoardUpgrades follows each pointer.
    if (!entry)
        entry = OwnedBoards.Set(board, std::make_shared<OwnedBoardEntry>(OwnedBoardEntry{board, {}}));
    if (!upgrade.empty())
        entry->AddUpgrade(upgrade, true);
    NotifyChanges();
    return entry;
}
void BoardsInventoryModel::SetUpgradeState(const std::string& board, const std::string& upgrade, bool isOn) {
    const auto owned = GetOwnedBoard(board);
    if (!owned)
        return;
    owned->SetUpgradeState(upgrade, isOn);
    NotifyChanges();
}
// Counts upgrades on or off: two on and one off add 3.
int BoardsInventoryModel::NumberOfOwnedBoardUpgrades() const {
    int number = 0;
    for (const auto& [id, board] : OwnedBoards)
        number += board->OwnedUpgrades.Count();
    return number;
}
std::vector<std::string> BoardsInventoryModel::GetBoardActiveUpgrades(const std::string& boardId) const {
    const auto board = GetOwnedBoard(boardId);
    return board ? board->GetActiveUpgrades() : std::vector<std::string>();
}

static void Describe(Engine::TypeBuilder<OwnedBoardEntry>& type) {
    type.Field("id", &OwnedBoardEntry::ID).Field("ownedUpgrades", &OwnedBoardEntry::OwnedUpgrades);
}
void Describe(Engine::TypeBuilder<BoardsInventoryModel>& type) {
    type.Base<ModelBase>()
        .Field("selected", &BoardsInventoryModel::SelectedBoard)
        .Field("owned", &BoardsInventoryModel::OwnedBoards);
}
static const Engine::Described<OwnedBoardEntry> ownedBoardEntry;
static const Engine::Described<BoardsInventoryModel> boardsInventoryModel;

}  // namespace QARVO::Dunrail::Meta

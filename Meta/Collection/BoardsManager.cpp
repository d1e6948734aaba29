/*
 * Keeps the list of boards the player can see, which are those he owns, can buy or can win in the
 * season hunt, and changes what he owns and rides. Loading a profile first repairs its inventory
 * and then builds or refreshes the list. Later changes to game data or the season hunt refresh it
 * again, reusing the entries that stay. New boards and upgrades come in through AddBoardOrUpgrade,
 * which updates the profile, raises the events, counts towards the achievement, clears notices and
 * puts the board to use. The profile holds the lasting state, and the entries point to it.
 */
#include "Meta/Collection/BoardsManager.h"

#include "App/AppManagers.h"
#include "Engine/Platform/Log.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "Foundation/Logging/Log.h"
#include "Foundation/Logging/LogChannels.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Shop.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Goals/Achievement.h"
#include "Meta/Goals/AchievementsManager.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Meta/Notices/InGameNotificationsHelper.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

static constexpr const char* BoardsProductGroupId = "boards";
static constexpr const char* DefaultBoard = "default";  // that everybody has, also before any game data

static const Core::Logging::Log& BoardLog() {
    using Core::Logging::LogLevel;
    // Built at the first call and kept, so it doesn't depend on the order in which other files'
    // statics are set up.
    static const Core::Logging::Log log(
        Core::Logging::LogChannels::Engine("BoardsManager", LogLevel::Error | LogLevel::Warning | LogLevel::Info));
    return log;
}
static Data::BoardDataCollection* BoardRecords() { return GameDataManager::Instance().Boards(); }
static Data::ProductDataCollection* BoardProducts() { return GameDataManager::Instance().Products(); }

// Nothing is listed yet at this point; the first loaded profile builds the list. A merged profile
// takes the same path as a loaded one, since it too may lack starting boards or bring others.
void BoardsManager::Initialize() {
    AppManagers::Profiles().OnProfileLoaded.Add({this, &BoardsManager::OnProfileLoaded});
    AppManagers::Profiles().OnProfileMerged.Add({this, &BoardsManager::OnProfileLoaded});
    GameDataManager::Instance().OnGameDataProcessed.Add({this, &BoardsManager::ForceRefreshAvailableBoards});
    AppManagers::SeasonHunt().OnSeasonHuntRefreshed.Add({this, &BoardsManager::ForceRefreshAvailableBoards});
    AppManagers::Achievements().AchievementsUpdated.Add({this, &BoardsManager::RefreshAchievements});
}

// The list

void BoardsManager::OnProfileLoaded() {
    // Repair comes first so that a starting board added here already counts as owned when the list
    // is made.
    ValidateAndFixBoardInventory();
    if (_isListBuilt)
        ForceRefreshAvailableBoards();  // screens go on showing its entries
    else
        InitializeAvailableBoards();
}

void BoardsManager::ValidateAndFixBoardInventory() {
    Data::BoardDataCollection* const records = BoardRecords();
    // Without records or starting boards there is nothing to measure the profile against, so it
    // stays untouched. The check for an empty list also makes starting[0] below valid.
    if (!records || !records->DefaultBoards || records->DefaultBoards->StartingBoardIDs.empty())
        return;
    const std::vector<std::string>& starting = records->DefaultBoards->StartingBoardIDs;
    BoardsInventoryModel& owned = ProfileManager::Current()->Boards;
    bool isRepaired = false;
    for (const std::string& text : starting)
        if (!owned.GetOwnedBoard(text)) {
            const Identifier id = Identifier::FromID(text);
            owned.AddBoard(id.Board, id.Upgrade);
            isRepaired = true;
        }
    // A selection can name a board that game data doesn't have. It then falls back to the first
    // starting board, written straight to the profile, so OnSelectedBoardChanged isn't raised.
    if (owned.SelectedBoard.empty() || !records->BoardExists(owned.SelectedBoard)) {
        owned.SelectedBoard = starting[0];
        isRepaired = true;
    }
    if (isRepaired)
        RefreshAchievements();
}

bool BoardsManager::IsBoardAvailableForPurchase(Data::BoardData& board) const {
    // The empty upgrade id asks for the board itself as a reward, not for one of its upgrades.
    return AppManagers::Shop().IsProductInGroup(board.UnlockProduct(), BoardsProductGroupId) ||
           IsSeasonHuntRewardBoard(board.ID, "");
}

void BoardsManager::InitializeAvailableBoards() {
    _availableBoards.clear();
    // Set even when there are no records yet. TryRefreshBoards does nothing until the list counts
    // as built, and afterwards it adds what is lacking.
    _isListBuilt = true;
    if (BoardRecords())
        for (const auto& [id, board] : BoardRecords()->Boards)
            if (ProfileManager::Current()->Boards.GetOwnedBoard(id) || IsBoardAvailableForPurchase(*board))
                _availableBoards.push_back(Enter(*board));
}
// Makes an entry but doesn't list it; the caller chooses the place. The state is null for a board
// he doesn't own.
BoardsManager::Board BoardsManager::Enter(Data::BoardData& data) {
    auto entry = std::make_shared<AvailableBoard>(data, ProfileManager::Current()->Boards.GetOwnedBoard(data.ID));
    entry->Initialize(BoardProducts());
    return entry;
}

void BoardsManager::TryRefreshBoards() {
    // When records are lacking, _refreshNeeded stays set, so a later call can still do the work.
    if (!_isListBuilt || !_refreshNeeded || !BoardRecords())
        return;
    for (const auto& [id, board] : BoardRecords()->Boards) {
        // Searched afresh for each record, because adding or erasing below makes earlier iterators
        // into the list invalid.
        const auto listed = std::ranges::find(_availableBoards, id, &AvailableBoard::ID);
        const auto state = ProfileManager::Current()->Boards.GetOwnedBoard(id);
        const bool belongs = state || IsBoardAvailableForPurchase(*board);
        if (listed == _availableBoards.end()) {
            if (belongs)
                _availableBoards.push_back(Enter(*board));
        } else if (belongs) {
            (*listed)->Data = board.get();
            (*listed)->State = state;
        } else {
            // Neither owned nor on offer now, as when the season hunt that gave it has ended.
            _availableBoards.erase(listed);
        }
    }
    // Highest priority first, and equals keep their order: 5, 9, 5 becomes 9, then the two fives
    // as they stood. AddBoardOrUpgrade relies on this order when it inserts.
    std::ranges::stable_sort(_availableBoards, std::greater(), [](const Board& each) { return each->Data->Priority; });
    // Entries that stayed still hold products found earlier, so each one looks its products up
    // again.
    for (const Board& board : _availableBoards)
        board->Initialize(BoardProducts());
    // Cleared before the event, so a listener that calls this method again returns at once instead
    // of starting another refresh.
    _refreshNeeded = false;
    OnAvailableBoardsRefreshed.Raise();
}

BoardsManager::Board BoardsManager::GetBoard(const std::string& boardId) const {
    const auto found = std::ranges::find(_availableBoards, boardId, &AvailableBoard::ID);
    // Null when the board isn't in the list, even if game data has it.
    return found == _availableBoards.end() ? nullptr : *found;
}

// What he rides

std::string BoardsManager::SelectedBoard() const {
    const ProfileModel* const profile = ProfileManager::Current();
    // Before a profile is there, the default board stands in, so callers get a usable id.
    return profile ? profile->Boards.SelectedBoard : DefaultBoard;
}
std::shared_ptr<OwnedBoardEntry> BoardsManager::SelectedBoardState() const {
    const Board selected = GetSelectedBoard();
    return selected ? selected->State : nullptr;
}

void BoardsManager::SelectBoard(const std::string& boardId) {
    ProfileModel* const profile = ProfileManager::Current();
    // Choosing the board he already rides does nothing, so listeners hear of real changes alone.
    if (!profile || boardId == SelectedBoard())
        return;
    profile->Boards.SetSelectedBoard(boardId);
    // Raised after the profile has changed. Listeners get null when the board isn't in the list.
    OnSelectedBoardChanged.Raise(GetBoard(boardId));
}

BoardsManager::Board BoardsManager::GetRandomOwnedBoard() {
    const ProfileModel* const profile = ProfileManager::Current();
    if (!profile || profile->Boards.OwnedBoards.IsEmpty())
        return nullptr;
    // Made at the first draw and kept for later ones, so that draws go on along one sequence.
    if (!_random)
        _random = std::make_shared<QarvoRandom>();
    std::vector<std::string> ids;
    for (const auto& [id, entry] : profile->Boards.OwnedBoards)
        ids.push_back(id);
    // Ids are drawn from the profile but the entry comes from the list, so the result can be null
    // even when he owns boards.
    return GetBoard(_random->RandomElement(ids));
}

void BoardsManager::SetUpgradeState(const Identifier& identifier, bool on) {
    ProfileManager::Current()->Boards.SetUpgradeState(identifier.Board, identifier.Upgrade, on);
}
void BoardsManager::TurnOnUpgrade(const Identifier& identifier) {
    const Board entry = GetBoard(identifier.Board);
    // The upgrade is switched on before the board is selected, and the event comes last, so its
    // listeners find both done. Listeners to the change of board also find the upgrade on.
    SetUpgradeState(identifier, true);
    SelectBoard(identifier.Board);
    OnBoardUpgradeStateChanged.Raise(entry);
}
// Takes its own copy, because an empty upgrade is replaced by "default" below. Unlike
// TurnOnUpgrade, it leaves the selected board as it is.
void BoardsManager::TurnOffUpgrade(Identifier identifier) {
    if (identifier.Upgrade.empty()) {
        FirebaseCrashlyticsWrapper::Log("[TurnOffUpgrade] " + identifier.Board +
                                        " without providing an upgradeID. Default Updrade applied.");
        identifier.Upgrade = "default";
    }
    const Board entry = GetBoard(identifier.Board);
    SetUpgradeState(identifier, false);
    OnBoardUpgradeStateChanged.Raise(entry);
}

// What he has

bool BoardsManager::IsOwned(const Identifier& identifier) const {
    const Board entry = GetBoard(identifier.Board);
    // An upgrade counts only together with its board, and the default identifier asks about the
    // board alone.
    return entry && entry->IsOwned() && (identifier.IsDefault() || entry->IsUpgradeOwned(identifier.Upgrade));
}

void BoardsManager::AddBoardOrUpgrade(const Identifier& identifier, RewardOrigin origin) {
    Board entry = GetBoard(identifier.Board);
    // A board that was neither owned nor on offer has no entry yet, for example when it comes as a
    // reward. One is made from its record; without a record there is nothing to add and the call
    // ends with a warning.
    if (!entry) {
        Data::BoardData* const board = BoardRecords() ? BoardRecords()->GetBoard(identifier.Board) : nullptr;
        if (!board)
            return BoardLog().WarningFormat(
                "Trying to add invalid board {0}! Maybe available boards have not being "
                "initialized yet.",
                identifier.ToString());
        entry = Enter(*board);
        // The list runs from high to low priority, and the new entry goes before the first that
        // isn't higher. A new 7 put into 9, 7, 5 stands right after the 9, ahead of the old 7.
        const auto behind = std::ranges::find_if(
            _availableBoards, [&](const Board& each) { return each->Data->Priority <= board->Priority; });
        _availableBoards.insert(behind, entry);
    }
    // Null both for the board itself and for an upgrade that game data doesn't have; the branch
    // below tells the two apart by IsDefault.
    Data::BoardUpgradeData* const upgrade =
        identifier.IsDefault() ? nullptr : entry->Data->GetUpgrade(identifier.Upgrade);
    if (entry->IsOwned()) {
        // Giving him what he has changes nothing: no event, no achievement and no change of board.
        if (identifier.IsDefault() || entry->IsUpgradeOwned(identifier.Upgrade))
            return;
        // Reported and dropped before the profile is touched, so an unknown upgrade isn't stored
        // on a board he owns.
        if (!upgrade) {
            const DunrailException failure(Engine::Format("No upgrade found for {0}", identifier.ToString()));
            FirebaseCrashlyticsWrapper::LogException(failure);
            return Engine::LogError(failure.what());
        }
        ProfileManager::Current()->Boards.AddBoard(identifier.Board, identifier.Upgrade);
        OnBoardUpgradeAdded.Raise(identifier, origin);
    } else {
        // The entry takes over the state that the profile returns, and IsOwned is true from here
        // on. When a new board comes with an upgrade, OnBoardAdded is raised and
        // OnBoardUpgradeAdded isn't.
        entry->State = ProfileManager::Current()->Boards.AddBoard(identifier.Board, identifier.Upgrade);
        OnBoardAdded.Raise(identifier, origin);
    }
    // Comes after the profile has changed, as the count is read from there.
    RefreshAchievements();
    // An empty upgrade finds the board's own product. Without a product the notices are left
    // alone.
    if (const Data::ProductData* const product = entry->GetProduct(identifier.Upgrade))
        RemoveNotificationsOf(identifier, *product);
    // During a run he keeps the board he is riding; the new one is his but isn't selected.
    if (AppManagers::CoreRunner().IsInActiveRun)
        return;
    // TurnOnUpgrade selects the board as well, so one call is enough in either case.
    if (upgrade)
        TurnOnUpgrade(identifier);
    else
        SelectBoard(identifier.Board);
}

// An empty upgrade is written as "default" so that both ways of naming the board itself lead to
// the same path.
static std::string NewsPathOf(const BoardUpgradeIdentifier& identifier) {
    return InGameNotificationsHelper::BoardUpgradeNotification(
        identifier.Board, identifier.Upgrade.empty() ? "default" : identifier.Upgrade);
}
void BoardsManager::RemoveBoardUpgradeNotification(const Identifier& identifier, UINotificationType type) {
    AppManagers::InGameNotifications().RemoveNotification(NewsPathOf(identifier), type);
}
void BoardsManager::RemoveNotificationsOf(const Identifier& identifier, const Data::ProductData& product) {
    using Path = InGameNotificationsHelper;
    InGameNotificationsManager& notices = AppManagers::InGameNotifications();
    notices.ClearNotifications(NewsPathOf(identifier));  // who has it needs no offer of it
    // A free product may also have been announced as a gift and among the offers, under a path
    // made from the product's id.
    if (product.IsFree()) {
        RemoveBoardUpgradeNotification(identifier, UINotificationType::Gift);
        notices.RemoveNotification(Path::OffersFreeNonConsumable(product.Id), UINotificationType::Generic);
    }
    // The event's notice hangs on the whole board rather than on the upgrade, hence the other
    // path. It goes when what he got is something a live event is selling.
    if (AppManagers::LiveEvents().IsSelling(product.Id))
        notices.RemoveNotification(Path::BoardNotification(identifier.Board), UINotificationType::Event);
}

void BoardsManager::RefreshAchievements() {
    AchievementsManager& achievements = AppManagers::Achievements();
    const ProfileModel* const profile = ProfileManager::Current();
    const auto award = achievements.GetAchievement("OwnBoards");
    if (!award || !profile)
        return;
    // Set from the whole count, not added to, so repeated calls do no harm: with three boards
    // owned it is 3 however often this runs.
    award->Progress = profile->Boards.OwnedBoards.Count();
    achievements.SaveState();
}

bool BoardsManager::IsSeasonHuntRewardBoard(const std::string& id) const {
    // Takes one id text and splits it into board and upgrade; the other overload is for callers
    // that have the two parts already.
    return AppManagers::SeasonHunt().FindSeasonHuntBoardReward(Identifier::FromID(id)) != nullptr;
}
bool BoardsManager::IsSeasonHuntRewardBoard(const std::string& boardId, const std::string& upgradeId) const {
    return AppManagers::SeasonHunt().FindSeasonHuntBoardReward(Identifier(boardId, upgradeId)) != nullptr;
}

}  // namespace QARVO::Dunrail::Meta

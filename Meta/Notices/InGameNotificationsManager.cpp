/*
 * Keeps the badges of the current profile in step with what the other managers report. A notice is
 * found by its dotted path and its type, and a menu node is active when a notice lies at its path
 * or below. Initialize ties the gathering methods to profile, game data, mail and achievement
 * events. A gathering pass drops groups of notices and adds back those whose condition still
 * holds, through AddOrUpdateNotification. Seeing a notice marks it and leaves it in the list, and
 * OnChange tells listeners to look again.
 */
#include "Meta/Notices/InGameNotificationsManager.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Products.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Goals/Achievement.h"
#include "Meta/Goals/AchievementsManager.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Meta/LiveOps/MailBoxManager.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Meta/Notices/InGameNotificationsHelper.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

using Path = InGameNotificationsHelper;
using enum UINotificationType;

// The first element gets no dot because the path is still empty then: {"a", "b"} gives "a.b".
// Empty elements at the front leave no trace, but one in the middle does: {"a", "", "b"} gives
// "a..b".
std::string Path::BuildNotificationPath(std::initializer_list<std::string_view> elements) {
    std::string path;
    for (const std::string_view element : elements)
        (path += path.empty() ? "" : ".") += element;
    return path;
}
// Cuts out the node together with its dot, so "a.b.c" relative to "a" is "b.c". The search goes on
// at the place of the cut, which also catches a node that follows itself. A path that is just "a"
// has no dot after it and comes back unchanged.
std::string Path::GetRelativePath(std::string fullPath, const std::string& nodePath) {
    const std::string node = nodePath + ".";
    for (std::size_t at = 0; (at = fullPath.find(node, at)) != fullPath.npos;)
        fullPath.erase(at, node.size());
    return fullPath;
}

// Looked up on each call, because the list belongs to whichever profile is current. Needs a
// profile, so callers that may run without one ask HasProfile first.
static InGameNotificationsModel& Notices() { return ProfileManager::Current()->InGameNotifications; }
static bool HasProfile() { return ProfileManager::Current() != nullptr; }

void InGameNotificationsManager::Initialize() {
    using Self = InGameNotificationsManager;
    AppManagers::Profiles().OnProfileLoaded.Add({this, &Self::HandleProfile});
    AppManagers::Profiles().OnProfileMerged.Add({this, &Self::HandleProfile});
    GameDataManager::Instance().OnGameDataProcessed.Add({this, &Self::GatherNotifications});
    AppManagers::MailBox().MailUpdated.Add({this, &Self::GatherMail});
    AppManagers::Achievements().AchievementsStateSaved.Add({this, &Self::GatherAchievements});
}
// Needs a current profile, since it subscribes to that profile's TopRun. The one member holds the
// subscription, so a second load or a merge replaces the earlier one.
void InGameNotificationsManager::HandleProfile() {
    GatherNotifications();
    _topRunChanges = ProfileManager::Current()->TopRun.OnChanged.Subscribe(
        {this, &InGameNotificationsManager::RefreshTopRunNotification});
}

// Adding and removing

void InGameNotificationsManager::AddOrUpdateNotification(const std::string& path, UINotificationType type,
                                                         Engine::DateTime expiration, bool canBeSeen) {
    if (!HasProfile())
        return;
    const Engine::DateTime now = AppCore::ClientTime();
    // Path and type together are the key. A free outfit in a promotion can so hold a Gift and a
    // LimitedTimeOffer at the same path.
    Notice notice = Notices().GetById(path, type);
    if (!notice) {
        // Only a new notice takes canBeSeen and a creation time. A later call with another
        // canBeSeen leaves the existing one as it was.
        notice = std::make_shared<InGameNotificationInstance>();
        notice->Path = path;
        notice->Type = type;
        notice->CanBeSeen = canBeSeen;
        notice->CreationTime = now;
        Notices().AddNotification(notice);
        Notices().NotifyChanges();
        OnChange.Raise();
    } else if (notice->IsExpired(now)) {
        // A notice that had run out and is added again counts as news, so it becomes unseen. One
        // that is still running keeps its seen state, which lets callers repeat the same add
        // freely.
        notice->Unsee();
        OnChange.Raise();
    }
    // Has to come after the check above, which judges the old expiration. Moved up, it would hide
    // that the notice had run out.
    notice->Expiration = expiration;
}
// Turns a condition into a notice that is there or not, so callers can pass the present state each
// time without knowing the last one. The empty expiration means that the condition ends it and not
// a date.
void InGameNotificationsManager::RefreshPermanentNotification(const std::string& path, UINotificationType type,
                                                              bool isVisible, bool canBeSeen) {
    if (isVisible)
        AddOrUpdateNotification(path, type, {}, canBeSeen);
    else
        RemoveNotification(path, type);
}
// OnChange is raised even if nothing was found at that path, so listeners must cope with a signal
// that changes nothing.
void InGameNotificationsManager::RemoveNotification(const std::string& path, UINotificationType type) {
    if (!HasProfile())
        return;
    Notices().Remove(path, type);
    OnChange.Raise();
}
// GatherMail passes a running number from 0 here, not the identity of a mail.
void InGameNotificationsManager::AddMailNotification(int index) {
    AddOrUpdateNotification(Path::MailNotificationPath(index), Generic, {}, true);
}

// Showing and clearing

static bool FilterMatchesPath(const std::string& filter, const std::string& path) {
    // Matches whole elements only: "a.b" covers "a.b" and "a.b.c", but not "a.bc". The character
    // after the filter is read only when the path is longer than the filter, so the index stays in
    // range.
    return filter.empty() || (path.starts_with(filter) && (path.size() == filter.size() || path[filter.size()] == '.'));
}
// Returns a list of its own that shares the notices, so a caller may change the model while
// walking it. Whether a notice is seen is asked in relation to the filter, so the answer can
// differ from node to node.
std::vector<InGameNotificationsManager::Notice> InGameNotificationsManager::GetNotifications(const std::string& filter,
                                                                                             bool includeSeen) const {
    std::vector<Notice> found;
    if (HasProfile())
        for (const Notice& notice : Notices().CurrentNotifications)
            if ((includeSeen || !notice->IsPartiallySeen(filter)) && FilterMatchesPath(filter, notice->Path))
                found.push_back(notice);
    return found;
}
// An empty path is never active, although GetNotifications takes an empty filter as a match for
// everything.
bool InGameNotificationsManager::IsNotificationActive(const std::string& nodePath, bool includeSeen) const {
    return !nodePath.empty() && !GetNotifications(nodePath, includeSeen).empty();
}
// Marks and doesn't remove: the notice has to stay, so that the next add finds it and doesn't
// bring it back as new. Needs a profile and a notice that isn't null.
void InGameNotificationsManager::ClearNotification(const Notice& notice, bool notify) {
    Notices().MarkAsSeen(*notice);
    if (notify)
        OnChange.Raise();
}
void InGameNotificationsManager::ClearNotifications(const std::string& nodePath) {
    ClearNotifications(GetNotifications(nodePath, false));
}
// Keeps the single clears quiet and raises OnChange once at the end, so five notices cause one
// refresh and not five. An empty list raises it, too.
void InGameNotificationsManager::ClearNotifications(const std::vector<Notice>& notices) {
    for (const Notice& notice : notices)
        ClearNotification(notice, false);
    OnChange.Raise();
}

// Gathering

void InGameNotificationsManager::GatherNotifications() {
    if (!HasProfile())
        return;
    Notices().RemoveExpired(AppCore::ClientTime());
    // These two groups are rebuilt from the present state further down. Whatever no longer
    // applies, such as an outfit bought since, disappears because nothing adds it again.
    Notices().RemoveAll([](const InGameNotificationInstance& notice) {
        return Path::IsStoreNotificationPath(notice.Path) || Path::IsAchievementNotificationPath(notice.Path);
    });
    // The loop walks a vector of its own. Adding notices raises OnChange, and a listener that
    // makes the manager change its list can't break the iteration.
    for (const auto& character : std::vector(AppManagers::Characters().GetAvailableCharacters()))
        GatherCharacter(*character);
    for (const auto& board : std::vector(AppManagers::Boards().GetAvailableBoards()))
        GatherBoard(*board);
    const FreeStuffManager& free = AppManagers::FreeStuff();
    if (free.IsFreeLootBoxAvailable())
        AddOrUpdateNotification(Path::FreeLootboxNotification(), Generic, {}, true);
    // One condition lights two paths, as the box is announced in two places.
    if (!free.HasCollectedFreeTokenBox()) {
        AddOrUpdateNotification(Path::FreeTokenBoxGift(), Generic, {}, true);
        AddOrUpdateNotification(Path::FreeTokenBoxMain(), Generic, {}, true);
    }
    GatherSeason();
    RefreshTopRunNotification();
    GatherAchievements();
    GatherChallenge();
}

// Does nothing for a product outside a promotion. The promotion comes back through the reference
// parameter, so both the answer and the pointer are checked before its time slot is read.
void InGameNotificationsManager::AddOfferOf(const std::string& path, const std::string& productId,
                                            bool isFreeAndLacking) {
    Data::ScheduledPromotionData* promotion = nullptr;
    if (!AppManagers::Shop().IsPromotionProduct(productId, promotion) || !promotion)
        return;
    // Ends with the promotion's time slot, after which RemoveExpired can drop it without asking
    // the shop.
    AddOrUpdateNotification(path, LimitedTimeOffer,
                            AppManagers::Scheduler().GetTimeSlotStatus(promotion->TimeSlotData).EndTime, true);
    // A second notice under a path made from the product alone. A free outfit in a promotion, with
    // neither outfit nor character owned, gets three in all: Gift, LimitedTimeOffer and this one.
    if (isFreeAndLacking)
        AddOrUpdateNotification(Path::OffersFreeNonConsumable(productId), Generic, {}, true);
}

// Adds one notice at most, and the season goes before an event. Something owned is left out only
// for a product event; other events still point at it.
void InGameNotificationsManager::AddSeasonOrEvent(const std::string& path, bool isSeasonReward,
                                                  const std::string& eventId, bool isOwned) {
    const LiveEventsManager& events = AppManagers::LiveEvents();
    // A season reward implies a current season, because its time slot is read here.
    if (isSeasonReward)
        AddOrUpdateNotification(path, Event, AppManagers::SeasonHunt().CurrentSeasonHunt->TimeSlot.EndTime, true);
    else if (!eventId.empty() && !(isOwned && events.IsProductEvent(eventId)))
        AddOrUpdateNotification(path, Event, events.GetTimeStatusForEvent(eventId).EndTime, false);
}

void InGameNotificationsManager::GatherCharacter(const AvailableCharacter& character) {
    for (Data::OutfitData& outfit : character.Data->Outfits) {
        const Data::ProductData* const product = character.GetProduct(outfit.ID);
        if (!product)
            continue;
        const std::string path = Path::OutfitNotification(character.ID(), outfit.ID);
        const bool isOwned = character.IsOutfitOwned(outfit.ID);
        // Called for owned outfits as well, since that is what takes the Gift away after the
        // outfit was collected. Outfits with a price never touch this type.
        if (product->IsFree())
            RefreshPermanentNotification(path, Gift, !isOwned, false);
        if (!isOwned)
            AddOfferOf(path, product->Id, product->IsFree() && !character.IsOwned());
    }
    // Stays empty unless the call fills it, and AddSeasonOrEvent reads an empty id as no event.
    // That is why the returned value isn't needed.
    std::string eventId;
    AppManagers::LiveEvents().IsEventCharacter(*character.Data, eventId);
    AddSeasonOrEvent(Path::CharacterNotification(character.ID()),
                     AppManagers::Characters().IsSeasonHuntRewardCharacter(character.ID()), eventId,
                     character.IsOwned());
}

void InGameNotificationsManager::GatherBoard(const AvailableBoard& board) {
    // Upgrades and the board itself follow the same rules. They differ in the variation's id and
    // in whether a free offer gets its extra notice.
    const auto gather = [&](const std::string& variation, bool isOwned, bool isBoardItself) {
        const Data::ProductData* const product = board.GetProduct(variation);
        if (!product)
            return;
        const std::string path = Path::BoardUpgradeNotification(board.ID(), variation);
        if (product->IsFree())
            RefreshPermanentNotification(path, Gift, !isOwned, false);
        if (!isOwned)
            AddOfferOf(path, product->Id, isBoardItself && product->IsFree());
    };
    for (Data::BoardUpgradeData& upgrade : board.Data->Upgrades)
        gather(upgrade.ID, board.IsUpgradeOwned(upgrade.ID), false);
    // The board itself is looked up as the variation "default". Only this call passes true, so a
    // free upgrade in a promotion gets no notice among the free offers.
    gather("default", board.IsOwned(), true);
    std::string eventId;
    AppManagers::LiveEvents().IsEventBoard(*board.Data, eventId);
    AddSeasonOrEvent(Path::BoardNotification(board.ID()), AppManagers::Boards().IsSeasonHuntRewardBoard(board.ID()),
                     eventId, board.IsOwned());
}

void InGameNotificationsManager::GatherSeason() {
    Notices().RemoveAll(
        [](const InGameNotificationInstance& notice) { return Path::IsSeasonHuntNotificationPath(notice.Path); });
    SeasonHuntManager& hunt = AppManagers::SeasonHunt();
    // Must come before CurrentSeasonHunt is read. It may still be null or without data afterwards,
    // hence the check that follows.
    hunt.InitializeIfNotSet();
    // A tier counts once the player is past it, it is unlocked and its main reward still waits.
    // With a current index of 3 and tier 1 claimed, tiers 0 and 2 get a notice.
    if (hunt.CurrentSeasonHunt && hunt.CurrentSeasonHunt->Data)
        for (const auto& tier : hunt.CurrentSeasonHunt->Tiers)
            if (tier->TierIndex < hunt.CurrentSeasonHunt->CurrentTierIndex() && tier->IsUnlocked() &&
                !tier->IsMainRewardClaimed())
                AddOrUpdateNotification(Path::SeasonHuntRewardNotification(tier->TierIndex), Generic, {}, false);
}

// Also runs by itself when the profile's TopRun changes. The first notice follows the flag both
// ways, while the second is only ever added here.
void InGameNotificationsManager::RefreshTopRunNotification() {
    const bool hasReward = ProfileManager::Current()->TopRun.HasUnclaimedReward;
    RefreshPermanentNotification(Path::TopRunUnclaimedReward(), Generic, hasReward, true);
    if (hasReward)
        AddOrUpdateNotification(Path::EndRunTopRunUnclaimedReward(), Generic, {}, true);
}

// Also runs by itself after achievements were saved, so it clears its own group even though
// GatherNotifications has just done so.
void InGameNotificationsManager::GatherAchievements() {
    Notices().RemoveAll(
        [](const InGameNotificationInstance& notice) { return Path::IsAchievementNotificationPath(notice.Path); });
    // Reaching the goal isn't completion: with 50 of 50 and not yet completed the notice shows,
    // and it is gone from the next pass after completion.
    for (const auto& achievement : AppManagers::Achievements().AllAchievements())
        if (achievement->Progress >= achievement->Goal && !achievement->IsAchievementCompleted())
            AddOrUpdateNotification(achievement->NotificationPath(), Generic, {}, true);
}

void InGameNotificationsManager::GatherChallenge() {
    Notices().RemoveAll(
        [](const InGameNotificationInstance& notice) { return Path::IsChallengeNotificationPath(notice.Path); });
    if (AppManagers::Challenges().HasUnclaimedReward())
        AddOrUpdateNotification(Path::ChallengeRewardNotification(), Generic, {}, false);
    const LiveEventsManager& events = AppManagers::LiveEvents();
    // Compares ids and not days, so the notice returns by itself as soon as another event is
    // active than the one last seen.
    if (events.HasActiveDailyEvent() &&
        events.GetActiveDailyEvent()->EventId != ProfileManager::Current()->UISeen.LastSeenDailyEvent)
        AddOrUpdateNotification(Path::NewDailyNotification(), Generic, {}, true);
}

// Runs on MailUpdated alone and isn't part of GatherNotifications.
void InGameNotificationsManager::GatherMail() {
    if (!HasProfile())
        return;
    // Has to go first, because the notices are numbered by count. If unread mail falls from 3 to
    // 1, numbers 1 and 2 would otherwise stay.
    Notices().RemoveAll(
        [](const InGameNotificationInstance& notice) { return Path::IsMailNotificationPath(notice.Path); });
    for (int i = 0; i < AppManagers::MailBox().UnreadCount(); ++i)
        AddMailNotification(i);
}

}  // namespace QARVO::Dunrail::Meta

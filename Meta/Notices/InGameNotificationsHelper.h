/*
 * Builds and recognizes the text paths under which badges are filed. A path starts with a category
 * and goes on with ids or fixed nodes, so that a menu can find what lies below it. The builders
 * all end in `BuildNotificationPath`, some by way of another builder, and the `Is...` functions
 * test how a path begins. Nothing is stored here: whoever sets a badge and whoever clears it must
 * build the same path from the same values.
 */
#pragma once

#include "GameData/ItemIdentifiers.h"

#include <initializer_list>
#include <string>
#include <string_view>

namespace QARVO::Dunrail::Meta {

/// The paths of badges: each menu shows what lies below its own.
struct InGameNotificationsHelper {
    // Some categories contain a dot and so are two levels deep already: `hunts.season` lies below
    // `hunts`, and `shop.offers` and `shop.store` share `shop`. The tests below compare
    // beginnings, so a new category must not begin with the text of another unless it is meant to
    // count as part of it.
    static constexpr std::string_view CategoryHunts = "hunts", CategoryCharacters = "me.characters",
                                      CategoryBoards = "me.boards", CategoryOffers = "shop.offers",
                                      CategoryShop = "shop.store", CategoryEndRun = "endRun", CategoryTopRun = "topRun",
                                      CategoryAchievements = "quests.achievements", CategorySeasonHunt = "hunts.season",
                                      CategoryInbox = "inbox", CategoryMain = "main", CategoryChallenge = "challenge";
    // Last or middle parts of a path, not complete ones. The same node may stand below several
    // categories, as `reward` does for the season hunt, the challenge and the top run.
    static constexpr std::string_view NodeFreeLootbox = "freeLootbox", NodeFreeTokenboxGift = "freeTokenboxGift",
                                      NodeSeasonHunt = "season", NodeCoinOrKeySale = "coinOrKeySale",
                                      NodeLeaderboards = "leaderboards", NodeUnclaimedReward = "reward",
                                      NodeMail = "mail", NodeNewChallenge = "newChallenge",
                                      NodeNewDailyEvent = "newDailyEvent";

    // The views are only borrowed for the call, so temporary strings may be passed; the result
    // owns its text.
    static std::string BuildNotificationPath(std::initializer_list<std::string_view> elements);

    static std::string CharacterNotification(std::string_view characterId) {
        return BuildNotificationPath({CategoryCharacters, characterId});
    }
    // One level below `CharacterNotification` for the same character, so a badge on an outfit also
    // lies below that character. The order of the ids matters.
    static std::string OutfitNotification(std::string_view characterId, std::string_view outfitId) {
        return BuildNotificationPath({CategoryCharacters, characterId, outfitId});
    }
    static std::string OutfitNotification(const CharacterOutfitIdentifier& id) {
        return OutfitNotification(id.Character, id.Outfit);
    }
    static std::string BoardNotification(std::string_view boardId) {
        return BuildNotificationPath({CategoryBoards, boardId});
    }
    // Built like the outfits: the board comes first, and its upgrades lie below it.
    static std::string BoardUpgradeNotification(std::string_view boardId, std::string_view upgradeId) {
        return BuildNotificationPath({CategoryBoards, boardId, upgradeId});
    }
    static std::string BoardUpgradeNotification(const BoardUpgradeIdentifier& id) {
        return BoardUpgradeNotification(id.Board, id.Upgrade);
    }
    // Files the product under `shop.offers`, which `IsStoreNotificationPath` does not match.
    static std::string OffersFreeNonConsumable(std::string_view productId) {
        return BuildNotificationPath({CategoryOffers, productId});
    }
    static std::string ShopNotification(std::string_view elementId) {
        return BuildNotificationPath({CategoryShop, elementId});
    }
    // The same path as `ShopNotification` gives, so an element id equal to one of the fixed shop
    // nodes would share its badge.
    static std::string StoreLimitedTimeProducts(std::string_view elementId) { return ShopNotification(elementId); }
    static std::string FreeLootboxNotification() { return ShopNotification(NodeFreeLootbox); }
    static std::string CoinOrKeySaleNotification() { return ShopNotification(NodeCoinOrKeySale); }
    static std::string FreeTokenBoxGift() { return ShopNotification(NodeFreeTokenboxGift); }
    // The same gift as in the shop, but below `main`. These are two separate paths, so setting or
    // clearing one does not touch the other.
    static std::string FreeTokenBoxMain() { return BuildNotificationPath({CategoryMain, NodeFreeTokenboxGift}); }
    // Each tier has a path of its own, so several unclaimed rewards can be marked side by side.
    // The number becomes a temporary string that lasts until the path is built.
    static std::string SeasonHuntRewardNotification(int tier) {
        return BuildNotificationPath({CategorySeasonHunt, NodeUnclaimedReward, std::to_string(tier)});
    }
    static std::string ChallengeRewardNotification() {
        return BuildNotificationPath({CategoryChallenge, NodeUnclaimedReward});
    }
    static std::string NewDailyNotification() { return BuildNotificationPath({CategoryChallenge, NodeNewDailyEvent}); }
    static std::string NewChallengeNotification() {
        return BuildNotificationPath({CategoryChallenge, NodeNewChallenge});
    }
    static std::string EndRunLeaderboardsNotification() {
        return BuildNotificationPath({CategoryEndRun, NodeLeaderboards});
    }
    static std::string TopRunUnclaimedReward() { return BuildNotificationPath({CategoryTopRun, NodeUnclaimedReward}); }
    // Here `topRun` is a node below `endRun`, so this path does not begin with `CategoryTopRun`,
    // unlike the one above.
    static std::string EndRunTopRunUnclaimedReward() {
        return BuildNotificationPath({CategoryEndRun, CategoryTopRun, NodeUnclaimedReward});
    }
    static std::string AchievementNotification(std::string_view id) {
        return BuildNotificationPath({CategoryAchievements, id});
    }
    // The count is part of the node's name: 3 gives `mail3`. Another count is therefore another
    // path, and the old one has to be cleared by its old number.
    static std::string MailNotificationPath(int count) {
        return BuildNotificationPath({CategoryInbox, std::string(NodeMail) + std::to_string(count)});
    }

    // Compares plain text and does not look for the end of a level. The bare category matches as
    // well, and so would a longer word that begins with it.
    static bool IsAchievementNotificationPath(std::string_view path) { return path.starts_with(CategoryAchievements); }
    // Narrower than the whole of `hunts`: a path in another part of that category does not match.
    static bool IsSeasonHuntNotificationPath(std::string_view path) { return path.starts_with(CategorySeasonHunt); }
    static bool IsMailNotificationPath(std::string_view path) { return path.starts_with(CategoryInbox); }
    static bool IsStoreNotificationPath(std::string_view path) { return path.starts_with(CategoryShop); }
    static bool IsChallengeNotificationPath(std::string_view path) { return path.starts_with(CategoryChallenge); }
    static std::string GetRelativePath(std::string fullPath, const std::string& nodePath);
};

}  // namespace QARVO::Dunrail::Meta

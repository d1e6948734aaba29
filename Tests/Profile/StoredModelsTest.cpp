/*
 * Guards the form in which the models of a profile are stored, with one sample of Json for each.
 * The samples stand in the order of ProfileModel::Models(), and the tests walk through both lists
 * by one index. Each sample is read and written back, filled with extreme numbers for a whole
 * start of the game, and merged between two profiles in both directions. A new model needs a
 * sample at its place, and a new field needs a value there and either a rule for merging or an
 * entry in staysOnItsDevice.
 */
#include "Components/Json/JsonApi.h"
#include "Profile/Merging/ProfileMerging.h"
#include "Profile/ProfileModel.h"
#include "Tests/Game.h"
#include "Tests/Profile/ProfileStart.h"

#include <regex>
#include <set>

namespace QARVO::Dunrail::Meta {
namespace {

using Components::Json::JsonApi;

/// What players have on their devices and in the cloud. A key that is spelt otherwise loses it without a
/// word, so these were typed by hand, and no value is the one that a new model has.
const std::pair<const char*, const char*>
    storedModels[] =
        {
            {"wallet",
             R"({"currencies":{"1":{"value":500,"expirationValue":0,"expirationType":0},"6":{"value":3,"expirationValue":1700000000000,"expirationType":1}},"lootboxQueue":{"unopenedLootboxes":{"2":[{"lootboxId":"mystery_box","priority":4,"origin":"SeasonHunt","analyticsOrigin":"Shop"}]}},"currencyAllowedInRun":{"4":true},"lootBoxesOpened":{"mystery_box":7},"ownedOnlyBuyOnceProducts":["coin_doubler"],"emptiedMails":["welcome"]})"},
            {"dataConsent",
             R"({"age":20,"registrationDate":"2020-01-02T00:00:00Z","consent":2,"att_authorization":3,"region":"us"})"},
            {"settings",
             R"({"musicEnabled":false,"soundEnabled":false,"remindersEnabled":false,"topRunFriendsVisible":false})"},
            {"stats", R"({"totalRuns":40,"totalIAPs":2,"totalTimeInRuns":12.5,"highscore":5000000000})"},
            {"identity",
             R"({"profileID":"old-player","creationDate":"2018-05-06T07:08:09Z","device":"phone","gameVersion":"1.2"})"},
            {"boards",
             R"({"selected":"bouncer","owned":{"bouncer":{"id":"bouncer","ownedUpgrades":{"trail":true,"smoke":false}}}})"},
            {"characters",
             R"({"selected":{"character":"torvin","outfit":"rain"},"owned":{"torvin":{"id":"torvin","ownedOutfits":["default","rain"],"lastOutfit":"rain"}}})"},
            {"cities",
             R"({"owned":[{"id":"porto","isPermanentlyOwned":true,"temporarilyOwned":{"expirationTime":"2024-01-01T00:00:00Z"}}],"selectedCityId":"porto","newFeaturedCityPopupShownForID":"lima"})"},
            {"missions",
             R"({"currentMissionSet":3,"activeMissions":[{"missionGoal":5,"missionProgress":2,"missionCompleted":true,"Target":12,"Condition":6,"CompletionType":3,"ValidForAdsBasedCompletion":true}],"isCurrentSetCompletedOnceWithAds":true,"currentCompleteWithAdsMissionSetAt":"2024-01-01T00:00:00Z","currentSkipWithAdsMission":1})"},
            {"achievements", R"({"achievements":[{"type":"WordysComplete","progress":3,"tier":1}]})"},
            {"trophies", R"({"trophiesEarned":["golden_shoe"]})"},
            {"topRun",
             R"({"hasUnclaimedReward":true,"currentCountry":"dk","nextCountry":"br","previousCountry":"fr","currentScore":7,"previousScore":6,"previousScoreWeek":5,"previousStartDate":"2023-12-25T00:00:00Z","startDate":"2024-01-01T00:00:00Z","friendRuns":{"ann":4},"previousRank":3,"previousBracket":"gold","currentTopScoreMetadata":[{"key":"character","value":"torvin"}]})"},
            {"challenge",
             R"({"challengeStates":{"dailyChallenge":{"currentScore":9,"startDate":"2024-01-01T00:00:00Z","multiplierOnStart":2,"timeSlotId":"monday","rewardStates":[2,1,0]}},"onboardingShown":true})"},
            {"seasonHunt",
             R"({"collectedTokens":8,"currentTimeSlotId":"firstHalf","currentSeasonStart":"2024-01-01T00:00:00Z","rewardsThisSeason":[{"tierIndex":1,"mainRewardStatus":[2,3]}],"shownNewSeasonPopup":true,"lastUnlockedTierSeen":2,"hasClaimedSeasonHuntReward":true})"},
            {"wordHunt", R"({"lastCheckedDate":"2024-01-01T00:00:00Z","currentStreak":2,"currentLetterIndex":1})"},
            {"characterHunt",
             R"({"currentEventStart":"2024-01-01T00:00:00Z","currentWordIndex":1,"currentLetterIndex":2,"hasCompletedPrevious":true,"pendingCharacterRewards":[0,1]})"},
            {"tutorial",
             R"({"runTutorialCompleted":true,"tutorialCompletionTime":"2024-01-01T00:00:00Z","hoverboardAllowed":true,"finalHoverboardNudgeShown":true})"},
            {"inGameNotifications",
             R"({"current_notifications":[{"path":"shop.offers.one","type":3,"startTime":"2024-01-01T00:00:00Z","expiration":"2024-01-02T00:00:00Z","seenPath":"shop","canBeSeen":true}]})"},
            {"rateApp", R"({"askAfterRunNumber":50,"hasRated":true,"neverAskForRating":true})"},
            {"adPlacements",
             R"({"dailyVideoRewardIndex":1,"dailyVideoLootableEntryIndex":2,"adPlacementsDailyCap":{"adsShown":{"freeCoins":3},"lastCapReset":"2024-01-01T00:00:00Z","lastTimeShown":"2024-01-02T00:00:00Z"},"totalDailyCount":4})"},
            {"rewardedPopups", R"({"isSystemActive":true,"popupsShownLifetime":{"gift":5},"popupsShownToday":{"gift":2},"totalPopupsShownToday":3,"lastCapReset":"2024-01-01T00:00:00Z","lastTimeShown":"2024-01-02T00:00:00Z","lastTimeOfflineEarningsGiven":"2024-01-03T00:00:00Z"})"},
            {"UISeen",
             R"({"updateAppViewLastSeen":"2024-01-01T00:00:00Z","ftuePopupsSeen":["missions"],"hasSeenFirstTimeWelcome":true,"lastSeenDailyEvent":"monday"})"},
            {"freeContent",
             R"({"resolvedPromotions":{"weekend":{"offerTime":"2024-01-01T00:00:00Z","timeSlotId":"saturday","productOffered":"coins_1"}},"socialMediaLinksClicked":["video"],"lastCollectedFreeLootboxTime":"2024-01-02T00:00:00Z","lastWeekFacebookGiftWasCollected":6,"freeTokenBoxClaimed":true})"},
            {"upgrades", R"({"doubleCoinsActive":true,"powerupLevels":{"magnet":4}})"},
            {"revive", R"({"runsWithoutReviving":1,"numberOfIgnoredReviveBonuses":2})"},
            {"cloudSync", R"({"lastSync":"abc"})"},
            {"walletOnRun",
             R"({"coins":1,"keys":2,"lootboxQueue":{"unopenedLootboxes":{"0":[{"lootboxId":"mystery_box","priority":1,"origin":"Default","analyticsOrigin":"Pickup"}]}}})"},
};

// Reads the text into a model of its own and lets the given one take over from it, since that one
// is a part of its profile and can't be exchanged for another object. It marks nothing as dirty,
// so whoever wants the result on the disk has to do that.
void Read(const std::string& text, ModelBase& model) {
    model.TakeFrom(*static_cast<ModelBase*>(JsonApi::Deserialize(text, model.Type()).get()));
}

TEST(StoredModels, KeepTheKeysThatPlayersHave) {
    const TestWorld world;
    ProfileModel profile;
    // Stops the test here, as the loop uses one index for both lists. A model without a sample is
    // noticed at once.
    ASSERT_EQ(std::size(storedModels), profile.Models().size());
    for (std::size_t i = 0; i < std::size(storedModels); ++i) {
        const ModelBase& model = *profile.Models()[i];
        // Skips the opening brace of the sample and puts the time of the last save in front:
        // {"totalRuns":40 becomes {"lastSaved":"2020-01-02T03:04:05Z","totalRuns":40.
        const std::string stored = R"({"lastSaved":"2020-01-02T03:04:05Z",)" + std::string(storedModels[i].second + 1);
        // Also makes sure that sample and model belong together, for a model in another place
        // would meet the wrong sample.
        EXPECT_EQ(model.Identifier(), storedModels[i].first);
        const auto read = JsonApi::Deserialize(stored, model.Type());
        // Compares the whole text, so the order of the keys and the form of dates and numbers
        // count as well. A key that the model doesn't know would be absent from what it writes.
        EXPECT_EQ(JsonApi::Serialize(read.get(), model.Type()), stored);
    }
}

/// Somebody's disk, or his own hand, changed what lies there.
TEST(StoredModels, LeadHomeWhateverNumbersTheyHold) {
    // Holds the time at noon of a day that many samples name, so the result doesn't depend on when
    // the test runs.
    const Engine::ChosenClock clock(*Engine::DateTime::From(2024, 1, 1, 12));
    // Finds numbers that are values: behind a colon, bracket or comma, and before a comma or a
    // closing bracket. Those within quotes, such as keys and dates, stay as they are. The end is
    // only looked at and not consumed, since in [2,1,0] the same comma has to open the next match.
    static const std::regex number(R"(([:\[,])-?[0-9.]+(?=[,\]}]))");
    // One below zero, and both ends of what 32 bits with a sign can hold.
    for (const char* const any : {"-1", "-2147483648", "2147483647"}) {
        SCOPED_TRACE(any);
        const TestFolders folders;
        {
            ProfileStart earlier;
            for (std::size_t i = 0; i < std::size(storedModels); ++i) {
                ModelBase& model = *earlier.profile.Models()[i];
                // The blank behind $1 keeps the group apart from the digits: without it,
                // $12147483647 would be taken for group 12. So "totalRuns":40 turns into
                // "totalRuns": 2147483647.
                Read(std::regex_replace(storedModels[i].second, number, std::string("$1 ") + any), model);
                // Read leaves the model unmarked, and Save would have no reason to write it.
                model.MarkAsDirty();
            }
            earlier.Save();
        }
        // Starts on the same folders, so it loads the numbers that were just saved.
        Game game(Game::Player::Newcomer);
        game.OpenMenu();
        // Whatever the numbers are used for on the way, as an index, a count or a duration, the
        // player has to arrive at the home view.
        EXPECT_EQ(game.View(), "100_Home");
    }
}

/// What each device chose, was shown or counted for itself.
const std::set<std::string> staysOnItsDevice = {
    "dataConsent.region",
    "identity.device",
    "identity.gameVersion",
    "boards.selected",
    "characters.selected",
    "cities.selectedCityId",
    "cities.newFeaturedCityPopupShownForID",
    "topRun.startDate",
    "topRun.friendRuns",
    "topRun.previousCountry",
    "topRun.previousScore",
    "topRun.previousScoreWeek",
    "topRun.previousStartDate",
    "topRun.previousRank",
    "topRun.previousBracket",
    "challenge.onboardingShown",
    "rateApp.askAfterRunNumber",
    "UISeen.lastSeenDailyEvent",
    "rewardedPopups.isSystemActive",
    "rewardedPopups.popupsShownLifetime",
    "rewardedPopups.popupsShownToday",
    "rewardedPopups.totalPopupsShownToday",
    "rewardedPopups.lastCapReset",
    "rewardedPopups.lastTimeShown",
    "rewardedPopups.lastTimeOfflineEarningsGiven",
    "walletOnRun.coins",
    "walletOnRun.keys",
    "walletOnRun.lootboxQueue",
};

// The moment that the merges take for the present. Date and slot are those that the sample of
// seasonHunt names as its current season.
const MergeGameSnapshot newYear{Engine::DateTime::From(2024, 1, 1)->As(Engine::DateTimeKind::Utc), "firstHalf"};

/// Merging leaves out what no rule names, so whoever adds a field decides where it belongs.
TEST(StoredModels, ReachThePlayersOtherDevice) {
    const TestWorld world;
    for (std::size_t i = 0; i < std::size(storedModels); ++i) {
        ProfileModel ours, theirs;
        // The earlier answer and the earlier day of films count.
        ours.DataConsent.RegistrationDate = ours.AdPlacement.AdPlacementsDailyViews.LastCapReset =
            Engine::DateTime::UtcNow();
        // The same model in two profiles: the local one starts out new, and the remote one gets
        // the sample.
        ModelBase &local = *ours.Models()[i], &remote = *theirs.Models()[i];
        // Goes through the stored text, so that fields are compared under the names that they have
        // in the files, and one at a time.
        const auto fields = [](const ModelBase& model) {
            const std::string text = *JsonApi::Serialize(dynamic_cast<const void*>(&model), model.Type());
            return JsonApi::DeserializeDom(text).Dict();
        };
        Read(storedModels[i].second, remote);
        // Has to be taken before the merge, which changes ours.
        const auto before = fields(local);

        MergeProfiles(ours, theirs, newYear);

        const auto merged = fields(local), wanted = fields(remote);
        // Walks through the fields that the other device has, so a new field is checked as soon as
        // the model writes it.
        for (const auto& [name, value] : *wanted) {
            if (name == "lastSaved")
                continue;
            const std::string field = std::string(remote.Identifier()) + "." + name;
            const auto text = JsonApi::SerializeDom(value);
            // If a new model already had this value, the check below could not tell a merged field
            // from one that was left alone.
            EXPECT_NE(JsonApi::SerializeDom((*before)[name]), text)
                << field << " says nothing above: store another value than a new model has";
            // Works both ways. A field outside the list must arrive, and one on the list must not:
            // walletOnRun.coins is 1 in the sample and may not become 1 here. An entry that no
            // longer holds fails too.
            EXPECT_EQ(JsonApi::SerializeDom((*merged)[name]) != text, staysOnItsDevice.contains(field))
                << field << ": merge it in ProfileMerging.cpp, or name it in staysOnItsDevice";
        }

        // Merges a second time, now with a profile that has nothing to offer. What the first merge
        // has brought must survive that, field by field.
        ProfileModel newcomer;
        newcomer.AdPlacement.AdPlacementsDailyViews.LastCapReset = Engine::DateTime::UtcNow();
        newcomer.CloudSync.LastSync = ours.CloudSync.LastSync;
        MergeProfiles(ours, newcomer, newYear);
        const auto kept = fields(local);
        for (const auto& [name, value] : *kept)
            EXPECT_EQ(JsonApi::SerializeDom(value), JsonApi::SerializeDom((*merged)[name]))
                << remote.Identifier() << "." << name << ": a newcomer's copy takes it away";
    }
}

/// Both have moved on from the same copy, one of them further in one thing.
TEST(StoredModels, KeepOnBothDevicesWhatOneOfThemHasReached) {
    const TestWorld world;
    // Picks the keys for which more, or true, means further, and catches the value behind them. An
    // optional bracket lets it take the first entry of a list, as in "rewardStates":[2. A value of
    // 0 is not matched, as the step back below would lead under zero.
    static const std::regex reached(
        R"re("(?:value|mystery_box|magnet|trail|progress|tier|total(?:Runs|IAPs|DailyCount)|highscore|rewardStates|)re"
        R"re(current(?:MissionSet|Score|Streak|\w+Index)|mission(?:Progress|Completed)|collectedTokens|hasRated|)re"
        R"re(isPermanentlyOwned|isCurrentSet\w+|lastWeek\w+|freeTokenBoxClaimed|doubleCoinsActive)")re"
        R"re(:\[?([1-9]\d*|true))re");
    const auto textOf = [](const ModelBase& model) {
        return *JsonApi::Serialize(dynamic_cast<const void*>(&model), model.Type());
    };
    for (std::size_t i = 0; i < std::size(storedModels); ++i) {
        const std::string further = storedModels[i].second;
        // One round for each such value in the sample, so that two devices differ in a single
        // thing at a time.
        for (std::sregex_iterator each(further.begin(), further.end(), reached), end; each != end; ++each) {
            const std::string number = each->str(1);
            std::string less = further;
            // Replaces just the number, at its place in the sample: 40 becomes 39, and true
            // becomes false. The highscore of 5000000000 is too large for 32 bits, hence stoll.
            less.replace(each->position(1), number.size(),
                         number == "true" ? "false" : std::to_string(std::stoll(number) - 1));
            // Each pair is tried both ways round, as the device that is ahead may be this one or
            // the other.
            for (const auto& [here, there] : {std::pair(further, less), std::pair(less, further)}) {
                ProfileModel ours, theirs;
                Read(here, *ours.Models()[i]);
                Read(there, *theirs.Models()[i]);
                MergeProfiles(ours, theirs, newYear);
                // The merge is done, so theirs is free to serve as the measure: it now holds the
                // sample with the further value.
                Read(further, *theirs.Models()[i]);
                // The whole model is compared. With 40 on one side and 39 on the other the result
                // has to be 40, neither the lower number nor the sum of 79, and the equal fields
                // have to stay as they were.
                EXPECT_EQ(textOf(*ours.Models()[i]), textOf(*theirs.Models()[i])) << each->str();
            }
        }
    }
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta

/*
 * Checks the limits, prizes and requirements of the game's ad placements, with the shipped ad
 * configuration and a clock that the tests move. Watch reports ads as shown without playing them,
 * so the caps alone decide when it stops. A new day takes two steps in this order: GoTo moves the
 * clock, then ResetAdPlacementsCap renews the counts.
 */
#include "Ads/AdPlacementsManager.h"
#include "Ads/Library/AdManager.h"
#include "Ads/RequirementsFactory.h"
#include "GameData/Records/AdPlacements.h"
#include "Server/Ads.h"
#include "Tests/Meta/Days.h"

#include <fstream>
#include <set>
#include <sstream>

namespace QARVO::Dunrail::Meta {
namespace {

const Engine::DateTime Monday = *Engine::DateTime::From(2030, 6, 3, 10);

/// A player of the game with its own placements, whom a network would show any ad.
struct AdPlacementsTest : testing::Test {
    AdPlacementsTest() {
        Engine::AdNetwork::SetCurrent(std::make_shared<Server::Ads>([](auto, auto, auto) {}));
        const std::string file = "GeneratedBuildResources/AdConfiguration.json";
        std::stringstream configuration;
        configuration << std::ifstream(Engine::ContentStore::ShippedFolder() / file).rdbuf();
        auto& content = Engine::ContentStore::Current();
        content.Load(R"([{"type": "IntVariable", "name": "AdRevives"}])", "Content/Run/AdRevives.json");
        content.Load(configuration.str(), "Content/" + file);
        Ads::AdManager::Instance().Initialize(
            Core::Logging::Log::Null,
            std::make_shared<Ads::Data::AdUserData>("player", 1, 30, 0, true, Engine::DateTime::UnixEpoch()));
    }
    /// Watches until there are no more, and tells how many there were.
    int Watch(const char* id, int atMost = 20) {
        // The cap is asked before each ad, so a placement that is capped already, or unknown,
        // gives 0 and is never dereferenced. The limit ends the loop for a placement without a
        // cap.
        int watched = 0;
        for (; watched < atMost && !placements.IsRewardedAdCapped(id); ++watched)
            placements.NotifyAdShown(*placements.GetAdPlacement(id));
        return watched;
    }

    Days game{Monday};
    AdPlacementsManager& placements = AppManagers::AdPlacements();
};

TEST_F(AdPlacementsTest, OfferSoManyADayAndInGermanyNeverMoreThanEight) {
    const auto daily = [this] { return placements.GetAdPlacement("freeCoins")->DailyCap; };
    EXPECT_EQ(Watch("freeCoins"), daily());
    EXPECT_EQ(Watch("reviveWithAds"), placements.GetAdPlacement("reviveWithAds")->SessionCap);
    EXPECT_EQ(Watch("nothing like it"), 0);
    // Monday 10:00 plus 23 hours is Tuesday 9:00: a new date, but the counts haven't been renewed,
    // so nothing is left. At 25 hours the reset brings back the full number.
    game.GoTo(Monday.AddHours(23));
    EXPECT_EQ(Watch("freeCoins"), 0);
    game.GoTo(Monday.AddHours(25));
    placements.ResetAdPlacementsCap();
    EXPECT_EQ(Watch("freeCoins"), daily());

    game.GoTo(Monday.AddHours(24 * 4));
    placements.ResetAdPlacementsCap();
    game.profile.DataConsent.Region = "de";
    // Clears what was counted before, so that only the ads of this round add up to the region's
    // limit.
    game.profile.AdPlacement.TotalDailyCount = 0;
    int watched = 0;
    for (const char* id : {"freeCoins", "skipMission", "skipCharacter", "coinKing", "rewardDoubler"})
        watched += Watch(id);
    // Five placements are tried in turn against one shared total, which stops them at 8 whatever
    // their own caps would allow.
    EXPECT_EQ(watched, 8);
}

TEST_F(AdPlacementsTest, TheDaysFilmsBringTwoFixedPrizesAndThenDrawnOnes) {
    std::vector<std::string> prizes;
    Data::AdPlacementData& films = *placements.GetAdPlacement("dailyVideo");
    for (int film = 0; film < 40; ++film) {
        const auto prize = placements.GetNextVideoReward(films);
        // Asking again must not move on to another prize; only the report of a watched film does.
        EXPECT_EQ(placements.GetNextVideoReward(films)->ID, prize->ID) << "it is shown before it is given";
        placements.HandleDailyVideoWatchedSuccessfully(prize);
        prizes.push_back(prize->ID);
    }
    EXPECT_EQ(prizes[0] + prizes[1], "KeysCoins");
    // The other 38 are drawn, so no exact order can be expected; two different prizes among them
    // are enough.
    EXPECT_GT(std::set(prizes.begin() + 2, prizes.end()).size(), 1u);
}

TEST_F(AdPlacementsTest, ARequirementHoldsOrNot) {
    using Type = Data::RequirementType;
    using Operation = Data::RequirementOperation;
    // In capitals, while the lists below say "dk": case doesn't matter, but a part such as "d" is
    // no match.
    game.profile.DataConsent.Region = "DK";
    // Ten hours old at the time of the test, which makes "10" the edge that still holds and "11"
    // one too many.
    game.profile.Identity.CreationDate = Monday.AddHours(-10);
    struct Case {
        Type type;
        Operation operation;
        const char* value;
        bool holds;
    };
    for (const auto& [type, operation, value, holds] :
         {Case{Type::IsPayee, Operation::Equal, "", false},
          {Type::IsNonPayee, Operation::Equal, "", true},
          {Type::AccountCreationTime, Operation::Greater, "10", true},  // also when equal
          {Type::AccountCreationTime, Operation::Greater, "11", false},
          {Type::AccountCreationTime, Operation::Lower, "soon", false},
          {Type::Region, Operation::Equal, "de,dk", true},
          {Type::Region, Operation::NonEqual, "de,dk", false},
          {Type::Region, Operation::Equal, "d", false},
          {Type::PlatformIOS, Operation::Equal, "", false},
          {Type::PlatformAndroid, Operation::Equal, "", true},
          {Type::RandomChance, Operation::Equal, "1.1", true},
          {Type::RandomChance, Operation::Equal, "0", false},
          {Type(42), Operation::Equal, "", true}}) {
        Data::RequirementsCollection collection{{{type, operation, value}}, {}};
        // The fallback passed in is the opposite of what is expected, so a requirement that merely
        // gave it back would fail. Without a collection the fallback is the answer, as the last
        // two checks show.
        EXPECT_EQ(RequirementsFactory::Validate(&collection, !holds), holds) << static_cast<int>(type) << ' ' << value;
    }
    EXPECT_TRUE(RequirementsFactory::Validate(nullptr, true));
    EXPECT_FALSE(RequirementsFactory::Validate(nullptr, false));
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta

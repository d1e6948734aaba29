/*
 * Checks which analytics events leave the game, what is kept on disk until they can, and how
 * events and screen names are written as text. The fixture puts a recording Sent in the place of
 * the platform's analytics, so whatever the code under test logs ends up in Sent::events under its
 * name, in the order it came. Tests that prepare files or a manifest do so before the object that
 * reads them is initialized. The event log and the screen names need no recorder and stand outside
 * the fixture.
 */
#include "Analytics/AnalyticsLocalStorage.h"
#include "Analytics/AnalyticsManager.h"
#include "Analytics/Descriptions.h"
#include "Analytics/FirebaseInitHelper.h"
#include "App/AppCore.h"
#include "App/AppNetwork.h"
#include "Engine/Http/HttpHosts.h"
#include "Engine/Platform/Files.h"
#include "Engine/Platform/Format.h"
#include "GameData/Delivery/TolvarHelperAsync.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "Server/EventLog.h"
#include "Tests/Finish.h"
#include "Tests/Game.h"

#include <gmock/gmock.h>

#include <fstream>
#include <sstream>

namespace QARVO::Dunrail::Meta {
namespace {

using Engine::DateTime;

/// Keeps what leaves the game.
struct Sent final : Engine::Analytics {
    // Consent and user properties are dropped, as the tests here look at events only.
    void SetCollection(bool) override {}
    void SetUserProperty(const std::string&, const std::string&) override {}
    void LogEvent(const std::string& name, const Parameters& parameters) override {
        // Each call adds a new map to the list of that name, so the size of the list tells how
        // often the event was sent.
        std::map<std::string, std::string>& event = events[name].emplace_back();
        // Values come as a variant and are kept as text, so the tests compare numbers and flags as
        // strings.
        for (const auto& [parameter, value] : parameters)
            event[parameter] = std::visit([](const auto& held) { return Engine::Format("{0}", held); }, value);
    }
    std::map<std::string, std::vector<std::map<std::string, std::string>>> events;
};

// The recorder is made by its member initializer, before the constructor's body hands it over. It
// is process-wide state, so the destructor takes it out again and the next test begins without it.
struct AnalyticsTest : testing::Test {
    AnalyticsTest() { Engine::Analytics::SetCurrent(sent); }
    ~AnalyticsTest() override { Engine::Analytics::SetCurrent(nullptr); }
    std::shared_ptr<Sent> sent = std::make_shared<Sent>();
};

// A player is in the sample when his number is not above the threshold: 40 of 40 is in, 40 of 39
// is out. A threshold that is no number counts as 25, so 25 is in and 26 is out. A purchase, or an
// experiment other than "default", lets player 98 speak even at threshold 0.
TEST_F(AnalyticsTest, SpeaksOfASampleOfPlayersAndOfAllInAnExperiment) {
    struct Case {
        const char* threshold;  // in the client manifest
        int sample;
        bool hasBought;
        const char* experiment;
        bool isSent;
    };
    for (const auto& [threshold, sample, hasBought, experiment, isSent] : {Case{"40", 40, false, "default", true},
                                                                           {"39", 40, false, "default", false},
                                                                           {"many", 25, false, "default", true},
                                                                           {"many", 26, false, "default", false},
                                                                           {"0", 98, true, "default", true},
                                                                           {"0", 98, false, "longer runs", true}}) {
        TestWorld world;
        world.Spawn<FirebaseInitHelper>("Services");
        // The player's number is written to the file before Initialize(), so that the test chooses
        // it.
        const std::filesystem::path folder = Engine::Folders::Persistent() + "/analytics";
        std::filesystem::create_directories(folder);
        std::ofstream(folder / "sample_data.json")
            << Engine::Format(R"({"didSampleRun": true, "sampleValue": {0}, "isIAPConverted": {1}})", sample,
                              hasBought ? "true" : "false");
        // The threshold, too, must be in place before the manager starts.
        const auto manifest = std::make_shared<Tolvar::ClientManifest>();
        manifest->Metadata.Set("analytics_sample", threshold);
        TolvarHelperAsync::Instance().Manifest = manifest;

        AnalyticsManager analytics;
        Finish(analytics.Initialize());
        analytics.SetExperimentProperties(experiment, "a");
        // Forgets what starting up may have sent, so that only the event below is judged.
        sent->events.clear();
        AnalyticsDataEvent event("something");
        analytics.LogEvent(event);
        EXPECT_EQ(sent->events.contains("something"), isSent) << threshold << ' ' << sample;
    }
}

// Four starts without a network fall on two days in New York, four hours behind: 1:00 UTC is still
// 21:00 on May 31, while 5:00, 23:00 and 24:00 are 1:00, 19:00 and 20:00 on June 1. So two logins
// wait until the back end can be reached.
TEST_F(AnalyticsTest, KeepsOneLoginOfEachDayWithoutANetwork) {
    Engine::ChosenClock clock(*DateTime::From(2026, 6, 1, 1),
                              "America/New_York");  // yesterday's evening there
    TestWorld world;
    AppCore::Instance().Initialize(world.CreateObject("Shell"));
    AnalyticsManager analytics;
    // Plays one start of the game. The storage is new each time, so what it knows of earlier
    // starts must come from disk, while the manager lives on and tells how many events it holds.
    const auto start = [&] {
        AnalyticsLocalStorage storage;
        storage.Initialize();
        storage.UpdateDailyLogin(analytics);
        return analytics.LastEvents().size();
    };
    // The comma makes both calls the body of the loop: first the clock is set, then the game
    // starts.
    for (const int hour : {1, 5, 23, 24})
        clock.Set(DateTime::From(2026, 6, 1)->AddHours(hour)), start();
    // Without a network nothing has been handed to the manager yet.
    EXPECT_EQ(start(), 0u);

    // From here the back end answers, and the reachability check has to notice that before the
    // next start can send.
    Engine::HttpHosts::Lead("backend.test", [](const Engine::HttpRequest&) { return Engine::HttpResponse{200}; });
    EXPECT_TRUE(Finish(AppCore::Network().UpdateNetworkReachability()));
    world.Step(0.01f);
    EXPECT_EQ(start(), 2u);
    // One more start on the same day leaves the count at two.
    EXPECT_EQ(start(), 2u);
    Engine::HttpHosts::Forget();
}

// The JSON breaks off inside its array. The storage must report that and go on with no logins
// instead of failing.
TEST_F(AnalyticsTest, ADamagedFileIsTold) {
    TestWorld world;
    const std::filesystem::path folder = Engine::Folders::Persistent() + "/Zestra";
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "analytics.json") << R"({"DailyLoginTimestamps": [1700000000000)";
    world.errors.Expect("[AnalyticsLocalStorage] Cannot load local storage. analytics.json is damaged.");
    AnalyticsLocalStorage storage;
    storage.Initialize();
    EXPECT_TRUE(storage.Data.DailyLoginTimestamps.empty());
}

// Plays one game with two deaths: the first is bought back with a revive, the second ends it. That
// makes one start, but two finished runs and two offers.
TEST_F(AnalyticsTest, TellsEachPartOfARunOnce) {
    Game game;
    // Has to come before the run, else the first death might bring no offer.
    game.AllowSecondChances();
    game.StartRun();
    game.Run(1.0f);
    game.Runner().Stumble()->Kill({});
    game.Until("Dead", 3.0f);
    // Waits for the offer, but at most 90 frames, so that a missing screen fails the test instead
    // of hanging it.
    for (int frame = 0; frame < 90 && game.View() != "210_Revive"; ++frame)
        game.Frame();
    game.Run(0.9f);  // until he has seen that
    game.Press(Engine::Key('R'));
    game.Until("Playing", 4.0f);
    game.Run(0.5f);
    game.Runner().Stumble()->Kill({});
    game.Until("Dead", 3.0f);
    game.Until("Reset", 9.0f);

    ASSERT_EQ(sent->events["game_started"].size(), 1u);
    EXPECT_EQ(sent->events["game_started"][0]["character"], "torvin");
    EXPECT_FALSE(sent->events["game_started"][0].contains("board_ability")) << "his board has none";
    auto& ends = sent->events["run_finished"];
    // An assertion and not an expectation, since the lines below reach into both entries.
    ASSERT_EQ(ends.size(), 2u);
    // Joined, the numbers show the order as well: run 1 came first, then run 2.
    EXPECT_EQ(ends[0]["run_no"] + ends[1]["run_no"], "12");
    EXPECT_EQ(ends[1]["end_reason"], "Hit");
    // A missing parameter reads as an empty string, so this also fails when it was not sent at
    // all.
    EXPECT_NE(ends[1]["chunk_current"], "");
    EXPECT_GT(std::stoi(ends[0]["score"]), std::stoi(ends[1]["score"])) << "each tells its own share";
    auto& offers = sent->events["revive_offered"];
    ASSERT_EQ(offers.size(), 2u);
    // The first offer was taken and the second was left to run out.
    EXPECT_EQ(offers[0]["revived"] + offers[1]["revived"], "TrueFalse");
    EXPECT_EQ(sent->events["currency_spent"][0]["product_id"], "Revive");
    EXPECT_EQ(ends[0]["event_id"].size(), 22u);
}

// Each event becomes one line with the UTC time, the name and the parameters as JSON, in which
// quotes are escaped.
TEST(EventLog, WritesALineForEachEvent) {
    TestWorld world;
    Engine::ChosenClock clock(*DateTime::From(2026, 6, 1, 12, 3, 7));
    const std::string file = Engine::Folders::Persistent() + "/events";
    // Each number gets a log of its own on the same file, so the second must append and not
    // overwrite.
    for (const int number : {3, 4})
        Server::EventLog(file).LogEvent("run_finished", {{"game_no", std::int64_t{number}}, {"word", "\"a\""}});
    std::stringstream text;
    text << std::ifstream(file).rdbuf();
    EXPECT_EQ(text.str(), R"(2026-06-01T12:03:07Z run_finished {"game_no":3,"word":"\"a\""})"
                          "\n"
                          R"(2026-06-01T12:03:07Z run_finished {"game_no":4,"word":"\"a\""})"
                          "\n");
}

// The number has to stand in front: "12_Shop_Coins" gives 12 and "Coins", while "The_Shop" gives 0
// and an empty name in spite of its underscore.
TEST(ScreenName, IsNumberAndLastWord) {
    for (const auto& [view, number, name] :
         {std::tuple{"12_Shop_Coins", 12, "Coins"}, {"Shop", 0, ""}, {"The_Shop", 0, ""}, {"7_Shop", 7, "Shop"}}) {
        EXPECT_EQ(SplitViewConfig(std::string(view)).Number, number) << view;
        EXPECT_EQ(SplitViewConfig(std::string(view)).Name, name) << view;
    }
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta

/*
 * Drives a game through one scripted run, from the home screen and back, and checks what was
 * measured on the way. Tour is a coroutine that moves on while the first test calls Frame, and its
 * figures come back through the results given to Execute. The second test needs no game and checks
 * how a number picks a scenario.
 */
#include "DevTools/Testlab/Scenarios.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "Tests/Screens.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

using Build::Testlab::Testlab;
using Build::Testlab::TestlabSettings;

/// Plays a run from home to home, and measures it.
struct Tour final : TestLabAbstractScenario {
    std::string Key() const override { return "Tour"; }

protected:
    Engine::Task<void> OnExecute(Engine::CancellationToken) override {
        const auto& game = static_cast<const Game&>(Engine::World::Current());
        BeginAverageFPSSample("run");
        // Taken before the run starts and awaited after it, so a view that comes up during
        // StartRun is not missed.
        const auto inRun = ViewConfigShown("200_Game");  // which may be there at once
        co_await StartRun();
        co_await inRun;
        co_await Engine::Delay(3000.0);
        EndAverageFPSSample("run");
        EndSample("never begun");

        game.Runner().Stumble()->Kill({});
        co_await SliceShown("newhighscore");  // when nobody answers the offer to go on
        co_await Engine::Delay(1500.0);
        co_await HighscoreTapToContinue();
        co_await SliceShown("slice_EndRun");
        co_await Engine::Delay(1000.0);
        const auto atHome = ViewConfigShown("100_Home");
        co_await QuitEndRun();
        co_await atHome;
    }
};
void Describe(Engine::TypeBuilder<Tour>& type) { type.Base<TestLabAbstractScenario>(); }
const Engine::Described<Tour> tour;

TEST(DeviceTests, AScenarioDrivesTheGameThroughARunAndMeasuresIt) {
    ScreenGame game;
    game.OpenMenu();
    TestLabScenarioResults results;
    const auto played = game.Spawn<Tour>("Tour").Execute(results, {});
    // 40 * 60 frames are 40 seconds at 60 a second; a tour that hangs then fails the assertion
    // below instead of looping for ever.
    for (int frame = 0; !played.IsDone() && frame < 40 * 60; ++frame)
        game.Frame();

    ASSERT_TRUE(played.IsDone()) << "at " << game.View();
    EXPECT_EQ(played.Failure(), nullptr);
    // Frame rates travel in TotalTime. A name that was not reported reads as 0 here, which passes
    // none of the checks below.
    std::map<std::string, std::int64_t> stats;
    for (const auto& stat : results.LoadingStats)
        stats[stat.Name] = stat.TotalTime;
    EXPECT_NEAR(static_cast<double>(stats["run_min_fps"]), 60.0, 2.0);
    EXPECT_NEAR(static_cast<double>(stats["run_max_fps"]), 60.0, 2.0);
    EXPECT_EQ(stats["never begun"], -1);
}

TEST(DeviceTests, TheLaunchChoosesTheScenarioByItsNumber) {
    TestlabSettings settings;
    settings.Scenarios = {{"One", "first"}, {"Two", "last"}};
    EXPECT_EQ(Testlab::GetScenarioFromSettings(&settings, 1).Name, "first");
    EXPECT_EQ(Testlab::GetScenarioFromSettings(&settings, 2).Name, "last");
    for (const int none : {-1, 0, 3})
        EXPECT_THROW(Testlab::GetScenarioFromSettings(&settings, none), std::out_of_range) << none;
    EXPECT_THROW(Testlab::GetScenarioFromSettings(nullptr, 1), std::invalid_argument);
}

}  // namespace
}  // namespace QARVO::Dunrail

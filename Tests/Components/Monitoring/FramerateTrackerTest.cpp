/*
 * Checks a tracker that measures the mean frame rate and the longest frame of a run, leaving out
 * the time spent in a pause. The fixture hands it two shared variables, one for the run and one
 * for the pause, which the tests switch between steps. Each measurement has to be started before
 * steps count.
 */
#include "Foundation/Monitoring/FramerateTracker.h"

#include "Engine/Platform/Stopwatch.h"
#include "Foundation/Variables/Variables.h"
#include "Tests/TestWorld.h"

namespace QARVO::Components::Utilities::Device {
namespace {

using Common::BoolVariable;

struct FrameRate : testing::Test {
    Dunrail::TestWorld world;
    BoolVariable& isInRun = world.Data<BoolVariable>("IsInRun", {{"_value", true}});
    BoolVariable& isPaused = world.Data<BoolVariable>("IsPaused");
    FramerateTracker& tracker =
        world.Spawn<FramerateTracker>("Tracker", {{"_isInRunState", Engine::Ref(isInRun)},
                                                  {"_runPaused", Engine::Ref(isPaused)},
                                                  {"_fpsUpdateInterval", 0.0f}});  // the usual one then
};

TEST_F(FrameRate, IsTheMeanOfThePlayedTime) {
    tracker.StartFpsTracking();
    world.Step(0.4f);
    EXPECT_EQ(tracker.AverageFps(), 0.0f);  // no sample yet
    world.Step(0.2f);
    // Two frames in 0.4 + 0.2 seconds give about 3.33 per second.
    EXPECT_NEAR(tracker.AverageFps(), 2.0f / 0.6f, 0.01f);

    isPaused.SetValue(true);
    world.Step(10.0f);
    isPaused.SetValue(false);
    EXPECT_NEAR(tracker.AverageFps(), 2.0f / 0.6f, 0.01f);

    tracker.EndFpsTracking();
    EXPECT_EQ(tracker.AverageFps(), 0.0f);
}

TEST_F(FrameRate, RemembersTheLongestFrameButNoPause) {
    struct Looks {  // a busy machine must not make a frame longer
        Looks() { Engine::Stopwatch::GoByLooks(); }
        ~Looks() { Engine::Stopwatch::GoByLooks(false); }
        void Pass(int milliseconds) {
            // Time advances by looks at the stopwatch: ten looks make a millisecond, so Pass(20)
            // takes 200.
            for (int i = 0; i < 10 * milliseconds; ++i)
                Engine::Stopwatch::Started();
        }
    } looks;
    tracker.StartMaxFrameTimeTracking();
    looks.Pass(20);
    world.Step(0.01f);
    const float longest = tracker.MaxFrameTimeMs();
    EXPECT_GE(longest, 19.0f);

    isPaused.SetValue(true);
    looks.Pass(100);
    world.Step(0.01f);
    isPaused.SetValue(false);
    // The first step after the pause must not count the 100 ms that passed during it.
    world.Step(0.01f);
    EXPECT_EQ(tracker.MaxFrameTimeMs(), longest);
}

}  // namespace
}  // namespace QARVO::Components::Utilities::Device

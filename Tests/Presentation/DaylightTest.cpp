/*
 * Checks how Daylight blends its moods over the distance run, first with three made-up moods and
 * then with the shipped theme. The made-up day has round numbers so that the blends can be worked
 * out by hand.
 */
#include "Presentation/Theme/Daylight.h"

#include "Engine/Content/ContentStore.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {
namespace {

TEST(Daylight, GlidesThroughTheDayAndIntoTheNextOne) {
    TestWorld world;
    const auto mood = [](float at, float lamps) {
        Mood made;
        made.At = at;
        made.Lamps = lamps;
        return made;
    };
    const Daylight& day = world.Spawn<Daylight>(
        "Day", {{"_moods", std::vector<Mood>{mood(0, 0), mood(100, 0), mood(300, 1)}}, {"_dayLength", 400.0f}});

    // 200 lies halfway between the moods at 100 and 300, so the lamps are at 0.5. With a day of
    // 400, 600 is 200 in the second day and gives the same.
    EXPECT_EQ(day.At(0).Lamps, 0.0f);
    EXPECT_EQ(day.At(200).Lamps, 0.5f);
    EXPECT_EQ(day.At(300).Lamps, 1.0f);
    EXPECT_EQ(day.At(600).Lamps, 0.5f);
    // Without any moods there is nothing to blend, and the answer is a mood with its lamps off.
    EXPECT_EQ(world.Spawn<Daylight>("Without moods").At(50).Lamps, 0.0f);
    // Crosses the ends of the day at 400 and 800, where a jump from the last mood back to the
    // first would exceed the tolerance.
    for (float distance = 0; distance < 1000; ++distance)
        EXPECT_NEAR(day.At(distance).Lamps, day.At(distance + 1).Lamps, 0.02f) << "after " << distance;
}

/// Whatever the hour, a barrier must be seen from afar: neither dark nor bleached.
TEST(Daylight, IsBrightEnoughToRunAtAnyHour) {
    TestWorld world;
    Engine::ContentStore::Current().Load(Engine::ContentStore::ShippedFolder());
    // The weights add up to 1, so a grey of 0.8 has a luminance of 0.8.
    const auto luminance = [](Engine::Color c) { return 0.3f * c.r + 0.6f * c.g + 0.1f * c.b; };
    int days = 0;
    for (const auto& effect : world.FindData<ThemeConfig>("newyork_Config")->ThemeEffects)
        if (const auto* day = dynamic_cast<const Daylight*>(effect.Get())) {
            ++days;
            for (float distance = 0; distance < 20000; distance += 100) {
                const Mood mood = day->At(distance);
                EXPECT_GT(luminance(mood.Sun + mood.Above), 0.7f) << distance;
                EXPECT_LT(luminance(mood.Sun + mood.Above), 1.25f) << distance;
            }
        }
    // Without this the test would also pass if the theme had no Daylight to look at.
    EXPECT_EQ(days, 1);
}

}  // namespace
}  // namespace QARVO::Dunrail

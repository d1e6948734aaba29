#include "Presentation/Theme/Daylight.h"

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
        "Day",
        {{"_moods", std::vector<Mood>{mood(0, 0), mood(100, 0), mood(300, 1)}}, {"_dayLength", 400.0f}});

    EXPECT_EQ(day.At(0).Lamps, 0.0f);
    EXPECT_EQ(day.At(200).Lamps, 0.5f);
    EXPECT_EQ(day.At(300).Lamps, 1.0f);
    EXPECT_EQ(day.At(600).Lamps, 0.5f);
    for (float distance = 0; distance < 1000; ++distance)
        EXPECT_NEAR(day.At(distance).Lamps, day.At(distance + 1).Lamps, 0.02f) << "after " << distance;
}

}  // namespace
}  // namespace QARVO::Dunrail

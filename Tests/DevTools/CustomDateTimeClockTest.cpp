/*
 * Checks a clock that begins at a chosen time and then runs on with the clock of the device, which
 * moves here only when the test advances it.
 */
#include "DevTools/CustomDateTimeClock.h"

#include <gtest/gtest.h>

namespace QARVO::Dunrail {

TEST(CustomClock, RunsOnFromTheChosenTime) {
    Engine::ChosenClock device(*Engine::DateTime::From(2026, 6, 1));
    const auto begin = CustomDateTimeClock::Read("01/01/20 00:00:00");
    ASSERT_TRUE(begin);
    CustomDateTimeClock clock(*begin);
    device.Advance(Engine::TimeSpan::Seconds(5));
    EXPECT_EQ(clock.Now(), *Engine::DateTime::From(2020, 1, 1, 0, 0, 5));
    EXPECT_EQ(clock.ToString(), "StartingDateTime: 01/01/20 00:00:00 ActualStartingDateTime: 01/06/26 00:00:00");

    // A start that differs by 900 milliseconds still counts as the same, but a clock of another
    // kind doesn't.
    const CustomDateTimeClock later(*begin + Engine::TimeSpan::Milliseconds(900));
    EXPECT_TRUE(clock.Compare(&later));
    EXPECT_TRUE(clock.Compare(std::make_unique<CustomDateTimeClock>(CustomDateTimeClockData(clock)).get()));
    EXPECT_FALSE(clock.Compare(std::make_unique<CurrentDateTimeClock>().get()));
    EXPECT_FALSE(CustomDateTimeClock::Read("31/02/26 00:00:00"));
    EXPECT_FALSE(CustomDateTimeClock::Read("tomorrow"));
}

}  // namespace QARVO::Dunrail

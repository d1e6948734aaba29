/*
 * Checks calendar arithmetic, its limits, and the way between UTC and local time where clocks
 * change. ChosenClock fixes both the present moment and the time zone for the tests that depend on
 * them.
 */
#include "Engine/Platform/DateTime.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

DateTime Utc(int year, int month, int day, int hour = 0, int minute = 0) {
    // Dereferences unchecked, so only dates that exist may be passed.
    return *DateTime::From(year, month, day, hour, minute, 0, DateTimeKind::Utc);
}

TEST(DateTime, KnowsItsCalendar) {
    const DateTime leapDay = Utc(2024, 2, 29, 23, 30);
    EXPECT_EQ(leapDay.Ticks(), 638448462000000000);
    EXPECT_EQ(leapDay.DayOfWeek(), 4);
    EXPECT_EQ(leapDay.DayOfYear(), 60);
    EXPECT_EQ(leapDay.AddMinutes(30), Utc(2024, 3, 1));
    EXPECT_EQ(leapDay.Date(), Utc(2024, 2, 29));
    EXPECT_EQ(DateTime().DayOfWeek(), 1);
    EXPECT_EQ(DateTime::Last().Year(), 9999);
    // Too large a step stops at the last moment instead of overflowing.
    EXPECT_EQ(DateTime::Last().AddDays(1e300), DateTime::Last());

    EXPECT_FALSE(DateTime::From(2023, 2, 29));
    EXPECT_FALSE(DateTime::From(2023, 13, 1));
    EXPECT_FALSE(DateTime::From(2023, 1, 1, 0, 0, 60));
}

TEST(DateTime, ComesBackFromLocalTimeInTheHourThatRepeats) {
    const ChosenClock clock(Utc(2023, 7, 1, 12), "Europe/Copenhagen");
    EXPECT_EQ(DateTime::Now().Hour(), 14);

    const DateTime firstPass = Utc(2023, 10, 29, 0, 30), secondPass = Utc(2023, 10, 29, 1, 30);
    // Both passes read 02:30 and compare equal, yet each must find its own way back to UTC.
    EXPECT_EQ(firstPass.ToLocal(), secondPass.ToLocal());
    for (DateTime time = Utc(2023, 10, 28, 22); time < Utc(2023, 10, 29, 4); time = time.AddMinutes(30))
        EXPECT_EQ(time.ToLocal().ToUtc(), time);

    // Clocks jump from 02:00 to 03:00 that night, so 02:30 doesn't exist; the winter offset of one
    // hour gives 01:30 UTC.
    const DateTime skipped = *DateTime::From(2023, 3, 26, 2, 30, 0, DateTimeKind::Local);
    EXPECT_EQ(skipped.ToUtc(), Utc(2023, 3, 26, 1, 30));
}

TEST(DateTime, NeverStaysNeverInEveryTimeZone) {
    for (const char* zone : {"Asia/Tokyo", "America/New_York"}) {
        const ChosenClock clock(Utc(2023, 7, 1), zone);
        EXPECT_EQ(DateTime().As(DateTimeKind::Utc).ToLocal(), DateTime());
        EXPECT_EQ(DateTime().ToUtc(), DateTime());
    }
}

}  // namespace
}  // namespace Engine

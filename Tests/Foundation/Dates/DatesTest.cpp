/*
 * Checks date helpers, a serialized date and a JSON converter against fixed moments. Where the
 * result depends on the present or on a time zone, a chosen clock stands in for the real one.
 */
#include "Components/Json/DateTimeRfc3339Serializer.h"
#include "Foundation/Dates/DateTimeExtensions.h"
#include "Foundation/Dates/SerializedDateTime.h"

#include "Engine/Json/JsonTree.h"

#include <gtest/gtest.h>

namespace QARVO::Common {
namespace {

using Engine::DateTime;
using Engine::DateTimeKind;
using Engine::TimeSpan;

// Dereferences the result of From unchecked, so the parts must form a real date. Seconds are zero
// and the kind is UTC unless stated.
DateTime At(int year, int month, int day, int hour = 0, int minute = 0, DateTimeKind kind = DateTimeKind::Utc) {
    return *DateTime::From(year, month, day, hour, minute, 0, kind);
}

TEST(DateTimeExtensions, BeginATimeSlotAtTheSameLocalHourEverywhere) {
    const Engine::ChosenClock clock(At(2023, 7, 1, 11), "Europe/Copenhagen");
    const DateTime slot = At(2023, 7, 1, 12);
    // The numbers of a UTC slot are kept and read as local time. Copenhagen is two hours ahead in
    // July, so 11 UTC is 13 on the wall and the slot of 12 has begun.
    EXPECT_EQ(DateTimeExtensions::ToLocal(slot), slot);
    EXPECT_GT(DateTime::Now(), DateTimeExtensions::ToLocal(slot));  // the clock on the wall shows 13
    // A time that is already local is converted instead: 12 less two hours is 10 UTC.
    EXPECT_EQ(DateTimeExtensions::ToLocal(At(2023, 7, 1, 12, 0, DateTimeKind::Local)), At(2023, 7, 1, 10));
    // Only the time of day survives; the date comes from the clock.
    EXPECT_EQ(DateTimeExtensions::ToLocalToday(At(1999, 1, 1, 9, 30)), At(2023, 7, 1, 9, 30));
}

TEST(DateTimeExtensions, CountDaysWeeksAndYears) {
    const DateTime friday = At(2023, 6, 30, 8);
    // The day itself counts when it is already the wanted weekday.
    EXPECT_EQ(DateTimeExtensions::GetNextWeekday(friday, 5), friday);
    EXPECT_EQ(DateTimeExtensions::GetNextWeekday(friday, 1), At(2023, 7, 3, 8));

    // An ISO week belongs to the year that holds its Thursday: Sunday 3 January 2021 is still in
    // week 53 of 2020, and Monday 30 December 2024 opens week 1 of 2025.
    EXPECT_EQ(DateTimeExtensions::GetIso8601WeekOfYear(At(2021, 1, 3)), 53);
    EXPECT_EQ(DateTimeExtensions::GetIso8601WeekOfYear(At(2021, 1, 4)), 1);
    EXPECT_EQ(DateTimeExtensions::GetIso8601WeekOfYear(At(2024, 12, 30)), 1);

    const TimeSpan quarter = TimeSpan::Minutes(15);
    EXPECT_EQ(DateTimeExtensions::RoundUp(At(2023, 7, 1, 10, 7), quarter), At(2023, 7, 1, 10, 15));
    EXPECT_EQ(DateTimeExtensions::RoundUp(At(2023, 7, 1, 10, 15), quarter), At(2023, 7, 1, 10, 15));
    EXPECT_ANY_THROW(DateTimeExtensions::RoundUp(friday, {}));

    EXPECT_EQ(DateTimeExtensions::GetYears(TimeSpan::Days(364)), 0);
    EXPECT_EQ(DateTimeExtensions::GetYears(TimeSpan::Days(365)), 1);
}

TEST(SerializedDateTime, IsTheFirstMomentWhenItIsNoDate) {
    const DateTime time = At(2023, 7, 1, 10, 7);
    EXPECT_EQ(DateTime(Dunrail::SerializedDateTime(time)), time);
    EXPECT_EQ(DateTime(Dunrail::SerializedDateTime()), DateTime());
}

TEST(DateTimeRfc3339Serializer, GivesATimeBack) {
    Components::Json::JsonContext context;
    DateTimeRfc3339Serializer serializer;
    // The smallest step on top of the minute shows whether the text form drops digits.
    const DateTime time = At(2023, 7, 1, 10, 7) + TimeSpan{1};
    const auto json = serializer.Serialize(&time, context);
    EXPECT_EQ(*std::static_pointer_cast<DateTime>(serializer.Deserialize(json.get(), context)), time);
    EXPECT_EQ(*std::static_pointer_cast<DateTime>(serializer.Deserialize(nullptr, context)), At(1970, 1, 1));
}

}  // namespace
}  // namespace QARVO::Common

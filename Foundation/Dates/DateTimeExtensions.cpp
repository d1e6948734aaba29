/*
 * Works out dates by whole days and ticks, and keeps no state between calls.
 */
#include "Foundation/Dates/DateTimeExtensions.h"

#include "Engine/Platform/Exception.h"

namespace QARVO::Common {

using Engine::DateTime;
using Engine::TimeSpan;

DateTime DateTimeExtensions::ToLocalToday(DateTime time) { return ToLocalDate(time, DateTime::Now()); }
DateTime DateTimeExtensions::ToLocalDate(DateTime time, DateTime date) {
    return date.Date() + time.ToUtc().TimeOfDay();
}

DateTime DateTimeExtensions::GetNextWeekday(DateTime time, int day) {
    // The added 7 keeps the remainder from turning negative: from Friday (5) to Monday (1) it is
    // (1 - 5 + 7) % 7 = 3 days.
    return time + TimeSpan{(day - time.DayOfWeek() + 7) % 7 * TimeSpan::TicksPerDay};
}

int DateTimeExtensions::GetIso8601WeekOfYear(DateTime time) {
    const int daysSinceMonday = (time.DayOfWeek() + 6) % 7;
    // Moves to the Thursday of the same Monday-based week: a Sunday is 6 days after Monday, so it
    // goes back 3.
    const DateTime thursday = time + TimeSpan{(3 - daysSinceMonday) * TimeSpan::TicksPerDay};
    return (thursday.DayOfYear() - 1) / 7 + 1;  // a week belongs to the year of its Thursday
}

DateTime DateTimeExtensions::RoundUp(DateTime time, TimeSpan span) {
    if (span.ticks <= 0)
        throw Engine::RangeException("A time is rounded up to steps of a positive length.", "span");
    // Adding one tick less than a step makes the division round up, yet leaves exact multiples
    // alone: with steps of 15, 20 becomes 30 and 30 stays.
    return DateTime((time.Ticks() + span.ticks - 1) / span.ticks * span.ticks, time.Kind());
}

int DateTimeExtensions::GetYears(TimeSpan span) { return (DateTime() + span).Year() - 1; }

}  // namespace QARVO::Common

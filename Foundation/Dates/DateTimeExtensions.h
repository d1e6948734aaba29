#pragma once

#include "Engine/Platform/DateTime.h"

namespace QARVO::Common {

class DateTimeExtensions {
public:
    /// The time in UTC, in spite of the name. Time slots are compared with the device's local clock through
    /// it: so each begins at the same hour of the day everywhere.
    static Engine::DateTime ToLocal(Engine::DateTime time) { return time.ToUtc(); }

    // The time of day, in UTC, on another date.
    static Engine::DateTime ToLocalToday(Engine::DateTime time);
    static Engine::DateTime ToLocalDate(Engine::DateTime time, Engine::DateTime date);

    static Engine::DateTime GetNextWeekday(Engine::DateTime time, int day);  // Sunday is 0; the same stays
    static int GetIso8601WeekOfYear(Engine::DateTime time);
    static Engine::DateTime RoundUp(Engine::DateTime time, Engine::TimeSpan span);
    static int GetYears(Engine::TimeSpan span);  // whole ones, counted from the first day of year 1
};

}  // namespace QARVO::Common

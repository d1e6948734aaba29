/*
 * Keeps the device facts in one PerWorld holder, and asks the C library for the time zone and for
 * the system's way of writing a date.
 */
#include "Engine/Platform/SystemFacts.h"

#include "Engine/PerWorld.h"

#include <clocale>
#include <ctime>

namespace Engine {

static PerWorld<SystemFacts> systemFacts;
SystemFacts& SystemFacts::Current() { return *systemFacts; }

TimeZone TimeZone::Current() {
    const int year = DateTime::UtcNow().Year();
    // In Berlin, January already has no daylight saving and gives 3600 seconds; in Sydney it has,
    // so July answers.
    for (const int month : {1, 7}) {  // one of them is without daylight saving, wherever that is
        const TimeSpan since1970 = *DateTime::From(year, month, 1) - DateTime::UnixEpoch();
        const std::time_t seconds = since1970.ticks / TimeSpan::TicksPerSecond;
        std::tm local{};
        if (localtime_r(&seconds, &local) && local.tm_isdst <= 0)
            return {local.tm_zone, {local.tm_gmtoff * TimeSpan::TicksPerSecond}};
    }
    return {"UTC", {}};
}

std::string SystemText(DateTime time) {
    // Made at the first call and kept, so a locale changed later has no effect here.
    static const locale_t system = [] {
        const locale_t own = newlocale(LC_TIME_MASK, "", nullptr);
        return own ? own : newlocale(LC_TIME_MASK, "C", nullptr);  // its language isn't installed
    }();
    std::tm parts{};
    parts.tm_year = time.Year() - 1900;
    parts.tm_mon = time.Month() - 1;
    parts.tm_mday = time.Day();
    parts.tm_hour = time.Hour();
    parts.tm_min = time.Minute();
    parts.tm_sec = time.Second();
    parts.tm_wday = time.DayOfWeek();
    parts.tm_yday = time.DayOfYear() - 1;
    char text[100];
    // The result is 0 when the text doesn't fit into the buffer, which leaves an empty string.
    return std::string(text, strftime_l(text, sizeof text, "%x %X", &parts, system));
}

}  // namespace Engine

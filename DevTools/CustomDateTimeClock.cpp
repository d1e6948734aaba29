/*
 * Runs a clock on from a chosen start: the time it tells is that start plus the milliseconds
 * counted since the object was made. Read and Written share one text layout.
 */
#include "DevTools/CustomDateTimeClock.h"

#include "Engine/Platform/Format.h"
#include "Engine/Types.h"

#include <cstdio>

namespace QARVO::Dunrail {

using Engine::DateTime;

static std::string Written(DateTime time) {
    // Only two digits of the year are written and Read adds 2000, so years from 2000 to 2099 come
    // back the same.
    return Engine::Format("{0:00}/{1:00}/{2:00} {3:00}:{4:00}:{5:00}", time.Day(), time.Month(), time.Year() % 100,
                          time.Hour(), time.Minute(), time.Second());
}

std::optional<DateTime> CustomDateTimeClock::Read(const std::string& text) {
    int day = 0, month = 0, year = 0, hour = 0, minute = 0, second = 0, end = 0;
    // %n stores the characters used and isn't counted in the result. "24/12/26 08:00:00" gives 6
    // and 17; one more letter leaves both as they are, but the size is then 18 and the text is
    // refused.
    const int read =
        std::sscanf(text.c_str(), "%2d/%2d/%2d %2d:%2d:%2d%n", &day, &month, &year, &hour, &minute, &second, &end);
    if (read != 6 || static_cast<std::size_t>(end) != text.size())
        return std::nullopt;
    return DateTime::From(2000 + year, month, day, hour, minute, second, Engine::DateTimeKind::Local);
}

// The count starts anew: a clock made from data begins at its StartingDateTime again.
CustomDateTimeClock::CustomDateTimeClock(const CustomDateTimeClockData& data)
    : CustomDateTimeClock(data.StartingDateTime(), data.ActualStartingDateTime()) {}

std::int64_t CustomDateTimeClock::GetMillisecondsSinceStartup() const {
    return Engine::MillisecondsSinceBoot() - _initialMilliseconds;
}
DateTime CustomDateTimeClock::Now() {
    return StartingDateTime + Engine::TimeSpan{GetMillisecondsSinceStartup() * Engine::TimeSpan::TicksPerMillisecond};
}
bool CustomDateTimeClock::Compare(const IDateTimeClock* other) const {
    const auto* const custom = dynamic_cast<const CustomDateTimeClock*>(other);
    // Cut, not rounded: 08:00:00.1 equals 08:00:00.9, which differs from 08:00:01.0. Null or
    // another kind of clock is unequal.
    const auto second = [](DateTime time) { return time.Ticks() / Engine::TimeSpan::TicksPerSecond; };
    return custom && second(custom->StartingDateTime) == second(StartingDateTime);
}
std::string CustomDateTimeClock::ToString() const {
    return "StartingDateTime: " + Written(StartingDateTime) +
           " ActualStartingDateTime: " + Written(ActualStartingDateTime);
}

void Describe(Engine::TypeBuilder<CustomDateTimeClockData>& type) {
    type.Field<&CustomDateTimeClockData::_startingDateTime>()
        .Field<&CustomDateTimeClockData::_actualStartingDateTime>();
}
static const Engine::Described<CustomDateTimeClockData> clockData;

}  // namespace QARVO::Dunrail

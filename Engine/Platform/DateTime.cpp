/*
 * Counts time in ticks since the year 1 and converts it between UTC, local time and calendar
 * dates. Every DateTime made from ticks is clamped to the years 1 to 9999, and the calendar
 * methods build on that. Local conversions ask the system for its offset around a moment, since
 * one local time may stand for two moments in UTC. ChosenClock sets a time shared by the whole
 * process, which UtcNow and MillisecondsSinceBoot prefer to the system's clocks.
 */
#include "Engine/Platform/DateTime.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <ctime>
#include <string>

namespace Engine {
namespace {

constexpr std::int64_t TicksPerSecond = TimeSpan::TicksPerSecond;
constexpr std::int64_t DaysFromYear1To1970 = 719'162;
constexpr std::int64_t TicksIn1970 = DaysFromYear1To1970 * TimeSpan::TicksPerDay;
// The years 1 to 9999 have 3,652,059 days; this is the tick before the next one would begin.
constexpr std::int64_t LastTick = 3'652'059 * TimeSpan::TicksPerDay - 1;

std::atomic<std::int64_t> chosenNow = -1;  // ticks in UTC; -1: the real clock

std::chrono::year_month_day CalendarOf(DateTime time) {
    const std::int64_t days = time.Ticks() / TimeSpan::TicksPerDay - DaysFromYear1To1970;
    return std::chrono::sys_days(std::chrono::days(days));
}

/// How far the local clock is ahead of UTC at a moment in UTC.
std::int64_t LocalOffset(std::int64_t utcTicks) {
    const std::time_t seconds = utcTicks / TicksPerSecond - TicksIn1970 / TicksPerSecond;
    std::tm local{};
    // When the system can't convert the moment, local time counts as UTC.
    return localtime_r(&seconds, &local) ? local.tm_gmtoff * TicksPerSecond : 0;
}

/// The two moments in UTC at which a local clock may show these ticks: the same, but in the repeated hour.
struct Moments {
    std::int64_t first, second;
};
Moments MomentsOf(std::int64_t localTicks) {
    // No offset is as long as a day, so these two samples lie on either side of the moment, though
    // it is local time that is passed as UTC.
    const std::int64_t before = LocalOffset(localTicks - TimeSpan::TicksPerDay);
    const std::int64_t after = LocalOffset(localTicks + TimeSpan::TicksPerDay);
    // An offset fits if it is in force at the moment it leads to. In Copenhagen's autumn change,
    // 02:30 fits both: +2 hours gives 00:30 UTC and +1 hour gives 01:30 UTC.
    const bool fitsBefore = LocalOffset(localTicks - before) == before;
    const bool fitsAfter = LocalOffset(localTicks - after) == after;
    // A time that the start of daylight saving skips is read by the clock before it: it comes out an hour on.
    const std::int64_t first = fitsBefore || !fitsAfter ? before : after;
    const std::int64_t second = fitsAfter ? after : first;
    return {localTicks - first, localTicks - second};
}

}  // namespace

TimeSpan TimeSpan::Of(double seconds) {
    const double ticks = std::round(seconds * TicksPerSecond);
    if (std::isnan(ticks))
        return {};
    // Just inside the 64-bit range, as casting a larger double is undefined. Being the same on
    // both sides, it also lets such a span be negated without overflow.
    constexpr double most = 9.2e18;
    return {static_cast<std::int64_t>(std::clamp(ticks, -most, most))};
}

DateTime::DateTime(std::int64_t ticks, DateTimeKind kind)
    : _ticks(std::clamp<std::int64_t>(ticks, 0, LastTick)), _kind(kind) {}

std::optional<DateTime> DateTime::From(int year, int month, int day, int hour, int minute, int second,
                                       DateTimeKind kind) {
    const auto isWithin = [](int value, int least, int most) { return value >= least && value <= most; };
    // The month is checked before DaysInMonth needs it. A leap second, 60, is refused.
    if (!isWithin(year, 1, 9999) || !isWithin(month, 1, 12) || !isWithin(day, 1, DaysInMonth(year, month)) ||
        !isWithin(hour, 0, 23) || !isWithin(minute, 0, 59) || !isWithin(second, 0, 59))
        return {};
    const std::chrono::sys_days date = std::chrono::year(year) / month / day;
    // 2 January 1970 is day 1 of the system's count and 719,163 of this one.
    const std::int64_t days = date.time_since_epoch().count() + DaysFromYear1To1970;
    return DateTime(days * TimeSpan::TicksPerDay + (hour * 3600 + minute * 60 + second) * TicksPerSecond, kind);
}

DateTime DateTime::Now() { return UtcNow().ToLocal(); }
DateTime DateTime::UtcNow() {
    if (const std::int64_t chosen = chosenNow; chosen >= 0)
        return DateTime(chosen, DateTimeKind::Utc);
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, TicksPerSecond>>;
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return DateTime(TicksIn1970 + std::chrono::duration_cast<Ticks>(sinceEpoch).count(), DateTimeKind::Utc);
}
DateTime DateTime::Last() { return DateTime(LastTick); }
DateTime DateTime::UnixEpoch() { return DateTime(TicksIn1970, DateTimeKind::Utc); }

int DateTime::DaysInMonth(int year, int month) {
    const std::chrono::year_month_day_last last = std::chrono::year(year) / month / std::chrono::last;
    return static_cast<int>(static_cast<unsigned>(last.day()));
}

DateTime DateTime::ToUtc() const {
    // Zero means "never" and must not move with the time zone.
    if (_kind == DateTimeKind::Utc || _ticks == 0)
        return As(DateTimeKind::Utc);
    const Moments moments = MomentsOf(_ticks);
    return DateTime(_isSecondPass ? moments.second : moments.first, DateTimeKind::Utc);
}
DateTime DateTime::ToLocal() const {
    if (_kind == DateTimeKind::Local)
        return *this;
    if (_ticks == 0)  // "never" stays never, also east of Greenwich
        return As(DateTimeKind::Local);
    DateTime local(_ticks + LocalOffset(_ticks), DateTimeKind::Local);
    // Remembers which pass of a repeated hour this was, so that ToUtc finds the way back: 01:30
    // UTC in that autumn night shows 02:30 and is marked, 00:30 UTC shows the same and isn't.
    const Moments moments = MomentsOf(local._ticks);
    local._isSecondPass = moments.first != moments.second && moments.second == _ticks;
    return local;
}

int DateTime::Year() const { return static_cast<int>(CalendarOf(*this).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(CalendarOf(*this).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(CalendarOf(*this).day())); }
int DateTime::DayOfYear() const {
    // The year is always within 1 to 9999, so From has a value here.
    return static_cast<int>((*this - *From(Year(), 1, 1)).ticks / TimeSpan::TicksPerDay) + 1;
}
// Day 0, 1 January of the year 1, is a Monday: (0 + 1) % 7 = 1.
int DateTime::DayOfWeek() const { return (_ticks / TimeSpan::TicksPerDay + 1) % 7; }

DateTime operator+(DateTime time, TimeSpan span) {
    std::int64_t ticks = 0;
    // A sum that leaves the calendar without overflowing is clamped by the constructor.
    if (__builtin_add_overflow(time._ticks, span.ticks, &ticks))
        ticks = span.ticks < 0 ? 0 : LastTick;
    return DateTime(ticks, time._kind);
}

static void SetTimeZone(const char* name) {
    if (name)
        setenv("TZ", name, 1);
    else
        unsetenv("TZ");
    // localtime_r need not look at TZ by itself, so a change counts only after this.
    tzset();
}
std::int64_t MillisecondsSinceBoot() {
    if (const std::int64_t chosen = chosenNow; chosen >= 0)
        return chosen / TimeSpan::TicksPerMillisecond;
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return now.tv_sec * 1000 + now.tv_nsec / 1'000'000;
}

ChosenClock::ChosenClock(DateTime utcNow, const char* timeZone) {
    SetTimeZone(timeZone);
    Set(utcNow);
}
// Time and zone belong to the process, not to this object: when one of two clocks ends, the other
// loses its time too. Let only one live at a time.
ChosenClock::~ChosenClock() {
    SetTimeZone(nullptr);
    chosenNow = -1;
}
// Takes the ticks as UTC whatever the kind; a local time must go through ToUtc first.
void ChosenClock::Set(DateTime utcNow) { chosenNow = utcNow.Ticks(); }
void ChosenClock::Advance(TimeSpan span) { chosenNow += span.ticks; }

}  // namespace Engine

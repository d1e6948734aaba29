#pragma once

#include <compare>
#include <cstdint>
#include <optional>

namespace Engine {

/// A length of time, in ticks of 100 nanoseconds.
struct TimeSpan {
    static constexpr std::int64_t TicksPerMillisecond = 10'000;
    static constexpr std::int64_t TicksPerSecond = 10'000'000;
    static constexpr std::int64_t TicksPerDay = 86'400 * TicksPerSecond;

    std::int64_t ticks = 0;

    static TimeSpan Milliseconds(double milliseconds) { return Of(milliseconds / 1000.0); }
    static TimeSpan Seconds(double seconds) { return Of(seconds); }
    static TimeSpan Minutes(double minutes) { return Of(minutes * 60.0); }
    static TimeSpan Hours(double hours) { return Of(hours * 3600.0); }
    static TimeSpan Days(double days) { return Of(days * 86'400.0); }

    constexpr double TotalMilliseconds() const { return static_cast<double>(ticks) / TicksPerMillisecond; }
    constexpr double TotalSeconds() const { return static_cast<double>(ticks) / TicksPerSecond; }
    constexpr double TotalMinutes() const { return TotalSeconds() / 60.0; }
    constexpr double TotalHours() const { return TotalSeconds() / 3600.0; }

    // The parts of "2 days, 03:04:05.678"; all are negative in a negative span.
    constexpr int DaysPart() const { return static_cast<int>(ticks / TicksPerDay); }
    constexpr int HoursPart() const { return static_cast<int>(ticks / (3600 * TicksPerSecond) % 24); }
    constexpr int MinutesPart() const { return static_cast<int>(ticks / (60 * TicksPerSecond) % 60); }
    constexpr int SecondsPart() const { return static_cast<int>(ticks / TicksPerSecond % 60); }

    friend constexpr auto operator<=>(TimeSpan, TimeSpan) = default;
    friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return {a.ticks + b.ticks}; }
    friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return {a.ticks - b.ticks}; }
    friend constexpr TimeSpan operator-(TimeSpan a) { return {-a.ticks}; }

private:
    static TimeSpan Of(double seconds);  // held at the ends of the range; 0 for what is no number
};

enum class DateTimeKind : std::uint8_t { Unspecified, Utc, Local };

/// A moment of the calendar: ticks of 100 nanoseconds since the year 1 began, and whose clock showed them.
///
/// Comparisons and differences look at the ticks alone, whatever the kind. Whatever would lead out of the
/// years 1 to 9999 ends at the first or last moment of them.
class DateTime {
public:
    constexpr DateTime() = default;  // the first moment; in stored records it means "never"
    explicit DateTime(std::int64_t ticks, DateTimeKind kind = DateTimeKind::Unspecified);

    /// None when there is no such date or time of day.
    static std::optional<DateTime> From(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
                                        DateTimeKind kind = DateTimeKind::Unspecified);
    static DateTime Now();  // the device's local time
    static DateTime UtcNow();
    static DateTime Last();
    static DateTime UnixEpoch();  // 1970 begins
    static int DaysInMonth(int year, int month);

    constexpr std::int64_t Ticks() const { return _ticks; }
    constexpr DateTimeKind Kind() const { return _kind; }
    DateTime As(DateTimeKind kind) const { return DateTime(_ticks, kind); }  // the same ticks

    DateTime ToUtc() const;    // what isn't UTC counts as local
    DateTime ToLocal() const;  // what isn't local counts as UTC

    DateTime Date() const { return DateTime(_ticks - TimeOfDay().ticks, _kind); }
    constexpr TimeSpan TimeOfDay() const { return {_ticks % TimeSpan::TicksPerDay}; }
    int Year() const;
    int Month() const;
    int Day() const;
    int DayOfYear() const;
    int DayOfWeek() const;  // Sunday is 0
    int Hour() const { return TimeOfDay().HoursPart(); }
    int Minute() const { return TimeOfDay().MinutesPart(); }
    int Second() const { return TimeOfDay().SecondsPart(); }

    DateTime AddDays(double days) const { return *this + TimeSpan::Days(days); }
    DateTime AddHours(double hours) const { return *this + TimeSpan::Hours(hours); }
    DateTime AddMinutes(double minutes) const { return *this + TimeSpan::Minutes(minutes); }
    DateTime AddSeconds(double seconds) const { return *this + TimeSpan::Seconds(seconds); }

    friend DateTime operator+(DateTime time, TimeSpan span);
    friend DateTime operator-(DateTime time, TimeSpan span) { return time + -span; }
    friend constexpr TimeSpan operator-(DateTime a, DateTime b) { return {a._ticks - b._ticks}; }
    friend constexpr auto operator<=>(DateTime a, DateTime b) { return a._ticks <=> b._ticks; }
    friend constexpr bool operator==(DateTime a, DateTime b) { return a._ticks == b._ticks; }

private:
    std::int64_t _ticks = 0;
    DateTimeKind _kind = DateTimeKind::Unspecified;
    bool _isSecondPass = false;  // of the hour that the end of daylight saving repeats; only ToUtc reads it
};

/// Since the device started, also while it slept. Nobody can set this clock.
std::int64_t MillisecondsSinceBoot();

/// Stands in for the device's clock and time zone, so that any day can be played. The real ones come back at the end
/// of its life.
class ChosenClock {
public:
    explicit ChosenClock(DateTime utcNow, const char* timeZone = "UTC");  // "Europe/Copenhagen"
    ~ChosenClock();
    ChosenClock(const ChosenClock&) = delete;

    void Set(DateTime utcNow);
    void Advance(TimeSpan span);
};

}  // namespace Engine

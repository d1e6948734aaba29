/*
 * Writes times as RFC 3339 text in UTC and reads such text back. Parse walks the stamp once
 * through a Parts reader: six numbers, then the fraction if there is a dot, then the offset if
 * there is no Z. The reader remembers a bad number, which is judged at the end; a stamp that gives
 * no time becomes FallbackDateTime.
 */
#include "Foundation/Text/DateTimeUtils.h"

#include "Engine/Platform/Format.h"

#include <charconv>
#include <cmath>
#include <optional>
#include <vector>

namespace QARVO::Components::Utilities::DateTimeUtilities {

using Engine::DateTime;
using Engine::DateTimeKind;
using Engine::TimeSpan;

const DateTime DateTimeUtils::FallbackDateTime = DateTime::UnixEpoch();

namespace {

constexpr std::int64_t NanosecondsPerTicks = 100;

/// The numbers of a time stamp, in the order in which they are asked for.
class Parts {
public:
    explicit Parts(std::string_view timestamp) : _rest(timestamp) {}

    std::string_view Next() {
        constexpr std::string_view separators = "-Tt:.Zz+";
        // When nothing but separators is left, the search gives npos; the minimum then empties the
        // rest instead of cutting past its end.
        _rest.remove_prefix(std::min(_rest.find_first_not_of(separators), _rest.size()));
        const std::string_view part = _rest.substr(0, _rest.find_first_of(separators));
        _rest.remove_prefix(part.size());
        return part;
    }
    int NextNumber() {
        const std::string_view part = Next();
        int number = 0;
        const auto [stop, fault] = std::from_chars(part.data(), part.data() + part.size(), number);
        // The whole part must be a number: "12a" stops early, and an empty or too large part is a
        // fault. One bad part spoils the stamp for good.
        _isGood &= fault == std::errc() && stop == part.data() + part.size();
        return number;
    }
    bool AreGood() const { return _isGood; }  // all that were asked for were there, and were numbers

private:
    std::string_view _rest;
    bool _isGood = true;
};

std::optional<DateTime> Parse(std::string_view timestamp) {
    const bool hasFraction = timestamp.find('.') != std::string_view::npos;
    const bool isUtc = timestamp.find_first_of("Zz") != std::string_view::npos;
    // The offset is local time minus UTC, so a plus is subtracted: 10:00+02:00 is 08:00 UTC. Only
    // a plus is looked for, since the date has minus signs too.
    const double sign = timestamp.find('+') != std::string_view::npos ? -1.0 : 1.0;

    Parts parts(timestamp);
    int numbers[6];
    for (int& number : numbers)
        number = parts.NextNumber();
    const auto [year, month, day, hour, minute, second] = numbers;
    const bool isLeapSecond = second == 60;
    // A leap second is read as second 59 and gets its last second on return, so 23:59:60 becomes
    // midnight of the next day.
    auto time = DateTime::From(year, month, day, hour, minute, isLeapSecond ? 59 : second, DateTimeKind::Utc);
    if (!time)
        return {};

    if (hasFraction) {
        // The copy counts the digits without using up the part. Leading zeros matter: ".05" has
        // two digits and the number 5, which makes 0.05 seconds, not 0.5.
        Parts copy = parts;
        const auto digits = static_cast<double>(copy.Next().size());
        const double ticks = TimeSpan::TicksPerSecond / std::pow(10.0, digits) * parts.NextNumber();
        time = *time + TimeSpan{std::llrint(ticks)};
    }
    if (!isUtc) {
        const double hours = sign * parts.NextNumber(), minutes = sign * parts.NextNumber();
        const DateTime utc = time->AddHours(hours).AddMinutes(minutes);
        if (utc.AddMinutes(-minutes).AddHours(-hours) != *time)
            return {};  // it lies before or after all times
        time = utc;
    }
    return parts.AreGood() ? time->AddSeconds(isLeapSecond ? 1 : 0) : std::optional<DateTime>();
}

}  // namespace

std::string DateTimeUtils::ToStringRFC3339(DateTime time) {
    const DateTime utc = time.ToUtc();
    // The ticks below one full second, 100 nanoseconds each: 1234567 ticks are written as
    // "123456700".
    const std::int64_t nanoseconds = utc.Ticks() % TimeSpan::TicksPerSecond * NanosecondsPerTicks;
    return Engine::Format("{0}-{1:D2}-{2:D2}T{3:D2}:{4:D2}:{5:D2}.{6:D9}Z", utc.Year(), utc.Month(), utc.Day(),
                          utc.Hour(), utc.Minute(), utc.Second(), nanoseconds);
}

void DateTimeUtils::TryParseRFC3339(std::string_view timestamp, DateTime& parsedDateTime) {
    parsedDateTime = Parse(timestamp).value_or(FallbackDateTime);
}

}  // namespace QARVO::Components::Utilities::DateTimeUtilities

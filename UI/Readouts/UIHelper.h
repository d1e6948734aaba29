#pragma once

#include "Engine/Math.h"
#include "Engine/Platform/DateTime.h"

#include <optional>
#include <string>
#include <string_view>

namespace QARVO::Dunrail {

/// Writes the time that is left, and other texts that many screens need. Main thread.
struct UIHelper {
    /// How many parts of a time are shown, from the first one that isn't 0: one to four.
    enum class TimeFormatPrecision { TwoDigits, FourDigits, SixDigits, EightDigits };

    static constexpr const char* ColorTag = "<color=#{0}>";
    static constexpr const char* ColorTagClose = "</color>";
    static constexpr const char* LinkFormat = "<link={0}>{1}</link>";

    // Keys of texts that may show days, hours, minutes and seconds, in this order.
    static constexpr const char* DaysFormat = "ui.time.days";
    static constexpr const char* DaysAndHoursFormat = "ui.time.daysHours";
    static constexpr const char* DaysAndHoursAndMinutesFormat = "ui.time.daysHoursMinutes";
    static constexpr const char* HoursFormat = "ui.time.hours";
    static constexpr const char* HoursAndMinutesFormat = "ui.time.hoursMinutes";
    static constexpr const char* MinutesFormat = "ui.time.minutes";
    static constexpr const char* SecondsFormat = "ui.time.seconds";

    static constexpr int MaxSupportedTimeElements = 4;
    static constexpr int MinSupportedTimeElements = 0;
    static constexpr Engine::TimeSpan NoTime{INT64_MIN};  // in place of a previous time

    /// None when the text would read as it did for the previous time.
    static std::optional<std::string> TryFormatTime(Engine::TimeSpan previous, Engine::TimeSpan current,
                                                    TimeFormatPrecision maxPrecision, TimeFormatPrecision minPrecision);
    static std::optional<std::string> TryFormatTime(float previous, float current, TimeFormatPrecision maxPrecision,
                                                    TimeFormatPrecision minPrecision);  // seconds
    static std::optional<std::string> TryFormatTimeFourDigits(Engine::TimeSpan previous, Engine::TimeSpan current);

    static std::string FormatTime(Engine::TimeSpan span, std::string_view formatKey);
    static std::string FormatTime(Engine::TimeSpan span);
    static std::string FormatTime(float timeLeft);  // seconds; a begun one counts
    static std::string FormatTime(float timeLeft, std::string_view formatKey);

    static std::string ColorText(std::string_view text, Engine::Color color);
    static std::string FormatLink(std::string_view url, std::string_view name);

    /// With which the present view's name begins; 0 without one.
    static int TryGetScreenNumber();
};

}  // namespace QARVO::Dunrail

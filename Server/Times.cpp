/*
 * Writes times as text for data and for HTTP headers, and finds the Monday and the calendar week
 * of a date. Nothing is converted: the caller must pass UTC.
 */
#include "Server/Times.h"

#include <array>
#include <cstdio>

namespace Server {

using Engine::DateTime;

std::string TimeText(DateTime utc) {
    std::array<char, 32> text;
    std::snprintf(text.data(), text.size(), "%04d-%02d-%02dT%02d:%02d:%02dZ", utc.Year(), utc.Month(), utc.Day(),
                  utc.Hour(), utc.Minute(), utc.Second());
    return text.data();
}
std::string HttpDate(DateTime utc) {
    constexpr std::array days = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
    constexpr std::array months = {"Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
    std::array<char, 40> text;
    std::snprintf(text.data(), text.size(), "%s, %02d %s %04d %02d:%02d:%02d GMT", days[utc.DayOfWeek()], utc.Day(),
                  months[utc.Month() - 1], utc.Year(), utc.Hour(), utc.Minute(), utc.Second());
    return text.data();
}

// DayOfWeek counts from Sunday as 0, so Sunday goes back (0 + 6) % 7 = 6 days and Monday none.
DateTime MondayOf(DateTime time) { return time.Date().AddDays(-((time.DayOfWeek() + 6) % 7)); }
int WeekOf(DateTime monday) {
    const DateTime thursday = monday.AddDays(3);  // the day that decides to which year a week belongs
    // For Monday, 10 February 2025, Thursday is day 44 of the year: 43 / 7 + 1 = 7.
    return (thursday.DayOfYear() - 1) / 7 + 1;
}

}  // namespace Server

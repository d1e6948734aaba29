/*
 * Writes durations as localised texts, wraps words in colour and link tags, and reads the number
 * at the front of a view's name. A duration is split into days, hours, minutes and seconds; its
 * first part above 0 and the wanted precision pick a text key from TimeFormats. TryFormatTime
 * first blanks the parts that won't be shown and compares them with those of the previous time, so
 * callers can leave a label alone when nothing visible changed.
 */
#include "UI/Readouts/UIHelper.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Platform/Format.h"
#include "Foundation/Math/ColorHelper.h"
#include "UI/Log.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Navigation/ViewConfig.h"

#include <array>
#include <charconv>
#include <climits>
#include <cmath>

namespace QARVO::Dunrail {

using Engine::TimeSpan;

namespace {

using Texts = UIHelper;

/// By the first part that isn't 0, and by how many parts are shown. In the last hour, too, two parts are
/// written as hours and minutes: that text may show any of the four.
constexpr const char* TimeFormats[4][4] = {
    {Texts::DaysFormat, Texts::DaysAndHoursFormat, Texts::DaysAndHoursAndMinutesFormat,
     Texts::DaysAndHoursAndMinutesFormat},
    {Texts::HoursFormat, Texts::HoursAndMinutesFormat, Texts::DaysAndHoursAndMinutesFormat,
     Texts::DaysAndHoursAndMinutesFormat},
    {Texts::MinutesFormat, Texts::HoursAndMinutesFormat, Texts::DaysAndHoursAndMinutesFormat,
     Texts::DaysAndHoursAndMinutesFormat},
    {Texts::SecondsFormat, Texts::HoursAndMinutesFormat, Texts::DaysAndHoursAndMinutesFormat,
     Texts::DaysAndHoursAndMinutesFormat},
};

using TimeParts = std::array<int, 4>;  // days, hours, minutes and seconds

/// Of "1 d 4 h 20 min 5 s" with two parts shown, 1 and 4; the others are 0.
TimeParts PartsOf(TimeSpan span, std::size_t shown) {
    TimeParts parts{span.DaysPart(), span.HoursPart(), span.MinutesPart(), span.SecondsPart()};
    std::size_t first = 0;
    // Stops at 4 for a span of zero, and then nothing is left to blank.
    while (first < parts.size() && parts[first] == 0)
        ++first;
    // A 0 after the first part counts as shown: 2 h 0 min 7 s with two parts keeps hours and
    // minutes and loses only the seconds.
    for (std::size_t i = first + shown; i < parts.size(); ++i)
        parts[i] = 0;
    return parts;
}

std::string Localized(std::string_view key) { return Meta::AppManagers::Localization().GetString(key); }

}  // namespace

std::optional<std::string> UIHelper::TryFormatTime(TimeSpan previous, TimeSpan current,
                                                   TimeFormatPrecision maxPrecision, TimeFormatPrecision minPrecision) {
    // The enumeration starts at 0, so TwoDigits shows one part and EightDigits four.
    const auto shown = static_cast<std::size_t>(maxPrecision) + 1;
    const TimeParts parts = PartsOf(current, shown);
    // Two values stand for no previous time: the lowest and the highest number of ticks. They are
    // sorted out before PartsOf would split them, and the text is then always written.
    const bool hasPrevious = previous != NoTime && previous.ticks != INT64_MAX;
    if (hasPrevious && PartsOf(previous, shown) == parts)
        return {};
    std::size_t row = 0;
    // Stops at the last row, so a span of zero is written like one of seconds.
    while (row < 3 && parts[row] < 1)
        ++row;
    const std::size_t wanted = static_cast<std::size_t>(maxPrecision);
    // The wanted precision holds if enough parts follow the first one; otherwise the minimum
    // decides. For 45 s the row is 3 and nothing follows: with FourDigits wanted and TwoDigits as
    // minimum, column 0 gives the seconds text.
    const std::size_t column = wanted <= 3 - row ? wanted : static_cast<std::size_t>(minPrecision);
    // All four parts are passed whatever the key, so that a text can pick them by their position.
    return Engine::Format(Localized(TimeFormats[row][column]), parts[0], parts[1], parts[2], parts[3]);
}
std::optional<std::string> UIHelper::TryFormatTime(float previous, float current, TimeFormatPrecision maxPrecision,
                                                   TimeFormatPrecision minPrecision) {
    return TryFormatTime(TimeSpan::Seconds(previous), TimeSpan::Seconds(current), maxPrecision, minPrecision);
}
std::optional<std::string> UIHelper::TryFormatTimeFourDigits(TimeSpan previous, TimeSpan current) {
    // With the same minimum, the second column is used in every row: below an hour the text is
    // still the one for hours and minutes.
    return TryFormatTime(previous, current, TimeFormatPrecision::FourDigits, TimeFormatPrecision::FourDigits);
}

std::string UIHelper::FormatTime(TimeSpan span, std::string_view formatKey) {
    // Seconds aren't passed, so the key must name a text that needs only days, hours and minutes.
    return Engine::Format(Localized(formatKey), span.DaysPart(), span.HoursPart(), span.MinutesPart());
}
std::string UIHelper::FormatTime(TimeSpan span) {
    // Below one day the days are left out: 90 s is written as 0 hours and 1 minute.
    return FormatTime(span, span.DaysPart() == 0 ? HoursAndMinutesFormat : DaysAndHoursAndMinutesFormat);
}
std::string UIHelper::FormatTime(float timeLeft) {
    // Rounded up to a full second, so 59.2 s is already 1 minute.
    return FormatTime(TimeSpan::Seconds(std::ceil(static_cast<double>(timeLeft))));
}
std::string UIHelper::FormatTime(float timeLeft, std::string_view formatKey) {
    return FormatTime(TimeSpan::Seconds(std::ceil(static_cast<double>(timeLeft))), formatKey);
}

std::string UIHelper::ColorText(std::string_view text, Engine::Color color) {
    // Only the opening tag goes through Format. The text is appended as it is, so braces in it
    // aren't taken for placeholders.
    return Engine::Format(ColorTag, Common::ColorHelper::ConvertToHTMLColor(color)) + std::string(text) + ColorTagClose;
}
std::string UIHelper::FormatLink(std::string_view url, std::string_view name) {
    return Engine::Format(LinkFormat, url, name);
}

int UIHelper::TryGetScreenNumber() {
    // No view yet is an ordinary case and gives 0 without a warning.
    const Engine::Ref<UIManager> screens = UIManager::Instance();
    if (!screens || !screens->NavigationManager().HasCurrentView())
        return 0;  // in the first frames there is none
    const std::string& name = screens->NavigationManager().CurrentView()->Name();
    // A name such as "12_Shop" gives "12". Without an underscore the whole name is taken, which
    // the size check below turns down.
    const std::string tried = name.substr(0, name.find('_'));
    int number = 0;
    const auto [end, error] = std::from_chars(tried.data(), tried.data() + tried.size(), number);
    // The digits must fill everything before the underscore: "12a_Shop" fails, and so does "_Shop"
    // with nothing to read.
    if (tried.size() != name.size() && error == std::errc() && end == tried.data() + tried.size())
        return number;
    UiLog().WarningFormat("Attempted conversion of {0} failed. The format of the screenName is NOT valid!", tried);
    return 0;
}

}  // namespace QARVO::Dunrail

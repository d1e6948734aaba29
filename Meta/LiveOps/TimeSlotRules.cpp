/*
 * Works out which occurrence of a slot is on, comes next or came last, from nothing but the slot,
 * its first start and the present moment; no state is kept. The three public functions look at the
 * first occurrence by itself and then at the repetition. `Status` and `LatestOccurrence` let
 * `Current` pick an occurrence by frequency, while `NextOccurrence` counts whole days or weeks
 * itself. `StatusOf` turns the chosen index and start into the answer. An empty `TimeSlotStatus`
 * means that there is none.
 */
#include "Meta/LiveOps/TimeSlotRules.h"

#include "Engine/Platform/Log.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta::TimeSlotRules {

using Data::TimeRepetitionFrequency;
using Engine::DateTime;

namespace {

// One repetition of a slot. The index counts from 0, the very first one, so a limit of 3 allows 0,
// 1 and 2.
struct Occurrence {
    int index;
    DateTime start;
};

DateTime EndOf(const Data::TimeSlotData& slot, DateTime start) { return start.AddSeconds(slot.DurationInSeconds); }
// Both ends count: a slot from 10:00 that lasts 3600 seconds is still happening at 11:00:00 sharp.
TimeSlotStatus StatusOf(const Data::TimeSlotData& slot, const Occurrence& occurrence, DateTime now) {
    const DateTime end = EndOf(slot, occurrence.start);
    return {occurrence.index, occurrence.start, end, occurrence.start <= now && now <= end};
}

// Takes only hour, minute and second from `timeOfDay`. The result can be empty, so check it unless
// the day surely exists in that month.
std::optional<DateTime> OnDay(int year, int month, int day, DateTime timeOfDay) {
    return DateTime::From(year, month, day, timeOfDay.Hour(), timeOfDay.Minute(), timeOfDay.Second());
}

/// Such as the second Monday. A fifth one of its kind is the last, too.
std::optional<DateTime> OnWeekDay(int year, int month, const Data::TimeRepetitionData& repeats, DateTime timeOfDay) {
    std::optional<DateTime> found;
    int count = 0;
    for (int day = 1; day <= DateTime::DaysInMonth(year, month); ++day) {
        const auto date = OnDay(year, month, day, timeOfDay);
        if (date->DayOfWeek() != static_cast<int>(repeats.WeekDay))
            continue;
        // Hits are counted from 0, so a value of 1 matches the second: in a month that begins on a
        // Monday, the second Monday is day 8.
        if (count++ == static_cast<int>(repeats.WeekDayInMonth))
            return date;
        if (repeats.WeekDayInMonth == Data::WeekDayInMonth::Last)
            found = date;
    }
    // Empty when the month has too few such days, unless the last was asked for: then each hit has
    // replaced the one before.
    return found;
}

std::optional<Occurrence> OfThisMonth(const Data::TimeRepetitionData& repeats, DateTime start, DateTime now) {
    std::optional<DateTime> day;
    // A fixed day wins over a weekday. With neither there is no occurrence at all.
    if (repeats.DayInMonth >= 1)
        day = OnDay(now.Year(), now.Month(), repeats.DayInMonth, start);
    else if (repeats.WeekDayInMonth != Data::WeekDayInMonth::None)
        day = OnWeekDay(now.Year(), now.Month(), repeats, start);
    if (!day)
        return std::nullopt;
    // Counts calendar months, whatever the day: from November 2023 to February 2024 it is 12 + 2 -
    // 11 = 3. The day found may still lie ahead of `now`.
    return Occurrence{(now.Year() - start.Year()) * 12 + now.Month() - start.Month(), *day};
}

std::optional<Occurrence> OfThisYear(DateTime start, DateTime now) {
    const int index = now.Year() - start.Year();
    // The year of the start has no occurrence but the first, which the callers have dealt with
    // before.
    const auto day = index > 0 ? OnDay(now.Year(), start.Month(), start.Day(), start) : std::nullopt;
    return day ? std::optional(Occurrence{index, *day}) : std::nullopt;
}

/// That of the present day or week, counted from the start, or of the present month or year of the calendar.
std::optional<Occurrence> Current(const Data::TimeRepetitionData& repeats, DateTime start, DateTime now) {
    // Whole days only; the callers have ruled out `now < start`, so this is not negative.
    const int days = (now - start).DaysPart();
    switch (repeats.Frequency) {
        case TimeRepetitionFrequency::Daily:
            return Occurrence{days, start.AddDays(days)};
        case TimeRepetitionFrequency::Weekly:
            // Integer division drops the days of the unfinished week: 17 days give index 2 and a
            // start 14 days after the first.
            return Occurrence{days / 7, start.AddDays(days / 7 * 7)};
        case TimeRepetitionFrequency::Monthly:
            return OfThisMonth(repeats, start, now);
        case TimeRepetitionFrequency::Yearly:
            return OfThisYear(start, now);
        default:
            return std::nullopt;
    }
}

bool IsOver(const Data::TimeRepetitionData& repeats, DateTime moment) {
    // Zero ticks mean no limit. The moment of `RepeatUntil` itself still belongs to the
    // repetition.
    return repeats.RepeatUntil.Ticks() != 0 && moment > repeats.RepeatUntil;
}

}  // namespace

TimeSlotStatus Status(const Data::TimeSlotData& slot, DateTime start, DateTime now) {
    if (now < start)
        return {};
    if (now < EndOf(slot, start))  // the first one ends before its last moment, repeated ones with it
        return {0, start, EndOf(slot, start), true};
    const auto& repeats = slot.RepetitionData;
    // Measured by the present moment, so a repeated occurrence is cut off when `RepeatUntil`
    // passes, even in the middle.
    if (!repeats || IsOver(*repeats, now))
        return {};
    const auto current = Current(*repeats, start, now);
    // A weekly index of 0 is the first occurrence again, which has ended by now. A
    // `MaxOccurrences` below 1 sets no limit.
    if (!current || (repeats->Frequency == TimeRepetitionFrequency::Weekly && current->index == 0) ||
        (repeats->MaxOccurrences >= 1 && current->index >= repeats->MaxOccurrences))
        return {};
    const TimeSlotStatus status = StatusOf(slot, *current, now);
    return status.Happening ? status : TimeSlotStatus();
}

TimeSlotStatus NextOccurrence(const Data::TimeSlotData& slot, DateTime start, DateTime now, bool includeHappening) {
    if (now < start && slot.TimeSlotType == Data::TimeSlotType::EventBasedStartTime)
        return {};
    const TimeSlotStatus first = StatusOf(slot, {0, start}, now);
    const auto& repeats = slot.RepetitionData;
    // Without repetition the first one is the answer even when it is over; `Happening` tells the
    // difference.
    if (!repeats || now < start || (includeHappening && first.Happening))
        return first;
    const bool isDaily = repeats->Frequency == TimeRepetitionFrequency::Daily;
    // Monthly and yearly slots are not counted forward; they too answer with the first.
    if (!isDaily && repeats->Frequency != TimeRepetitionFrequency::Weekly)
        return first;

    const int days = isDaily ? 1 : 7;
    // Ten days into a weekly slot this is 10 / 7 = 1 for the present week, or 17 / 7 = 2 for the
    // one after.
    int index = ((now - start).DaysPart() + (includeHappening ? 0 : days)) / days;
    if (repeats->MaxOccurrences >= 1)
        index = std::min(index, repeats->MaxOccurrences - 1);
    // When that start lies past the limit, step back to the last that fits: weekly with 20 days
    // until the limit gives 20 / 7 = 2. A limit before the start gives 0.
    if (IsOver(*repeats, start.AddDays(static_cast<double>(index) * days)))
        index = std::max((repeats->RepeatUntil - start).DaysPart() / days, 0);
    return StatusOf(slot, {index, start.AddDays(static_cast<double>(index) * days)}, now);
}

TimeSlotStatus LatestOccurrence(const Data::TimeSlotData& slot, DateTime start, DateTime now) {
    if (now < start)
        return {};
    const DateTime end = EndOf(slot, start);
    if (now < end || !slot.RepetitionData)
        return {0, start, end, now < end};
    const TimeRepetitionFrequency frequency = slot.RepetitionData->Frequency;
    const bool isMonthly = frequency == TimeRepetitionFrequency::Monthly;
    // Only reports it; the calculation goes on.
    if (isMonthly || frequency == TimeRepetitionFrequency::Yearly)
        Engine::LogError(isMonthly ? "Latest occurrence for a monthly slot is not supported"
                                   : "Latest occurrence for a yearly slot is not supported");
    const auto current = Current(*slot.RepetitionData, start, now);
    if (!current)
        return {};
    const TimeSlotStatus status = StatusOf(slot, *current, now);
    const bool mayBeOver = frequency == TimeRepetitionFrequency::Daily || frequency == TimeRepetitionFrequency::Weekly;
    // A daily or weekly start found by `Current` is never after `now`, so it counts even when
    // over. A monthly or yearly one may still be to come and counts only while it is on.
    return status.Happening || mayBeOver ? status : TimeSlotStatus();
}

}  // namespace QARVO::Dunrail::Meta::TimeSlotRules

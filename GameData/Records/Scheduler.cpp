/*
 * Finds time slots by id and names the data keys that fill the scheduler's records, together with
 * the limits on their values. Lookups go through the regular slots first and then the event-based
 * ones. A static Described object follows each Describe function and stands for the same record.
 */
#include "GameData/Records/Scheduler.h"

#include "GameData/Records/Constraints.h"
#include "GameData/Records/Lookup.h"
#include "GameData/Records/Marks.h"

namespace QARVO::Dunrail::Meta::Data {

TimeSlotData* SchedulerData::GetTimeSlotData(std::string_view id) {
    TimeSlotData* const regular = FirstWith(TimeSlots, &TimeSlotData::ID, id);
    // Null comes back when neither list has the id, so callers must check before use.
    return regular ? regular : GetEventBasedTimeSlotData(id);
}
TimeSlotData* SchedulerData::GetEventBasedTimeSlotData(std::string_view id) {
    return FirstWith(EventBasedTimeSlots, &TimeSlotData::ID, id);
}

// The range for dayInMonth starts at 1 while the field's default is 0. The 0 that leaves the
// choice to weekDay and weekDayInMonth therefore comes from omitting the key.
static void Describe(Engine::TypeBuilder<TimeRepetitionData>& type) {
    type.Field("repeatUntil", &TimeRepetitionData::RepeatUntil)
        .Field("frequency", &TimeRepetitionData::Frequency, ByName, Required)
        .Field("weekDay", &TimeRepetitionData::WeekDay, ByName)
        .Field("dayInMonth", &TimeRepetitionData::DayInMonth, AtLeast(1), AtMost(31))
        .Field("weekDayInMonth", &TimeRepetitionData::WeekDayInMonth, ByName)
        .Field("maxOccurrences", &TimeRepetitionData::MaxOccurrences, AtLeast(2));
}
static const Engine::Described<TimeRepetitionData> timeRepetitionData;

// startTime isn't required, unlike duration, and eventId takes its permitted names from
// TimeSlotTriggerEvents.
static void Describe(Engine::TypeBuilder<TimeSlotData>& type) {
    type.Field("id", &TimeSlotData::ID, Key)
        .Field("timeSlotType", &TimeSlotData::TimeSlotType, ByName)
        .Field("startTime", &TimeSlotData::StartTime)
        .Field("duration", &TimeSlotData::DurationInSeconds, Required)
        .Field("repeats", &TimeSlotData::RepetitionData)
        .Field("eventId", &TimeSlotData::EventId, EnumSchemaFromAttribute::Of<TimeSlotTriggerEvents>());
}
static const Engine::Described<TimeSlotData> timeSlotData;

static void Describe(Engine::TypeBuilder<SchedulerData>& type) {
    type.Field("timeSlots", &SchedulerData::TimeSlots)
        .Field("eventBasedTimeSlots", &SchedulerData::EventBasedTimeSlots);
}
static const Engine::Described<SchedulerData> schedulerData;

}  // namespace QARVO::Dunrail::Meta::Data

#pragma once

#include "Engine/Platform/DateTime.h"

#include <limits>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

enum class TimeSlotType { Regular, EventBasedStartTime };
enum class TimeRepetitionFrequency { None, Daily, Weekly, Monthly, Yearly };
enum class DayOfWeek { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };
enum class WeekDayInMonth { None = -1, First, Second, Third, Fourth, Last };

/// What can start a slot of a player's own.
struct TimeSlotTriggerEvents {
    static constexpr const char* TutorialCompleted = "TutorialCompleted";
    static constexpr const char* PromotionOffered = "PromotionOffered";
    static constexpr const char* All[] = {TutorialCompleted, PromotionOffered};
};

/// When a time slot comes again.
struct TimeRepetitionData {
    Engine::DateTime RepeatUntil = Engine::DateTime::Last();
    TimeRepetitionFrequency Frequency = TimeRepetitionFrequency::None;
    DayOfWeek WeekDay = DayOfWeek::Sunday;
    int DayInMonth = 0;  // 0: the next two fields say which day
    Data::WeekDayInMonth WeekDayInMonth = Data::WeekDayInMonth::First;
    int MaxOccurrences = std::numeric_limits<int>::max();
};

/// A stretch of time on which events, sales and seasons hang.
struct TimeSlotData {
    std::string ID;
    Data::TimeSlotType TimeSlotType = Data::TimeSlotType::Regular;
    Engine::DateTime StartTime;  // by the clock on the player's wall
    int DurationInSeconds = 0;
    std::shared_ptr<TimeRepetitionData> RepetitionData;  // none: it happens once
    std::string EventId;                                 // what starts an event-based slot

    Engine::TimeSpan Duration() const { return {DurationInSeconds * Engine::TimeSpan::TicksPerSecond}; }
};

struct SchedulerData {
    std::vector<TimeSlotData> TimeSlots;
    std::vector<TimeSlotData> EventBasedTimeSlots;

    TimeSlotData* GetTimeSlotData(std::string_view id);  // the regular one when both have it
    TimeSlotData* GetEventBasedTimeSlotData(std::string_view id);
};

}  // namespace QARVO::Dunrail::Meta::Data

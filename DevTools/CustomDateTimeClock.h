#pragma once

#include "App/AppTime.h"
#include "Foundation/Dates/SerializedDateTime.h"

#include <string>

namespace QARVO::Dunrail {

class CustomDateTimeClockData;

/// A clock that began at a chosen time and runs on from there, to try what other days bring.
class CustomDateTimeClock final : public IDateTimeClock {
public:
    static constexpr const char* DateTimeFormat = "dd/MM/yy HH:mm:ss";

    explicit CustomDateTimeClock(Engine::DateTime startingDateTime,
                                 Engine::DateTime actualStartingDateTime = Engine::DateTime::Now())
        : StartingDateTime(startingDateTime), ActualStartingDateTime(actualStartingDateTime) {}
    explicit CustomDateTimeClock(const CustomDateTimeClockData& data);

    /// "24/12/26 08:00:00"; none for other texts.
    static std::optional<Engine::DateTime> Read(const std::string& text);

    const Engine::DateTime StartingDateTime;
    const Engine::DateTime ActualStartingDateTime;  // what the device showed when this clock was made

    Engine::DateTime Now() override;
    bool Compare(const IDateTimeClock* other) const override;  // to the second
    std::int64_t GetMillisecondsSinceStartup() const;
    std::string ToString() const;

private:
    const std::int64_t _initialMilliseconds = Engine::MillisecondsSinceBoot();
};

/// Such a clock, as it is written.
class CustomDateTimeClockData {
public:
    CustomDateTimeClockData() = default;
    explicit CustomDateTimeClockData(const CustomDateTimeClock& clock)
        : _startingDateTime(clock.StartingDateTime), _actualStartingDateTime(clock.ActualStartingDateTime) {}

    Engine::DateTime StartingDateTime() const { return Engine::DateTime(_startingDateTime); }
    Engine::DateTime ActualStartingDateTime() const { return Engine::DateTime(_actualStartingDateTime); }

private:
    friend void Describe(Engine::TypeBuilder<CustomDateTimeClockData>& type);

    SerializedDateTime _startingDateTime;
    SerializedDateTime _actualStartingDateTime;
};

}  // namespace QARVO::Dunrail

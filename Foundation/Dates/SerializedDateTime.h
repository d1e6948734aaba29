#pragma once

#include "Engine/Platform/DateTime.h"

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Dunrail {

/// A date and time that designers can write.
class SerializedDateTime {
public:
    SerializedDateTime() = default;
    explicit SerializedDateTime(Engine::DateTime time);
    explicit operator Engine::DateTime() const;  // the first moment for what is no date, such as 31 February

    int Day() const { return _day; }
    int Month() const { return _month; }
    int Year() const { return _year; }
    int Hour() const { return _hour; }
    int Minute() const { return _minute; }
    int Second() const { return _second; }

private:
    friend void Describe(Engine::TypeBuilder<SerializedDateTime>& type);

    int _day = 1;
    int _month = 1;
    int _year = 1;
    int _hour = 0;
    int _minute = 0;
    int _second = 0;
};
void Describe(Engine::TypeBuilder<SerializedDateTime>& type);

}  // namespace QARVO::Dunrail

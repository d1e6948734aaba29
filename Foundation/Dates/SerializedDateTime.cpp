/*
 * Converts between the engine's time and six separate numbers, which Describe lists as fields so
 * that a date can be written part by part.
 */
#include "Foundation/Dates/SerializedDateTime.h"

#include "Engine/Types.h"

namespace QARVO::Dunrail {

// Whole seconds are the finest part kept, and the time's kind is not kept either, so converting
// there and back can give a different value.
SerializedDateTime::SerializedDateTime(Engine::DateTime time)
    : _day(time.Day()),
      _month(time.Month()),
      _year(time.Year()),
      _hour(time.Hour()),
      _minute(time.Minute()),
      _second(time.Second()) {}

SerializedDateTime::operator Engine::DateTime() const {
    return Engine::DateTime::From(_year, _month, _day, _hour, _minute, _second).value_or(Engine::DateTime());
}

void Describe(Engine::TypeBuilder<SerializedDateTime>& type) {
    type.Field<&SerializedDateTime::_day>()
        .Field<&SerializedDateTime::_month>()
        .Field<&SerializedDateTime::_year>()
        .Field<&SerializedDateTime::_hour>()
        .Field<&SerializedDateTime::_minute>()
        .Field<&SerializedDateTime::_second>();
}
static const Engine::Described<SerializedDateTime> dateTime;

}  // namespace QARVO::Dunrail

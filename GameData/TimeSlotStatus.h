#pragma once

#include "Engine/Platform/DateTime.h"

namespace QARVO::Dunrail::Meta {

/// How one time slot stands at one moment. A new one is not happening.
struct TimeSlotStatus {
    int Occurrence = 0;  // of a slot that repeats; the first is 0
    Engine::DateTime StartTime;
    Engine::DateTime EndTime;
    bool Happening = false;

    friend bool operator==(const TimeSlotStatus&, const TimeSlotStatus&) = default;
};

}  // namespace QARVO::Dunrail::Meta

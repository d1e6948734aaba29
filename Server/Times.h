#pragma once

#include "Engine/Platform/DateTime.h"

#include <string>

namespace Server {

std::string TimeText(Engine::DateTime utc);  // "2025-02-10T12:00:00Z"
std::string HttpDate(Engine::DateTime utc);  // "Mon, 10 Feb 2025 12:00:00 GMT"

Engine::DateTime MondayOf(Engine::DateTime time);  // at midnight
int WeekOf(Engine::DateTime monday);               // of the calendar, from 1 to 53

}  // namespace Server

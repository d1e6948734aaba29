#pragma once

#include "Engine/Platform/DateTime.h"

#include <string>

namespace Engine {

/// The moment, in UTC, that a header line means: "Wed, 23 Dec 2026 07:00:00 GMT". None for other texts.
std::optional<DateTime> ReadHttpDate(const std::string& text);

}  // namespace Engine

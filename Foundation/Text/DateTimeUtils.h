#pragma once

#include "Engine/Platform/DateTime.h"

#include <string>
#include <string_view>

namespace QARVO::Components::Utilities::DateTimeUtilities {

/// Time stamps as servers and stored records write them: "2023-05-07T08:09:10.123456700Z". Only the
/// DateTimeRfc3339Serializer asks for them.
class DateTimeUtils {
public:
    static const Engine::DateTime FallbackDateTime;  // 1970 begins

    static std::string ToStringRFC3339(Engine::DateTime time);

    /// What cannot be read gives the fallback. Colons may stand between year, month and day, too.
    static void TryParseRFC3339(std::string_view timestamp, Engine::DateTime& parsedDateTime);
};

}  // namespace QARVO::Components::Utilities::DateTimeUtilities

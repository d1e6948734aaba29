/*
 * Turns a date-time into a dictionary with a single RFC 3339 text and back, leaving the parsing
 * and formatting to DateTimeUtils.
 */
#include "Components/Json/DateTimeRfc3339Serializer.h"

#include "Engine/Json/JsonTree.h"
#include "Foundation/Text/DateTimeUtils.h"

namespace QARVO::Common {

using Components::Utilities::DateTimeUtilities::DateTimeUtils;

std::shared_ptr<void> DateTimeRfc3339Serializer::Deserialize(const Engine::JsonDict* json,
                                                             Components::Json::JsonContext&) {
    auto time = std::make_shared<Engine::DateTime>();
    // A null dictionary and a missing member are both parsed as an empty text, and the caller gets
    // a date-time object in either case, not null.
    DateTimeUtils::TryParseRFC3339(json ? json->GetString("rfc3339").value_or("") : "", *time);
    return time;
}
std::shared_ptr<Engine::JsonDict> DateTimeRfc3339Serializer::Serialize(const void* dateTime,
                                                                       Components::Json::JsonContext&) {
    auto json = std::make_shared<Engine::JsonDict>();
    json->Set("rfc3339", DateTimeUtils::ToStringRFC3339(*static_cast<const Engine::DateTime*>(dateTime)));
    return json;
}

}  // namespace QARVO::Common

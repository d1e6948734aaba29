/*
 * Passes each line on unchanged to the Json logger of the shared AppLegacyLoggers instance, which
 * is looked up on each call.
 */
#include "Components/Json/JsonLog.h"

#include "Foundation/Logging/AppLegacyLoggers.h"

namespace QARVO::Components::Json::JsonLog {

void Info(const std::string& line) { Dunrail::AppLegacyLoggers::Instance().Json.Info(line); }
void Warning(const std::string& line) { Dunrail::AppLegacyLoggers::Instance().Json.Warning(line); }
void Error(const std::string& line) { Dunrail::AppLegacyLoggers::Instance().Json.Error(line); }

}  // namespace QARVO::Components::Json::JsonLog

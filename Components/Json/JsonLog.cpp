#include "Components/Json/JsonLog.h"

#include "Engine/Platform/Log.h"

namespace QARVO::Components::Json::JsonLog {

void Info(const std::string& line) { Engine::EngineLog().Write(Engine::LogType::Info, "Json", line); }
void Warning(const std::string& line) { Engine::EngineLog().Write(Engine::LogType::Warning, "Json", line); }
void Error(const std::string& line) { Engine::EngineLog().Write(Engine::LogType::Error, "Json", line); }

}  // namespace QARVO::Components::Json::JsonLog

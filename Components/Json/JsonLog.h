#pragma once

#include <string>

/// Where this layer's lines go: the log channel "Json".
namespace QARVO::Components::Json::JsonLog {

void Info(const std::string& line);
void Warning(const std::string& line);
void Error(const std::string& line);

}  // namespace QARVO::Components::Json::JsonLog

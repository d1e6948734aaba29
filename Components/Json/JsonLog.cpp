#include "Components/Json/JsonLog.h"

#include <cstdio>

namespace QARVO::Components::Json::JsonLog {

void Info(const std::string&) {}
void Warning(const std::string&) {}
void Error(const std::string& line) { std::fprintf(stderr, "Json: %s\n", line.c_str()); }

}  // namespace QARVO::Components::Json::JsonLog

#pragma once

#include <string>
#include <typeinfo>

namespace Engine {

std::string FullNameOf(const std::type_info& type);   // "QARVO.Dunrail.Gate"
std::string ShortNameOf(const std::type_info& type);  // "Gate"

}  // namespace Engine

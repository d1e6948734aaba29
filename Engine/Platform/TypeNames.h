/*
 * Gives the names of types, with dots between their namespaces.
 */
#pragma once

#include <string>
#include <typeindex>

namespace Engine {

std::string FullNameOf(std::type_index type);         // "QARVO.Dunrail.Gate"
std::string ShortNameOf(const std::type_info& type);  // "Gate"

}  // namespace Engine

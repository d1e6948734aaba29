#pragma once

#include <string>

namespace QARVO::Dunrail::DevTools {

/// Shows one screen by itself, with examples of what code will write in it.
void ShowScreen(const std::string& name);

}  // namespace QARVO::Dunrail::DevTools

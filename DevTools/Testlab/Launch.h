#pragma once

#include <string>

namespace QARVO::Dunrail::DevTools {

/// Lets the game think that a service for device tests has started it. The results may go nowhere.
void Test(int scenario, const std::string& resultsFile);

}  // namespace QARVO::Dunrail::DevTools

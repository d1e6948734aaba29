#pragma once

#include <string>
#include <vector>

namespace QARVO::Dunrail::DevTools {

/// What a player can't read or hit on the current view, one line for each thing.
///
/// Letters are at least 36 units high, or 29 where a text has shrunk to fit; nothing is cut off, and no word is
/// broken. What fingers tap is at least 88 units wide and high, clear of notches, and lies under nothing else.
std::vector<std::string> FindFaultsOfView();
std::vector<std::string> FindFaultsOfTexts();  // of these alone

}  // namespace QARVO::Dunrail::DevTools

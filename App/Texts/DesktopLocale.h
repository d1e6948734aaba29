#pragma once

#include <string>

namespace QARVO::Dunrail {

/// Takes the player's language from the name of a POSIX locale: "de_DE.UTF-8".
///
/// The language gets its region only where the game has texts of their own for it, since it knows "de" and
/// "pt-br", but no "de-de".
void SetLocale(const std::string& name);

/// The one that the desktop has set.
std::string FindDesktopLocale();

}  // namespace QARVO::Dunrail

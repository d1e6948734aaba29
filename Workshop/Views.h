#pragma once

#include "Workshop/Recipe.h"

namespace Workshop {

/// Makes the views of a ".views" file, one a line:
///
///     //             slices, back to front   covers      below    shows    leaves   back key
///     100_Home       Home TopBar             None        hidden   Instant  Instant  QuitApplication
///     600_Settings   Settings                Popup       stays    Slide    Slide    -
///       with TabbedNavigationContext {"_tabIndex": 2}      a state with which it starts
///
/// "shows" and "leaves" name transitions. The back key does what `BackHandling` names, or with "-" goes back.
/// Besides the views it gives the library that finds them, and the template "BackKeys".
void WriteViews(const Recipe& recipe, const std::filesystem::path& folder);

}  // namespace Workshop

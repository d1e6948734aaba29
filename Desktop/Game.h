#pragma once

#include "Desktop/CommandLine.h"

namespace Desktop {

/// Opens the window, loads the content, steps the world and shows what it drew, until the player has enough.
///
/// Gives whether it ended because there is something new to see.
bool Play(const CommandLine& line);

}  // namespace Desktop

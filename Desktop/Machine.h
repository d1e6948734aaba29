#pragma once

#include "Engine/Platform/Device.h"

namespace Desktop {

/// What the game may know of this computer, but for its graphics.
Engine::Device ThisMachine();

}  // namespace Desktop

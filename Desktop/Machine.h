#pragma once

#include "Engine/Platform/Device.h"

namespace Desktop {

/// Fills in what the game may know of this computer, but for its graphics.
void TellOfMachine(Engine::Device& device);

bool HasSlept();  // since it was asked last

}  // namespace Desktop

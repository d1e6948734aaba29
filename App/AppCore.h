#pragma once

#include "Engine/Event.h"
#include "Engine/Platform/DateTime.h"

namespace QARVO::Dunrail {

/// Stand-in: what the game asks of the device it runs on. It is offline, and its clock is the player's.
class AppCore {
public:
    static Engine::Signal<bool>& OnFocusChanged();  // has focus
    static bool IsNetworkAvailable() { return false; }
    static Engine::DateTime ClientTime() { return Engine::DateTime::Now(); }
};

}  // namespace QARVO::Dunrail

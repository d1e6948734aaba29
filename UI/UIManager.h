#pragma once

#include "UI/Navigation/NavigationManager.h"

namespace QARVO::Dunrail {

/// Stand-in: the root of all screens, while there are none.
class UIManager {
public:
    static UIManager& Instance();
    static bool IsInstantiated() { return true; }

    Dunrail::NavigationManager& NavigationManager() { return _navigationManager; }

private:
    Dunrail::NavigationManager _navigationManager;
};

}  // namespace QARVO::Dunrail

#pragma once

#include <string>

namespace QARVO::Components::VisualStateMachine {

/// For editors alone.
struct VisualStateMachineSettings {
    std::string DataPath;  // where they keep schematics, below the folder of the game's assets
};

}  // namespace QARVO::Components::VisualStateMachine

#pragma once

#include <string>

namespace QARVO::Components::VisualStateMachine {

/// Tells editors, and nobody else, where schematics lie.
struct VisualStateMachineSettings {
    std::string DataPath;  // where they keep schematics, below the folder of the game's assets
};

}  // namespace QARVO::Components::VisualStateMachine

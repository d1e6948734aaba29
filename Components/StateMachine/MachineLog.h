/*
 * Sends error lines about visual state machines to the engine log, under one shared tag.
 */
#pragma once

#include "Engine/Platform/Log.h"

namespace QARVO::Components::VisualStateMachine {

inline void LogMachineError(std::string_view line) {
    Engine::EngineLog().Write(Engine::LogType::Error, "VisualStateMachine", line);
}

}  // namespace QARVO::Components::VisualStateMachine

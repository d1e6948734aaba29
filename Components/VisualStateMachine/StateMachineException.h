#pragma once

#include "Engine/Platform/Exception.h"

namespace QARVO::Components::VisualStateMachine {

class StateMachineException : public Engine::Exception {
public:
    explicit StateMachineException(const std::string& message = "Exception occurred in State Machine.",
                                   std::exception_ptr inner = nullptr)
        : Exception(message, std::move(inner)) {}
};
/// One check took more than a hundred transitions: they lead in a circle.
class StateMachineTransitionLoopException final : public StateMachineException {
    using StateMachineException::StateMachineException;
};
/// A schematic names something that cannot be built.
class StateMachineInstantiationException final : public StateMachineException {
    using StateMachineException::StateMachineException;
};
class StateMachineDeserializationException final : public StateMachineException {
    using StateMachineException::StateMachineException;
};
class StateMachineIOException final : public StateMachineException {
    using StateMachineException::StateMachineException;
};

}  // namespace QARVO::Components::VisualStateMachine

#pragma once

#include "Components/VisualStateMachine/Schematic.h"

#include "Engine/DataObject.h"

namespace QARVO::Components::VisualStateMachine::Instance {

/// Carries a stored state machine, and the engine objects that it names, into the game.
class StateMachineSchematicContainer final : public Engine::DataObject {
public:
    using StateMachineSchematic = Schematic::StateMachineSchematic;

    /// The machine's schematic; read once unless forced. None when its text cannot be read.
    std::shared_ptr<StateMachineSchematic> DeserializeSchematic(bool forceToNotUseCachedSchematic = false);
    std::unique_ptr<StateMachine> ConstructInactive(bool forceToNotUseCachedSchematic = false);
    /// A new machine, enabled; `Evaluate` starts it.
    std::unique_ptr<StateMachine> Construct(bool forceToNotUseCachedSchematic = false);

    // For editors.
    const std::string& Json() const { return _json; }
    void SetJson(std::string json) { _json = std::move(json); }
    Schematic::RuntimeReferenceCollection& References() { return _references; }

private:
    friend void Describe(Engine::TypeBuilder<StateMachineSchematicContainer>& type);

    // Set in content.
    std::string _json;
    Schematic::RuntimeReferenceCollection _references;  // what the text names by id

    std::shared_ptr<StateMachineSchematic> _cachedSchematic;
};

}  // namespace QARVO::Components::VisualStateMachine::Instance

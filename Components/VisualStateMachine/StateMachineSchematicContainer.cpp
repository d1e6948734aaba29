/*
 * Reads the stored text into a schematic, keeps it, and builds state machines from it. Both ways
 * to construct go through DeserializeSchematic, so one read can serve many machines, and each
 * machine belongs to the caller.
 */
#include "Components/VisualStateMachine/StateMachineSchematicContainer.h"

namespace QARVO::Components::VisualStateMachine::Instance {

auto StateMachineSchematicContainer::DeserializeSchematic(bool forceToNotUseCachedSchematic)
    -> std::shared_ptr<StateMachineSchematic> {
    // A failed read leaves nothing in the cache, so the next call tries again. Once a schematic is
    // kept, text from SetJson counts only when forced.
    if (forceToNotUseCachedSchematic || !_cachedSchematic)
        _cachedSchematic = StateMachineSchematic::Deserialize(_json, _references);
    return _cachedSchematic;
}
std::unique_ptr<StateMachine> StateMachineSchematicContainer::ConstructInactive(bool forceToNotUseCachedSchematic) {
    const auto schematic = DeserializeSchematic(forceToNotUseCachedSchematic);
    return schematic ? schematic->Construct(_references) : nullptr;
}
std::unique_ptr<StateMachine> StateMachineSchematicContainer::Construct(bool forceToNotUseCachedSchematic) {
    auto machine = ConstructInactive(forceToNotUseCachedSchematic);
    if (machine)
        machine->SetEnabled(true);
    return machine;
}

void Describe(Engine::TypeBuilder<StateMachineSchematicContainer>& type) {
    type.Base<Engine::DataObject>()
        .Field<&StateMachineSchematicContainer::_json>()
        .Field<&StateMachineSchematicContainer::_references>();
}
static const Engine::Described<StateMachineSchematicContainer> container;

}  // namespace QARVO::Components::VisualStateMachine::Instance

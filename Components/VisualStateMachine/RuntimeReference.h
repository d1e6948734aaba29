#pragma once

#include "Engine/Types.h"

namespace QARVO::Components::VisualStateMachine::Schematic {

/// An engine object that a schematic names by an id, since its text cannot hold it.
struct RuntimeReference {
    std::string id;
    Engine::Ref<Engine::EngineObject> value;
};

class RuntimeReferenceCollection {
public:
    RuntimeReferenceCollection() = default;
    explicit RuntimeReferenceCollection(std::vector<RuntimeReference> references)
        : _references(std::move(references)) {}

    static RuntimeReferenceCollection Empty() { return {}; }
    bool HasID(std::string_view id) const { return Find(id) != nullptr; }
    /// The object, or none when it has been destroyed. Throws when nothing has this id.
    Engine::Ref<Engine::EngineObject> Get(std::string_view id) const;

private:
    friend void Describe(Engine::TypeBuilder<RuntimeReferenceCollection>& type);
    const RuntimeReference* Find(std::string_view id) const;

    std::vector<RuntimeReference> _references;
};

}  // namespace QARVO::Components::VisualStateMachine::Schematic

#pragma once

#include "Components/VisualStateMachine/VisualStateMachineSettings.h"

#include <string>
#include <vector>

namespace Engine {
template <class T>
class TypeBuilder;
}

/// What the designers' tools are told. The game never asks.
namespace QARVO::Components {

class ComponentsManagerSettings {
public:
    const std::vector<std::string>& ComponentZipPath() const { return _componentZipPath; }

private:
    friend void Describe(Engine::TypeBuilder<ComponentsManagerSettings>& type);

    std::vector<std::string> _componentZipPath = {"Components/{0}"};  // by the component's name
};

struct StaticSettings {
    static inline VisualStateMachine::VisualStateMachineSettings VisualStateMachine;
};

}  // namespace QARVO::Components

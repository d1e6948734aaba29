#pragma once

#include "Components/VisualStateMachine/State.h"

namespace QARVO::Dunrail {

class ViewConfig;

/// Opens a view when a state machine enters its state. Nothing uses it yet.
class UINavigationBehaviour final : public Components::VisualStateMachine::Instance::StateBehaviour {
public:
    void StateEntry() override;

private:
    friend void Describe(Engine::TypeBuilder<UINavigationBehaviour>& type);
    Engine::Ref<ViewConfig> _viewConfig;
};

/// Goes back when a state machine enters its state. Nothing uses it yet.
class UINavigationGoBackBehaviour final : public Components::VisualStateMachine::Instance::StateBehaviour {
public:
    void StateEntry() override;
};

}  // namespace QARVO::Dunrail

/*
 * Turns the entry of a state into a navigation, either to a configured view or one step back.
 */
#include "UI/Navigation/NavigationBehaviours.h"

#include "Engine/Types.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

// Used unchecked, so content has to set a view.
void UINavigationBehaviour::StateEntry() { _viewConfig->NavigateToHere(); }
// Refused with a warning while a navigation runs or when only one view is in the history.
void UINavigationGoBackBehaviour::StateEntry() { UIManager::Instance()->NavigationManager().GoBack(); }

using Components::VisualStateMachine::Instance::StateBehaviour;

void Describe(Engine::TypeBuilder<UINavigationBehaviour>& type) {
    type.Base<StateBehaviour>().Field<&UINavigationBehaviour::_viewConfig>();
}
static void Describe(Engine::TypeBuilder<UINavigationGoBackBehaviour>& type) { type.Base<StateBehaviour>(); }
static const Engine::Described<UINavigationBehaviour> uiNavigationBehaviourDescription;
static const Engine::Described<UINavigationGoBackBehaviour> uiNavigationGoBackBehaviourDescription;

}  // namespace QARVO::Dunrail

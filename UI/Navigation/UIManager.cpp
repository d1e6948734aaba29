/*
 * Holds together what all screens share and opens the first view. The parts come either from
 * content, through the fields named in Describe, or from Construct, which builds the bare minimum
 * in code. The loud ways to start end in StartNavigation, which hands _startView to the navigation
 * manager; the silent ones open nothing.
 */
#include "UI/Navigation/UIManager.h"

#include "Engine/Content/MayBeNone.h"
#include "Screens/Rewards/FlyingCurrency.h"
#include "UI/Banners/DropdownPanel.h"
#include "UI/Log.h"
#include "UI/Looks/ColorSchemas.h"
#include "UI/Navigation/InteractionBlocker.h"
#include "UI/Navigation/SliceManager.h"

namespace QARVO::Dunrail {

// Schemas, dropdown panel, flying currency and start view stay empty here, so a view has to be
// given before navigation can start.
UIManager* UIManager::Construct() {
    Engine::SceneObject& root = Engine::CreateObject("Screens");
    auto& manager = root.AddComponent<UIManager>();
    Engine::SceneObject& blocker = Engine::CreateObject("InteractionBlocker");
    blocker.GetTransform().SetParent(&root.GetTransform(), false);
    manager._interactionBlocker = blocker.AddComponent<Dunrail::InteractionBlocker>();
    auto& slices = root.AddComponent<SliceManager>();
    slices.SetSliceRoot(root);
    manager._navigationManager = root.AddComponent<Dunrail::NavigationManager>();
    // Comes last, since it needs the slices with their root set and the blocker.
    manager._navigationManager->SetUp(slices, manager._interactionBlocker);
    return &manager;
}

void UIManager::StartUISystemsWithView(Engine::Ref<ViewConfig> view) {
    _startView = std::move(view);
    StartNavigation();
}
// A silent start leaves _startView in place, so a later call can still open it.
void UIManager::StartUISystems(bool startSilent) {
    if (!startSilent)
        StartNavigation();
}
void UIManager::StartNavigation() {
    if (_startView)
        _navigationManager->NavigateTo(_startView);
    else
        UiLog().Error(
            "UIManager has started UI systems, but was unable to navigate to startView. Did you select a start view in "
            "the UI's template?");
}
// The argument is ignored on purpose: true is passed on whatever the caller asks.
void UIManager::SetSavedInHierarchy(bool /*isSaved*/) { SingletonComponent::SetSavedInHierarchy(true); }

// The two fields without MayBeNone are the ones Construct fills as well; NavigationManager()
// dereferences its field unchecked.
void Describe(Engine::TypeBuilder<UIManager>& type) {
    type.Base<Components::Utilities::SingletonComponentBase>()
        .Field<&UIManager::_startView>(Engine::MayBeNone())
        .Field<&UIManager::_navigationManager>()
        .Field<&UIManager::_interactionBlocker>()
        .Field<&UIManager::_schemas>(Engine::MayBeNone())
        .Field<&UIManager::_dropdownPanel>(Engine::MayBeNone())
        .Field<&UIManager::_flyingCurrencyController>(Engine::MayBeNone())
        .Operation("StartUISystemsWithView", &UIManager::StartUISystemsWithView)
        .Operation("StartUISystemsSilentWithView", &UIManager::StartUISystemsSilentWithView)
        .Operation("StartUISystems", &UIManager::StartUISystems)
        .Operation("OnAbsInitialized", &UIManager::OnAbsInitialized)
        .CreatedAt(UIManager::CreationOrder);
}
static const Engine::Described<UIManager> uIManagerDescription;

}  // namespace QARVO::Dunrail

#pragma once

#include "Foundation/Singletons/SingletonComponent.h"
#include "UI/Navigation/NavigationManager.h"

namespace QARVO::Dunrail {

class DropdownPanel;
class FlyingCurrencyController;
class InteractionBlocker;
class UIColorSchemaProvider;

/// The root of all screens, and where everybody finds what belongs to all of them.
class UIManager final : public Components::Utilities::SingletonComponent<UIManager> {
public:
    /// For runs without screens, and for tools.
    static UIManager* Construct();

    Dunrail::NavigationManager& NavigationManager() const { return *_navigationManager; }
    const Engine::Ref<Dunrail::InteractionBlocker>& InteractionBlocker() const { return _interactionBlocker; }

    const Engine::Ref<UIColorSchemaProvider>& Schemas() const { return _schemas; }               // may be none
    const Engine::Ref<Dunrail::DropdownPanel>& DropdownPanel() const { return _dropdownPanel; }  // may be none
    const Engine::Ref<Dunrail::FlyingCurrencyController>& FlyingCurrencyController() const {     // may be none
        return _flyingCurrencyController;
    }

    // For scene content: opens the first view.
    void StartUISystemsWithView(Engine::Ref<ViewConfig> view);
    void StartUISystemsSilentWithView(Engine::Ref<ViewConfig> view) { _startView = std::move(view); }
    void StartUISystems(bool startSilent);
    void OnAbsInitialized() { StartNavigation(); }

    void SetSavedInHierarchy(bool isSaved) override;  // it always is

private:
    friend void Describe(Engine::TypeBuilder<UIManager>& type);
    void StartNavigation();

    // Set in content.
    Engine::Ref<ViewConfig> _startView;
    Engine::Ref<Dunrail::NavigationManager> _navigationManager;
    Engine::Ref<Dunrail::InteractionBlocker> _interactionBlocker;
    Engine::Ref<UIColorSchemaProvider> _schemas;
    Engine::Ref<Dunrail::DropdownPanel> _dropdownPanel;
    Engine::Ref<Dunrail::FlyingCurrencyController> _flyingCurrencyController;
};

}  // namespace QARVO::Dunrail

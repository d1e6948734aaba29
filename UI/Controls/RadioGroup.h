#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

#include <vector>

namespace QARVO::Dunrail {

class ToggleButton;

/// Of the toggle buttons below it one is on. They count from 0, in the order of the hierarchy.
class RadioGroup final : public Engine::Component {
public:
    Engine::Event<int> OnIndexChosen;

    /// Once. Without `silent` the start button is switched on like any other; one that is on already raises nothing.
    void Initialize(bool silentInitialize, int activeStartIndex);
    bool IsInitialized() const { return _isInitialized; }
    void Choose(int index);  // as a tap on that button does

protected:
    void OnReady() override;

private:
    friend void Describe(Engine::TypeBuilder<RadioGroup>& type);
    void HandleButtonToggled(int index, bool state);

    // Set in content.
    bool _initializeOnAwake = false;  // else a tabbed slice or a tab controller does it
    bool _silentInitialize = false;
    int _activeStartIndex = 0;

    bool _isInitialized = false;
    std::vector<Engine::Ref<ToggleButton>> _toggleButtons;
};

/// Shows one display for each choice of the group beside it. Nothing uses it yet: a TabbedSlice shows its panels.
class TabController final : public Engine::Component {
public:
    void Initialize();  // once

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<TabController>& type);
    void HandleIndexChosen(int index);
    bool HasDisplay(int index) const;
    void HideCurrent();
    void Show(int index);

    // Set in content.
    bool _initializeOnAwake = false;
    bool _silentInitialize = false;  // these two take the place of the group's own
    int _silentInitializeIndex = 0;
    Engine::Ref<Engine::SceneObject> _displayRoot;
    bool _chacheNonCurrentDisplays = false;
    std::vector<Engine::Ref<Engine::SceneObject>> _tabDisplayTemplates;

    struct IndexedPane {
        int index;
        Engine::Ref<Engine::SceneObject> pane;
    };
    bool _isInitialized = false;
    Engine::Ref<RadioGroup> _radioGroup;
    std::vector<IndexedPane> _cache;
    Engine::Ref<Engine::SceneObject> _currentDisplay;
};

}  // namespace QARVO::Dunrail

#pragma once

#include "Analytics/TabNavigation.h"
#include "Foundation/Events/EventChannel.h"
#include "UI/Navigation/Slice.h"
#include "UI/Navigation/ViewConfig.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail {

class BreadcrumbNotificationNode;
class RadioGroup;
class ToggleButton;

/// Which tab a screen opens on, and comes back to.
struct TabbedSliceStateInfo final : StateInfo {
    int SelectedIndex = 0;
};

/// Lets a view open on a certain tab.
class TabbedNavigationContext final : public DefaultNavigationContextBase {
public:
    static constexpr const char* MenuItem = "TabbedNavigationContext";
    std::shared_ptr<StateInfo> GetStateInfo() override;

private:
    friend void Describe(Engine::TypeBuilder<TabbedNavigationContext>& type);
    int _tabIndex = 0;
};

/// The panel of one tab. Its badge, which tells of news in it, rests while it is open.
class TabbedPanel : public Engine::Component {
public:
    void ClearNotification();

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    const Engine::Ref<BreadcrumbNotificationNode>& Badge() const { return _ingameNotificationNode; }

private:
    friend void Describe(Engine::TypeBuilder<TabbedPanel>& type);

    // Set in content.
    Engine::Ref<BreadcrumbNotificationNode> _ingameNotificationNode;  // may be none
    bool _alwaysClearNotifications = false;                           // else only once it has been open

    bool _isVisited = false;
};

/// A slice with several panels, one of which is open, and a tab for each.
///
/// One that is shown again answers each tap once for every time it was prepared: so its slice must not be
/// cached.
class TabbedSlice : public Slice {
public:
    void PrepareShow() override;
    void UpdateContext() override;
    virtual void HandleTabSelected(int index);
    void ChooseTab(int index);

protected:
    void OnCreated() override;
    const std::vector<Engine::Ref<TabbedPanel>>& TabPanels() const { return _tabPanels; }
    int ActiveIndex() const { return _activeIndex; }

private:
    friend void Describe(Engine::TypeBuilder<TabbedSlice>& type);
    std::shared_ptr<TabbedSliceStateInfo> StateOfView() const;

    // Set in content.
    Engine::Ref<RadioGroup> _radioGroup;
    std::vector<Engine::Ref<TabbedPanel>> _tabPanels;  // in the order of the tabs
    bool _forceSingleActiveTabOnAwake = false;
    Engine::Ref<Common::EventChannel> _tabSelectedAudioEvent;  // may be none

    int _activeIndex = -1;
    std::vector<std::uint8_t> _visitedTabs;
    std::shared_ptr<TabbedSliceStateInfo> _stateInfo;
};

/// Opens a view on one of its tabs, when a button is tapped. Nothing uses it yet: a view's TabbedNavigationContext
/// names its tab.
class TabbedNavigation final : public Engine::Component {
public:
    void ExecuteNavigation();

private:
    friend void Describe(Engine::TypeBuilder<TabbedNavigation>& type);
    Engine::Ref<ViewConfig> _navigationTarget;
    int _targetTab = 0;
};

/// Stands beside a tab's button and reports when it is switched on.
class TabSelectionReporter final : public Engine::Component {
protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<TabSelectionReporter>& type);

    // Set in content.
    std::string _tabName;
    Engine::Ref<ToggleButton> _toggleButton;
    Engine::Ref<EventChannelTabNavigation> _tabNavigationEvent;
    Engine::Ref<ViewConfig> _viewConfig;

    Engine::Subscription _listening;
};

}  // namespace QARVO::Dunrail

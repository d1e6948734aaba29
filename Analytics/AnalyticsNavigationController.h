#pragma once

#include "Analytics/TabNavigation.h"
#include "Engine/Component.h"
#include "Engine/Event.h"

#include <vector>

namespace QARVO::Dunrail::Meta {

/// Tells which screens players go to, and how long they stay. Only those count that are listed.
class AnalyticsNavigationController final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<AnalyticsNavigationController>& type);
    using View = Engine::Ref<ViewConfig>;

    static bool ShouldReportEvent();
    void HandleNavigatedToView(const View& view);
    void HandleNavigationToTab(const TabNavigation& tab);
    void TrackView(const View& view, const std::string& tabName);

    // Set in content.
    Engine::Ref<EventChannelTabNavigation> _navigationToTabEvent;
    std::vector<View> _trackedViews;
    std::vector<TabNavigation> _trackedTabNavigations;
    bool _debug = false;  // log what is heard

    TabNavigation _current;
    bool _timerActive = false;  // not on a screen that doesn't count
    float _timeInCurrentView = 0.0f;
    Engine::Subscription _viewChanges, _tabChanges;
};

}  // namespace QARVO::Dunrail::Meta

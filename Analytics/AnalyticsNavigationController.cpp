/*
 * Reports a screen_shown event when the player moves from one listed screen to another, with the
 * time spent on the one before. Views come from the navigation manager and tabs from an event
 * channel; both handlers set _timerActive and pass listed screens to TrackView. OnUpdate adds up
 * the time while that flag is set. TrackView compares the screen with _current, and on a change it
 * sends the event and starts the time anew.
 */
#include "Analytics/AnalyticsNavigationController.h"

#include "Analytics/AnalyticsManager.h"
#include "Analytics/Descriptions.h"
#include "App/AppManagers.h"
#include "Engine/Platform/Log.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/General.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Navigation/ViewConfig.h"

#include <algorithm>
#include <cmath>

namespace QARVO::Dunrail::Meta {

class ScreenShownEvent final : public AnalyticsDataEvent {
public:
    ScreenShownEvent() : AnalyticsDataEvent("screen_shown") {}
    // Returns a reference to the event itself, so that a temporary one can be handed to LogEvent,
    // which takes a non-const reference. Clear comes first, so parameters don't pile up when one
    // event is configured twice.
    ScreenShownEvent& Configure(const std::string& next, const std::string& previous, float secondsOnPrevious) {
        Clear();
        AddParameter("next_screen", next);
        AddParameter("previous_screen", previous);
        // Rounds to whole milliseconds, a half to the even side in the usual rounding mode: 0.0625
        // seconds are 62.5 and give 62.
        AddParameter("previous_screen_time_msec", static_cast<int>(std::nearbyint(secondsOnPrevious * 1000.0f)));
        return *this;
    }
};

// A view called 12_Main_Shop with the tab Offers gives Shop.Offers, and without a tab Shop. With
// no view and no tab, as before the first listed screen, the name is that of an empty ScreenName.
static std::string NameOfScreen(const TabNavigation& screen) {
    const std::string view = SplitViewConfig(screen.ViewConfig).Name;
    return screen.Name.empty() ? view : view + "." + screen.Name;
}

void AnalyticsNavigationController::OnCreated() {
    _viewChanges = UIManager::Instance()->NavigationManager().OnNavigationStarted.Subscribe(
        {this, &AnalyticsNavigationController::HandleNavigatedToView});
    // The channel is optional; without it just views are followed.
    if (_navigationToTabEvent)
        _tabChanges = _navigationToTabEvent->Subscribe({this, &AnalyticsNavigationController::HandleNavigationToTab});
}
void AnalyticsNavigationController::OnUpdate() {
    if (_timerActive)
        _timeInCurrentView += Engine::Time::Delta();
}
bool AnalyticsNavigationController::ShouldReportEvent() {
    const auto* const general = GameDataManager::Instance().General();
    return general && general->TrackScreenShownEvent;
}

void AnalyticsNavigationController::HandleNavigatedToView(const View& view) {
    if (_debug)
        Engine::LogInfo("HandleNavigatedToView " + view->Name());
    if (!ShouldReportEvent())
        return;
    // A screen that isn't listed stops the clock but leaves _current alone. After 4 seconds on A,
    // 10 on an unlisted screen and 3 more on A, going to B reports 7000 msec for A.
    _timerActive = std::ranges::find(_trackedViews, view) != _trackedViews.end();
    if (_timerActive)
        TrackView(view, "");
}
void AnalyticsNavigationController::HandleNavigationToTab(const TabNavigation& tab) {
    if (_debug)
        Engine::LogInfo("HandleNaviationToTab. View: " + tab.ViewConfig->Name() + " Tab: " + tab.Name);
    if (!ShouldReportEvent())
        return;
    // The view and the name of the tab must both match an entry. A tab can count though its view
    // isn't listed by itself: the view stops the clock and the tab starts it again.
    _timerActive = std::ranges::find(_trackedTabNavigations, tab) != _trackedTabNavigations.end();
    if (_timerActive)
        TrackView(tab.ViewConfig, tab.Name);
}
void AnalyticsNavigationController::TrackView(const View& view, const std::string& tabName) {
    if (_debug) {
        Engine::LogInfo("tracking view " + view->Name() + ". " + tabName);
        if (_current.ViewConfig)
            Engine::LogInfo("previous: " + _current.ViewConfig->Name() + " tab " + _current.Name);
    }
    const TabNavigation next{tabName, view};
    if (next == _current)
        return;  // the time goes on
    // The old screen is moved out before the event is built, since both names are needed and
    // _current must already be the new one.
    const TabNavigation previous = std::exchange(_current, next);
    AppManagers::Analytics().LogEvent(ScreenShownEvent().Configure(NameOfScreen(next), NameOfScreen(previous),
                                                                   std::exchange(_timeInCurrentView, 0.0f)));
}

// Not static, because the friend declaration in the header has already given it external linkage.
void Describe(Engine::TypeBuilder<AnalyticsNavigationController>& type) {
    using C = AnalyticsNavigationController;
    type.Base<Engine::Component>()
        .Field<&C::_navigationToTabEvent>()
        .Field<&C::_trackedViews>()
        .Field<&C::_trackedTabNavigations>()
        .Field<&C::_debug>();
}
static const Engine::Described<AnalyticsNavigationController> analyticsNavigationController;

}  // namespace QARVO::Dunrail::Meta

/*
 * Puts today's live event on the screen, in a tab or in a pop-up, by copying the panel template
 * mapped to the event's id. Both hosts take the active event from LiveEvents and hand its id and
 * end time to ShowPanel, which builds the panel, passes it the camera and models root, and then
 * its data. While shown they refresh the time left and listen for processed game data, which
 * replaces a panel whose event is over. Hiding goes through CleanupPanel, which ends that
 * listening. A tabbed slice that records the event as seen and a button with two looks complete
 * the set.
 */
#include "Screens/Events/DailyEvents.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Sprite.h"
#include "GameData/GameDataManager.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Meta/Notices/InGameNotificationsHelper.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Events/DailyEventPanel.h"
#include "UI/Log.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Readouts/TimeWidgets.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Meta::AppManagers;

void DailyEventAndChallengeSlice::HandleTabSelected(int index) {
    TabbedSlice::HandleTabSelected(index);
    if (index == DailyEventTabIndex)
        OnDailyEventSelected();
}
void DailyEventAndChallengeSlice::OnDailyEventSelected() {
    AppManagers::InGameNotifications().RemoveNotification(Meta::InGameNotificationsHelper::NewDailyNotification(),
                                                          Meta::UINotificationType::Generic);
    // With no event running there is no id to store, so the last one seen stays as it was.
    if (const auto* const event = AppManagers::LiveEvents().GetActiveDailyEvent())
        Meta::ProfileManager::Current()->UISeen.SetLastSeenDailyEvent(event->EventId);
}

// The members of this template are defined here and not in the header, so a new kind of host has
// to be instantiated in this source file, as the tab and the pop-up are.
template <class Host>
void DailyEventHost<Host>::ShowPanel(const std::string& eventId, Engine::DateTime endTime) {
    _eventEndTime = endTime;
    const auto mapping = std::ranges::find(_panelMappings, eventId, &DailyEventPanelMapping::EventId);
    if (mapping != _panelMappings.end()) {
        DestroyPanel();
        // The mapping holds a template, so a copy is made under the panel root and the template
        // can serve again.
        _eventPanel = Engine::Copy(*mapping->Panel, _panelRoot.Get());
    } else {
        UiLog().Error("Events.screen has no panel for \"" + eventId + "\"");
    }
    if (!_eventPanel)
        return;
    // The order matters: a panel may move its models under the given root while it takes its data,
    // and without a root they would stay inside the panel.
    _eventPanel->SetRenderElements(_renderCamera, _renderModelsRoot);
    _eventPanel->SetData(eventId);
    UpdateTime();
    _navigationToTabEvent->Raise(TabNavigation{mapping == _panelMappings.end() ? std::string() : mapping->AnalyticsName,
                                               UIManager::Instance()->NavigationManager().CurrentView()});
}
template <class Host>
void DailyEventHost<Host>::UpdateTime() {
    if (_eventPanel && _eventPanel->TimeIndicator())
        _eventPanel->TimeIndicator()->SetTimeSpan(_eventEndTime - AppCore::ClientTime());
}
template <class Host>
void DailyEventHost<Host>::FollowTheDays() {
    _newDay =
        Meta::GameDataManager::Instance().OnGameDataProcessed.Subscribe({this, &DailyEventHost::ShowNextWhenOver});
}
template <class Host>
void DailyEventHost<Host>::ShowNextWhenOver() {
    // Game data can be processed in the middle of an event. If the event ends at 12:00, processing
    // at 11:50 changes nothing, while processing at 12:05 replaces the panel. Without a panel the
    // check is passed each time, so an event that comes with new data can still appear.
    if (_eventPanel && AppCore::ClientTime() < _eventEndTime)
        return;  // a film may be on for it
    // The pop-up's ShowToday doesn't remove a panel itself. Removing it here makes HasPanel false
    // when no event follows, and that is what lets the pop-up close.
    DestroyPanel();
    ShowToday();
}
template <class Host>
void DailyEventHost<Host>::CleanupPanel() {
    // Ended first, so that data processed while the host is hidden builds no panel. The panel
    // object itself stays until DestroyPanel or the end of its parent.
    _newDay.End();
    if (_eventPanel)
        _eventPanel->Cleanup();
}
template <class Host>
void DailyEventHost<Host>::DestroyPanel() {
    if (_eventPanel)
        Engine::Destroy(_eventPanel->Object());
    // HasPanel reads this reference, so it is emptied along with the object.
    _eventPanel = {};
}

void DailyEventTab::OnEnabled() {
    TabbedPanel::OnEnabled();
    ShowToday();
    FollowTheDays();
}
void DailyEventTab::ShowToday() {
    DestroyPanel();
    if (const auto* const event = AppManagers::LiveEvents().GetActiveDailyEvent())
        ShowPanel(event->EventId, event->TimeSlot.EndTime);
    if (_noEventsRoot)
        _noEventsRoot->SetActive(!HasPanel());  // newer game data may bring events that this release can't show
}
void DailyEventTab::OnDisabled() {
    TabbedPanel::OnDisabled();
    CleanupPanel();
}

void DailyEventPopUpSlice::PrepareShow() {
    Slice::PrepareShow();
    ShowToday();
    FollowTheDays();
}
void DailyEventPopUpSlice::ShowToday() {
    if (const auto* const event = AppManagers::LiveEvents().GetActiveDailyEvent())
        ShowPanel(event->EventId, event->TimeSlot.EndTime);
}
void DailyEventPopUpSlice::UpdateSlice() {
    Slice::UpdateSlice();
    // Leaving takes both conditions. When going back isn't possible yet, the slice stays open and
    // tries again at the next update.
    if (!HasPanel() && CanGoBack())
        return UIManager::Instance()->NavigationManager().GoBack();
    UpdateTime();
}
void DailyEventPopUpSlice::PrepareHide() {
    Slice::PrepareHide();
    CleanupPanel();
}

void DailyEventsButtonWidget::OnReady() {
    const Meta::ChallengeManager& challenges = AppManagers::Challenges();
    const auto profile = Meta::ProfileManager::Current();
    // Special means either an introduction that a qualified player hasn't seen or a reward not yet
    // claimed. Without a profile the button keeps its regular look, even if a reward is waiting.
    const bool isSpecial = profile && ((challenges.DoesPlayerQualify() && !profile->Challenge.OnboardingShown) ||
                                       challenges.HasUnclaimedReward());
    _buttonImage->SetSprite(isSpecial ? _specialSprite : _regularSprite);
}

static void Describe(Engine::TypeBuilder<DailyEventPanelMapping>& type) {
    type.Field<&DailyEventPanelMapping::EventId>()
        .Field<&DailyEventPanelMapping::AnalyticsName>()
        .Field<&DailyEventPanelMapping::Panel>();
}
void Describe(Engine::TypeBuilder<DailyEventAndChallengeSlice>& type) {
    type.Base<TabbedSlice>().Field<&DailyEventAndChallengeSlice::DailyEventTabIndex>();
}
template <class Host>
void DescribeHost(Engine::TypeBuilder<DailyEventHost<Host>>& type) {
    using Self = DailyEventHost<Host>;
    // Both hosts share this one description. The base type depends on Host, hence the word
    // "template" before Base.
    type.template Base<Host>()
        .Field("_panelMappings", &Self::_panelMappings)
        .Field("_panelRoot", &Self::_panelRoot)
        .Field("_renderCamera", &Self::_renderCamera)
        .Field("_renderModelsRoot", &Self::_renderModelsRoot)
        .Field("_navigationToTabEvent", &Self::_navigationToTabEvent);
}
static void Describe(Engine::TypeBuilder<DailyEventHost<TabbedPanel>>& type) { DescribeHost(type); }
static void Describe(Engine::TypeBuilder<DailyEventHost<Slice>>& type) { DescribeHost(type); }
void Describe(Engine::TypeBuilder<DailyEventTab>& type) {
    type.Base<DailyEventHost<TabbedPanel>>().Field<&DailyEventTab::_noEventsRoot>(Engine::MayBeNone());
}
static void Describe(Engine::TypeBuilder<DailyEventPopUpSlice>& type) { type.Base<DailyEventHost<Slice>>(); }
void Describe(Engine::TypeBuilder<DailyEventsButtonWidget>& type) {
    type.Base<Engine::Component>()
        .Field<&DailyEventsButtonWidget::_buttonImage>()
        .Field<&DailyEventsButtonWidget::_regularSprite>()
        .Field<&DailyEventsButtonWidget::_specialSprite>();
}
static const Engine::Described<DailyEventPanelMapping> dailyEventPanelMapping;
static const Engine::Described<DailyEventAndChallengeSlice> dailyEventAndChallengeSlice;
static const Engine::Described<DailyEventHost<TabbedPanel>> dailyEventTabHost;
static const Engine::Described<DailyEventHost<Slice>> dailyEventPopUpHost;
static const Engine::Described<DailyEventTab> dailyEventTab;
static const Engine::Described<DailyEventPopUpSlice> dailyEventPopUpSlice;
static const Engine::Described<DailyEventsButtonWidget> dailyEventsButtonWidget;

}  // namespace QARVO::Dunrail

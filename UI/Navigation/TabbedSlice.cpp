/*
 * Keeps one panel of a tabbed slice open and remembers which, in a state object that lives in the
 * navigation context. TabbedNavigationContext and TabbedNavigation put the wanted tab into a new
 * state; PrepareShow and UpdateContext fetch it and pass it to the radio group, whose choice comes
 * back through HandleTabSelected, which switches the panels and writes the index into the state.
 * The slice therefore needs its context before PrepareShow, as SliceManager::ShowSlice provides.
 * Panels look after their badges in their own enable and disable hooks.
 */
#include "UI/Navigation/TabbedSlice.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Events/DescribeChannel.h"
#include "UI/Controls/Buttons.h"
#include "UI/Controls/RadioGroup.h"
#include "UI/Navigation/ViewConfig.h"
#include "UI/Readouts/Breadcrumbs.h"

namespace QARVO::Dunrail {

// A new object each time: UpdateContext tells a new request from a return by the object, not by
// the index in it.
std::shared_ptr<StateInfo> TabbedNavigationContext::GetStateInfo() {
    auto state = std::make_shared<TabbedSliceStateInfo>();
    state->SelectedIndex = _tabIndex;
    return state;
}

void TabbedPanel::OnEnabled() {
    // Never taken back, so after one opening ClearNotification works on this panel for as long as
    // it lives.
    _isVisited = true;
    if (_ingameNotificationNode)
        _ingameNotificationNode->Object().SetActive(false);
}
void TabbedPanel::OnDisabled() {
    if (_ingameNotificationNode)
        _ingameNotificationNode->Object().SetActive(true);
}
void TabbedPanel::ClearNotification() {
    if (_ingameNotificationNode && (_alwaysClearNotifications || _isVisited))
        _ingameNotificationNode->ClearNotification();
}

void TabbedSlice::OnCreated() {
    // One flag for each panel, so that HandleTabSelected can write by tab index.
    _visitedTabs.assign(_tabPanels.size(), 0);
    if (!_forceSingleActiveTabOnAwake)
        return;
    bool isOneOpen = false;
    // The first active panel finds false and stays open, later ones find true and are closed: with
    // 1 and 3 active, 3 goes. Inactive panels don't reach the exchange and so don't count.
    for (const auto& panel : _tabPanels)
        if (panel && panel->Object().IsActiveInTree() && std::exchange(isOneOpen, true))
            panel->Object().SetActive(false);
}
void TabbedSlice::PrepareShow() {
    Slice::PrepareShow();
    // The handler is added before Initialize, so a choice that the group raises there isn't
    // missed. The state must be set by then too, since the handler writes into it.
    _radioGroup->OnIndexChosen.Add({this, &TabbedSlice::HandleTabSelected});
    _stateInfo = StateOfView();
    _radioGroup->Initialize(false, _stateInfo->SelectedIndex);
}
std::shared_ptr<TabbedSliceStateInfo> TabbedSlice::StateOfView() const {
    if (auto state = NavigationContext()->TryGet<TabbedSliceStateInfo>())
        return state;
    auto state = std::make_shared<TabbedSliceStateInfo>();
    // A state made here starts on tab 0 and goes into the context as well, so that the tab chosen
    // later can be found there again.
    NavigationContext()->Set<TabbedSliceStateInfo>(state);
    return state;
}
/// Another view may show this slice, too, on another tab or for something else. Who comes back from a pop-up finds all
/// as he left it.
void TabbedSlice::UpdateContext() {
    Slice::UpdateContext();
    const auto state = StateOfView();
    // Pointers are compared. The same object means that the view has come back, and nothing is
    // touched; another one is kept and acted upon, even if its index is the same.
    if (std::exchange(_stateInfo, state) == state)
        return;
    if (state->SelectedIndex != _activeIndex)
        return ChooseTab(state->SelectedIndex);
    // The right tab is open, but for a new request. Switching the panel off and on runs its
    // disable and enable hooks again, so it can start afresh.
    _tabPanels.at(_activeIndex)->Object().SetActive(false);
    _tabPanels.at(_activeIndex)->Object().SetActive(true);
}
void TabbedSlice::ChooseTab(int index) { _radioGroup->Choose(index); }
void TabbedSlice::HandleTabSelected(int index) {
    // An index without a panel changes nothing: the open tab and the stored choice stay.
    if (index < 0 || index >= std::ssize(_tabPanels))
        return;
    _stateInfo->SelectedIndex = index;  // whoever comes back finds it open
    _activeIndex = index;
    _visitedTabs[index] = 1;
    for (int i = 0; i < std::ssize(_tabPanels); ++i)
        if (_tabPanels[i])
            _tabPanels[i]->Object().SetActive(i == index);
    // A choice made before the group is initialized is silent, so opening the slice needn't sound
    // like a tap.
    if (_tabSelectedAudioEvent && _radioGroup->IsInitialized())
        _tabSelectedAudioEvent->Raise();
}

void TabbedNavigation::ExecuteNavigation() {
    // The target may be none in content; then a tap does nothing.
    if (!_navigationTarget)
        return;
    auto state = std::make_shared<TabbedSliceStateInfo>();
    state->SelectedIndex = _targetTab;
    _navigationTarget->NavigateToHere(std::move(state));
}

void TabSelectionReporter::OnCreated() {
    // The subscription is kept in a member because the handler uses this component. Switching a
    // tab off isn't reported.
    _listening = _toggleButton->OnToggledOn.Subscribe(
        {this, [this] { _tabNavigationEvent->Raise(TabNavigation{_tabName, _viewConfig}); }});
}

void Describe(Engine::TypeBuilder<TabbedNavigationContext>& type) {
    type.Base<DefaultNavigationContextBase>().Field<&TabbedNavigationContext::_tabIndex>();
}
void Describe(Engine::TypeBuilder<TabbedPanel>& type) {
    // MayBeNone goes with the null tests in the hooks above; a field without it, such as the radio
    // group below, is used untested and has to be set.
    type.Base<Engine::Component>()
        .Field<&TabbedPanel::_ingameNotificationNode>(Engine::MayBeNone())
        .Field<&TabbedPanel::_alwaysClearNotifications>();
}
void Describe(Engine::TypeBuilder<TabbedSlice>& type) {
    type.Base<Slice>()
        .Field<&TabbedSlice::_radioGroup>()
        .Field<&TabbedSlice::_tabPanels>()
        .Field<&TabbedSlice::_forceSingleActiveTabOnAwake>()
        .Field<&TabbedSlice::_tabSelectedAudioEvent>(Engine::MayBeNone());
}
// The operation's name is a string, which doesn't follow when the method is renamed.
void Describe(Engine::TypeBuilder<TabbedNavigation>& type) {
    type.Base<Engine::Component>()
        .Field<&TabbedNavigation::_navigationTarget>(Engine::MayBeNone())
        .Field<&TabbedNavigation::_targetTab>()
        .Operation("ExecuteNavigation", &TabbedNavigation::ExecuteNavigation);
}
// These fields are public, so no friend declaration is needed and the function can stay local to
// this file.
static void Describe(Engine::TypeBuilder<TabNavigation>& type) {
    type.Field<&TabNavigation::Name>().Field<&TabNavigation::ViewConfig>();
}
void Describe(Engine::TypeBuilder<TabSelectionReporter>& type) {
    type.Base<Engine::Component>()
        .Field<&TabSelectionReporter::_tabName>()
        .Field<&TabSelectionReporter::_toggleButton>()
        .Field<&TabSelectionReporter::_tabNavigationEvent>()
        .Field<&TabSelectionReporter::_viewConfig>();
}
static const Engine::Described<TabbedNavigationContext> tabbedNavigationContextDescription;
static const Engine::Described<TabbedPanel> tabbedPanelDescription;
static const Engine::Described<TabbedSlice> tabbedSliceDescription;
static const Engine::Described<TabbedNavigation> tabbedNavigationDescription;
static const Engine::Described<TabNavigation> tabNavigationDescription;
static const Common::DescribedChannel<EventChannelTabNavigation> eventChannelTabNavigationDescription;
static const Engine::Described<TabSelectionReporter> tabSelectionReporterDescription;

}  // namespace QARVO::Dunrail

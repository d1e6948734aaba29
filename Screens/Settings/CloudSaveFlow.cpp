/*
 * Switches the cloud save page between its online and offline elements, and takes the player home
 * when a merged profile turns out to have the run tutorial behind it. Show notes whether the
 * tutorial is still open; a later merge that completes it raises the overlay and requests a theme
 * reload. OnUpdate then waits for the preparation to end before it navigates.
 */
#include "Screens/Settings/CloudSaveFlow.h"

#include "App/AppManagers.h"
#include "Backend/Accounts/AuthManager.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Profile/ProfileManager.h"
#include "Screens/Settings/CloudSaveProviderWidget.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

void CloudSaveFlow::OnEnabled() {
    _merged = Meta::AppManagers::Profiles().OnProfileMerged.Subscribe(
        {this, [this](Meta::ProfileModel&) { HandleProfileMerged(); }});
}
void CloudSaveFlow::OnDisabled() {
    _merged.End();
    // Clearing the flag also keeps a later enabling from resuming this reload and navigating home.
    if (std::exchange(_reloadingTheme, false))  // else the overlay would stay for good
        _updateThinkingOverlay->Raise(false);
}

void CloudSaveFlow::HandleRefreshWidgets() {
    for (const auto& widget : _widgets) {
        // The provider's state is refreshed first, since the visuals are drawn after it.
        widget->SocialProviderWidget()->RefreshState();
        widget->RefreshVisuals();
    }
}
void CloudSaveFlow::Show(const Elements& shown, const Elements& hidden) {
    _isInTutorialState = !Meta::ProfileManager::IsRunTutorialCompleted();
    HandleRefreshWidgets();
    // Hiding comes first, so an element that is in both lists ends up visible.
    for (const auto& element : hidden)
        element->SetActive(false);
    for (const auto& element : shown)
        element->SetActive(true);
}
void CloudSaveFlow::ShowOnline() {
    Show(_onlineElements, _offlineElements);
    // Set after Show, so this decision stands even if the disclaimer is among the elements.
    if (_facebookDisclaimer)
        _facebookDisclaimer->SetActive(
            Meta::AppManagers::Auth().SocialIntegration().IsProviderAllowed(Auth::Meta::AuthProvider::Facebook));
}
void CloudSaveFlow::ShowOffline() { Show(_offlineElements, _onlineElements); }

void CloudSaveFlow::HandleProfileMerged() {
    if (!_isInTutorialState || !Meta::ProfileManager::IsRunTutorialCompleted())
        return;
    _updateThinkingOverlay->Raise(true);
    _reloadThemeVariable->SetValue(true);
    _reloadingTheme = true;
    _frameOfReload = Engine::Time::Frame();
}
// For a request in frame 100, frames 100 and 101 are skipped; from 102 on the variable is trusted.
void CloudSaveFlow::OnUpdate() {
    // The run takes the request in its next frame, and only then says that it prepares.
    if (!_reloadingTheme || Engine::Time::Frame() <= _frameOfReload + 1 || _preparingVariable->Value())
        return;
    // Cleared before navigating, so that OnDisabled does not lower the overlay a second time.
    _reloadingTheme = false;
    _updateThinkingOverlay->Raise(false);
    UIManager::Instance()->NavigationManager().NavigateTo(_homeView);
}

void Describe(Engine::TypeBuilder<CloudSaveFlow>& type) {
    type.Base<Engine::Component>()
        .Field<&CloudSaveFlow::_widgets>()
        .Field<&CloudSaveFlow::_offlineElements>()
        .Field<&CloudSaveFlow::_onlineElements>()
        .Field<&CloudSaveFlow::_facebookDisclaimer>(Engine::MayBeNone())
        .Field<&CloudSaveFlow::_preparingVariable>()
        .Field<&CloudSaveFlow::_reloadThemeVariable>()
        .Field<&CloudSaveFlow::_homeView>()
        .Field<&CloudSaveFlow::_updateThinkingOverlay>()
        .Operation("HandleRefreshWidgets", &CloudSaveFlow::HandleRefreshWidgets);
}
static const Engine::Described<CloudSaveFlow> cloudSaveFlow;

}  // namespace QARVO::Dunrail

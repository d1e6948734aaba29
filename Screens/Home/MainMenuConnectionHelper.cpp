/*
 * Adds up, frame by frame, how long the player has been offline at home, and raises one warning
 * when the threshold is reached. The return of the network resets both the time and the flag.
 */
#include "Screens/Home/MainMenuConnectionHelper.h"

#include "App/AppCore.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "UI/Banners/UserWarningDropdown.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

bool MainMenuConnectionHelper::IsAtHome() const {
    const NavigationManager& navigation = UIManager::Instance()->NavigationManager();
    return navigation.HasCurrentView() && navigation.CurrentView() == _homeView;
}
void MainMenuConnectionHelper::OnUpdate() {
    if (AppCore::IsNetworkAvailable()) {
        _offlineTime = 0.0f;
        _hasNotifiedOffline = false;
        return;
    }
    if (_hasNotifiedOffline || !IsAtHome())
        return;
    // Time away from home is not counted, but what was counted stays: 4 seconds before a run and 2
    // after it reach the default of 6.
    _offlineTime += Engine::Time::Delta();
    if (_offlineTime < _offlineTimeThreshold)
        return;
    _hasNotifiedOffline = true;
    _userWarningEvent->Raise(UserWarning::Offline());
}

void Describe(Engine::TypeBuilder<MainMenuConnectionHelper>& type) {
    type.Base<Engine::Component>()
        .Field<&MainMenuConnectionHelper::_offlineTimeThreshold>()
        .Field<&MainMenuConnectionHelper::_homeView>()
        .Field<&MainMenuConnectionHelper::_userWarningEvent>();
}
static const Engine::Described<MainMenuConnectionHelper> mainMenuConnectionHelper;

}  // namespace QARVO::Dunrail

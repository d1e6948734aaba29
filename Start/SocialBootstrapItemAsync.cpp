/*
 * Starts the sign-in providers with the player's consent, and then lets the question about
 * notifications and the fetches go on together. The step ends when all of them have.
 */
#include "Start/SocialBootstrapItemAsync.h"

#include "App/AppManagers.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Friends/FriendsManager.h"
#include "Engine/Types.h"
#include "Meta/Competition/TopRunManager.h"
#include "Meta/Notices/DeviceNotificationsManager.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail {

Engine::Task<void> SocialBootstrapItemAsync::RefreshImplementation() {
    Meta::AuthManager& auth = Meta::AppManagers::Auth();
    co_await auth.SocialIntegration().InitializeProviders(
        Meta::ProfileManager::Current()->DataConsent.IsConsentGiven());
    // Asked for before the fetches but awaited after them, so that a slow answer doesn't hold them
    // up.
    const Engine::Task<void> permission = Meta::AppManagers::DeviceNotifications().RequestAuthorization(false);
    std::vector<Engine::Task<bool>> requests;
    // Friends are fetched only with a provider connected, the tournament in any case.
    if (auth.IsConnectedToAnyProvider())
        requests.push_back(Meta::AppManagers::Friends().FetchAndCacheFriendsAsync());
    requests.push_back(Meta::AppManagers::TopRun().FetchAndSetTournamentAsync(true));
    co_await Engine::WhenAll(std::move(requests));
    co_await permission;
}

void Describe(Engine::TypeBuilder<SocialBootstrapItemAsync>& type) { type.Base<BootstrapItemAsync>(); }
static const Engine::Described<SocialBootstrapItemAsync> social;

}  // namespace QARVO::Dunrail

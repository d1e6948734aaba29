/*
 * Gives the services and the sign-in the back end's address, then waits until the user is
 * initialized.
 */
#include "App/Start/AuthenticationBootstrapItemAsync.h"

#include "App/AppManagers.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Requests/AppServices.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

// Stand-in: the published game data will name the address.
static constexpr const char* metaServiceUrl = "https://backend.test";

Engine::Task<void> AuthenticationBootstrapItemAsync::RefreshImplementation() {
    Meta::AppServices::Instance().SetupEndpoint(metaServiceUrl);
    Meta::AuthManager& auth = Meta::AppManagers::Auth();
    // The version is appended with nothing in between, so any separator has to be part of it. The
    // address must be set before InitializeUser.
    auth.Setup(std::string(metaServiceUrl) + AuthServiceVersion);
    co_await auth.InitializeUser();
}

void Describe(Engine::TypeBuilder<AuthenticationBootstrapItemAsync>& type) { type.Base<BootstrapItemAsync>(); }
static const Engine::Described<AuthenticationBootstrapItemAsync> authentication;

}  // namespace QARVO::Dunrail

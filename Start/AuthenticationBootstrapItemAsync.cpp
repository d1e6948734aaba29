/*
 * Points the authentication manager at the back end and waits until it has dealt with the user.
 * The address comes from the delivery helper, which must be initialized first.
 */
#include "Start/AuthenticationBootstrapItemAsync.h"

#include "App/AppManagers.h"
#include "Backend/Accounts/AuthManager.h"
#include "Engine/Types.h"
#include "GameData/Delivery/TolvarHelperAsync.h"

namespace QARVO::Dunrail {

Engine::Task<void> AuthenticationBootstrapItemAsync::RefreshImplementation() {
    Meta::AuthManager& auth = Meta::AppManagers::Auth();
    // Must come before InitializeUser(), which relies on this address. The version brings its own
    // slash.
    auth.Setup(TolvarHelperAsync::Instance().MetaServiceUrl() + AuthServiceVersion);
    co_await auth.InitializeUser();
}

void Describe(Engine::TypeBuilder<AuthenticationBootstrapItemAsync>& type) { type.Base<BootstrapItemAsync>(); }
static const Engine::Described<AuthenticationBootstrapItemAsync> authentication;

}  // namespace QARVO::Dunrail

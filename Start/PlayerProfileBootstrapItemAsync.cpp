/*
 * Waits for the load and leaves the outcome with the profile manager, where
 * SynchronizationBootstrapItemAsync asks for it and FinishProfileBootstrapItemAsync makes it the
 * active profile.
 */
#include "Start/PlayerProfileBootstrapItemAsync.h"

#include "App/AppManagers.h"
#include "Engine/Types.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail {

Engine::Task<void> PlayerProfileBootstrapItemAsync::RefreshImplementation() {
    co_await Meta::AppManagers::Profiles().LoadProfile();  // the files are read by a worker
}

void Describe(Engine::TypeBuilder<PlayerProfileBootstrapItemAsync>& type) { type.Base<BootstrapItemAsync>(); }
static const Engine::Described<PlayerProfileBootstrapItemAsync> playerProfileStep;

}  // namespace QARVO::Dunrail

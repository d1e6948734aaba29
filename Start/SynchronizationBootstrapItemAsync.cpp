/*
 * Brings together what was loaded side by side: it waits for the local and the remote progress,
 * then for the game data, and only then tells analytics the experiment and lets the pools work.
 */
#include "Start/SynchronizationBootstrapItemAsync.h"

#include "Analytics/AnalyticsManager.h"
#include "App/AppManagers.h"
#include "Components/Pools/PoolManager.h"
#include "Engine/Types.h"
#include "GameData/Delivery/TolvarHelperAsync.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail {

Engine::Task<void> SynchronizationBootstrapItemAsync::RefreshImplementation() {
    const Meta::ProfileManager& profiles = Meta::AppManagers::Profiles();
    while (!profiles.IsLocalPrepared() || !profiles.IsRemotePrepared())
        co_await Engine::Yield();
    TolvarHelperAsync& gameData = TolvarHelperAsync::Instance();
    co_await gameData.WaitForData();
    const Tolvar::ClientExperiment experiment = gameData.Experiment();
    Meta::AppManagers::Analytics().SetExperimentProperties(experiment.Experiment, experiment.Variant);

    // A larger budget than the 10 that RunSystemsBootstrapItemAsync sets before the home screen.
    // It is set before balancing is turned on, so that it holds from the start.
    Components::PoolManager::SetBalancingBudgetMS(50);  // nobody plays yet
    Components::PoolManager::SetBalancingEnabled(true);
}

void Describe(Engine::TypeBuilder<SynchronizationBootstrapItemAsync>& type) { type.Base<BootstrapItemAsync>(); }
static const Engine::Described<SynchronizationBootstrapItemAsync> synchronizationStep;

}  // namespace QARVO::Dunrail

/*
 * Waits until Firebase is initialized, hands the experiment and variant of its remote
 * configuration to the client manifest's set-up, and starts the background loading only after that
 * set-up has finished.
 */
#include "Start/TolvarBootstrapItemAsync.h"

#include "Analytics/FirebaseInitHelper.h"
#include "App/AppCore.h"
#include "Engine/Types.h"
#include "GameData/Delivery/TolvarHelperAsync.h"

namespace QARVO::Dunrail {

Engine::Task<void> TolvarBootstrapItemAsync::RefreshImplementation() {
    // Yields between checks so that other work goes on; the wait has no time limit of its own.
    while (!FirebaseInitHelper::Initialized())
        co_await Engine::Yield();
    auto [experiment, variant] = FirebaseInitHelper::GetExperimentFromRemoteConfig();
    TolvarHelperAsync& gameData = TolvarHelperAsync::Instance();
    co_await gameData.SetupClientManifest(std::move(experiment), std::move(variant));
    gameData.StartBackgroundLoading();
    gameData.TolvarConnectionMode =
        AppCore::IsNetworkAvailable() ? TolvarConnectionMode::Online : TolvarConnectionMode::Offline;
}

void Describe(Engine::TypeBuilder<TolvarBootstrapItemAsync>& type) { type.Base<BootstrapItemAsync>(); }
static const Engine::Described<TolvarBootstrapItemAsync> tolvarStep;

}  // namespace QARVO::Dunrail

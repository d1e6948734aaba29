/*
 * Keeps the pools from balancing while the game loads, and stops at an alert when storage is
 * short. The alert only warns: once it is confirmed the start goes on, however much room there is
 * then.
 */
#include "Start/StartupBootstrapItemAsync.h"

#include "App/AppCore.h"
#include "Components/Pools/PoolManager.h"
#include "Engine/Completion.h"
#include "Engine/Platform/SystemServices.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

void StartupBootstrapItemAsync::Initialize(const Core::Logging::Log& logger) {
    BootstrapItemAsync::Initialize(logger);
    // SynchronizationBootstrapItemAsync turns it on again.
    Components::PoolManager::SetBalancingEnabled(false);  // until the game data is there
}

Engine::Task<void> StartupBootstrapItemAsync::RefreshImplementation() {
    const AppStorageSpace& space = AppCore::Instance().StorageSpace;
    if (space.HasMinimumSpace())
        co_return;
    const Engine::Culture& culture = AppCore::Instance().Language.DeviceCultureInfo();
    // Shared with the callback, so that it is still there whenever the player confirms.
    const auto confirmed = std::make_shared<Engine::Completion<void>>();
    Engine::ShowAlert({space.GetWarningHeader(culture), space.GetWarningBody(culture), space.GetConfirmLabel(culture)},
                      [confirmed] { confirmed->Settle(); });
    co_await confirmed->Wait();
}

void Describe(Engine::TypeBuilder<StartupBootstrapItemAsync>& type) { type.Base<BootstrapItemAsync>(); }
static const Engine::Described<StartupBootstrapItemAsync> startupStep;

}  // namespace QARVO::Dunrail

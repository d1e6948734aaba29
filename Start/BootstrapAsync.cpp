/*
 * Runs the first half of the start as one routine: it begins loading the main scene, connects the
 * back end, runs the steps and then activates the scene. Loading and the reachability check
 * overlap with the steps and are awaited after them. Because Refresh() catches what a step throws,
 * the scene is shown even when the steps break off.
 */
#include "Start/BootstrapAsync.h"

#include "App/AppCore.h"
#include "App/AppLifeCycle.h"
#include "App/AppManagers.h"
#include "App/AppNetwork.h"
#include "App/SceneManager.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Requests/AppServices.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "Foundation/DeviceRating/DeviceRatingSystem.h"
#include "Foundation/Logging/LogChannels.h"
#include "GameData/Delivery/TolvarHelperAsync.h"

namespace QARVO::Dunrail {

using Core::Logging::LogChannels;
using Core::Logging::LogLevel;

Engine::Routine BootstrapAsync::Begin() {
    _logger = Core::Logging::Log(LogChannels::Engine("BootstrapAsync", LogLevel::All));
    _deviceRatingSystem->Initialize();
    Meta::SceneManager& scenes = Meta::AppManagers::Scenes();
    // Only started here; awaiting it at once would make the steps wait for the scene.
    const Engine::Task<void> sceneLoadingTask = scenes.Load(MainSceneName, Meta::LoadSceneMode::Additive);
    // Before the steps, because several of them read the delivery helper that this sets up.
    ReachBackEnd();
    Initialize();
    co_await Engine::NextFrame();

    const Engine::Task<bool> reachability = AppCore::Network().UpdateNetworkReachability();
    co_await Refresh();
    // Awaited before the scene is activated, so the second half begins with the check behind it.
    co_await reachability;
    co_await sceneLoadingTask;
    scenes.Activate(MainSceneName);
    scenes.SetAsActiveScene(MainSceneName);
    AppCore::Instance().LifeCycle()->OnApplicationQuitEvent.Add({this, [this] { _cancellationToken.Cancel(); }});
}

void BootstrapAsync::ReachBackEnd() {
    constexpr Engine::HttpOptions options{.milliseconds = 4000.0, .usesProxy = false};
    // One client for both, so manifest and service requests share the same time limit of four
    // seconds and the same proxy setting.
    const auto client = std::make_shared<Engine::HttpClient>(options);
    TolvarHelperAsync::Instance().Initialize(client);
    Meta::AppServices& services = Meta::AppServices::Instance();
    services.Initialize(client);
    services.Tokens = &Meta::AppManagers::Auth();
}

void BootstrapAsync::Initialize() {
    // The exchange tests and sets in one go: the first call gets false and goes on, each later one
    // only warns.
    if (std::exchange(_isInitialized, true)) {
        Engine::LogWarning(Name() + ".Initialize() Failed. Cannot call when already initialized.");
        return;
    }
    InitializeSteps(_logger);
}

Engine::Task<void> BootstrapAsync::Refresh() {
    try {
        co_await RunSteps(*this, Half::First);
    } catch (...) {
        // RunSteps() notes the name before it starts a step, so this is the one that threw. The
        // steps after it do not run.
        const std::string message = "Bootstrap failed at item " + LastStep() + ".";
        Engine::LogException(std::current_exception(), message);
        FirebaseCrashlyticsWrapper::LogException(DunrailException(message, std::current_exception()));
    }
}

void Describe(Engine::TypeBuilder<BootstrapAsync>& type) {
    type.Base<Engine::Component>()
        .Field<&BootstrapAsync::_bootstrapItems>()
        .Field<&BootstrapAsync::_deviceRatingSystem>();
}
static const Engine::Described<BootstrapAsync> bootstrap;

}  // namespace QARVO::Dunrail

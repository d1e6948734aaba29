/*
 * Starts the systems of the run and holds the start until the way to the home screen is free. Two
 * paths run side by side and share hasFinished: BlockUntilFinished moves the bar and looks at the
 * flag, while Finalise, set off when the run has been prepared, waits for the pools and an ad,
 * sets the flag and opens the home screen. The block gives up after its time limit; Finalise goes
 * on by itself even then.
 */
#include "Start/RunSystemsBootstrapItemAsync.h"

#include "App/AppCore.h"
#include "Components/Pools/PoolManager.h"
#include "Engine/Platform/Ads.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/DeviceRating/DeviceRatingSystem.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "Foundation/Variables/Variables.h"
#include "Presentation/Theme/ShaderConstants.h"
#include "UI/Navigation/UIViewController.h"

namespace QARVO::Dunrail {

using Components::PoolManager;

static constexpr int LoadStepWaitTimeInMilis = 300;
static constexpr float MaxBlockTimeoutInSeconds = 30.0f;

void RunSystemsBootstrapItemAsync::Initialize(const Core::Logging::Log& logger) {
    BootstrapItemAsync::Initialize(logger);
    BendShaderController::Instance().ResetBend();
    IronSourcetimeout = _deviceRatingSystem->BootstrapTimeout();
}

Engine::Task<void> RunSystemsBootstrapItemAsync::RefreshImplementation() {
    hasFinished = false;
    for (const auto& system : _systems)
        system->Initialize();
    _preparingRun->OnChanged.Add({this, &RunSystemsBootstrapItemAsync::HandleOnPreparingRunChanged});
    co_await BlockUntilFinished();
}

/// Moves the bar so that it is full when an ad has had its time, and a second more.
Engine::Task<void> RunSystemsBootstrapItemAsync::BlockUntilFinished() {
    // With a timeout of 5 a step is 300 / (6 * 1000) = 0.05, so the bar is full after 20 steps, or
    // 6 seconds. The added second also keeps a timeout of 0 from dividing by zero.
    const float step = LoadStepWaitTimeInMilis / (static_cast<float>(IronSourcetimeout + 1) * 1000.0f);
    const double start = Engine::Time::RealTime();
    float progress = 0.0f;
    while (!hasFinished && Engine::Time::RealTime() - start <= MaxBlockTimeoutInSeconds) {
        co_await Engine::Delay(LoadStepWaitTimeInMilis);
        progress = std::min(1.0f, progress + step);
        OnLoadStepComplete(progress);
    }
}

void RunSystemsBootstrapItemAsync::HandleOnPreparingRunChanged(bool preparing) {
    // Only the change to false counts: the track is laid. The handler is removed first, so that a
    // later run doesn't set off Finalise again.
    if (preparing)
        return;
    _preparingRun->OnChanged.Remove({this, &RunSystemsBootstrapItemAsync::HandleOnPreparingRunChanged});
    Engine::Detach(Finalise());
}

Engine::Task<void> RunSystemsBootstrapItemAsync::Finalise() {
    while (PoolManager::Working())
        co_await Engine::NextFrame();
    if (AppCore::IsNetworkAvailable()) {
        const double start = Engine::Time::RealTime();
        while (!Engine::AdNetwork::Current().HasRewarded() && Engine::Time::RealTime() - start <= IronSourcetimeout)
            co_await Engine::NextFrame();
        // Set before the delay: the block looks every 300 ms, so 500 ms give it time to end before
        // the home screen opens.
        hasFinished = true;
        co_await Engine::Delay(500);
    }
    hasFinished = true;
    PoolManager::SetBalancingBudgetMS(10);  // the rest, behind the home screen
    PoolManager::SetBalancingEnabled(true);
    _uiDropdownsAllowedEvent->Raise(true);
    _uiViewController->EnterHomeScreen();
}

// The timeout and the flag aren't listed, since the step sets both itself.
void Describe(Engine::TypeBuilder<RunSystemsBootstrapItemAsync>& type) {
    type.Base<BootstrapItemAsync>()
        .Field<&RunSystemsBootstrapItemAsync::_systems>()
        .Field<&RunSystemsBootstrapItemAsync::_uiViewController>()
        .Field<&RunSystemsBootstrapItemAsync::_uiDropdownsAllowedEvent>()
        .Field<&RunSystemsBootstrapItemAsync::_preparingRun>()
        .Field<&RunSystemsBootstrapItemAsync::_deviceRatingSystem>();
}
static const Engine::Described<RunSystemsBootstrapItemAsync> runSystems;

}  // namespace QARVO::Dunrail

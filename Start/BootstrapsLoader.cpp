/*
 * Shows the loading view, makes the first runner from its template and reports to analytics when
 * that runner is done. Begin leads: it takes the time, opens the view, lets a few frames pass and
 * then copies the template. One bar state is shared by the view and the runner, so what the runner
 * writes there the view can show.
 */
#include "Start/BootstrapsLoader.h"

#include "Analytics/AnalyticsManager.h"
#include "Analytics/Events/StartEvents.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/Types.h"
#include "Foundation/DeviceRating/DeviceRatingSystem.h"
#include "GameData/Assets/AssetManager.h"
#include "Start/BootstrapAsync.h"
#include "Start/BootstrapItemStateInfoAsync.h"
#include "UI/Navigation/ViewConfig.h"

namespace QARVO::Dunrail {

Engine::Routine BootstrapsLoader::Begin() {
    // Taken before the first wait, so that the frames spent on the loading view count as part of
    // the start.
    _startTime = AppCore::Time().ClientUnixTime();
    co_await Engine::EndOfFrame();
    co_await Engine::EndOfFrame();
    const std::shared_ptr<BootstrapItemStateInfoAsync> bar = OpenLoadingView();
    for (int frame = 0; frame < 3; ++frame)
        co_await Engine::EndOfFrame();

    BootstrapAsync& bootstrap = Engine::Copy(*_bootstrapTemplate);
    if (bar)
        bootstrap.ShowProgressOn(bar);
    // Nothing is awaited between the copy and this line, so no frame passes in which the runner
    // has neither bar nor handler.
    bootstrap.BootstrapComplete.Add({this, &BootstrapsLoader::HandleFirstCompletion});
}

void BootstrapsLoader::HandleFirstCompletion() const {
    Meta::AnalyticsManager& analytics = Meta::AppManagers::Analytics();
    if (_deviceRatingSystem->HasSetRatingThisRun)
        analytics.LogEvent(Meta::DeviceInfoEvent().Configure(_deviceRatingSystem->DeviceRating,
                                                             _deviceRatingSystem->GpuQualityRating,
                                                             _deviceRatingSystem->CpuQualityRating));
    // The last value is how long the start took: begun at 1000 and done at 8500, it reports 7500.
    analytics.LogEvent(Meta::BootstrapCompletedEvent().Configure(Meta::AnalyticsDataEvent::NewId(),
                                                                 AppCore::IsNetworkAvailable(),
                                                                 AppCore::Time().ClientUnixTime() - _startTime));
    AssetManager::Instance().ClearCache();
}

std::shared_ptr<BootstrapItemStateInfoAsync> BootstrapsLoader::OpenLoadingView() const {
    // Without a view the start goes on, and Begin leaves out the bar.
    if (!_loadingViewConfig)
        return nullptr;
    auto bar = std::make_shared<BootstrapItemStateInfoAsync>();
    _loadingViewConfig->NavigateToHere(bar);
    return bar;
}

void Describe(Engine::TypeBuilder<BootstrapsLoader>& type) {
    type.Base<Engine::Component>()
        .Field<&BootstrapsLoader::_bootstrapTemplate>()
        .Field<&BootstrapsLoader::_deviceRatingSystem>()
        .Field<&BootstrapsLoader::_loadingViewConfig>();
}
static const Engine::Described<BootstrapsLoader> bootstrapsLoader;

}  // namespace QARVO::Dunrail

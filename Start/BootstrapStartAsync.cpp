/*
 * Runs the second list of steps in one routine. The steps are set up first, then tied to the bar
 * of the open loading view, and begin a frame later, so that the bar can follow from the first
 * step on.
 */
#include "Start/BootstrapStartAsync.h"

#include "Engine/Types.h"
#include "Foundation/Logging/LogChannels.h"
#include "Start/BootstrapItemStateInfoAsync.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

using Core::Logging::LogChannels;
using Core::Logging::LogLevel;

Engine::Routine BootstrapStartAsync::Begin() {
    InitializeSteps(Core::Logging::Log(LogChannels::Engine("BootstrapStartAsync", LogLevel::All)));
    // With no view open, or one without such a bar, the steps run all the same.
    if (const auto& loadingView = UIManager::Instance()->NavigationManager().CurrentViewContext())
        if (auto bar = loadingView->TryGet<BootstrapItemStateInfoAsync>())
            ShowProgressOn(std::move(bar));
    co_await Engine::NextFrame();  // steps may rely on everybody else in the scene being ready
    co_await RunSteps(*this, Half::Second);
}

void Describe(Engine::TypeBuilder<BootstrapStartAsync>& type) {
    type.Base<Engine::Component>().Field<&BootstrapStartAsync::_bootstrapItems>();
}
static const Engine::Described<BootstrapStartAsync> bootstrapStart;

}  // namespace QARVO::Dunrail

/*
 * Sets the loading of the environments going and ends without waiting, so a step that comes later
 * can't count on them being there.
 */
#include "Start/EnvironmentsBootstrapItemAsync.h"

#include "Engine/Types.h"
#include "Foundation/Build/EnvironmentHandler.h"
#include "Foundation/Logging/LogChannels.h"

namespace QARVO::Dunrail {

Engine::Task<void> EnvironmentsBootstrapItemAsync::RefreshImplementation() {
    using Build::Environment::EnvironmentHandler;
    EnvironmentHandler handler(
        Core::Logging::Log(Core::Logging::LogChannels::Engine("Bootstrap", Core::Logging::LogLevel::All)),
        std::make_shared<Core::Settings::AssetReader>(Core::Settings::AssetReader::Make()));
    // Asked of the class and not of this handler, so a new handler still sees what an earlier one
    // has loaded.
    if (!EnvironmentHandler::IsEnvironmentsLoaded())
        handler.LoadEnvironments();  // nobody waits for it
    co_return;
}

void Describe(Engine::TypeBuilder<EnvironmentsBootstrapItemAsync>& type) { type.Base<BootstrapItemAsync>(); }
static const Engine::Described<EnvironmentsBootstrapItemAsync> environmentsStep;

}  // namespace QARVO::Dunrail

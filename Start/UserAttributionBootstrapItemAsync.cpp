/*
 * Holds this step until a current profile exists, then ends it only when the initialization of the
 * user attribution has finished.
 */
#include "Start/UserAttributionBootstrapItemAsync.h"

#include "App/AppCore.h"
#include "Engine/Types.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail {

Engine::Task<void> UserAttributionBootstrapItemAsync::RefreshImplementation() {
    // Looks once a frame, with no time limit.
    while (!Meta::ProfileManager::Current())
        co_await Engine::NextFrame();
    co_await AppCore::Instance().UserAttribution.Initialize();
}

void Describe(Engine::TypeBuilder<UserAttributionBootstrapItemAsync>& type) { type.Base<BootstrapItemAsync>(); }
static const Engine::Described<UserAttributionBootstrapItemAsync> attributionStep;

}  // namespace QARVO::Dunrail

/*
 * Lasts as long as the default texts take to load, so that a step that comes later in the list can
 * look up its texts by key.
 */
#include "Start/LocalizationBootstrapItemAsync.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

Engine::Task<void> LocalizationBootstrapItemAsync::RefreshImplementation() {
    co_await Meta::AppManagers::Localization().LoadDefault();  // also without any texts the game goes on
}

void Describe(Engine::TypeBuilder<LocalizationBootstrapItemAsync>& type) { type.Base<BootstrapItemAsync>(); }
static const Engine::Described<LocalizationBootstrapItemAsync> localization;

}  // namespace QARVO::Dunrail

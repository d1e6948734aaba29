/*
 * Hands on the very task that analytics gives for its own beginning, so this step ends, or fails,
 * when that task does.
 */
#include "Start/FirebaseBootstrapItemAsync.h"

#include "Analytics/AnalyticsManager.h"
#include "App/AppManagers.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

Engine::Task<void> FirebaseBootstrapItemAsync::RefreshImplementation() {
    return Meta::AppManagers::Analytics().Initialize();
}

void Describe(Engine::TypeBuilder<FirebaseBootstrapItemAsync>& type) { type.Base<BootstrapItemAsync>(); }
static const Engine::Described<FirebaseBootstrapItemAsync> firebaseStep;

}  // namespace QARVO::Dunrail

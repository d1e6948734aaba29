/*
 * Holds up the start for good when the manifest's lifecycle is canceled or retired: the update
 * view opens and the step never ends, so a runner that waits for it gets no further. With another
 * lifecycle it ends at once.
 */
#include "Start/CheckAppUpdateBootstrapItemAsync.h"

#include "Engine/Types.h"
#include "GameData/Delivery/TolvarHelperAsync.h"
#include "Screens/Settings/StorePopups.h"
#include "UI/Navigation/ViewConfig.h"

namespace QARVO::Dunrail {

Engine::Task<void> CheckAppUpdateBootstrapItemAsync::RefreshImplementation() {
    // Reads the manifest without waiting, so this step belongs after the one that brings it.
    const Tolvar::ManifestLifecycle lifecycle = TolvarHelperAsync::Instance().Manifest->Lifecycle;
    if (lifecycle != Tolvar::ManifestLifecycle::canceled && lifecycle != Tolvar::ManifestLifecycle::retired)
        co_return;
    auto state = std::make_shared<UpdateAppViewInfo>();
    state->ShowCloseButton = false;
    _updateAppView->NavigateToHereAnyway(std::move(state));
    while (true)  // until he closes the game
        co_await Engine::NextFrame();
}

void Describe(Engine::TypeBuilder<CheckAppUpdateBootstrapItemAsync>& type) {
    type.Base<BootstrapItemAsync>().Field<&CheckAppUpdateBootstrapItemAsync::_updateAppView>();
}
static const Engine::Described<CheckAppUpdateBootstrapItemAsync> appUpdateStep;

}  // namespace QARVO::Dunrail

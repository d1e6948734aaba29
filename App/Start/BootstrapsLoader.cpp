/*
 * Shows the loading view, if there is one, and then copies the bootstrap from its template into
 * the scene. One state object links the two: the view gets it through its navigation context, and
 * the bootstrap is told to show its progress on it.
 */
#include "App/Start/BootstrapsLoader.h"

#include "App/Start/BootstrapAsync.h"
#include "App/Start/BootstrapItemStateInfoAsync.h"
#include "Engine/Types.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

Engine::Routine BootstrapsLoader::Begin() {
    co_await Engine::EndOfFrame();
    co_await Engine::EndOfFrame();
    const std::shared_ptr<BootstrapItemStateInfoAsync> bar = OpenLoadingView();
    // These frames pass between opening the view and copying the bootstrap, even when there is no
    // view.
    for (int frame = 0; frame < 3; ++frame)
        co_await Engine::EndOfFrame();

    BootstrapAsync& bootstrap = Engine::Copy(*_bootstrapTemplate);
    if (bar)
        bootstrap.ShowProgressOn(bar);
}

std::shared_ptr<BootstrapItemStateInfoAsync> BootstrapsLoader::OpenLoadingView() const {
    if (!_loadingViewConfig)
        return nullptr;
    auto bar = std::make_shared<BootstrapItemStateInfoAsync>();
    auto context = std::make_shared<NavigationContext>(_loadingViewConfig, false);
    // The bar goes in before NavigateTo, which takes the context over.
    context->Set(bar);
    UIManager::Instance()->NavigationManager().NavigateTo(std::move(context));
    return bar;
}

void Describe(Engine::TypeBuilder<BootstrapsLoader>& type) {
    type.Base<Engine::Component>()
        .Field("_bootstrapTemplate", &BootstrapsLoader::_bootstrapTemplate)
        .Field("_loadingViewConfig", &BootstrapsLoader::_loadingViewConfig);
}
static const Engine::Described<BootstrapsLoader> bootstrapsLoader;

}  // namespace QARVO::Dunrail

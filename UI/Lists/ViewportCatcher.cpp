/*
 * Compares at each update whether an area of the UI lies inside the viewport and reports only
 * changes to a callback. SetRenderElements has to supply the camera first; until then OnUpdate
 * does nothing.
 */
#include "UI/Lists/ViewportCatcher.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "UI/Looks/UIExtensions.h"

namespace QARVO::Dunrail {

void ViewportCatcher::SetRenderElements(Engine::Ref<Engine::Camera> camera,
                                        std::function<void(bool isInside)> onInViewport) {
    _renderCamera = std::move(camera);
    _onInViewport = std::move(onInViewport);
}
bool ViewportCatcher::IsInsideViewport() const {
    return UIExtensions::IsInsideViewport(*_areaToCatchRect, *_renderCamera, _viewPortRect.Get());
}
void ViewportCatcher::OnUpdate() {
    if (!_renderCamera)
        return;
    const bool isInside = IsInsideViewport();
    // The new state is stored even without a callback. It starts as true, so an area already
    // inside at the first check is not reported, but one outside is.
    if (std::exchange(_insideViewport, isInside) != isInside && _onInViewport)
        _onInViewport(isInside);
}

void Describe(Engine::TypeBuilder<ViewportCatcher>& type) {
    type.Base<Engine::Component>().Field<&ViewportCatcher::_areaToCatchRect>().Field<&ViewportCatcher::_viewPortRect>(
        Engine::MayBeNone());
}
static const Engine::Described<ViewportCatcher> viewportCatcher;

}  // namespace QARVO::Dunrail

/*
 * Counts the requests to show a waiting overlay and switches its layers when the count leaves or
 * returns to zero. Show, Hide and the bool event channel all end in UpdateRetainCount, so each
 * request needs its own release through either way. The static calls find their instance through
 * registeredOverlay, which OnCreated fills; until then Show and Hide do nothing and IsShowing
 * gives false.
 */
#include "UI/Navigation/ThinkingOverlay.h"

#include "Engine/PerWorld.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"

namespace QARVO::Dunrail {

static Engine::PerWorld<Engine::Ref<ThinkingOverlay>> registeredOverlay;

void ThinkingOverlay::Show() {
    if (*registeredOverlay)
        (*registeredOverlay)->UpdateRetainCount(true);
}
void ThinkingOverlay::Hide() {
    if (*registeredOverlay)
        (*registeredOverlay)->UpdateRetainCount(false);
}
bool ThinkingOverlay::IsShowing() { return *registeredOverlay && (*registeredOverlay)->_isShowing; }

void ThinkingOverlay::OnCreated() {
    // A second instance returns before it registers or listens; otherwise one event would be
    // counted by two overlays.
    if (*registeredOverlay)
        return Engine::LogError(
            "There seems to be 2 instances of the ThinkingOverlay in the scene. There should only be one.");
    *registeredOverlay = this;
    _updateThinkingOverlayEvent->AddListener({this, &ThinkingOverlay::UpdateRetainCount});
}

void ThinkingOverlay::UpdateRetainCount(bool show) {
    if (_retainCount == 0 && !show)
        return Engine::LogError("Trying to hide the thinking overlay when it's already hidden.");
    _retainCount += show ? 1 : -1;
    // Also reached on the way down: with two requests a release takes 2 to 1, the overlay is
    // already showing and stays so. The next release takes 1 to 0 and hides it.
    if (_retainCount == 1) {
        if (!_isShowing)
            SetIsShowing(true);
        else if (show)
            Engine::LogError("Retain count on loading overlay is at 1, but the overlay is already showing");
    } else if (_retainCount == 0) {
        if (_isShowing)
            SetIsShowing(false);
        else
            Engine::LogError("Retain count on loading overlay is at 0, but the overlay is already hidden");
    }
}
void ThinkingOverlay::SetIsShowing(bool isShowing) {
    if (isShowing == _isShowing)
        return;
    _isShowing = isShowing;
    _mainLayer->SetActive(isShowing);
    if (!isShowing)
        _closeLayer->SetActive(false);
}

void Describe(Engine::TypeBuilder<ThinkingOverlay>& type) {
    type.Base<Engine::Component>()
        .Field<&ThinkingOverlay::_mainLayer>()
        .Field<&ThinkingOverlay::_closeLayer>()
        .Field<&ThinkingOverlay::_updateThinkingOverlayEvent>();
}
static const Engine::Described<ThinkingOverlay> thinkingOverlayDescription;

}  // namespace QARVO::Dunrail

/*
 * Registers one blocker for each world and lets static calls switch its object on and off.
 * SetIsBlocking needs a registered instance and only logs an error without one, while IsBlocking
 * then answers false.
 */
#include "UI/Navigation/InteractionBlocker.h"

#include "Engine/PerWorld.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

static Engine::PerWorld<Engine::Ref<InteractionBlocker>> registeredBlocker;

bool InteractionBlocker::IsBlocking() { return *registeredBlocker && (*registeredBlocker)->ActiveState(); }
void InteractionBlocker::SetIsBlocking(bool isBlocking) {
    if (*registeredBlocker)
        (*registeredBlocker)->SetActiveState(isBlocking);
    else
        Engine::LogError("Trying to set ActiveState of InteractionBlocker before an instance was assigned.");
}

bool InteractionBlocker::ActiveState() const { return Object().IsActive(); }
void InteractionBlocker::SetActiveState(bool isActive) {
    // Remembered before the object is switched on, for OnCreated may run as a result and would
    // switch it off again.
    _didGetFirstEnableRequest = _didGetFirstEnableRequest || isActive;
    Object().SetActive(isActive);
}
void InteractionBlocker::OnCreated() {
    if (*registeredBlocker)
        return Engine::LogError(
            "There are multiple instances of InteractionBlocker in the scene! This should never happen. (" + Name() +
            ")");
    *registeredBlocker = this;
    // Stored switched on, it goes off here unless someone has asked for it already.
    if (!_didGetFirstEnableRequest)
        Object().SetActive(false);
}

static void Describe(Engine::TypeBuilder<InteractionBlocker>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<InteractionBlocker> interactionBlockerDescription;

}  // namespace QARVO::Dunrail

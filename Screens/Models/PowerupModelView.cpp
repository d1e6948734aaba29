/*
 * Shows or hides a powerup's model on request from two event channels, listening only while the
 * component is enabled.
 */
#include "Screens/Models/PowerupModelView.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"

namespace QARVO::Dunrail {

void PowerupModelView::OnEnabled() {
    // Each enabling starts hidden, whatever was shown before, and this comes before subscribing so
    // that it cannot undo a request from a channel.
    SetVisibilityStatus(false);
    _enabling = _enableChannel->Subscribe({this, &PowerupModelView::HandleEnable});
    _disabling = _disableChannel->Subscribe({this, &PowerupModelView::HandleDisable});
}
void PowerupModelView::OnDisabled() {
    _enabling.End();
    _disabling.End();
}
void PowerupModelView::SetVisibilityStatus(bool isVisible) { _powerupModelRoot->SetActive(isVisible); }

void Describe(Engine::TypeBuilder<PowerupModelView>& type) {
    type.Base<Engine::Component>()
        .Field<&PowerupModelView::_enableChannel>()
        .Field<&PowerupModelView::_disableChannel>()
        .Field<&PowerupModelView::_powerupModelRoot>();
}
static const Engine::Described<PowerupModelView> powerupModelView;

}  // namespace QARVO::Dunrail

/*
 * Draws one sign-in service's row from the state its driver widget holds, and turns that driver's
 * status changes into connected and disconnected announcements. A press sets the waiting text and
 * hands over to the driver. The driver's status event is meant to come back through
 * HandleOnConnectionStatusChanged, which redraws the row and compares the new settled status with
 * the last one.
 */
#include "Screens/Settings/CloudSaveProviderWidget.h"

#include "App/Texts/LocalizationHelper.h"
#include "Backend/Providers/EventChannelSocialProvider.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"

namespace QARVO::Dunrail {

void CloudSaveProviderWidget::RefreshVisuals() {
    using Status = SocialConnectionStatus;
    const Status status = _connectSocialProviderWidget->ConnectionStatus();
    // NotAvailable hides the whole row; in the other three states one of the three groups below is
    // on.
    Object().SetActive(status != Status::NotAvailable);
    _disconnectedGroup->SetActive(status == Status::NotConnected);
    _processingGroup->SetActive(status == Status::Processing);
    _connectedGroup->SetActive(status == Status::Connected);
    _connectedBackground->SetActive(status == Status::Connected);
    _defaultBackground->SetActive(status != Status::Connected);
}
// The label is optional in content, so a row without one simply keeps quiet.
void CloudSaveProviderWidget::UpdateProcessingText(const std::string& text) {
    if (_processingText)
        _processingText->SetText(text);
}

void CloudSaveProviderWidget::ToggleConnection() {
    const SocialConnectionStatus status = _connectSocialProviderWidget->ConnectionStatus();
    if (status == SocialConnectionStatus::NotConnected)
        UpdateProcessingText(LocalizationHelper::GetUIFlowText("connecting"));
    else if (status == SocialConnectionStatus::Connected)
        UpdateProcessingText(LocalizationHelper::GetUIFlowText("disconnecting"));
    // The text is set first, so that it already fits when the processing group appears. During
    // Processing neither branch above applies and the text stays.
    _connectSocialProviderWidget->ConnectOrDisconnect();
}

void CloudSaveProviderWidget::HandleOnConnectionStatusChanged() {
    RefreshVisuals();
    const SocialConnectionStatus status = _connectSocialProviderWidget->ConnectionStatus();
    if (status == SocialConnectionStatus::Processing)
        return;
    // Processing has returned above, so this remembers settled states only. NotConnected,
    // Processing, Connected thus counts as one step from NotConnected to Connected and raises the
    // event once. A failed attempt ends where it began and raises nothing, nor does NotAvailable
    // to Connected, as when an account that is already linked is first read.
    const SocialConnectionStatus last = std::exchange(_lastConnectionStatus, status);
    if (last == SocialConnectionStatus::NotConnected && status == SocialConnectionStatus::Connected)
        _connectedToSocialProviderEvent->Raise(_connectSocialProviderWidget->Provider());
    if (last == SocialConnectionStatus::Connected && status == SocialConnectionStatus::NotConnected)
        _disconnectedFromSocialProviderEvent->Raise(_connectSocialProviderWidget->Provider());
}

void Describe(Engine::TypeBuilder<CloudSaveProviderWidget>& type) {
    using Widget = CloudSaveProviderWidget;
    type.Base<Engine::Component>()
        .Field<&Widget::_connectSocialProviderWidget>()
        .Field<&Widget::_defaultBackground>()
        .Field<&Widget::_connectedBackground>()
        .Field<&Widget::_disconnectedGroup>()
        .Field<&Widget::_processingGroup>()
        .Field<&Widget::_connectedGroup>()
        .Field<&Widget::_processingText>(Engine::MayBeNone())
        .Field<&Widget::_connectedToSocialProviderEvent>()
        .Field<&Widget::_disconnectedFromSocialProviderEvent>()
        .Operation("ToggleConnection", &Widget::ToggleConnection)
        .Operation("HandleOnConnectionStatusChanged", &Widget::HandleOnConnectionStatusChanged);
}
static const Engine::Described<CloudSaveProviderWidget> cloudSaveProviderWidget;

}  // namespace QARVO::Dunrail

/*
 * Runs linking and unlinking of one sign-in service as detached coroutines and publishes the state
 * as a status. Every change goes through SetConnectionStatus, which also switches the touch
 * blocker and raises the event. A press moves the status to Processing, and when the helper is
 * done RefreshState reads the outcome from the account instead of assuming it.
 */
#include "Screens/Settings/ConnectSocialProviderWidget.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Accounts/SocialProviderConnectionHelper.h"
#include "Backend/Providers/EventChannelSocialProvider.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"
#include "UI/Navigation/InteractionBlocker.h"

namespace QARVO::Dunrail {

using Meta::SocialProviderConnectionHelper;
using Status = SocialConnectionStatus;

void ConnectSocialProviderWidget::SetConnectionStatus(Status status) {
    // Block and unblock must stay paired, so the blocker is touched only on entering or leaving
    // Processing. NotConnected to Processing blocks, Processing to Connected unblocks, and
    // Processing to Processing changes nothing but still raises the event.
    const bool wasProcessing = std::exchange(_connectionStatus, status) == Status::Processing;
    if (wasProcessing != (status == Status::Processing))
        InteractionBlocker::SetIsBlocking(!wasProcessing);
    _onConnectionStatusChanged.Raise();
}

void ConnectSocialProviderWidget::RefreshState() {
    const Meta::AuthManager& auth = Meta::AppManagers::Auth();
    // Being offline counts as NotAvailable even for an account that is linked.
    if (!auth.SocialIntegration().IsProviderAllowed(Provider()) || !AppCore::IsNetworkAvailable())
        SetConnectionStatus(Status::NotAvailable);
    else
        SetConnectionStatus(auth.IsConnectedToProvider(Provider()) ? Status::Connected : Status::NotConnected);
}

void ConnectSocialProviderWidget::ConnectOrDisconnect() {
    if (Meta::AppManagers::Auth().IsLinking())  // an earlier press still works
        return;
    if (_connectionStatus == Status::NotConnected)
        Engine::Detach(ConnectToProvider(*this));
    else if (_connectionStatus == Status::Connected)
        Engine::Detach(DisconnectFromProvider(*this));
}

// Takes a Ref and not `this`, because the widget can be removed while the helper is awaited; the
// Ref is tested before each use after that.
Engine::Task<void> ConnectSocialProviderWidget::ConnectToProvider(Self self) {
    const Auth::Meta::AuthProvider provider = self->Provider();
    // Kept before the status changes, as OnAppFocus puts this value back.
    self->_processingFallback = self->_connectionStatus;
    self->SetConnectionStatus(Status::Processing);
    bool isLinked = false;
    try {
        isLinked = co_await SocialProviderConnectionHelper::ConnectToSocialProvider(provider, [self] {
            if (self)  // he may have been away to sign in, and the rest takes seconds
                self->SetConnectionStatus(Status::Processing);
        });
    } catch (const std::exception& failure) {
        Engine::LogException(failure, "linking an account");
    }
    if (!self)
        co_return;
    // The status settles before the outcome is announced, so listeners to either event already
    // read the new state. An exception leaves isLinked false and ends in the error event.
    self->RefreshState();
    if (isLinked)
        self->_onConnectedToProvider.Raise();
    else if (self->_socialProviderLinkErrorEvent)
        self->_socialProviderLinkErrorEvent->Raise(provider);
}

Engine::Task<void> ConnectSocialProviderWidget::DisconnectFromProvider(Self self) {
    self->_processingFallback = self->_connectionStatus;
    self->SetConnectionStatus(Status::Processing);
    try {
        co_await SocialProviderConnectionHelper::DisconnectFromSocialProvider(self->Provider());
    } catch (const std::exception& failure) {
        Engine::LogException(failure, "unlinking an account");
    }
    // A failed unlinking is only logged; the account is then read again, so a link that still
    // stands shows as Connected.
    if (self)
        self->RefreshState();
}

void ConnectSocialProviderWidget::OnAppFocus(bool hasFocus) {
    // Leaving the app before the linking itself has begun restores the earlier status and frees
    // touches. If the sign-in succeeds, the callback in ConnectToProvider sets Processing again.
    if (!hasFocus && _connectionStatus == Status::Processing && !Meta::AppManagers::Auth().IsLinking())
        SetConnectionStatus(_processingFallback);
}
void ConnectSocialProviderWidget::OnRemoved() {
    // Once the widget is gone, the coroutines skip their final refresh, so nothing else here would
    // lift the block.
    if (_connectionStatus == Status::Processing)
        InteractionBlocker::SetIsBlocking(false);
}

void Describe(Engine::TypeBuilder<ConnectSocialProviderWidget>& type) {
    type.Base<Engine::Component>()
        .Field<&ConnectSocialProviderWidget::SocialProviderID>()
        .Field<&ConnectSocialProviderWidget::_onConnectionStatusChanged>()
        .Field<&ConnectSocialProviderWidget::_onConnectedToProvider>()
        .Field<&ConnectSocialProviderWidget::_socialProviderLinkErrorEvent>()
        .Operation("ConnectOrDisconnect", &ConnectSocialProviderWidget::ConnectOrDisconnect);
}
static const Engine::Described<ConnectSocialProviderWidget> connectSocialProviderWidget;

}  // namespace QARVO::Dunrail

#pragma once

#include "Backend/Accounts/AuthProvider.h"
#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Task.h"

namespace QARVO::Dunrail {

class EventChannelSocialProvider;

enum class SocialConnectionStatus { NotAvailable, NotConnected, Processing, Connected };

/// Links one sign-in service and unlinks it, and tells the screen around it how that stands.
///
/// Touches are off while it works. A phone shows its own sign-in screen meanwhile: the player who comes back
/// without having signed in finds the button as it was, and who has signed in sees that it still works.
class ConnectSocialProviderWidget final : public Engine::Component {
public:
    SocialConnectionStatus ConnectionStatus() const { return _connectionStatus; }
    Auth::Meta::AuthProvider Provider() const { return ToAuthProvider(SocialProviderID); }

    void RefreshState();  // from what the account says now
    void ConnectOrDisconnect();

protected:
    void OnAppFocus(bool hasFocus) override;
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<ConnectSocialProviderWidget>& type);

    using Self = Engine::Ref<ConnectSocialProviderWidget>;
    static Engine::Task<void> ConnectToProvider(Self self);
    static Engine::Task<void> DisconnectFromProvider(Self self);
    void SetConnectionStatus(SocialConnectionStatus status);

    // Set in content.
    Dunrail::SocialProviderID SocialProviderID = Dunrail::SocialProviderID::None;
    Engine::Event<> _onConnectionStatusChanged;  // also when it is the same
    Engine::Event<> _onConnectedToProvider;
    Engine::Ref<EventChannelSocialProvider> _socialProviderLinkErrorEvent;

    SocialConnectionStatus _connectionStatus = SocialConnectionStatus::NotAvailable;
    SocialConnectionStatus _processingFallback = SocialConnectionStatus::NotAvailable;
};

}  // namespace QARVO::Dunrail

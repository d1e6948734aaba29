#pragma once

#include "Screens/Settings/ConnectSocialProviderWidget.h"

namespace Engine {
class SceneObject;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

/// One row of the settings: a sign-in service, whether it is linked, and the button for it.
class CloudSaveProviderWidget final : public Engine::Component {
public:
    const Engine::Ref<ConnectSocialProviderWidget>& SocialProviderWidget() const {
        return _connectSocialProviderWidget;
    }

    void RefreshVisuals();
    void UpdateProcessingText(const std::string& text);

    // For content.
    void ToggleConnection();
    void HandleOnConnectionStatusChanged();

private:
    friend void Describe(Engine::TypeBuilder<CloudSaveProviderWidget>& type);

    // Set in content.
    Engine::Ref<ConnectSocialProviderWidget> _connectSocialProviderWidget;
    Engine::Ref<Engine::SceneObject> _defaultBackground;
    Engine::Ref<Engine::SceneObject> _connectedBackground;
    Engine::Ref<Engine::SceneObject> _disconnectedGroup;
    Engine::Ref<Engine::SceneObject> _processingGroup;
    Engine::Ref<Engine::SceneObject> _connectedGroup;
    Engine::Ref<Engine::TextLabel> _processingText;  // may be none
    Engine::Ref<EventChannelSocialProvider> _connectedToSocialProviderEvent;
    Engine::Ref<EventChannelSocialProvider> _disconnectedFromSocialProviderEvent;

    SocialConnectionStatus _lastConnectionStatus = SocialConnectionStatus::NotAvailable;  // that was settled
};

}  // namespace QARVO::Dunrail

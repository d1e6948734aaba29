#pragma once

#include "Engine/Component.h"

namespace Engine {
class SceneObject;
}

namespace QARVO::Dunrail {

class ConnectSocialProviderWidget;
class RewardViewSystem;

/// Invites the player to connect Facebook, and goes away once he has. The first time, that brings him a
/// runner.
class ConnectFacebookWidget final : public Engine::Component {
public:
    // For the events of its driver.
    void HandleOnConnectionStatusChanged();
    void HandleOnConnectedToProvider();

private:
    friend void Describe(Engine::TypeBuilder<ConnectFacebookWidget>& type);

    // Set in content.
    Engine::Ref<ConnectSocialProviderWidget> _socialProviderWidget;
    Engine::Ref<Engine::SceneObject> _connectToFacebookPrompt;  // may be none
    Engine::Ref<Engine::SceneObject> _thinkingGroup;            // may be none
    Engine::Ref<Engine::SceneObject> _unavailableGroup;         // may be none
    Engine::Ref<Engine::SceneObject> _promise;                  // while connecting brings somebody; may be none
    bool _hideWhenConnected = true;
    Engine::Ref<RewardViewSystem> _rewardViewSystem;
};

}  // namespace QARVO::Dunrail

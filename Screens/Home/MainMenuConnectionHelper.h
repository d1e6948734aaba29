#pragma once

#include "Engine/Component.h"

namespace QARVO::Dunrail {

class EventChannelUserWarning;
class ViewConfig;

/// Tells a player on the home screen that he is offline, once each time, and not before it has lasted a while.
///
/// It outlives that screen, which is made anew after each run.
class MainMenuConnectionHelper final : public Engine::Component {
protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<MainMenuConnectionHelper>& type);
    bool IsAtHome() const;

    // Set in content.
    float _offlineTimeThreshold = 6.0f;  // seconds
    Engine::Ref<ViewConfig> _homeView;
    Engine::Ref<EventChannelUserWarning> _userWarningEvent;

    float _offlineTime = 0.0f;
    bool _hasNotifiedOffline = false;
};

}  // namespace QARVO::Dunrail

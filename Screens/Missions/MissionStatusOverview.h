#pragma once

#include "UI/Navigation/TabbedSlice.h"

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class MissionDisplay;

/// The set of missions that is being played, and what it brings.
class MissionStatusOverview final : public TabbedPanel {
public:
    void PrepareShow();
    void PrepareHide() { _subscriptions.clear(); }

private:
    friend void Describe(Engine::TypeBuilder<MissionStatusOverview>& type);
    void UpdateOnActiveMissions();
    void UpdateMultiplier();

    // Set in content.
    Engine::Ref<Engine::TextLabel> _missionSetText;
    Engine::Ref<Engine::TextLabel> _currentMultiplierText;
    std::vector<Engine::Ref<MissionDisplay>> _missionDisplays;  // as many as a set has missions

    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail

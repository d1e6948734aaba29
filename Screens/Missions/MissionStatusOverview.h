#pragma once

#include "UI/Navigation/TabbedSlice.h"

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class BaseLocalized;
class MissionDisplay;
class RewardItemWidget;
namespace Meta {
struct MissionEntry;
}

/// The set of missions that is being played, and what it brings.
class MissionStatusOverview final : public TabbedPanel {
public:
    static constexpr const char* MissionSetKey = "ui.missions.missionSet";

    void PrepareShow();
    void PrepareHide();

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<MissionStatusOverview>& type);
    void UpdateOnActiveMissions();
    void ShowReward();
    void UpdateMultiplier();

    // Set in content.
    std::vector<Engine::Ref<Engine::SceneObject>> _multiplierProgressOff;  // for each mission one of these two
    std::vector<Engine::Ref<Engine::SceneObject>> _multiplierProgressOn;
    Engine::Ref<Engine::TextLabel> _currentMultiplierText;
    std::vector<Engine::Ref<Engine::SceneObject>> _storyReward;  // the multiplier, and what is said of it
    Engine::Ref<RewardItemWidget> _repeatableReward;
    Engine::Ref<BaseLocalized> _missionSetText;
    std::vector<Engine::Ref<MissionDisplay>> _missionDisplays;  // as many as a set has missions

    std::vector<std::shared_ptr<Meta::MissionEntry>> _shown;
    std::vector<Engine::Subscription> _subscriptions;  // while it is open
};

}  // namespace QARVO::Dunrail

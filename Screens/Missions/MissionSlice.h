#pragma once

#include "UI/Navigation/TabbedSlice.h"

namespace QARVO::Dunrail {

class AchievementsStatusOverview;
class MissionStatusOverview;

/// The player's goals: the missions of the moment, and awards for much longer ones.
class MissionSlice final : public TabbedSlice {
public:
    void PrepareShow() override;
    void UpdateContext() override;
    void PrepareHide() override;

private:
    friend void Describe(Engine::TypeBuilder<MissionSlice>& type);

    // Set in content.
    Engine::Ref<MissionStatusOverview> _missionStatusOverview;
    Engine::Ref<AchievementsStatusOverview> _achievementStatusOverview;

    Engine::Subscription _achievements;
};

}  // namespace QARVO::Dunrail

#pragma once

#include "Analytics/AnalyticsDataEvent.h"

namespace QARVO::Dunrail::Meta {

/// The player took the reward of one step of an achievement.
class AchievementCollectedEvent final : public AnalyticsDataEvent {
public:
    AchievementCollectedEvent() : AnalyticsDataEvent("achievement_claimed") {}
    AchievementCollectedEvent& Configure(const std::string& type, int goal, int tier, int keysCollected) {
        Clear();
        AddParameter("type", type);
        AddParameter("goal", goal);
        AddParameter("tier", tier);
        AddParameter("keys_collected", keysCollected);
        return *this;
    }
};

}  // namespace QARVO::Dunrail::Meta

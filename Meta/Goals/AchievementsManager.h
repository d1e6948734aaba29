#pragma once

#include "Engine/Event.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

namespace Data {
struct TrophyData;
}
class Achievement;

/// The player's long-term goals: built from game data and what is saved, and saved again.
class AchievementsManager {
public:
    using Award = std::shared_ptr<Achievement>;  // screens keep them while the list is built anew

    Engine::Signal<> AchievementsUpdated;     // built anew
    Engine::Signal<> AchievementsStateSaved;  // when that changed something

    void Initialize();
    const std::vector<Award>& AllAchievements() const { return _achievements; }
    Award GetAchievement(const std::string& type) const;

    /// Pays the reward of the tier and begins the next one. Nothing for one that was collected already.
    void CollectAchievement(const Achievement& achievement);
    void SaveState();

    const Data::TrophyData* GetTrophySet(const std::string& id) const;
    std::vector<const Data::TrophyData*> GetTrophySets() const;
    std::vector<std::string> GetAllTrophyTargets() const;
    int GetTrophyAchievementProgress(const std::string& setId) const;  // 1 when all trophies of the set are there

    void RefreshProgressRatios();
    float GetProgressRatio(const Achievement& achievement) const;

private:
    void PrepareAchievements();

    std::vector<Award> _achievements;
};

}  // namespace QARVO::Dunrail::Meta

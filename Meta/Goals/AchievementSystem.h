#pragma once

#include "Engine/Event.h"
#include "Engine/OrderedMap.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "GameData/Missions.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Common {
class BoolVariable;
}

namespace QARVO::Dunrail {

namespace Meta {
class Achievement;
}

/// Tells that a step of an achievement is done.
class EventChannelAchievement final : public Common::EventChannelOf<std::shared_ptr<Meta::Achievement>> {};

namespace Meta {

class MissionTargetHelper;

enum class AchievementSaveOption { SkipSave, AlwaysSave, SaveIfComplete };

/// Turns what happens in runs, in the menus and in missions into progress of achievements.
class AchievementSystem final : public Common::DataAssetSystem {
public:
    void Initialize() override;

    /// An increment that jumps over a goal completes the step, but nobody announces it.
    void UpdateAchievementProgress(std::string_view type, int amount, bool setProgress,
                                   AchievementSaveOption saveOption);
    void ResetAchievementProgress(std::string_view type);
    std::shared_ptr<Achievement> TryGetAchievement(std::string_view type) const;

protected:
    void OnDisabled() override { _subscriptions.clear(); }

private:
    friend void Describe(Engine::TypeBuilder<AchievementSystem>& type);
    void ListenToRun();
    void ListenToCollection();
    void ListenToGoals();
    void HandleAchievementsUpdated();
    void HandleTargetUpdate(MissionTarget target, int amount);
    void HandleTrophies();
    void HandleTopRunReward(const std::string& bracketId);
    void HandleRunStarted();
    void HandleRunEnded();
    void HandleSneakersEnabled();
    void HandleSneakersDisabled();
    void Add(std::string_view type, int amount, AchievementSaveOption saveOption) {
        UpdateAchievementProgress(type, amount, false, saveOption);
    }
    void Set(std::string_view type, int progress, AchievementSaveOption saveOption) {
        UpdateAchievementProgress(type, progress, true, saveOption);
    }

    // Set in content.
    Engine::Ref<MissionTargetHelper> _missionTargetHelper;
    Engine::Ref<Common::EventChannel> _runStarted;
    Engine::Ref<Common::EventChannel> _sneakersEnabled;
    Engine::Ref<Common::EventChannel> _sneakersDisabled;
    Engine::Ref<Common::EventChannel> _gameEndedRunEvent;
    Engine::Ref<EventChannelAchievement> _achievementCompleteEvent;
    Engine::Ref<Common::BoolVariable> _isInPlayState;

    Engine::OrderedMap<std::string, std::shared_ptr<Achievement>> _achievements;  // by type
    float _sneakerTimer = -1.0f;  // second of the run in which the sneakers started; below 0: they are off
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace Meta
}  // namespace QARVO::Dunrail

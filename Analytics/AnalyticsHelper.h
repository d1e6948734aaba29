#pragma once

#include "Analytics/PlayerRunStats.h"
#include "Foundation/Systems/DataAssetSystem.h"

namespace QARVO::Dunrail {
class MainCharacterSystem;
class ReviveSystem;
class RouteGenerationSystem;
}  // namespace QARVO::Dunrail

namespace QARVO::Dunrail::Meta {

/// Counts what happens in a run, for the events that tell of it.
class AnalyticsHelper final : public Common::DataAssetSystem {
public:
    static Engine::Ref<AnalyticsHelper> Instance();  // none in a game without runs

    PlayerRunStats RunStats;
    bool HasSentRunFinishedEvent = false;

    void StartNewGame();
    void HandlePlayerRevived();  // counts anew, but for what was told already
    void UpdateRunTime(float unscaledSeconds) { RunStats.RunTime += unscaledSeconds; }
    void RefreshAtRunEnd();  // where the runner is, how fast, and how smoothly the game drew

    Dunrail::ReviveSystem& ReviveSystem() const { return *_reviveSystem; }

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<AnalyticsHelper>& type);
    void UpdateAdjacentChunks();

    // Set in content.
    Engine::Ref<RouteGenerationSystem> _routeGenerationSystem;
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Ref<Dunrail::ReviveSystem> _reviveSystem;
};

}  // namespace QARVO::Dunrail::Meta

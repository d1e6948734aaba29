/*
 * Holds the figures of the current stretch of a run and fills in those that are known only at its
 * end. StartNewGame begins at run number 1, HandlePlayerRevived moves on to the next, and
 * RefreshAtRunEnd takes position, speed and frame times from the running systems.
 * AnalyticsEventController calls these and must do so before it sends the figures.
 */
#include "Analytics/AnalyticsHelper.h"

#include "Engine/PerWorld.h"
#include "Engine/Types.h"
#include "Foundation/Monitoring/FramerateTracker.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Run/ReviveSystem.h"
#include "RunnerCore/Track/Route/RouteGenerationSystem.h"

namespace QARVO::Dunrail::Meta {

using Components::Utilities::Device::FramerateTracker;

// One helper per world, set when the asset is created; a later one replaces it.
static Engine::PerWorld<Engine::Ref<AnalyticsHelper>> helperOfRuns;

Engine::Ref<AnalyticsHelper> AnalyticsHelper::Instance() { return *helperOfRuns; }
void AnalyticsHelper::OnCreated() {
    DataAssetSystem::OnCreated();
    *helperOfRuns = this;
}

void AnalyticsHelper::StartNewGame() {
    RunStats = {};
    RunStats.RunNumber = 1;
    HasSentRunFinishedEvent = false;
}
void AnalyticsHelper::HandlePlayerRevived() {
    // Takes the old figures and resets all in one step, then puts back what goes on: run 1 with
    // 120 coins becomes run 2 with 120 coins, while stumbles start over.
    const PlayerRunStats before = std::exchange(RunStats, {});
    RunStats.RunNumber = before.RunNumber + 1;
    RunStats.CoinsCollectedLastRun = before.CoinsCollectedLastRun;
    RunStats.ScoreLastRun = before.ScoreLastRun;
    // Lets the end of the new stretch be sent, too.
    HasSentRunFinishedEvent = false;
}

void AnalyticsHelper::RefreshAtRunEnd() {
    // UpdateAdjacentChunks uses the character without a check, so it may be called only in here.
    // With no character, chunks and speed keep their last values.
    if (const auto character = _mainCharacterSystem->MainCharacter()) {
        UpdateAdjacentChunks();
        // Only the speed along z counts, cut to a whole number: 17.9 becomes 17.
        RunStats.RunSpeed = static_cast<int>(character->Motor()->Velocity.z);
    }
    if (FramerateTracker::IsInstantiated()) {
        const auto tracker = FramerateTracker::Instance();
        RunStats.AvgFps = tracker->AverageFps();
        RunStats.MaxFrameTimeLastSeconds = tracker->MaxFrameTimeMs();
    }
}
/// A chunk that is missing keeps the name of the one before.
void AnalyticsHelper::UpdateAdjacentChunks() {
    const auto& builder = _routeGenerationSystem->Context().ChunkBuilder;
    if (!builder)
        return;
    const Engine::Vec3 runner = _mainCharacterSystem->MainCharacter()->Motor()->WorldBodyCenterPosition();
    const auto keep = [](std::string& name, const Engine::Ref<Chunk>& chunk) {
        if (chunk)
            name = chunk->Name();
    };
    keep(RunStats.ChunkCurrent, builder->FindCurrentChunk(runner));
    keep(RunStats.ChunkBefore, builder->FindPreviousChunk(runner));
    keep(RunStats.ChunkAfter, builder->FindNextChunk(runner));
}

void Describe(Engine::TypeBuilder<AnalyticsHelper>& type) {
    type.Base<Common::DataAssetSystem>()
        .Field<&AnalyticsHelper::_routeGenerationSystem>()
        .Field<&AnalyticsHelper::_mainCharacterSystem>()
        .Field<&AnalyticsHelper::_reviveSystem>();
}
static const Engine::Described<AnalyticsHelper> analyticsHelper;

}  // namespace QARVO::Dunrail::Meta

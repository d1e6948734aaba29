/*
 * Measures the frame rate and keeps a history of it for a CSV report. FrameRateGraph counts frames
 * and works out a rate about twice a second; FpsGraphTracker reads that rate in OnLateUpdate and
 * stores it with the time, the chunk and the run number. The samples lie in a ring, so when it is
 * full the newest replaces the oldest. GetCsvReport unrolls the ring into rows.
 */
#include "DevTools/FpsGraphTracker.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Variables/Variables.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Track/Route/RouteGenerationSystem.h"

#include <cmath>

namespace QARVO::Dunrail {

void FrameRateGraph::OnUpdate() {
    ++_frames;
    _time += Engine::Time::UnscaledDelta();
    if (_time < 0.5f)
        return;
    // Reads and resets both counters in one step. 31 frames in 0.51 seconds give 60.8, shown as
    // 61.
    _currentFps = static_cast<float>(std::exchange(_frames, 0)) / std::exchange(_time, 0.0f);
    if (_label)
        _label->SetText(std::to_string(std::lround(_currentFps)));
}

// 600 seconds at 0.1 make 6000 places. There is at least one, since the index is taken modulo the
// size.
void FpsGraphTracker::OnCreated() { _sampleData.resize(std::max(1L, std::lround(_maxTrackInterval / _sampleRate))); }
int FpsGraphTracker::TotalRuns() const {
    const auto profile = Meta::ProfileManager::Current();
    return profile ? profile->Stats.TotalRuns : 0;
}

bool FpsGraphTracker::IsTracking() const {
    // A graph that is switched off no longer updates its rate, so the samples would repeat an old
    // value.
    if (!_graph->IsEnabled())
        return false;
    return _trackMode == FPSTrackMode::Default ||
           (_isInPlayState->Value() && !(_trackMode == FPSTrackMode::FromRunStart && _runPaused->Value()));
}
void FpsGraphTracker::OnLateUpdate() {
    // Returns before any timer moves, so sample times count tracked time only and a break leaves
    // no gap in them.
    if (!IsTracking())
        return;
    const float delta = Engine::Time::UnscaledDelta();
    _trackTimer += delta;
    _chunkNameRefreshTimer += delta;
    if (_chunkNameRefreshTimer >= _chunkNameRefreshRate) {
        _chunkNameRefreshTimer = 0.0f;
        FindChunk();
    }
    _sampleTimer += delta;
    if (_sampleTimer < _sampleRate)
        return;
    // What was over is dropped: with frames of 0.04 seconds and a rate of 0.1, a sample comes
    // every 0.12 seconds.
    _sampleTimer = 0.0f;
    _sampleData[_sampleIndex] = {_trackTimer, _graph->CurrentFps(), _currentChunkName, TotalRuns()};
    _sampleIndex = (_sampleIndex + 1) % _sampleData.size();
    _sampleCount = std::min(_sampleCount + 1, _sampleData.size());
}
void FpsGraphTracker::FindChunk() {
    const auto runner = _characterSystem->MainCharacter();
    const auto& track = _routeSystem->Context().ChunkBuilder;
    if (!runner || !track)  // while the game starts
        return;
    // Without "(Clone)" find gives npos and the whole name stays. If no chunk is found, the last
    // name is kept.
    if (const auto chunk = track->FindCurrentChunk(runner->Motor()->WorldBodyCenterPosition()))
        _currentChunkName = chunk->Name().substr(0, chunk->Name().find("(Clone)"));
}

std::string FpsGraphTracker::GetCsvReport() const {
    std::string report = "Time,CurrentFPS,ChunkName,RunNumber\n";
    // Until the ring is full the oldest sample is at 0; from then on it is the one to be
    // overwritten next.
    const std::size_t first = _sampleCount < _sampleData.size() ? 0 : _sampleIndex;
    int run = 0;
    for (std::size_t i = 0; i < _sampleCount; ++i) {
        const FPSSample& sample = _sampleData[(first + i) % _sampleData.size()];
        // The first row has nothing before it to be separated from, although its run number may be
        // above 0.
        if (i > 0 && sample.RunNumber > run)
            report += RunSeparator;
        run = sample.RunNumber;
        report += Engine::Format("{0:0.00},{1},{2},{3}\n", sample.Time, std::lround(sample.CurrentFPS),
                                 sample.ChunkName, sample.RunNumber);
    }
    return report;
}

void Describe(Engine::TypeBuilder<FrameRateGraph>& type) {
    // Fits the check in OnUpdate: without a label the rate is still measured for the tracker.
    type.Base<Engine::Component>().Field<&FrameRateGraph::_label>(Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<FpsGraphTracker>& type) {
    using Self = FpsGraphTracker;
    type.Base<Engine::Component>()
        .Field<&Self::_chunkNameRefreshRate>()
        .Field<&Self::_maxTrackInterval>()
        .Field<&Self::_sampleRate>()
        .Field<&Self::_trackMode>()
        .Field<&Self::_graph>()
        .Field<&Self::_routeSystem>()
        .Field<&Self::_characterSystem>()
        .Field<&Self::_isInPlayState>()
        .Field<&Self::_runPaused>();
}
static const Engine::Described<FrameRateGraph> frameRateGraph;
static const Engine::Described<FpsGraphTracker> fpsGraphTracker;

}  // namespace QARVO::Dunrail

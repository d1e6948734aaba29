#pragma once

#include "Engine/Component.h"

#include <string>
#include <vector>

namespace Engine {
class TextLabel;
}
namespace QARVO::Common {
class BoolVariable;
}

namespace QARVO::Dunrail {

class MainCharacterSystem;
class RouteGenerationSystem;

/// Counts the frames of each half second, and writes their rate on a label. Its component can be switched off.
class FrameRateGraph final : public Engine::Component {
public:
    float CurrentFps() const { return _currentFps; }

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<FrameRateGraph>& type);

    Engine::Ref<Engine::TextLabel> _label;  // set in content; may be none

    float _time = 0.0f;
    int _frames = 0;
    float _currentFps = 0.0f;
};

enum class FPSTrackMode { Default, FromRunStart, StopWhenPaused };  // always; in play and not paused; in play

/// Remembers the frame rate of the last ten minutes, with the chunk in which it was measured: so that one sees
/// which of them is slow.
class FpsGraphTracker final : public Engine::Component {
public:
    static constexpr const char* CsvSeparator = ",";
    static constexpr const char* NewLine = "\n";
    static constexpr const char* RunSeparator = "#######################\n#######################\n";

    std::string GetCsvReport() const;  // oldest first
    int TotalRuns() const;

protected:
    void OnCreated() override;
    void OnLateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<FpsGraphTracker>& type);
    struct FPSSample {
        float Time = 0.0f;
        float CurrentFPS = 0.0f;
        std::string ChunkName;
        int RunNumber = 0;
    };
    bool IsTracking() const;
    void FindChunk();

    // Set in content. Times are in seconds.
    float _chunkNameRefreshRate = 0.5f;
    float _maxTrackInterval = 600.0f;
    float _sampleRate = 0.1f;
    FPSTrackMode _trackMode = FPSTrackMode::FromRunStart;
    Engine::Ref<FrameRateGraph> _graph;
    Engine::Ref<RouteGenerationSystem> _routeSystem;
    Engine::Ref<MainCharacterSystem> _characterSystem;
    Engine::Ref<Common::BoolVariable> _isInPlayState;
    Engine::Ref<Common::BoolVariable> _runPaused;

    std::vector<FPSSample> _sampleData;  // a ring
    std::size_t _sampleIndex = 0;        // of the next one
    std::size_t _sampleCount = 0;
    float _sampleTimer = 0.0f;
    std::string _currentChunkName;
    float _chunkNameRefreshTimer = 0.0f;
    float _trackTimer = 0.0f;
};

}  // namespace QARVO::Dunrail

#pragma once

#include "Engine/Platform/Stopwatch.h"
#include "Foundation/Singletons/SingletonComponent.h"

#include <vector>

namespace QARVO::Common {
class BoolVariable;
}

namespace QARVO::Components::Utilities::Device {

/// Measures how smoothly a run plays: the mean frame rate, and the longest frame of the last moments.
/// Pauses don't count.
class FramerateTracker final : public SingletonComponent<FramerateTracker> {
public:
    void StartFpsTracking() { FpsTrackingEnabled = true; }
    void EndFpsTracking();
    void StartMaxFrameTimeTracking();
    void EndMaxFrameTimeTracking();

    float AverageFps() const;      // 0 without a sample
    float MaxFrameTimeMs() const;  // 0 while nothing is measured

    bool FpsTrackingEnabled = false;
    bool MaxFrameTimeSamplingEnabled = false;
    float MaxFrameTimeLast = 0.0f;  // for others to keep a value in

protected:
    void OnEnabled() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<FramerateTracker>& type);

    /// The last values, of which the oldest makes room.
    struct Ring {
        explicit Ring(int capacity = 1) : samples(std::max(capacity, 1)) {}
        void Add(float sample);

        std::vector<float> samples;
        std::size_t next = 0;
        std::size_t count = 0;
    };

    void CountFrame();
    void MeasureFrame();
    bool IsInRun() const;
    bool IsPaused() const;

    static constexpr float Usual = 2.0f;

    // Set in content.
    float _fpsUpdateInterval = Usual;        // samples a second
    float _maxFrameTimeSampleRange = Usual;  // seconds that all longest frames together cover
    int _averageFpsSamplesCapacity = 100;
    int _maxFrameTimeSamplesCapacity = 10;
    bool _logAvgFps = false;
    bool _logMaxFrameTime = false;
    Engine::Ref<Common::BoolVariable> _runPaused;
    Engine::Ref<Common::BoolVariable> _isInRunState;

    Ring _averageFpsSamples;
    int _frameCount = 0;  // of the sample that is being taken
    float _elapsedTime = 0.0f;

    Ring _maxFrameTimeSamples;
    float _currentSampleMaxTime = 0.0f;
    float _currentMaxFrameSampleInterval = 0.0f;
    std::int64_t _lastMaxFrameTimeStart = 0;
    Engine::Stopwatch _stopWatch;
};

}  // namespace QARVO::Components::Utilities::Device

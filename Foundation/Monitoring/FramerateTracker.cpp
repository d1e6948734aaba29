/*
 * Measures the average frame rate and the longest frame time during a run. OnUpdate drives two
 * independent measurements: each gathers frames over a short stretch, then adds one sample to its
 * own ring, from which the getters compute their results. The End methods throw the samples away,
 * so results must be read before them.
 */
#include "Foundation/Monitoring/FramerateTracker.h"

#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Time.h"
#include "Foundation/Variables/Variables.h"

#include <numeric>

namespace QARVO::Components::Utilities::Device {

void FramerateTracker::Ring::Add(float sample) {
    samples[next] = sample;
    // Once full, the oldest sample is overwritten: with room for 10, the eleventh goes to index 0
    // and count stays 10.
    next = (next + 1) % samples.size();
    count = std::min(count + 1, samples.size());
}

void FramerateTracker::OnEnabled() {
    for (float* const setting : {&_fpsUpdateInterval, &_maxFrameTimeSampleRange})
        if (*setting <= 0.0f)  // it would measure nothing
            *setting = Usual;
    // Rings start with room for one and take their configured size here; enabling again drops
    // earlier samples.
    _averageFpsSamples = Ring(_averageFpsSamplesCapacity);
    _maxFrameTimeSamples = Ring(_maxFrameTimeSamplesCapacity);
}

void FramerateTracker::EndFpsTracking() {
    FpsTrackingEnabled = false;
    _averageFpsSamples = Ring(_averageFpsSamplesCapacity);
    _frameCount = 0;
    _elapsedTime = 0.0f;
}

void FramerateTracker::StartMaxFrameTimeTracking() {
    _stopWatch.Start();
    MaxFrameTimeSamplingEnabled = true;
}
void FramerateTracker::EndMaxFrameTimeTracking() {
    _stopWatch.Reset();
    MaxFrameTimeSamplingEnabled = false;
    _maxFrameTimeSamples = Ring(_maxFrameTimeSamplesCapacity);
    _currentSampleMaxTime = 0.0f;
    _currentMaxFrameSampleInterval = 0.0f;
    // Goes together with the stopwatch reset: an old start time would make the next frame time
    // negative.
    _lastMaxFrameTimeStart = 0;
}

float FramerateTracker::AverageFps() const {
    const auto& [samples, next, count] = _averageFpsSamples;
    // Unused slots hold 0 and don't disturb the sum, so only count divides it: 60 and 30 give 45,
    // whatever the capacity.
    return count == 0 ? 0.0f : std::accumulate(samples.begin(), samples.end(), 0.0f) / static_cast<float>(count);
}
float FramerateTracker::MaxFrameTimeMs() const {
    if (!MaxFrameTimeSamplingEnabled)
        return 0.0f;
    // Includes the stretch still being measured, so a long frame shows at once. A ring has at
    // least one slot, so there is a maximum to take.
    return 1000.0f * std::max(_currentSampleMaxTime, std::ranges::max(_maxFrameTimeSamples.samples));
}

// A variable that isn't set counts as false: without a run state nothing is measured.
bool FramerateTracker::IsInRun() const { return _isInRunState && _isInRunState->Value(); }
bool FramerateTracker::IsPaused() const { return _runPaused && _runPaused->Value(); }

void FramerateTracker::OnUpdate() {
    if (!IsInRun())
        return;
    if (FpsTrackingEnabled && !IsPaused())
        CountFrame();
    // Called during pauses too, so that its start time moves on; otherwise the first frame
    // afterwards would contain the whole pause.
    if (MaxFrameTimeSamplingEnabled)
        MeasureFrame();
}

void FramerateTracker::CountFrame() {
    ++_frameCount;
    _elapsedTime += Engine::Time::UnscaledDelta();
    // With 2 samples a second, one is taken once more than 0.5 seconds have gathered; 30 frames in
    // 0.6 seconds make 50 fps.
    if (_elapsedTime <= 1.0f / _fpsUpdateInterval)
        return;
    const float fps = static_cast<float>(_frameCount) / _elapsedTime;
    _averageFpsSamples.Add(fps);
    if (_logAvgFps)
        Engine::LogInfo(Engine::Format(" _currentFps: {0} // AverageFps: {1} ", fps, AverageFps()));
    _frameCount = 0;
    _elapsedTime = 0.0f;
}

void FramerateTracker::MeasureFrame() {
    const std::int64_t now = _stopWatch.ElapsedMilliseconds();
    // The exchange hands back the previous start while storing the new one; whole milliseconds
    // become seconds.
    const float frameTime = 0.001f * static_cast<float>(now - std::exchange(_lastMaxFrameTimeStart, now));
    if (IsPaused())
        return;
    _currentSampleMaxTime = std::max(_currentSampleMaxTime, frameTime);
    _currentMaxFrameSampleInterval += frameTime;
    // 2 seconds over 10 samples make each one the longest frame of about 0.2 seconds.
    if (_currentMaxFrameSampleInterval < _maxFrameTimeSampleRange / static_cast<float>(_maxFrameTimeSamplesCapacity))
        return;
    _maxFrameTimeSamples.Add(_currentSampleMaxTime);
    if (_logMaxFrameTime)
        Engine::LogInfo(Engine::Format(" currentSampleMaxTime: {0} // MaxFrameTimeMs: {1} ", _currentSampleMaxTime,
                                       MaxFrameTimeMs()));
    _currentSampleMaxTime = 0.0f;
    _currentMaxFrameSampleInterval = 0.0f;
}

void Describe(Engine::TypeBuilder<FramerateTracker>& type) {
    type.Base<Engine::Component>()
        .Field<&FramerateTracker::_fpsUpdateInterval>()
        .Field<&FramerateTracker::_maxFrameTimeSampleRange>()
        .Field<&FramerateTracker::_averageFpsSamplesCapacity>()
        .Field<&FramerateTracker::_maxFrameTimeSamplesCapacity>()
        .Field<&FramerateTracker::_logAvgFps>()
        .Field<&FramerateTracker::_logMaxFrameTime>()
        .Field<&FramerateTracker::_runPaused>()
        .Field<&FramerateTracker::_isInRunState>()
        .CreatedAt(FramerateTracker::CreationOrder);
}
static const Engine::Described<FramerateTracker> framerateTracker;

}  // namespace QARVO::Components::Utilities::Device

#pragma once

#include "DevTools/Testlab/Testlab.h"
#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Platform/Stopwatch.h"
#include "Engine/Task.h"
#include "UI/Navigation/ViewConfig.h"

#include <climits>
#include <list>
#include <map>

namespace QARVO::Dunrail {

struct TestLabScenarioLoadingStat {
    std::string Name;
    std::int64_t TotalTime = 0;  // milliseconds, or a frame rate; -1: never measured
};
struct TestLabScenarioResults {
    std::string Name;
    std::vector<TestLabScenarioLoadingStat> LoadingStats;
    void AddStat(std::string key, std::int64_t value) { LoadingStats.push_back({std::move(key), value}); }
};

/// Counts frames for a while.
class FrameWatch {
public:
    void Start();
    void OnFrame();
    void Stop() { _stopwatch.Stop(); }

    int AverageFrameRate() const;  // by whole seconds, begun ones too
    int MinFrameRate() const { return _minFPS; }
    int MaxFrameRate() const { return _maxFPS; }

private:
    Engine::Stopwatch _stopwatch;
    int _totalFrames = 0;
    float _frameElapsedTime = 0.0f;  // of the second that is being counted
    int _minFPS = INT_MAX;
    int _maxFPS = INT_MIN;
    int _frameCount = 0;
};

/// Something that an automatic test does with the game. It measures, and drives the screens.
class TestLabAbstractScenario : public Engine::Component {
public:
    Engine::Task<void> Execute(TestLabScenarioResults& results, Engine::CancellationToken token);
    virtual std::string Key() const = 0;

    // Measures. What was never begun counts as -1.
    void SampleBootstrapSteps();
    void BeginSample(const std::string& key);
    void EndSample(const std::string& key);
    void BeginAverageFPSSample(const std::string& key);
    void EndAverageFPSSample(const std::string& key);

    void ClearStorage();  // all folders of the player

    // Waits.
    Engine::Task<void> SceneLoaded(std::string name);
    Engine::Task<void> SliceShown(std::string name);  // or a part of it
    Engine::Task<void> ViewConfigShown(std::string name);

    // Presses through a screen. They fail when it isn't there.
    Engine::Task<void> SkipAgeGate();
    Engine::Task<void> StartRun();
    Engine::Task<void> HighscoreTapToContinue();
    Engine::Task<void> QuitEndRun();

protected:
    void OnUpdate() override;
    virtual Engine::Task<void> OnExecute(Engine::CancellationToken token) = 0;

private:
    TestLabScenarioResults* _scenarioResults = nullptr;
    std::map<std::string, Engine::Stopwatch> _stopwatches;
    std::map<std::string, std::shared_ptr<FrameWatch>> _frameWatches;
    std::vector<std::shared_ptr<FrameWatch>> _frameWatchesList;  // that still count
    std::vector<Engine::Subscription> _steps;                    // of the start
};

/// Finds the scenario that the launch asks for, runs it, writes what came of it, and ends the game.
class TestLabScenarioRunner final : public Engine::Component {
protected:
    void OnEnabled() override;
    void OnReady() override;

private:
    Engine::Task<void> RunTest();
    Engine::Task<void> RunScenario(Build::Testlab::ITestlabContext& context);
    void HandleQuitting();

    Engine::CancellationSource _source;
    Core::Logging::Log _log = Core::Logging::Log::Null;
    std::map<std::string, Engine::Ref<TestLabAbstractScenario>> _scenariosMap;
    Engine::Subscription _quitting;
};

}  // namespace QARVO::Dunrail

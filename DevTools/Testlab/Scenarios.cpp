/*
 * Runs one scenario of an automatic device test, then quits the game. The runner files the
 * scenarios it finds by key when it is enabled. Once ready, it takes a name from the launch, or
 * else from the settings, executes the scenario of that name and writes its results as JSON.
 * Measures are kept by key while a scenario runs, and ending one adds stats to results that the
 * runner owns. The helpers that press through a screen don't wait for it, so a scenario waits for
 * the slice first.
 */
#include "DevTools/Testlab/Scenarios.h"

#include "Components/Json/JsonApi.h"
#include "Engine/Application.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/Files.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Logging/LogChannels.h"
#include "Screens/End/EndRunSlice.h"
#include "Screens/End/NewHighscoreSlice.h"
#include "Screens/Home/AgeGate.h"
#include "Screens/Home/MainMenuSlice.h"
#include "Start/BootstrapItemAsync.h"
#include "UI/Navigation/SliceManager.h"
#include "UI/Navigation/UIManager.h"

#include <cmath>
#include <filesystem>

namespace QARVO::Dunrail {

using Build::Testlab::ITestlabContext;
using Build::Testlab::Testlab;
using Build::Testlab::TestlabScenario;
using Build::Testlab::TestlabSettings;

// Frames

void FrameWatch::Start() {
    _stopwatch.Restart();
    _totalFrames = 0;
}
void FrameWatch::OnFrame() {
    ++_totalFrames;
    ++_frameCount;
    _frameElapsedTime += Engine::Time::Delta();
    // The first frame that reaches a second closes it: four frames of 0.25 s make 1.0, so 4 goes
    // into both extremes. A second still open when the watch stops never gets there.
    if (_frameElapsedTime < 1.0f)
        return;
    _minFPS = std::min(_minFPS, _frameCount);
    _maxFPS = std::max(_maxFPS, _frameCount);
    _frameElapsedTime = 0.0f;
    _frameCount = 0;
}
int FrameWatch::AverageFrameRate() const {
    // Begun seconds count as whole ones: 100 frames in 2500 ms make 100 / 3, rounded up to 34. The
    // lower bound of 1 prevents a division by zero right after the start.
    const float seconds = std::ceil(static_cast<float>(_stopwatch.ElapsedMilliseconds()) * 0.001f);
    return static_cast<int>(std::ceil(static_cast<float>(_totalFrames) / std::max(seconds, 1.0f)));
}

// What scenarios are made of

Engine::Task<void> TestLabAbstractScenario::Execute(TestLabScenarioResults& results, Engine::CancellationToken token) {
    // The results must outlive the task; RunScenario holds them in its own frame while it waits.
    // Emptying the maps lets a second execution use the same keys.
    _scenarioResults = &results;
    _stopwatches.clear();
    _frameWatches.clear();
    _frameWatchesList.clear();
    return OnExecute(std::move(token));
}
void TestLabAbstractScenario::OnUpdate() {
    for (const auto& watch : _frameWatchesList)
        watch->OnFrame();
}

// A step "login" would give the stat "bootstrap_step_time_login". Steps that began before this
// call have no stopwatch and end as -1.
void TestLabAbstractScenario::SampleBootstrapSteps() {
    static const std::string prefix = "bootstrap_step_time_";
    _steps.push_back(BootstrapItemAsync::OnStartRefresh.Subscribe(
        {this, [this](const std::string& step) { BeginSample(prefix + step); }}));
    _steps.push_back(BootstrapItemAsync::OnEndRefresh.Subscribe(
        {this, [this](const std::string& step) { EndSample(prefix + step); }}));
}
template <class T>
static void AddNew(std::map<std::string, T>& to, const std::string& key, T value) {
    // emplace leaves an existing entry alone and reports false, so a duplicate key never replaces
    // a running measure or a scenario.
    if (!to.emplace(key, std::move(value)).second)
        throw std::invalid_argument("\"" + key + "\" is measured already");
}
void TestLabAbstractScenario::BeginSample(const std::string& key) {
    AddNew(_stopwatches, key, Engine::Stopwatch::Started());
}
void TestLabAbstractScenario::EndSample(const std::string& key) {
    // Stays -1 when the key was never begun. The stopped watch remains in the map, so the key
    // can't begin again within this execution.
    std::int64_t time = -1;
    if (const auto watch = _stopwatches.find(key); watch != _stopwatches.end()) {
        time = watch->second.ElapsedMilliseconds();
        watch->second.Stop();
    }
    _scenarioResults->AddStat(key, time);
}
void TestLabAbstractScenario::BeginAverageFPSSample(const std::string& key) {
    const auto watch = std::make_shared<FrameWatch>();
    watch->Start();
    AddNew(_frameWatches, key, watch);
    _frameWatchesList.push_back(watch);
}
void TestLabAbstractScenario::EndAverageFPSSample(const std::string& key) {
    const auto found = _frameWatches.find(key);
    const auto watch = found == _frameWatches.end() ? nullptr : found->second;
    if (watch) {
        // Out of the list, the watch gets no more frames; the map still holds it, which keeps the
        // key taken until the next Execute.
        std::erase(_frameWatchesList, watch);
        watch->Stop();
    }
    _scenarioResults->AddStat(key + "_avg_fps", watch ? watch->AverageFrameRate() : -1);
    _scenarioResults->AddStat(key + "_min_fps", watch ? watch->MinFrameRate() : -1);
    _scenarioResults->AddStat(key + "_max_fps", watch ? watch->MaxFrameRate() : -1);
}

void TestLabAbstractScenario::ClearStorage() {
    const std::filesystem::path own = Engine::Folders::Persistent();
    if (own.empty() || own == own.root_path())
        throw std::runtime_error("The player's folder is the whole disk: nothing is deleted.");
    // Files directly in the folder stay. is_directory follows links, so the second check is needed
    // to leave linked folders alone.
    for (const auto& entry : std::filesystem::directory_iterator(own))
        if (entry.is_directory() && !entry.is_symlink())
            std::filesystem::remove_all(entry);
}

Engine::Task<void> TestLabAbstractScenario::SceneLoaded(std::string name) {
    Engine::ContentStore::Current().LoadScene(name);
    co_await Engine::Yield();
}
static NavigationManager& Views() { return UIManager::Instance()->NavigationManager(); }
static Engine::Ref<Slice> FindSlice(const std::string& name) {
    return Views().SliceManager().GetActiveSliceIfContains(name);
}
Engine::Task<void> TestLabAbstractScenario::SliceShown(std::string name) {
    // Looks again after each yield, without a time limit, so a slice that never comes holds the
    // scenario here.
    while (!FindSlice(name))
        co_await Engine::Yield();
    co_await Engine::Yield();
}
Engine::Task<void> TestLabAbstractScenario::ViewConfigShown(std::string name) {
    // Only a navigation that finishes after the subscription counts; a view that is shown already
    // doesn't end the wait. The handler writes to this local, which lives in the coroutine's frame
    // for as long as the loop runs.
    bool isShown = false;
    const auto listening = Views().OnNavigationDone.Subscribe(
        {this, [&isShown, name](const Engine::Ref<ViewConfig>& view) { isShown = isShown || view->Name() == name; }});
    while (!isShown)
        co_await Engine::NextFrame();
}

template <class T>
static T& Screen(const std::string& sliceName) {
    // Casting null gives null, so a missing slice and one of another type end in the same
    // exception.
    T* const screen = dynamic_cast<T*>(FindSlice(sliceName).Get());
    return screen ? *screen : throw std::runtime_error("\"" + sliceName + "\" isn't shown");
}
Engine::Task<void> TestLabAbstractScenario::SkipAgeGate() {
    Screen<AgeGateSlice>("slice_AgeGate").SkipChecks(32, true);
    co_await Engine::Yield();
}
Engine::Task<void> TestLabAbstractScenario::StartRun() {
    Screen<MainMenuSlice>("slice_MainMenu").StartRun();
    co_await Engine::Yield();
}
Engine::Task<void> TestLabAbstractScenario::HighscoreTapToContinue() {
    auto& screen = Screen<NewHighscoreSlice>("slice_NewHighScore");
    screen.ShowTapToContinue();
    screen.HandleTapToContinue();
    co_await Engine::Yield();
}
Engine::Task<void> TestLabAbstractScenario::QuitEndRun() {
    Screen<EndRunSlice>("slice_EndRun").QuitButton_OnClicked();
    co_await Engine::Yield();
}

// Those that there are. Each gives the game two seconds.

class ShortScenario : public TestLabAbstractScenario {
protected:
    Engine::Task<void> OnExecute(Engine::CancellationToken token) override {
        return Engine::Delay(2000.0, std::move(token));
    }
};
struct TestLabScenarioBootstrapAndClose final : ShortScenario {
    std::string Key() const override { return "BootstrapAndClose"; }
};
struct TestLabScenarioBootstrapContinuationAndClose final : ShortScenario {
    std::string Key() const override { return "BootstrapContinuationAndClose"; }
};
// Its key comes from content, so a game can hold several, but their keys must differ or OnEnabled
// throws.
struct TestLabScenarioRunOnce final : ShortScenario {
    std::string Key() const override { return _scenarioKey; }
    std::string _scenarioKey = "RunOnce";  // set in content
};
struct TestLabScenarioTryAllBoards final : ShortScenario {
    std::string Key() const override { return "TryAllBoards"; }
};
struct TestLabScenarioTryAllCharacters final : ShortScenario {
    std::string Key() const override { return "TryAllCharacters"; }
};

// The one who runs them

void TestLabScenarioRunner::OnEnabled() {
    using Core::Logging::LogLevel;
    _source = Engine::CancellationSource();
    _log = Core::Logging::Log(
        Core::Logging::LogChannels::Engine("TestLabRunner", LogLevel::Error | LogLevel::Warning | LogLevel::Info));
    // Without this, enabling the runner again would meet its own keys in AddNew and throw.
    _scenariosMap.clear();
    for (const auto& scenario : Object().FindAll<TestLabAbstractScenario>())
        AddNew(_scenariosMap, scenario->Key(), Engine::Ref<TestLabAbstractScenario>(*scenario));
    _quitting = Engine::Application::OnQuit().Subscribe({this, &TestLabScenarioRunner::HandleQuitting});
}
// Nobody awaits a detached task, so RunTest has to catch failures itself.
void TestLabScenarioRunner::OnReady() { Engine::Detach(RunTest()); }
void TestLabScenarioRunner::HandleQuitting() {
    _log.Info("Application quitting");
    _source.Cancel();
}

Engine::Task<void> TestLabScenarioRunner::RunTest() {
    const Core::Logging::Log log = _log;  // the game may be gone before the scenario ends
    // A failure ends in the log, so that Quit below is reached after it as well.
    try {
        const auto context = Testlab::MakeContext(log);
        co_await RunScenario(*context);
    } catch (const std::exception& failure) {
        log.Error(failure.what());
    }
    Engine::Application::Quit();
}

/// What the launch asks for, or what runs without a test.
static TestlabScenario ChooseScenario(const ITestlabContext& context) {
    // A launch without a test has scenario 0, which GetScenario refuses by throwing, as it does a
    // number past the end of the list. Then the default decides, say 2 for the second entry. A
    // default of 0 throws again, and RunTest logs it.
    try {
        return Testlab::GetScenario(context);
    } catch (const std::exception&) {
        const auto settings = Core::Settings::Settings::Fetch<TestlabSettings>();
        return Testlab::GetScenarioFromSettings(settings.get(), settings->DefaultEditorScenarioIndex);
    }
}
Engine::Task<void> TestLabScenarioRunner::RunScenario(ITestlabContext& context) {
    const std::string name = ChooseScenario(context).Name;
    TestLabScenarioResults results{name, {}};
    // The Name from the settings must equal the Key of a scenario in the game. Without a match no
    // results are written, but Done is still called.
    const auto found = _scenariosMap.find(name);
    if (found == _scenariosMap.end()) {
        _log.Warning(name + " not found in the game");
    } else {
        _log.Info(name + " in progress");
        co_await found->second->Execute(results, _source.Token());
        // The stream is a temporary: its destructor flushes the file at the end of this statement,
        // before Done.
        context.Results()->Write(Components::Json::JsonApi::Serialize(results).value());
        _log.Info(name + " Completed");
    }
    context.Done();
}

static void Describe(Engine::TypeBuilder<TestLabScenarioLoadingStat>& type) {
    // total_time also carries the frame rates that EndAverageFPSSample adds.
    type.Field("name", &TestLabScenarioLoadingStat::Name).Field("total_time", &TestLabScenarioLoadingStat::TotalTime);
}
static void Describe(Engine::TypeBuilder<TestLabScenarioResults>& type) {
    type.Field("name", &TestLabScenarioResults::Name).Field("loading_stats", &TestLabScenarioResults::LoadingStats);
}
static void Describe(Engine::TypeBuilder<TestLabAbstractScenario>& type) { type.Base<Engine::Component>(); }
static void Describe(Engine::TypeBuilder<TestLabScenarioBootstrapAndClose>& type) {
    type.Base<TestLabAbstractScenario>();
}
static void Describe(Engine::TypeBuilder<TestLabScenarioBootstrapContinuationAndClose>& type) {
    type.Base<TestLabAbstractScenario>();
}
static void Describe(Engine::TypeBuilder<TestLabScenarioRunOnce>& type) {
    type.Base<TestLabAbstractScenario>().Field<&TestLabScenarioRunOnce::_scenarioKey>();
}
static void Describe(Engine::TypeBuilder<TestLabScenarioTryAllBoards>& type) { type.Base<TestLabAbstractScenario>(); }
static void Describe(Engine::TypeBuilder<TestLabScenarioTryAllCharacters>& type) {
    type.Base<TestLabAbstractScenario>();
}
static void Describe(Engine::TypeBuilder<TestLabScenarioRunner>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<TestLabScenarioLoadingStat> loadingStat;
static const Engine::Described<TestLabScenarioResults> scenarioResults;
static const Engine::Described<TestLabAbstractScenario> abstractScenario;
static const Engine::Described<TestLabScenarioBootstrapAndClose> bootstrapAndClose;
static const Engine::Described<TestLabScenarioBootstrapContinuationAndClose> bootstrapContinuationAndClose;
static const Engine::Described<TestLabScenarioRunOnce> runOnce;
static const Engine::Described<TestLabScenarioTryAllBoards> tryAllBoards;
static const Engine::Described<TestLabScenarioTryAllCharacters> tryAllCharacters;
static const Engine::Described<TestLabScenarioRunner> scenarioRunner;

}  // namespace QARVO::Dunrail

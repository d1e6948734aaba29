#pragma once

#include "Foundation/Logging/Log.h"
#include "Foundation/Settings/Settings.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// A service that tests devices starts the game with the number of a scenario and a file for its results.

namespace QARVO::Build::Testlab {

/// Bytes that go into a file of somebody else. It never closes the file.
class LibcStream {
public:
    explicit LibcStream(int descriptor) : _fd(descriptor) {}
    LibcStream(const LibcStream&) = delete;
    ~LibcStream();

    void Write(std::string_view bytes);  // all of them, or it throws; without a file nothing happens
    void Flush();

private:
    int _fd;  // -1: there is none
};

/// What the launch asks for.
struct ITestlabContext {
    virtual ~ITestlabContext() = default;
    virtual int Scenario() const = 0;  // counted from 1; 0 when there is none
    virtual std::unique_ptr<LibcStream> Results() const = 0;
    virtual void Done() = 0;
};
class TestlabContextAndroid final : public ITestlabContext {
public:
    static constexpr const char* TestAction = "com.google.intent.action.TEST_LOOP";

    static std::unique_ptr<ITestlabContext> Create(const Core::Logging::Log& log);
    TestlabContextAndroid(int scenario, int descriptor) : _scenario(scenario), _descriptor(descriptor) {}

    int Scenario() const override { return _scenario; }
    std::unique_ptr<LibcStream> Results() const override { return std::make_unique<LibcStream>(_descriptor); }
    void Done() override {}

private:
    int _scenario;
    int _descriptor;
};

struct TestlabScenario {
    std::string Label;
    std::string Name;  // the key of what runs
};

struct TestlabSettings final : Core::Settings::ISettingsMergable<TestlabSettings> {
    std::string MainScene;
    std::vector<TestlabScenario> Scenarios;  // the launch counts them from 1
    int DefaultEditorScenarioIndex = 0;      // for every other launch

    void MergeSettings(const TestlabSettings& other) override;
};

struct Testlab {
    static std::unique_ptr<ITestlabContext> MakeContext(const Core::Logging::Log& log) {
        return TestlabContextAndroid::Create(log);
    }
    // They throw when there is no such scenario.
    static TestlabScenario GetScenario(const ITestlabContext& context);
    static TestlabScenario GetScenarioFromSettings(const TestlabSettings* settings, int scenarioIndex);
};

}  // namespace QARVO::Build::Testlab

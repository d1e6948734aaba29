/*
 * Turns a launch into the scenario to run and the file for its results. Create reads the launch
 * into a context that holds a number and a descriptor; GetScenario looks the number up in the
 * settings, and the streams that the context hands out write to the descriptor. A launch of
 * another kind gets number 0 and no file, and the lookup refuses 0 by throwing.
 */
#include "DevTools/Testlab/Testlab.h"

#include "Engine/Platform/Exception.h"
#include "Engine/Platform/LaunchIntent.h"
#include "Engine/Text.h"
#include "Engine/Types.h"

#include <unistd.h>
#include <cerrno>
#include <cstring>
#include <stdexcept>

namespace QARVO::Build::Testlab {

LibcStream::~LibcStream() { Flush(); }
void LibcStream::Write(std::string_view bytes) {
    // write may take fewer bytes than offered: if 4 of 10 go, the other 6 are offered again. A
    // call interrupted by a signal is repeated; other errors throw.
    while (_fd != -1 && !bytes.empty()) {
        const ssize_t written = write(_fd, bytes.data(), bytes.size());
        if (written >= 0)
            bytes.remove_prefix(written);
        else if (errno != EINTR)
            throw Engine::Exception("The results can't be written: " + std::string(std::strerror(errno)));
    }
}
void LibcStream::Flush() {
    if (_fd != -1)
        fsync(_fd);
}

std::unique_ptr<ITestlabContext> TestlabContextAndroid::Create(const Core::Logging::Log& log) {
    Engine::LaunchIntent& intent = Engine::LaunchIntent::Current();
    log.Info("Create:");
    log.Info(".action: " + intent.action);
    log.InfoFormat(".scenario: {0}", intent.scenario);
    if (intent.action != TestAction)
        return std::make_unique<TestlabContextAndroid>(0, -1);
    // Stays -1 when no file is named or opening it fails. The scenario still runs then, and its
    // results go nowhere.
    int kept = -1;
    if (intent.data) {
        log.Info(".resultsFileURI: " + *intent.data);
        try {
            const int opened = intent.OpenForWriting(*intent.data);
            kept = dup(opened);  // the platform closes its own
            log.InfoFormat(".fd: {0}", opened);
            log.InfoFormat(".fdd: {0}", kept);
        } catch (const std::exception& failure) {
            log.Error(failure.what());
        }
    }
    return std::make_unique<TestlabContextAndroid>(intent.scenario, kept);
}

void TestlabSettings::MergeSettings(const TestlabSettings& other) {
    // 0, a blank scene and an empty list mean "not set" and leave the present value. A list that
    // is set replaces the old one whole, so the numbers count within one list only.
    if (other.DefaultEditorScenarioIndex != 0)
        DefaultEditorScenarioIndex = other.DefaultEditorScenarioIndex;
    if (other.MainScene.find_first_not_of(" \t\n") != std::string::npos)
        MainScene = other.MainScene;
    if (!other.Scenarios.empty())
        Scenarios = other.Scenarios;
}

TestlabScenario Testlab::GetScenario(const ITestlabContext& context) {
    return GetScenarioFromSettings(Core::Settings::Settings::Fetch<TestlabSettings>().get(), context.Scenario());
}
TestlabScenario Testlab::GetScenarioFromSettings(const TestlabSettings* settings, int scenarioIndex) {
    if (!settings)
        throw std::invalid_argument("TestlabSettings cannot be null (settings)");
    if (scenarioIndex < 1)
        throw std::out_of_range("Scenario index has to be bigger than 0 (settings)");
    if (scenarioIndex > std::ssize(settings->Scenarios))
        throw std::out_of_range("The Scenario index is out of range (settings)");
    // The checks above keep this in range: with three scenarios, 1 to 3 give elements 0 to 2,
    // while 0 and 4 throw.
    return settings->Scenarios[scenarioIndex - 1];
}

static void Describe(Engine::TypeBuilder<TestlabScenario>& type) {
    type.Field<&TestlabScenario::Label>().Field<&TestlabScenario::Name>();
}
static void Describe(Engine::TypeBuilder<TestlabSettings>& type) {
    type.Marked(Core::Settings::SettingsAttribute("com.qarvo.build.testlab"))
        .Field<&TestlabSettings::MainScene>()
        .Field<&TestlabSettings::Scenarios>()
        .Field<&TestlabSettings::DefaultEditorScenarioIndex>();
}
static const Engine::Described<TestlabScenario> testlabScenario;
static const Engine::Described<TestlabSettings> testlabSettings;

}  // namespace QARVO::Build::Testlab

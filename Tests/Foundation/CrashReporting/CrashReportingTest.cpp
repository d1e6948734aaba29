/*
 * Checks what an exception report remembers about its origin and how a static wrapper passes
 * reports to the current crash service. The wrapper tests run against a recording service that the
 * fixture installs, so one list shows both what arrived and in what order. The wrapper's state
 * outlives a test, which is why the fixture stops it before and after. Reports made while it is
 * stopped are held until Start sets the flag and calls AfterInit.
 */
#include "Engine/Event.h"
#include "Engine/Platform/Log.h"
#include "Engine/Platform/Reports.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "Foundation/CrashReporting/LogChannelCrashlytics.h"

#include <gmock/gmock.h>

#include <thread>

namespace QARVO::Dunrail {

// Kept out of line so that it has a stack frame of its own: inlined, the trace would begin with
// the caller. It stands outside the unnamed namespace because the expected frame name has no such
// part.
[[gnu::noinline]] DunrailException MakeReport() {
    return DunrailException(std::make_exception_ptr(std::runtime_error("no such coin")));
}

namespace {

using testing::ElementsAre;

TEST(DunrailException, KnowsWhereItWasMadeWithoutBeingThrown) {
    const DunrailException exception = MakeReport();
    // With no message of its own the report borrows the inner text, which is why it appears twice.
    EXPECT_EQ(exception.Message(), "no such coin\n Inner exception:no such coin");
    EXPECT_THAT(exception.StackTrace(), testing::StartsWith("  at QARVO::Dunrail::MakeReport()\n"));
    EXPECT_THAT(exception.ToString(), testing::EndsWith("\n" + exception.StackTrace()));

    // Wrapping a report keeps the trace of the inner one, so the place of the first failure isn't
    // replaced by the place of the wrapping.
    const DunrailException outer("the shop is closed", std::make_exception_ptr(exception));
    EXPECT_EQ(outer.StackTrace(), exception.StackTrace());
}

/// Takes reports as the real services do: it logs, and may fail.
struct Service final : Engine::CrashReports {
    std::vector<std::string> calls;

    void RecordException(const std::string&, const std::string& message, const std::string&) override {
        calls.push_back("exception " + message);
    }
    void Log(const std::string& line) override {
        // Noted before the throw below, so a line that fails still shows up in the list.
        calls.push_back("log " + line);
        if (line == "bad")
            throw std::runtime_error("it is too bad");
        // Logging from inside the service lets a log reader call the wrapper again while it is
        // still sending.
        Engine::LogInfo("sent " + line);
    }
    void SetCustomKey(const std::string& key, const std::string& value) override { calls.push_back(key + "=" + value); }
};

class CrashReporting : public testing::Test {
protected:
    CrashReporting() {
        Stop();  // a game that another test played may have left them running
        Engine::CrashReports::SetCurrent(service);
    }
    ~CrashReporting() override {
        Stop();
        Engine::CrashReports::SetCurrent(nullptr);
    }
    static void Stop() {
        FirebaseCrashlyticsWrapper::AfterInit();
        FirebaseCrashlyticsWrapper::SetInitialized(false);
    }
    // The flag has to be set first: AfterInit then sends what was held.
    static void Start() {
        FirebaseCrashlyticsWrapper::SetInitialized(true);
        FirebaseCrashlyticsWrapper::AfterInit();
    }
    std::shared_ptr<Service> service = std::make_shared<Service>();
};

TEST_F(CrashReporting, KeepsReportsUntilTheServicesHaveStarted) {
    // An empty id leaves no entry at all, whereas the empty log line below is passed on as it is.
    FirebaseCrashlyticsWrapper::SetAuthID("");
    FirebaseCrashlyticsWrapper::SetNetworkType(Engine::Reachability::NotReachable, true);
    FirebaseCrashlyticsWrapper::Log("");
    // Joined at once, which fixes the report's place in the order although it comes from another
    // thread.
    std::thread([] { FirebaseCrashlyticsWrapper::LogException(DunrailException("lost")); }).join();
    EXPECT_THAT(service->calls, ElementsAre());

    Start();
    FirebaseCrashlyticsWrapper::SetProfileId("p1");

    EXPECT_THAT(service->calls, ElementsAre("network_type=online", "log ", "exception lost", "user_id=p1"));
}

TEST_F(CrashReporting, SendsTheRestWhenOneReportFails) {
    for (const char* line : {"good", "bad", "late"})
        FirebaseCrashlyticsWrapper::Log(line);

    EXPECT_THROW(Start(), std::runtime_error);
    // The second start completes the delivery without repeating a line, not even the one that
    // failed.
    Start();

    EXPECT_THAT(service->calls, ElementsAre("log good", "log bad", "log late"));
}

TEST_F(CrashReporting, SurvivesAServiceThatLogsWhatItDoes) {
    const auto forwarding =
        Engine::ReadLog([](const Engine::LogLine& line) { FirebaseCrashlyticsWrapper::Log(std::string(line.text)); });
    Engine::LogInfo("the run begins");

    Start();
    Engine::LogInfo("the run ends");

    // The held line makes the service log "sent the run begins", which is reported too, but the
    // echo of that echo is not. A line logged after the start gets no echo in the list.
    EXPECT_THAT(service->calls, ElementsAre("log the run begins", "log sent the run begins", "log the run ends"));
}

TEST_F(CrashReporting, AChannelReportsWhatItsLevelLetsThrough) {
    Start();
    Loggers::LogChannelCrashlytics quiet("Quiet"), loud("Loud", Core::Logging::LogLevel::All);
    for (auto* channel : {&quiet, &loud}) {
        channel->CrashlyticsWarning(channel->Name() + " is dark");
        channel->CrashlyticsException("closed", std::make_exception_ptr(std::runtime_error("no key")));
    }
    // The default level lets neither the warning nor the exception of Quiet through, so both
    // entries come from Loud.
    EXPECT_THAT(service->calls, ElementsAre("log Loud is dark", "exception closed\n Inner exception:no key"));
}

}  // namespace
}  // namespace QARVO::Dunrail

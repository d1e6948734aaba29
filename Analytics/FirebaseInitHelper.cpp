/*
 * Starts Firebase, fetches the remote settings and lets crash reports go. OnReady launches
 * InitFirebase without waiting for it and hooks up the log at once, so lines can arrive before the
 * start is done. Once the dependency check or the fetch has reported its result, good or bad,
 * LetReportsGo is called. The experiment and variant can be asked for by other code and read
 * "default" when there is no value.
 */
#include "Analytics/FirebaseInitHelper.h"

#include "Engine/Application.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"

#include <stdexcept>

namespace QARVO::Dunrail {

using Engine::RemoteConfig;

static const std::string ExperimentKey = "experiment", VariantKey = "variant", DefaultValue = "default";

// Tells whether crash reports have been let go, not whether the remote settings arrived; it is set
// after a failed check too.
bool FirebaseInitHelper::Initialized() { return FirebaseCrashlyticsWrapper::IsInitialized(); }

std::pair<std::string, std::string> FirebaseInitHelper::GetExperimentFromRemoteConfig() {
    const auto read = [](const std::string& key) {
        const std::string text = RemoteConfig::Current().GetText(key);
        return text.empty() ? DefaultValue : text;  // no service, no experiment
    };
    return {read(ExperimentKey), read(VariantKey)};
}

void FirebaseInitHelper::OnReady() {
    Engine::Detach(InitFirebase());
    _reading =
        Engine::ReadLog([](const Engine::LogLine& line) { FirebaseCrashlyticsWrapper::Log(std::string(line.text)); });
    Engine::Application::OnLowMemory().Add(
        {this, [] { FirebaseCrashlyticsWrapper::Log("Application::LowMemoryEvent"); }});
}

/// From here on reports are sent, those that were kept first.
static void LetReportsGo(const std::string& failure = {}) {
    // The flag is set before the kept reports and the failure are handed over. The failure, if
    // any, is logged last as an exception of its own.
    FirebaseCrashlyticsWrapper::SetInitialized(true);
    FirebaseCrashlyticsWrapper::AfterInit();
    if (!failure.empty())
        FirebaseCrashlyticsWrapper::LogException(std::runtime_error(failure));
}

Engine::Task<void> FirebaseInitHelper::InitFirebase() {
    // What the status reads while the check is still running.
    _status = Status::UnavailableDisabled;
    RemoteConfig& service = RemoteConfig::Current();
    Status status = Status::UnavailableOther;  // also when the check itself fails
    try {
        status = co_await service.CheckDependencies();
    } catch (const std::exception& failure) {
        Engine::LogException(failure);
    }
    // Without the dependencies the service is never started and no settings are fetched, but
    // reports are let go with the reason for the failure.
    if (status != Status::Available) {
        Engine::LogError(Engine::Format("Could not resolve all Firebase dependencies: {0}", status));
        _status = status;
        LetReportsGo(Engine::Format("Firebase init failed. Status: {0}", status));
        co_return;
    }
    service.Start();
    _status = status;

    // The defaults are in place before the fetch, so both keys have a value while it runs and if
    // it fails.
    service.SetDefaults({{ExperimentKey, DefaultValue}, {VariantKey, DefaultValue}});
    co_await service.Fetch(Engine::TimeSpan::Hours(6));
    if (service.LastFetchStatus() == RemoteConfig::FetchStatus::Success) {
        // Fetched values take effect only when activated, so this comes before reports are let go.
        // A failed fetch skips it and is logged instead.
        co_await service.Activate();
        LetReportsGo();
    } else {
        LetReportsGo(Engine::Format("Firebase RemoteConfig FetchAsync failed. Status: {0}", service.LastFetchStatus()));
    }
}

void Describe(Engine::TypeBuilder<FirebaseInitHelper>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<FirebaseInitHelper> firebaseInitHelper;

}  // namespace QARVO::Dunrail

/*
 * Finds out whether the back end answers, by sending requests to the polling site, and announces
 * changes on the main thread. Each probe ends in SetAvailable, which stores the result under the
 * lock and posts an event only if it differs from the last one. Probes come from the polling loop,
 * from regained focus while offline, and from direct callers. Quit cancels the token and drops the
 * client, and the coroutines take the missing client as their sign to stop.
 */
#include "App/AppNetwork.h"

#include "App/AppLifeCycle.h"
#include "App/AppTime.h"
#include "Engine/Http/HttpDate.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "Foundation/Settings/Settings.h"

namespace QARVO::Dunrail {

static constexpr int PollTimeDelayMilliseconds = 15000;  // after an answer, times a growing factor
static constexpr int NoNetworkRecovery = 3000;           // after none
static constexpr int HttpClientTimeout = 2000;

/// Logs and reports a failure that ends here.
static void Report(const char* logged, const char* reported) {
    const std::exception_ptr failure = std::current_exception();
    const std::string message = Engine::MessageOf(failure);
    Engine::LogError(Engine::Format(logged, message));
    FirebaseCrashlyticsWrapper::LogException(DunrailException(reported + message, failure));
}

AppNetwork::AppNetwork(AppTime& time)
    : _time(time),
      _pollingSite(Core::Settings::Settings::Fetch<AppNetworkSettings>()->PollingSite),
      _httpClient(std::make_unique<Engine::HttpClient>(Engine::HttpOptions{HttpClientTimeout, false})) {
    // The flag is read only here, so it has to be set before the object is made. The loop starts
    // in the body, when all members are in place.
    if (AsksByItself)
        Engine::Detach(PollNetworkReachability());
}
void AppNetwork::Initialize(AppLifeCycle& lifeCycle) {
    // Despite its name, the handler takes the focus flag, where true means that the game is in
    // front.
    lifeCycle.OnApplicationFocusEvent.Add({this, &AppNetwork::HandleApplicationPause});
    lifeCycle.OnApplicationQuitEvent.Add({this, &AppNetwork::HandleApplicationQuit});
}

bool AppNetwork::IsAvailable() const {
    const std::scoped_lock lock(_syncLock);
    return _isAvailable;
}
void AppNetwork::SetAvailable(bool isAvailable) {
    bool before = false;
    {
        const std::scoped_lock lock(_syncLock);
        // Setting and comparing in one step under the lock means that two threads can't both
        // report the same change. The lock ends with this block, so it isn't held during the
        // notification.
        before = std::exchange(_isAvailable, isAvailable);
    }
    if (before != isAvailable)
        NotifyAvailabilityChanged(isAvailable);
}
void AppNetwork::NotifyAvailabilityChanged(bool isAvailable) {
    // The token is taken now and checked when the posted call runs, so a change still waiting at
    // quit is no longer announced.
    Engine::Post([this, isAvailable, quit = _cancellationTokenSource.Token()] {
        if (quit.IsCancelled())
            return;
        try {
            AvailabilityChanged.Raise(isAvailable);
        } catch (...) {
            // An exception from a listener is reported and ends here, so it doesn't reach whoever
            // runs the posted calls.
            Report("OnNetworkStatusChanged - Exception: {0}",
                   "OnlineStateHelperAsync::OnNetworkStatusChanged Exception: ");
        }
    });
}

Engine::Task<bool> AppNetwork::UpdateNetworkReachability() {
    bool isAvailable = false;
    try {
        isAvailable = co_await Probe();
    } catch (const std::exception&) {
        // Nobody there, or not in time: that is what offline means.
    }
    SetAvailable(isAvailable);
    co_return IsAvailable();
}
Engine::Task<bool> AppNetwork::Probe() {
    if (!_httpClient)
        co_return false;
    const Engine::HttpResponse reply =
        co_await _httpClient->Send({.url = _pollingSite}, _cancellationTokenSource.Token());
    // Focus clears _paused and quit removes the client, so either one ends the wait.
    while (_paused && _httpClient)  // what comes in the background counts once the game is in front again
        co_await Engine::NextFrame();
    if (!_httpClient)
        co_return false;
    // The clock is set before the status is judged, so even an answer that counts as offline can
    // correct the time.
    if (const std::string* const date = reply.headers.Find("Date"))
        if (const auto sent = Engine::ReadHttpDate(*date))
            _time.SetServerTime(sent->ToLocal());
    // A 404 still proves that somebody answers and counts as online, while a 503 counts as
    // offline.
    co_return reply.status < 500;
}

Engine::Task<void> AppNetwork::PollNetworkReachability() {
    try {
        for (int factor = 1; _httpClient;) {
            const bool isAvailable = co_await UpdateNetworkReachability();
            // While answers come, the waits grow to 15, 30 and then 45 seconds. A failed probe
            // waits 3 seconds and leaves the factor as it is, so the next success goes on from
            // there.
            co_await Engine::Delay(isAvailable ? PollTimeDelayMilliseconds * factor++ : NoNetworkRecovery);
        }
    } catch (...) {
        Report("PollNetworkReachability - Exception: {0}",
               "OnlineStateHelperAsync::PollNetworkReachability Exception: ");
    }
}

void AppNetwork::HandleApplicationPause(bool onFocus) {
    _paused = !onFocus;
    // Asks at once on return, so that a player who was offline needn't wait for the loop's next
    // turn.
    if (onFocus && !IsAvailable())
        Engine::Detach(UpdateNetworkReachability());
}
void AppNetwork::HandleApplicationQuit() {
    _cancellationTokenSource.Cancel();
    // With the client gone, the polling loop ends at its next check and later probes give false
    // without sending anything.
    _httpClient = nullptr;
}

void Describe(Engine::TypeBuilder<AppNetworkSettings>& type) {
    // The marked name ties the struct to its settings entry, from which the constructor fetches
    // the polling site.
    type.Marked(Core::Settings::SettingsAttribute("app_network_settings")).Field<&AppNetworkSettings::PollingSite>();
}
static const Engine::Described<AppNetworkSettings> appNetworkSettings;

}  // namespace QARVO::Dunrail

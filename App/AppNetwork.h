#pragma once

#include "Engine/Event.h"
#include "Engine/Http/HttpClient.h"

#include <mutex>

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Dunrail {

class AppLifeCycle;
class AppTime;

/// Where the game looks whether it is online.
struct AppNetworkSettings {
    std::string PollingSite = "https://backend.test/";
};
void Describe(Engine::TypeBuilder<AppNetworkSettings>& type);

/// Whether the game is online: whether the back end answers, whatever it says, as long as it isn't a failure
/// of its own. Each answer also sets the server's clock.
class AppNetwork {
public:
    /// Whether it asks by itself, now and then. Only a game that somebody plays: else frames would depend on
    /// when answers come.
    static inline bool AsksByItself = false;

    explicit AppNetwork(AppTime& time);
    void Initialize(AppLifeCycle& lifeCycle);

    Engine::Signal<bool> AvailabilityChanged;  // main thread
    bool IsAvailable() const;                  // any thread

    /// Asks now, and gives what it found.
    Engine::Task<bool> UpdateNetworkReachability();

private:
    Engine::Task<void> PollNetworkReachability();
    Engine::Task<bool> Probe();
    void SetAvailable(bool isAvailable);
    void NotifyAvailabilityChanged(bool isAvailable);
    void HandleApplicationPause(bool onFocus);
    void HandleApplicationQuit();

    AppTime& _time;
    std::string _pollingSite;
    std::unique_ptr<Engine::HttpClient> _httpClient;  // none after quit
    Engine::CancellationSource _cancellationTokenSource;
    bool _paused = false;  // while the game isn't in front

    mutable std::mutex _syncLock;  // of the next one; never held while others are called
    bool _isAvailable = false;
};

}  // namespace QARVO::Dunrail

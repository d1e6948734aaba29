#pragma once

#include "Analytics/AnalyticsDataEvent.h"
#include "Engine/Event.h"
#include "Engine/Task.h"

#include <deque>
#include <memory>

namespace QARVO::Core::Storage {
class FileStorage;
}

namespace QARVO::Dunrail::Meta {

/// Whether this installation belongs to those whose events are sent. It is drawn once and kept.
struct AnalyticsSampleConfiguration {
    bool DidSampleRun = false;
    int SampleValue = 0;
    bool IsIAPConverted = false;  // who has bought something always belongs to them
};

/// The one way by which events leave the game. Only some players' are sent: those whose sample lies within
/// the part that the client manifest names, and all who take part in an experiment.
class AnalyticsManager {
public:
    struct Sent {
        std::string name;
        std::vector<AnalyticsDataEvent::Parameter> parameters;
    };

    AnalyticsManager();
    ~AnalyticsManager();

    /// Once; it waits for the client manifest.
    Engine::Task<void> Initialize();
    bool IsEnabled() const { return _isEnabled; }

    void LogEvent(AnalyticsDataEvent& event, bool force = false);

    void SetExperimentProperties(const std::string& experiment, const std::string& variant);
    void SetIDFA(const std::string& advertisingId);
    void Configure(bool enabled, int sampledValue, bool iapConverted);

    int GetSample();  // 0 to 98
    bool IsSampled() { return IsSampled(_sample.IsIAPConverted ? 0 : GetSample()); }
    bool IsSampled(int value) const { return _sample.IsIAPConverted || _threshold >= value; }
    bool GetIapConverted() const { return _sample.IsIAPConverted; }
    void ClearSample();

    /// What the game told last, sent or not.
    const std::deque<Sent>& LastEvents() const { return _lastEvents; }

private:
    void LoadSample();
    void SaveSample() const;
    void OnNetworkChanged(bool isAvailable);
    Engine::Task<void> TryToInitialize();
    Engine::Task<void> InitializeService();
    Engine::Task<void> GetIDFA();
    void OnIDFARequestResponse(const std::string& advertisingId, const std::string& error);

    std::unique_ptr<Core::Storage::FileStorage> _storage;
    AnalyticsSampleConfiguration _sample;
    int _threshold = 25;
    bool _isEnabled = false;
    bool _idfaRequestPending = false;
    Engine::Subscription _networkChanged;
    std::deque<Sent> _lastEvents;
};

}  // namespace QARVO::Dunrail::Meta

/*
 * Decides whether this installation's events go to the analytics service, and keeps the last ones
 * in memory either way. Initialize loads the stored sample, listens for the network and then runs
 * InitializeService, which waits for Firebase, the manifest and the advertising id before
 * Configure sets _isEnabled. LogEvent looks at that flag for each event. The sample lives in
 * _sample and is written to its file when a number is drawn and when Configure runs, so LoadSample
 * has to come before the first GetSample.
 */
#include "Analytics/AnalyticsManager.h"

#include "Analytics/FirebaseInitHelper.h"
#include "App/AppCore.h"
#include "App/AppNetwork.h"
#include "Components/Json/JsonApi.h"
#include "Engine/Platform/Files.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Platform/NativeCalls.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Platform/Reports.h"
#include "Engine/Random.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "Foundation/Storage/FileStorage.h"
#include "GameData/Delivery/ManifestExtensions.h"
#include "GameData/Delivery/TolvarHelperAsync.h"

namespace QARVO::Dunrail::Meta {

using Components::Json::JsonApi;
using Engine::Preferences;

static const std::string SampleFile = "sample_data.json";
constexpr std::size_t KeptEvents = 100;

AnalyticsManager::AnalyticsManager()
    : _storage(std::make_unique<Core::Storage::FileStorage>(Engine::Folders::Persistent() + "/analytics")) {}
AnalyticsManager::~AnalyticsManager() = default;

// A failed read is reported and leaves _sample as it was. At the start these are the defaults,
// with DidSampleRun false, so the next GetSample draws a new number.
void AnalyticsManager::LoadSample() {
    if (!_storage->Exists(SampleFile)) {  // earlier versions kept it among the preferences
        // For the two flags the presence of the key counts, not its value: a stored 0 still gives
        // true.
        _sample = {Preferences::Has("didSampleRun"), Preferences::GetInt("sampledValueKey"),
                   Preferences::Has("IapConverted")};
        return SaveSample();
    }
    try {
        const std::string text = _storage->ReadStream(SampleFile)->ReadText();
        const auto read = JsonApi::Deserialize<AnalyticsSampleConfiguration>(text);
        // Thrown to reach the handler below, so a damaged file is reported in the same way as an
        // unreadable one, before _sample is touched.
        if (!read || !JsonApi::LastDecodeSuccessful())
            throw Engine::FormatException(SampleFile + " is damaged.");
        _sample = *read;
    } catch (const std::exception&) {
        FirebaseCrashlyticsWrapper::LogException(DunrailException(std::current_exception()));
    }
}
/// A full disk must not keep the game from starting, so the record in memory has to do.
void AnalyticsManager::SaveSample() const {
    try {
        Engine::MemoryStream text(JsonApi::Serialize(_sample).value());
        _storage->WriteTransactional(SampleFile, text);
    } catch (const std::exception&) {
        FirebaseCrashlyticsWrapper::LogException(DunrailException(std::current_exception()));
    }
}
// The exchange sets the flag and returns its old value in one step, so the first call draws and
// saves, and later ones return the same number, also after a restart. If saving fails, the number
// still holds for this run.
int AnalyticsManager::GetSample() {
    if (!std::exchange(_sample.DidSampleRun, true)) {
        _sample.SampleValue = Engine::Random::Range(0, 99);
        SaveSample();
    }
    return _sample.SampleValue;
}
void AnalyticsManager::ClearSample() {
    _sample = {};
    _storage->Delete(SampleFile);
}

Engine::Task<void> AnalyticsManager::Initialize() {
    LoadSample();
    // Subscribed after LoadSample, because a change of the network can lead to GetSample. Without
    // a loaded sample that would draw a new number and write it over the stored one.
    _networkChanged = AppCore::Network().AvailabilityChanged.Subscribe({this, &AnalyticsManager::OnNetworkChanged});
    co_await TryToInitialize();
}
void AnalyticsManager::OnNetworkChanged(bool isAvailable) {
    if (isAvailable)
        Engine::Detach(TryToInitialize());
}

// The run that OnNetworkChanged detaches has no caller to catch a failure, so it is caught and
// logged here.
Engine::Task<void> AnalyticsManager::TryToInitialize() {
    try {
        co_await InitializeService();
    } catch (const std::exception& failure) {  // the game plays on without
        Engine::LogError(std::string("Could not resolve all Firebase dependencies: ") + failure.what());
    }
}
Engine::Task<void> AnalyticsManager::InitializeService() {
    while (!FirebaseInitHelper::Initialized())
        co_await Engine::Yield();
    if (const auto status = FirebaseInitHelper::FirebaseStatus(); status != FirebaseInitHelper::Status::Available) {
        Configure(false, GetSample(), false);
        Engine::Analytics::Current().SetCollection(false);
        Engine::LogError(Engine::Format("Could not resolve all Firebase dependencies: {0}", status));
        co_return;
    }
    while (!TolvarHelperAsync::Instance().DataVersionFileLoaded())
        co_await Engine::Yield();
    // Awaited before collection is turned on, so an id that was granted is already set as a
    // property by then.
    co_await GetIDFA();
    // A number passes when it isn't above this one: with 25, the numbers 0 to 25 are sampled and
    // 26 is not.
    _threshold =
        Tolvar::ManifestExtensions::GetMetadata(TolvarHelperAsync::Instance().Manifest.get(), "analytics_sample", 25);
    Engine::Analytics::Current().SetCollection(true);
    Configure(IsSampled(), GetSample(), GetIapConverted());
}

/// The answer may come after a question of the player's device to him.
Engine::Task<void> AnalyticsManager::GetIDFA() {
    // Set before the request, since the answer may come during the call itself. Set afterwards, it
    // would undo the answer and the loop below would never end.
    _idfaRequestPending = true;
    const bool isAccepted = Engine::NativeCalls::Current().RequestAdvertisingId(
        [this](const std::string& id, bool, const std::string& error) { OnIDFARequestResponse(id, error); });
    // Yields once in any case. A request that wasn't accepted isn't waited for, because nothing
    // but an answer clears the flag.
    do
        co_await Engine::Yield();
    while (isAccepted && _idfaRequestPending);
}
void AnalyticsManager::OnIDFARequestResponse(const std::string& advertisingId, const std::string& error) {
    if (!advertisingId.empty() && error.empty())
        SetIDFA(advertisingId);
    // Cleared on an error or an empty id too, or GetIDFA would go on waiting.
    _idfaRequestPending = false;
}

void AnalyticsManager::Configure(bool enabled, int sampledValue, bool iapConverted) {
    Engine::Analytics& service = Engine::Analytics::Current();
    service.SetUserProperty("sampled_value", std::to_string(sampledValue));
    // Kept with the sample, so that after a restart IsSampled is true for a converted player
    // whatever the number.
    _sample.IsIAPConverted = iapConverted;
    SaveSample();
    service.SetUserProperty("iap_converted", iapConverted ? "True" : "False");
    _isEnabled = enabled;
}
void AnalyticsManager::SetExperimentProperties(const std::string& experiment, const std::string& variant) {
    Engine::Analytics::Current().SetUserProperty("experiment", experiment);
    Engine::Analytics::Current().SetUserProperty("variant", variant);
    // The default experiment leaves the flag as it is; any other turns sending on, even for a
    // player outside the sample.
    if (experiment != "default")
        _isEnabled = true;
}
void AnalyticsManager::SetIDFA(const std::string& advertisingId) {
    Engine::Analytics::Current().SetUserProperty("IDFA", advertisingId);
}

void AnalyticsManager::LogEvent(AnalyticsDataEvent& event, bool force) {
    const auto& parameters = event.GetParameters();
    // Makes room first, so the list never exceeds KeptEvents: the 101st event pushes out the
    // first.
    if (_lastEvents.size() == KeptEvents)
        _lastEvents.pop_front();
    _lastEvents.push_back({event.Name, parameters});
    if (_isEnabled || force)
        Engine::Analytics::Current().LogEvent(event.Name, parameters);
}

// The stored sample is read and written under these names. With one of them changed, files already
// on devices would no longer match.
static void Describe(Engine::TypeBuilder<AnalyticsSampleConfiguration>& type) {
    type.Field("didSampleRun", &AnalyticsSampleConfiguration::DidSampleRun)
        .Field("sampleValue", &AnalyticsSampleConfiguration::SampleValue)
        .Field("isIAPConverted", &AnalyticsSampleConfiguration::IsIAPConverted);
}
static const Engine::Described<AnalyticsSampleConfiguration> sampleConfiguration;

}  // namespace QARVO::Dunrail::Meta

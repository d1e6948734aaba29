#pragma once

#include "GameData/Delivery/ClientManifestOverride.h"
#include "GameData/GamedataReferenceIdentifier.h"

#include "Engine/Completion.h"
#include "Engine/Event.h"
#include "Foundation/Logging/Log.h"

#include <thread>

namespace Engine {
class HttpClient;
class JsonDict;
}  // namespace Engine
namespace QARVO::Dunrail::Meta::Data {
struct DunrailGameData;
}
namespace QARVO::Tolvar {
class DefaultTolvarService;
}

namespace QARVO::Dunrail {

enum class TolvarConnectionMode { Online, Offline };

/// Brings the game its data: at the start from the device, with a newer set fetched beside it when there is a
/// network, and again whenever somebody wants it fresh.
///
/// The start calls the first three operations in their order. Then a thread of its own fetches, reads and maps
/// the data, and `WaitForData` ends. Operations are called on the main thread, and come back there.
class TolvarHelperAsync {
public:
    using GameData = std::shared_ptr<Meta::Data::DunrailGameData>;

    static TolvarHelperAsync& Instance();
    ~TolvarHelperAsync() { StopLoading(); }

    void Initialize(std::shared_ptr<Engine::HttpClient> httpClient);
    /// Gets the client manifest, from the service when there is a network, and tells the back end's clients
    /// their address.
    Engine::Task<void> SetupClientManifest(std::string experiment, std::string variant);
    void StartBackgroundLoading();

    /// Fails when no data could be loaded at all: then nothing else would ever tell.
    Engine::Task<void> WaitForData() { return _dataReady.Wait(); }
    bool DataReady() const { return _dataReady.IsSettled(); }  // or failed
    Engine::Task<GameData> FirstTimeDeserializeGameData();     // what the background load has brought

    // For a refresh: the data in use, read and mapped anew.
    Engine::Task<Tolvar::GamedataObjects> LoadGameData();
    Engine::Task<GameData> DeserializeGameData(Tolvar::GamedataObjects dataset);

    /// Puts the data into use at once, also in the middle of a run.
    void ApplyGameData(GameData gameData) const;

    std::shared_ptr<const Tolvar::ClientManifest> Manifest;  // none before it is set up
    Tolvar::ClientManifestOverrideHandler ClientManifestOverrideHandler;
    Dunrail::TolvarConnectionMode TolvarConnectionMode = Dunrail::TolvarConnectionMode::Online;

    bool DataVersionFileLoaded() const { return Manifest != nullptr; }
    Tolvar::ClientExperiment Experiment() const;  // for which the data was made
    std::string GetGameDataHash() const;          // the key of the set that was loaded last
    Meta::GamedataReferenceIdentifier GetGamedataReferenceIdentifier() const;  // that set, for this version
    std::string MetaServiceUrl() const;  // the back end's address; empty without one

private:
    std::shared_ptr<const Tolvar::ClientManifest> FetchManifest(const Tolvar::ClientExperiment& experiment,
                                                                bool isOnline);
    void StopLoading();  // gives up what is still on its way
    void LoadBackground();
    void FetchUpdate();
    bool IsStagedSetSound(const Engine::CancellationToken& cancellation) const;
    GameData LoadFirstData();
    static std::shared_ptr<Engine::JsonDict> Read(const Tolvar::GamedataObjects& dataset);
    static GameData Map(const Tolvar::GamedataObjects& dataset);

    Core::Logging::Log _logger = Core::Logging::Log::Null;
    std::shared_ptr<Tolvar::DefaultTolvarService> _service;
    Engine::CancellationSource _refreshCancellationToken;
    bool _isUpdateNeeded = false;  // the service has a newer set
    Engine::Completion<void> _dataReady;
    GameData _firstData;  // complete once the data is ready
    std::thread _background;
    Engine::Subscription _onQuit;
};

}  // namespace QARVO::Dunrail

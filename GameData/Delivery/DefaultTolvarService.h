#pragma once

#include "GameData/Delivery/ClientManifests.h"
#include "GameData/Delivery/Configuration.h"
#include "GameData/Delivery/DefaultGamedataManager.h"

namespace QARVO::Tolvar {

struct DefaultTolvarSettings;

/// Where the key of the set in use came from.
enum class GamedataOrigin { Static, Pinned, Override };

/// Decides which game data the game runs on, and keeps newer ones ready.
///
/// In use is what somebody forced on this device (an override), else what an earlier run applied (a pin), else
/// what came with the game. A newer set goes through three hands: `UpdateManifest` hears of it,
/// `StageGamedataUpdate` fetches it, `ApplyGamedataUpdate` pins it for the next load.
///
/// All of it waits, so workers call it. Only one operation runs at a time.
class DefaultTolvarService {
public:
    using Token = Engine::CancellationToken;
    struct LoadedGamedata {
        ClientExperiment Experiment;
        GamedataOrigin Origin = GamedataOrigin::Static;
        GamedataSet Set;
        GamedataObjects Objects;
    };

    DefaultTolvarService(Core::Logging::Log logger, const ClientIdentifier& client,
                         std::unique_ptr<DefaultClientManifestManager> manifestManager,
                         std::unique_ptr<DefaultGamedataManager> gamedataManager,
                         std::unique_ptr<Configuration> configuration);

    // Of the set that was loaded last.
    ClientExperiment ExperimentLoaded() const;
    GamedataIdentifier GamedataLoaded() const;

    ClientManifest LoadManifest(const Token& cancellation);  // from the device
    /// From the service, and whether it names another set than the one in use.
    std::pair<ClientManifest, bool> UpdateManifest(const Token& cancellation);

    GamedataSet StageGamedataUpdate(const Token& cancellation);
    GamedataObjects LoadStagedGamedata(const Token& cancellation);  // to look at it before it is applied
    void ApplyGamedataUpdate(const Token& cancellation);

    LoadedGamedata LoadGamedata(const Token& cancellation,
                                const std::optional<std::vector<std::string>>& objectNames = {});

    void SetExperiment(const ClientExperiment& experiment);
    void ClearExperiment();
    void ClearOverride();
    void ClearPin();

private:
    struct Choice {
        std::string key;
        ClientExperiment experiment;
        GamedataOrigin origin;
    };
    Choice ChooseCurrent() const;
    GamedataIdentifier CurrentSet() const;  // empty when there is none
    void PullOverride(const GamedataIdentifier& set, const Token& cancellation);

    Core::Logging::Log _logger;
    ClientIdentifier _client;
    std::unique_ptr<DefaultClientManifestManager> _manifestManager;
    std::unique_ptr<DefaultGamedataManager> _gamedataManager;
    std::unique_ptr<Configuration> _configuration;

    mutable std::mutex _mutex;  // of the fields below: the game reads them while a worker stages
    ClientExperiment _experimentTarget;
    ClientExperiment _experimentLoaded;
    ClientExperiment _experimentStaged;
    GamedataIdentifier _gamedataLatest;  // empty: none is known
    GamedataIdentifier _gamedataStaged;  // empty: none waits
    GamedataIdentifier _gamedataLoaded;
};

/// Puts the service together, as the settings say.
struct DefaultTolvarBuilder {
    static std::unique_ptr<DefaultTolvarService> FromLoadSettings(Core::Logging::Log logger,
                                                                  std::shared_ptr<HTTP::IHttpRequester> requester);
    static std::unique_ptr<DefaultTolvarService> FromSettings(const DefaultTolvarSettings& settings,
                                                              Core::Logging::Log logger,
                                                              std::shared_ptr<HTTP::IHttpRequester> requester);
};

}  // namespace QARVO::Tolvar

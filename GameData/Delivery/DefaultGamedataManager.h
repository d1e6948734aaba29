#pragma once

#include "GameData/Delivery/GamedataReaders.h"

#include <optional>

namespace QARVO::Tolvar {

/// Turns a name that people gave a set into its key.
struct IGamedataResolver {
    virtual ~IGamedataResolver() = default;
    virtual GamedataIdentifier Resolve(const GamedataIdentifier& set,
                                       const Engine::CancellationToken& cancellation) = 0;
};

/// Moves whole sets: loads one for use, makes one complete on the device, deletes all others.
///
/// Workers call it, for it waits. What it knows lies in the files alone.
class DefaultGamedataManager {
public:
    DefaultGamedataManager(Core::Logging::Log logger, std::unique_ptr<IGamedataResolver> resolver,
                           std::unique_ptr<StoredGamedataReadWriter> stored,
                           std::unique_ptr<StreamingAssetsGamedataReader> shipped,
                           std::unique_ptr<IGamedataReader> remote);

    /// All objects, or those of the given names in their order. A name that the set lacks fails.
    std::pair<GamedataSet, GamedataObjects> Load(const GamedataIdentifier& identifier,
                                                 const std::optional<std::vector<std::string>>& objectNames,
                                                 const Engine::CancellationToken& cancellation);
    /// Fetches what is missing. When one object fails, the others are given up.
    GamedataSet Pull(const GamedataIdentifier& identifier, const Engine::CancellationToken& cancellation);
    /// Deletes from the device whatever doesn't belong to the set; all, when its manifest is nowhere.
    void Prune(const GamedataIdentifier& identifier, const Engine::CancellationToken& cancellation);

    std::string ReadManifestKey() const { return _shipped->ReadManifestKey(); }

private:
    GamedataManifest LoadManifest(const GamedataIdentifier& set, const Engine::CancellationToken& cancellation) const;
    GamedataManifest PullManifest(const GamedataIdentifier& set, const Engine::CancellationToken& cancellation) const;
    void PullObject(const GamedataObjectIdentifier& object, const Engine::CancellationToken& cancellation) const;

    Core::Logging::Log _logger;
    std::unique_ptr<IGamedataResolver> _resolver;
    std::unique_ptr<StoredGamedataReadWriter> _stored;
    std::unique_ptr<StreamingAssetsGamedataReader> _shipped;
    std::unique_ptr<IGamedataReader> _remote;
    PrioritizedGamedataReader _loader;  // for use
    PrioritizedGamedataReader _source;  // for what the device lacks
};

}  // namespace QARVO::Tolvar

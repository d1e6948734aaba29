#pragma once

#include "Foundation/Settings/AssetReader.h"
#include "Foundation/Storage/FileStorage.h"
#include "GameData/Delivery/Documents.h"
#include "GameData/Delivery/HttpDownloader.h"

#include <mutex>

namespace QARVO::Tolvar {

/// A place where sets are found. What isn't there is a NotfoundException.
struct IGamedataReader {
    virtual ~IGamedataReader() = default;
    virtual std::string ReadManifest(const GamedataIdentifier& set,
                                     const Engine::CancellationToken& cancellation) const = 0;
    virtual std::string ReadObject(const GamedataObjectIdentifier& object,
                                   const Engine::CancellationToken& cancellation) const = 0;
};

/// What the device keeps. Only checked bytes get in, whole or not at all, so whoever uses them doesn't check them
/// again.
class StoredGamedataReadWriter final : public IGamedataReader {
public:
    StoredGamedataReadWriter(std::unique_ptr<Core::Storage::FileStorage> manifests,
                             std::unique_ptr<Core::Storage::FileStorage> objects)
        : _manifests(std::move(manifests)), _objects(std::move(objects)) {}
    static std::string ObjectKey(const GamedataObjectIdentifier& object) { return object.Hash + "-" + object.Name; }

    std::string ReadManifest(const GamedataIdentifier& set,
                             const Engine::CancellationToken& cancellation) const override;
    std::string ReadObject(const GamedataObjectIdentifier& object,
                           const Engine::CancellationToken& cancellation) const override;
    void WriteManifest(const GamedataIdentifier& set, std::string bytes) const;
    void WriteObject(const GamedataObjectIdentifier& object, std::string bytes) const;

    // Deletes all others.
    void PruneManifests(const std::vector<GamedataIdentifier>& toKeep) const;
    void PruneObjects(const std::vector<GamedataObjectIdentifier>& toKeep) const;

private:
    std::unique_ptr<Core::Storage::FileStorage> _manifests;
    std::unique_ptr<Core::Storage::FileStorage> _objects;
};

/// The one set that came with the game. Its objects are checked: whoever makes a build may have mixed them up.
class StreamingAssetsGamedataReader final : public IGamedataReader {
public:
    StreamingAssetsGamedataReader(Core::Logging::Log logger, Core::Settings::AssetReader assets)
        : _logger(std::move(logger)), _assets(std::move(assets)) {}

    std::string ReadManifestKey() const;  // of the shipped set
    std::string ReadManifest(const GamedataIdentifier& set,
                             const Engine::CancellationToken& cancellation) const override;
    std::string ReadObject(const GamedataObjectIdentifier& object,
                           const Engine::CancellationToken& cancellation) const override;

private:
    void LoadManifest() const;

    Core::Logging::Log _logger;
    Core::Settings::AssetReader _assets;
    mutable std::once_flag _isLoaded;  // several objects may be asked for at once
    mutable std::string _manifest;
    mutable std::string _manifestKey;  // empty: nothing was shipped
};

/// What the service has. Whatever isn't what its key says is refused.
class RemoteGamedataReader final : public IGamedataReader {
public:
    RemoteGamedataReader(std::shared_ptr<const IDownloader> downloader, std::string hostname)
        : _downloader(std::move(downloader)), _hostname(std::move(hostname)) {}
    std::string ReadManifest(const GamedataIdentifier& set,
                             const Engine::CancellationToken& cancellation) const override;
    std::string ReadObject(const GamedataObjectIdentifier& object,
                           const Engine::CancellationToken& cancellation) const override;

private:
    std::shared_ptr<const IDownloader> _downloader;
    std::string _hostname;
};

/// Asks one place, and when that fails in any way, the other.
class PrioritizedGamedataReader final : public IGamedataReader {
public:
    PrioritizedGamedataReader(const IGamedataReader& first, const IGamedataReader& second)
        : _first(first), _second(second) {}
    std::string ReadManifest(const GamedataIdentifier& set,
                             const Engine::CancellationToken& cancellation) const override;
    std::string ReadObject(const GamedataObjectIdentifier& object,
                           const Engine::CancellationToken& cancellation) const override;

private:
    const IGamedataReader& _first;
    const IGamedataReader& _second;
};

}  // namespace QARVO::Tolvar

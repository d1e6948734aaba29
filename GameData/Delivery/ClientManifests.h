#pragma once

#include "Foundation/Settings/AssetReader.h"
#include "Foundation/Storage/FileStorage.h"
#include "GameData/Delivery/Documents.h"
#include "GameData/Delivery/HttpDownloader.h"

namespace QARVO::Tolvar {

/// A place where client manifests are found. What isn't there is a NotfoundException.
struct IClientManifestReader {
    virtual ~IClientManifestReader() = default;
    virtual std::string ReadClientManifest(const ClientIdentifier& client,
                                           const Engine::CancellationToken& cancellation) const = 0;
};

/// Keeps manifests on the device: one for each build, whatever its variant.
class StoredClientManifestReader final : public IClientManifestReader {
public:
    explicit StoredClientManifestReader(std::unique_ptr<Core::Storage::FileStorage> storage)
        : _storage(std::move(storage)) {}
    static std::string ManifestKey(const ClientIdentifier& client) {
        return client.Game + "." + client.Version + "." + client.Platform;
    }
    std::string ReadClientManifest(const ClientIdentifier& client,
                                   const Engine::CancellationToken& cancellation) const override;
    void WriteClientManifest(const ClientIdentifier& client, const std::string& manifest) const;

private:
    std::unique_ptr<Core::Storage::FileStorage> _storage;
};

/// Reads the manifest that came with the game, whoever asks.
class StreamingAssetsClientsManifestReader final : public IClientManifestReader {
public:
    explicit StreamingAssetsClientsManifestReader(Core::Settings::AssetReader assets) : _assets(std::move(assets)) {}
    std::string ReadClientManifest(const ClientIdentifier& client,
                                   const Engine::CancellationToken& cancellation) const override;

private:
    Core::Settings::AssetReader _assets;
};

/// Reads manifests of the service.
class RemoteClientManifestReader final : public IClientManifestReader {
public:
    RemoteClientManifestReader(std::shared_ptr<const IDownloader> downloader, std::string hostname)
        : _downloader(std::move(downloader)), _hostname(std::move(hostname)) {}
    std::string ReadClientManifest(const ClientIdentifier& client,
                                   const Engine::CancellationToken& cancellation) const override;

private:
    std::shared_ptr<const IDownloader> _downloader;
    std::string _hostname;
};

/// Gets the client manifest of this build. Workers call it: it waits.
class DefaultClientManifestManager {
public:
    DefaultClientManifestManager(std::unique_ptr<StoredClientManifestReader> stored,
                                 std::unique_ptr<IClientManifestReader> shipped,
                                 std::unique_ptr<IClientManifestReader> source)
        : _stored(std::move(stored)), _shipped(std::move(shipped)), _source(std::move(source)) {}

    /// From the device: the one that was pulled last, else the shipped one.
    ClientManifest Load(const ClientIdentifier& client, const Engine::CancellationToken& cancellation) const;
    /// From the service. The device keeps it.
    ClientManifest Pull(const ClientIdentifier& client, const Engine::CancellationToken& cancellation) const;

private:
    std::string DownloadAnyVersion(const ClientIdentifier& client, const Engine::CancellationToken& cancellation) const;

    std::unique_ptr<StoredClientManifestReader> _stored;
    std::unique_ptr<IClientManifestReader> _shipped;
    std::unique_ptr<IClientManifestReader> _source;
};

}  // namespace QARVO::Tolvar

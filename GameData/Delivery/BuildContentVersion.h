#pragma once

#include "Engine/OrderedMap.h"
#include "Foundation/Storage/FileStorage.h"

#include <optional>

namespace QARVO::Dunrail {

/// Keeps which content each build has on this device, in "CatalogContentVersions.json". The file's age tells
/// when somebody last looked for newer content.
class BuildContentVersionReadWriter {
public:
    using Versions = Engine::OrderedMap<std::string, std::string>;  // content tags by build

    explicit BuildContentVersionReadWriter(Core::Logging::Log logger);  // in the persistent data folder
    BuildContentVersionReadWriter(std::unique_ptr<Core::Storage::IStorage> storage, Core::Logging::Log logger)
        : _storage(std::move(storage)), _logger(std::move(logger)) {}

    /// None without a file, and for one that is no JSON.
    Engine::Task<std::optional<Versions>> ReadBuildContentVersionData(Engine::CancellationToken cancellation) const;
    Engine::Task<void> WriteBuildContentVersionData(const Versions& versions,
                                                    Engine::CancellationToken cancellation) const;
    Engine::DateTime ReadFileStat() const;  // when it was last written, in universal time

private:
    std::unique_ptr<Core::Storage::IStorage> _storage;
    Core::Logging::Log _logger;
};

/// Tells which content a build has. Made anew for each look at the catalogue.
class BuildContentVersionService {
public:
    explicit BuildContentVersionService(Core::Logging::Log logger) : _readWriter(std::move(logger)) {}

    Engine::Task<void> Initialize(Engine::CancellationToken cancellation);  // the others do it by themselves
    Engine::Task<std::optional<std::string>> GetBuildContentTag(std::string buildIdentifier,
                                                                Engine::CancellationToken cancellation);
    Engine::Task<void> AddBuildContentTag(std::string buildIdentifier, std::string tag,
                                          Engine::CancellationToken cancellation);
    Engine::Task<bool> IsExpired(int seconds, Engine::CancellationToken cancellation);

private:
    Engine::Task<void> BeReady(Engine::CancellationToken cancellation);

    BuildContentVersionReadWriter _readWriter;
    BuildContentVersionReadWriter::Versions _versions;
    bool _isInitialized = false;
};

}  // namespace QARVO::Dunrail

#pragma once

#include "GameData/Delivery/DefaultGamedataManager.h"

#include <map>

namespace QARVO::Tolvar {

/// Asks the service which set a name stands for; a key stands for itself.
class ReferenceGamedataResolver final : public IGamedataResolver {
public:
    ReferenceGamedataResolver(Core::Logging::Log logger, std::shared_ptr<const IDownloader> downloader,
                              std::string hostname)
        : _logger(std::move(logger)), _downloader(std::move(downloader)), _hostname(std::move(hostname)) {}
    GamedataIdentifier Resolve(const GamedataIdentifier& set, const Engine::CancellationToken& cancellation) override;

private:
    Core::Logging::Log _logger;
    std::shared_ptr<const IDownloader> _downloader;
    std::string _hostname;
    std::map<std::string, std::string> _cache;  // keys by name
};

/// The first key that stands in the text as a word of its own, or nothing.
std::string_view FindKey(std::string_view text);

}  // namespace QARVO::Tolvar
